using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;
using Bistro.Game;
using Bistro.Game.DevTools;
using Bistro.GameServer;
using Bistro.Tests.Wiring;
using Bistro.Wire;

namespace Bistro.Tests.EarlierVersions;

/// <summary>
/// Makes a JSON example of each class that is saved or sent, and notes which members have one already. The example of an enum lists all its
/// members, and "AdPlacements constants" lists the text constants of the class AdPlacements.
/// </summary>
internal sealed class Examples
{
    private const string Constants = " constants";

    private static readonly Assembly[] Programs = [typeof(WireJson).Assembly, typeof(GameApi).Assembly, typeof(BistroGame).Assembly];

    private static readonly JsonSerializerOptions Messages = new(WireJson.Options) { TypeInfoResolver = new DefaultJsonTypeInfoResolver() };

    private static readonly JsonSerializerOptions FilesOfClient =
        new() { IncludeFields = true, TypeInfoResolver = new DefaultJsonTypeInfoResolver() };

    private readonly HashSet<(Type Owner, string Member)> shown = [];

    /// <summary>Reads an example as its class does today, and writes it again. Returns null if the class no longer exists.</summary>
    public static JsonNode? WrittenAgain(string name, JsonNode example) => ClassOf(name) is not { } type ? null
        : name.EndsWith(Constants, StringComparison.Ordinal) ? ConstantsOf(type)
        : type.IsEnum ? MembersOf(type)
        : WrittenAgain(type, example);

    public static JsonNode? WrittenAgain(Type type, JsonNode example) =>
        JsonSerializer.SerializeToNode(example.Deserialize(InfoOf(type)), InfoOf(type));

    public void Show(string name, JsonNode example)
    {
        if (ClassOf(name) is not { } type) return;
        if (type.IsEnum || name.EndsWith(Constants, StringComparison.Ordinal))
            foreach (var (member, _) in example.AsObject()) shown.Add((type, member));
        else Show(type, example);
    }

    /// <summary>Makes examples of all members that had none yet.</summary>
    public SortedDictionary<string, JsonObject> ShowTheRest()
    {
        var rest = new SortedDictionary<string, JsonObject>(StringComparer.Ordinal);
        foreach (var type in Programs[0].GetTypes()) Add(type, Constants, ConstantsOf(type), type.GetField);
        foreach (var type in StoredOrSent().Where(type => type.IsEnum)) Add(type, "", MembersOf(type), type.GetField);
        foreach (var info in StoredOrSent().Select(InfoOf).Where(info => info.Kind == JsonTypeInfoKind.Object))
            Add(info.Type, "", (JsonObject)WrittenAgain(info.Type, Invent(info, static _ => true))!,
                name => (MemberInfo)info.Properties.First(member => member.Name == name).AttributeProvider!);
        return rest;

        void Add(Type type, string kind, JsonObject example, Func<string, MemberInfo?> find)
        {
            string[] known = [.. example.Select(member => member.Key).Where(member => !shown.Add((find(member)!.DeclaringType!, member)))];
            if (known.Length == example.Count) return;
            foreach (string member in known.Where(member => !IsRequired(find(member)!))) example.Remove(member);
            rest[type.FullName!["Bistro.".Length..] + kind] = example;
        }
    }

    private void Show(Type type, JsonNode? example)
    {
        var info = InfoOf(type);
        if (info.ElementType is { } element)
            foreach (var one in example is JsonObject entries ? entries.Select(entry => entry.Value) : example as JsonArray ?? [])
                Show(element, one);
        else if (example is JsonObject members)
            foreach (var member in info.Properties.Where(member => members[member.Name] != null))
            {
                shown.Add((((MemberInfo)member.AttributeProvider!).DeclaringType!, member.Name));
                Show(member.PropertyType, members[member.Name]);
            }
    }

    /// <summary>Whether the class can't be read without this member. Each example of the class then contains it.</summary>
    private static bool IsRequired(MemberInfo member) =>
        member.IsDefined(typeof(RequiredMemberAttribute)) || member.IsDefined(typeof(JsonRequiredAttribute));

    private static Type? ClassOf(string name) =>
        Programs.Select(program => program.GetType($"Bistro.{name.Replace(Constants, "")}")).FirstOrDefault(type => type != null);

    private static JsonTypeInfo InfoOf(Type type) =>
        (type.Assembly == typeof(BistroGame).Assembly ? FilesOfClient : Messages).GetTypeInfo(type);

    private static JsonObject MembersOf(Type type) => new(Enum.GetNames(type)
        .Select(name => KeyValuePair.Create(name, JsonSerializer.SerializeToNode(Enum.Parse(type, name), InfoOf(type)))));

    private static JsonObject ConstantsOf(Type type) => new(type.GetFields()
        .Where(field => field.IsLiteral && field.FieldType == typeof(string))
        .Select(field => KeyValuePair.Create(field.Name, (JsonNode?)(string?)field.GetRawConstantValue())));

    private static JsonObject Invent(JsonTypeInfo info, Func<JsonPropertyInfo, bool> isWanted) => new(info.Properties
        .Where(member => member.IsRequired || isWanted(member) && !member.IsExtensionData)
        .Select(member => KeyValuePair.Create(member.Name, Invent(member.PropertyType, member.Name))));

    /// <summary>
    /// Makes up a value for a member with this name and type. In an object, most members stay out, as its class has an example of its own.
    /// </summary>
    private static JsonNode? Invent(Type type, string name)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        var info = InfoOf(type);
        int number = 1 + name.Sum(letter => letter) % 90;
        return info.Kind switch
        {
            JsonTypeInfoKind.Object => Invent(info, member => member == info.Properties.FirstOrDefault(
                simple => InfoOf(simple.PropertyType).Kind == JsonTypeInfoKind.None)),
            JsonTypeInfoKind.Enumerable => new JsonArray(Invent(info.ElementType!, name)),
            JsonTypeInfoKind.Dictionary => new JsonObject { [info.KeyType == typeof(string) ? name : $"{number}"] = Invent(info.ElementType!, name) },
            _ when type.IsEnum => MembersOf(type).Last().Value!.DeepClone(),
            _ when type == typeof(string) => name,
            _ when type == typeof(bool) => true,
            _ when type == typeof(DateTime) || type == typeof(DateTimeOffset) => "2027-01-15T12:00:00Z",
            _ => number,
        };
    }

    /// <summary>
    /// Finds all classes that are stored or sent: the messages, whatever else the code hands to the
    /// JSON serializer, and what these contain.
    /// </summary>
    private static HashSet<Type> StoredOrSent()
    {
        HashSet<Type> found = [];
        var messages = Programs[0].GetTypes().Where(type => !type.IsAbstract && !type.IsAssignableTo(typeof(JsonConverter)));
        foreach (var type in messages.Concat(Serialized()).Append(typeof(GameSettings))) Add(type);
        return found;

        void Add(Type type)
        {
            var info = InfoOf(type);
            if (info.ElementType != null) Add(info.ElementType);
            else if (Nullable.GetUnderlyingType(type) is { } one) Add(one);
            else if (type.Namespace?.StartsWith("Bistro.", StringComparison.Ordinal) == true && !type.Name.Contains('<') && found.Add(type))
                foreach (var member in info.Properties) Add(member.PropertyType);
        }
    }

    /// <summary>
    /// Finds the classes that the code hands to the JSON serializer, also by way of our own methods and
    /// classes that take any type, such as StoreFile.
    /// </summary>
    private static HashSet<Type> Serialized()
    {
        var types = Programs.SelectMany(program => program.GetTypes()).Where(type => type.Namespace != typeof(DevScenes).Namespace);
        var calls = types.SelectMany(CompiledCode.CallsIn).Distinct().ToArray();
        HashSet<MemberInfo> serializers = [typeof(JsonSerializer), typeof(WireJson)];
        HashSet<Type> found = [];
        for (int before = 0; before < serializers.Count;)
        {
            before = serializers.Count;
            foreach (var type in calls.SelectMany(TypesSerializedBy).SelectMany(Parts).ToArray())
                if (type.IsGenericParameter) serializers.Add(type.DeclaringMethod ?? (MemberInfo)type.DeclaringType!);
                else found.Add(type);
        }
        return found;

        IEnumerable<Type> TypesSerializedBy(MethodBase call)
        {
            var owner = call.DeclaringType!;
            if (owner.IsGenericType && serializers.Contains(owner.GetGenericTypeDefinition()))
                foreach (var type in owner.GetGenericArguments()) yield return type;
            if (call is MethodInfo { IsGenericMethod: true } method
                && (serializers.Contains(owner) || serializers.Contains(method.GetGenericMethodDefinition())))
                foreach (var type in method.GetGenericArguments()) yield return type;
        }

        static IEnumerable<Type> Parts(Type type) => type.IsGenericType ? type.GetGenericArguments().SelectMany(Parts) : [type];
    }
}
