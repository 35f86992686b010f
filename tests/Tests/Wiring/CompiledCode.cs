using System.Reflection;
using System.Reflection.Emit;
using Bistro.Engine;
using Bistro.Game;

namespace Bistro.Tests.Wiring;

/// <summary>
/// A place in the compiled code that uses a value: a field, a text, a member of an enum or the result of a call. Taker is what uses it
/// there. This is a method that gets the value as the named Parameter or is called on it, or a field that stores it or is read from it.
/// Taker is null if there is neither.
/// </summary>
public sealed record Use(object Value, MethodBase Place, MemberInfo? Taker, string? Parameter)
{
    /// <summary>
    /// The class in whose source file the place stands. The compiler moves lambdas and routines to classes of their own, which don't count.
    /// </summary>
    public Type Owner => CompiledCode.Outermost(Place.DeclaringType!);

    public bool GoesTo(Type type, string member) => Taker?.DeclaringType == type && Taker.Name == member;

    /// <summary>
    /// Whether the value goes to a method with one of these names. Local functions count too, although the compiler changes their names.
    /// </summary>
    public bool GoesToOneOf(params string[] members) =>
        Taker != null && members.Any(name => Taker.Name == name || Taker.Name.Contains($"g__{name}|"));
}

/// <summary>
/// Reads the compiled game and engine, to find out how their parts are connected. A test that plays the game only notices the connections
/// that it happens to need, and this finds all of them.
/// </summary>
public static class CompiledCode
{
    public const BindingFlags Declared =
        BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly Dictionary<short, OpCode> Codes =
        typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(code => code.Value);

    public static Type[] Types { get; } =
        [.. typeof(Feature).Assembly.GetTypes(), .. typeof(Component).Assembly.GetTypes()];

    public static Use[] Uses { get; } =
        [.. Types.SelectMany(MethodsOf).SelectMany(UsesIn)];

    public static Type Outermost(Type type) => type.DeclaringType is { } outer ? Outermost(outer) : type;

    /// <summary>Returns all methods that this class calls, with their type arguments.</summary>
    public static IEnumerable<MethodBase> CallsIn(Type type) => MethodsOf(type).SelectMany(Decode).Select(step => step.Operand).OfType<MethodBase>();

    private static IEnumerable<MethodBase> MethodsOf(Type type) => [.. type.GetMethods(Declared), .. type.GetConstructors(Declared)];

    private static IEnumerable<Use> UsesIn(MethodBase method)
    {
        var steps = Decode(method);
        for (int i = 0; i < steps.Count; i++)
        {
            if (steps[i].Constant is { } number && steps[i + 1].Operand is MethodBase call
                && call.GetParameters() is [.., { ParameterType.IsEnum: true } last])
                yield return new Use(Enum.ToObject(last.ParameterType, number), method, call, last.Name);
            if (steps[i].Operand is not { } value || steps[i].Code == OpCodes.Stfld || steps[i].Code == OpCodes.Stsfld) continue;
            if (value is not (string or FieldInfo or MethodBase)) continue;
            yield return Follow(steps, i, value, method);

            // Where a text is used to get the asset of that name, the asset is followed, too.
            if (value is string && steps[i + 1].Operand is MethodInfo { Name: "Get" } get && get.DeclaringType == typeof(AssetStore))
                yield return Follow(steps, i + 1, new NamedAsset(get.ReturnType, (string)value), method);
        }
    }

    /// <summary>Follows a value through local variables and arrays until something uses it, and returns that use.</summary>
    private static Use Follow(List<Step> steps, int start, object value, MethodBase place)
    {
        for (int i = start + 1, above = 0; i > start && i < steps.Count; i++)
        {
            var step = steps[i];
            int taken = step.Taken;
            if (step.Code.FlowControl is FlowControl.Return or FlowControl.Throw) break;
            if (step.Code.FlowControl == FlowControl.Branch)
            {
                int target = steps.FindIndex(other => other.Offset == (int)step.Operand!);
                if (target < i) break;
                i = target - 1;
            }
            else if (step.Code == OpCodes.Dup) above++;
            else if (taken <= above) above += step.Given - taken;
            else if (step.Code == OpCodes.Stelem_Ref) above = 0;
            else if (step.Local("stloc") is { } local) (i, above) = (steps.FindIndex(i, other => other.Local("ldloc") == local), 0);
            else return new Use(value, place, step.Operand as MemberInfo, step.ParameterBelow(above));
        }
        return new Use(value, place, null, null);
    }

    private static List<Step> Decode(MethodBase method)
    {
        List<Step> steps = [];
        byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        var (typeArguments, methodArguments) =
            (method.DeclaringType!.GetGenericArguments(), method.IsGenericMethod ? method.GetGenericArguments() : null);
        for (int at = 0; at < code.Length;)
        {
            var op = Codes[code[at] == 0xFE ? (short)(0xFE00 | code[at + 1]) : code[at]];
            int operandAt = at + op.Size;
            int Number() => BitConverter.ToInt32(code, operandAt);
            (int Size, object? Value) operand = op.OperandType switch
            {
                OperandType.InlineNone => (0, null),
                OperandType.InlineString => (4, method.Module.ResolveString(Number())),
                OperandType.InlineField or OperandType.InlineMethod =>
                    (4, method.Module.ResolveMember(Number(), typeArguments, methodArguments)),
                OperandType.ShortInlineBrTarget => (1, operandAt + 1 + (sbyte)code[operandAt]),
                OperandType.InlineBrTarget => (4, operandAt + 4 + Number()),
                OperandType.ShortInlineVar or OperandType.ShortInlineI => (1, (int)code[operandAt]),
                OperandType.InlineVar => (2, (int)BitConverter.ToUInt16(code, operandAt)),
                OperandType.InlineSwitch => (4 + 4 * Number(), null),
                OperandType.InlineI8 or OperandType.InlineR => (8, null),
                _ => (4, null),
            };
            steps.Add(new Step(at, op, operand.Value));
            at = operandAt + operand.Size;
        }
        return steps;
    }

    private sealed record Step(int Offset, OpCode Code, object? Operand)
    {
        private bool IsCall => Code.FlowControl == FlowControl.Call && Operand is MethodBase;

        /// <summary>
        /// How many values the instruction takes from the stack. For most instructions, .NET tells this only by a name that lists them,
        /// such as "Popref_popi_popref".
        /// </summary>
        public int Taken => IsCall && Operand is MethodBase method
            ? method.GetParameters().Length + (method.IsStatic || Code == OpCodes.Newobj ? 0 : 1)
            : Code.StackBehaviourPop == StackBehaviour.Pop0 ? 0 : Code.StackBehaviourPop.ToString().Split('_').Length;

        public int Given => IsCall && Code != OpCodes.Newobj
            ? Operand is MethodInfo method && method.ReturnType != typeof(void) ? 1 : 0
            : Code.StackBehaviourPush == StackBehaviour.Push0 ? 0 : 1;

        /// <summary>
        /// The number of the local variable, if this is an instruction of the given kind. It stands in the
        /// instruction's name, as in "stloc.2", or beside it.
        /// </summary>
        public int? Local(string kind) => Code.Name!.StartsWith($"{kind}.") ? Operand as int? ?? Code.Name[^1] - '0' : null;

        /// <summary>The number that the instruction loads, if it is one of those that load a small whole number.</summary>
        public int? Constant => Code == OpCodes.Ldc_I4_S ? (int)Operand!
            : Code.Value >= OpCodes.Ldc_I4_0.Value && Code.Value <= OpCodes.Ldc_I4_8.Value ? Code.Value - OpCodes.Ldc_I4_0.Value : null;

        public string? ParameterBelow(int above) => Operand switch
        {
            MethodBase method when method.GetParameters() is var all && above < all.Length => all[^(above + 1)].Name,
            FieldInfo when Code == OpCodes.Stfld => above == 0 ? "value" : "target",
            _ => null,
        };
    }
}

/// <summary>An asset, identified by its class and name as in the game's store of assets.</summary>
public sealed record NamedAsset(Type Type, string Name);
