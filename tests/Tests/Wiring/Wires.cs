using System.Reflection;
using Bistro.Engine;
using Bistro.Game.DevTools;
using Bistro.Game.Framework;
using Bistro.Game.Tutorial;
using Bistro.Game.Ui;

namespace Bistro.Tests.Wiring;

/// <summary>Who raises and hears which event, and who names which asset, read from the compiled game.</summary>
public static class Wires
{
    /// <summary>
    /// Besides [Hears], these listen to the event that they are handed, or whose name they are handed. All other uses raise.
    /// </summary>
    private static readonly (Type Type, string Member)[] Listeners =
    [
        (typeof(Component), "Hear"), (typeof(PopupWait), nameof(PopupWait.For)), (typeof(TutorialStep), "set_EndEvent"),
        (typeof(Transition), nameof(Transition.StartsOn)), (typeof(Transition), nameof(Transition.ConfirmedBy)),
        (typeof(Transition), nameof(Transition.ReturnsOn)),
    ];

    /// <summary>A phase game hands all its events to its base class in one record.</summary>
    private static readonly string[] ListeningParameters = ["Covered", "ResponseStep"];

    /// <summary>A popup also waits for pictures, whose addresses aren't names of events.</summary>
    private const string PictureParameter = "address";

    private static readonly string[] RaisersByName = [nameof(Transition.Requests), "set_Raises", "Announce", "AnnounceEnd"];

    /// <summary>The fields that the store fills with a shared asset.</summary>
    public static Dictionary<FieldInfo, NamedAsset> Fields { get; } = CompiledCode.Types
        .SelectMany(type => type.GetFields(BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Public))
        .Where(field => field.FieldType.IsAssignableTo(typeof(Asset)) && !field.FieldType.IsAbstract
            && !field.IsDefined(typeof(OwnAttribute)))
        .Where(field => !field.Name.Contains('<') && !field.DeclaringType!.Name.Contains('<'))
        .Where(field => new NullabilityInfoContext().Create(field).ReadState != NullabilityState.Nullable)
        .ToDictionary(field => field,
            field => new NamedAsset(field.FieldType, field.GetCustomAttribute<AssetAttribute>()?.Name ?? field.Name));

    /// <summary>Every place at which the code takes a shared asset in hand.</summary>
    public static ILookup<NamedAsset, Use> AssetUses { get; } = CompiledCode.Uses
        .Select(use => (Asset: use.Value is FieldInfo info ? Fields.GetValueOrDefault(info) : use.Value as NamedAsset, Use: use))
        .Where(found => found.Asset != null)
        .ToLookup(found => found.Asset!, found => found.Use);

    public static (string Event, Type Owner)[] Marked { get; } =
    [
        .. from type in CompiledCode.Types
           from method in type.GetMethods(CompiledCode.Declared)
           from hears in method.GetCustomAttributes<HearsAttribute>()
           select (hears.EventName, type),
    ];

    private static readonly (string Event, Use Use)[] EventUses =
    [
        .. from uses in AssetUses where uses.Key.Type == typeof(GameEvent) from use in uses select (uses.Key.Name, use),
        .. from use in CompiledCode.Uses
           where use.Value is string && use.Parameter != PictureParameter && (Listens(use) || use.GoesToOneOf(RaisersByName))
           select ((string)use.Value, use),
    ];

    public static ILookup<string, Type> Heard { get; } = Marked
        .Concat(EventUses.Where(found => Listens(found.Use)).Select(found => (found.Event, found.Use.Owner)))
        .Distinct().ToLookup(found => found.Event, found => found.Owner);

    public static ILookup<string, Type> Raised { get; } = EventUses.Where(found => !Listens(found.Use))
        .Select(found => (found.Event, found.Use.Owner))
        .Distinct().ToLookup(found => found.Event, found => found.Owner);

    /// <summary>Events whose names are put together when they are raised. They are there for whoever needs one.</summary>
    public static HashSet<string> Offered { get; } =
    [
        .. Fields.Values.Distinct().SelectMany(OwnEventsOf),
        .. Enum.GetNames<TransitionType>().Select(type => $"{type}Covered"),
        .. from game in Enum.GetNames<SplashType>() from step in new[] { "Shown", "Start", "Cancel" } select $"Splash{step}{game}",
        .. new[] { "Heist", "Sabotage" }.SelectMany(raid => new[]
        {
            $"{raid}OutcomeAnimationEnd", $"Play{raid}ProfileTransitionClosingAnimation", $"Play{raid}ProfileTransitionOpeningAnimation",
        }),
    ];

    public static bool IsDeveloperTool(Type type) => type.Namespace == typeof(FrameScene).Namespace;

    private static bool Listens(Use use) =>
        Listeners.Any(listener => use.GoesTo(listener.Type, listener.Member)) || ListeningParameters.Contains(use.Parameter);

    private static IEnumerable<string> OwnEventsOf(NamedAsset asset) => asset.Type.GetFields()
        .Where(field => field.FieldType == typeof(GameEvent) && field.IsDefined(typeof(OwnAttribute)))
        .Select(field => $"{asset.Name}.{field.Name}");
}
