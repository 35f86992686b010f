using System.Reflection;
using Bistro.Engine;
using Bistro.Game.DevTools;
using Bistro.Game.Framework;
using Bistro.Game.Tutorial;
using Bistro.Game.Ui;

namespace Bistro.Tests.Wiring;

/// <summary>Finds out from the compiled code who raises and hears each event, and who uses each asset.</summary>
public static class Wires
{
    /// <summary>
    /// The methods that listen to an event which they are given, or whose name they are given. Apart from methods that are marked with
    /// [Hears], every other use of an event counts as raising it.
    /// </summary>
    private static readonly (Type Type, string Member)[] Listeners =
    [
        (typeof(Component), "Hear"), (typeof(PopupWait), nameof(PopupWait.For)), (typeof(TutorialStep), "set_EndEvent"),
        (typeof(Transition), nameof(Transition.StartsOn)), (typeof(Transition), nameof(Transition.ConfirmedBy)),
        (typeof(Transition), nameof(Transition.ReturnsOn)),
    ];

    /// <summary>
    /// The names of parameters by which the pearl game and similar ones hand events to their common base class. That class listens to these
    /// events, but the code which hands them over doesn't show it.
    /// </summary>
    private static readonly string[] ListeningParameters = ["Covered", "ResponseStep"];

    /// <summary>The parameter of PopupWait.For that takes a picture's address. A text that is passed there isn't an event's name.</summary>
    private const string PictureParameter = "address";

    private static readonly string[] RaisersByName = [nameof(Transition.Requests), "set_Raises", "Announce", "AnnounceEnd"];

    /// <summary>The fields that the game itself fills with shared assets, each with its asset.</summary>
    public static Dictionary<FieldInfo, NamedAsset> Fields { get; } = CompiledCode.Types
        .SelectMany(type => type.GetFields(BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Public))
        .Where(field => field.FieldType.IsAssignableTo(typeof(Asset)) && !field.FieldType.IsAbstract
            && !field.IsDefined(typeof(OwnAttribute)))
        .Where(field => !field.Name.Contains('<') && !field.DeclaringType!.Name.Contains('<'))
        .Where(field => new NullabilityInfoContext().Create(field).ReadState != NullabilityState.Nullable)
        .ToDictionary(field => field,
            field => new NamedAsset(field.FieldType, field.GetCustomAttribute<AssetAttribute>()?.Name ?? field.Name));

    /// <summary>Every place in the code that uses a shared asset.</summary>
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

    /// <summary>
    /// Events that the game raises by a name which it puts together from parts, so that no search in the code finds who raises them. They
    /// need no listener, as they are there for whoever wants one.
    /// </summary>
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
