using System.Reflection;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.DevTools;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Tests.DevTools;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Wiring;

/// <summary>
/// Checks that the game's parts are connected. An asset is created when the code first asks for its name, so a misspelt name leads to a
/// second asset and to no error message. These tests find it.
/// </summary>
public sealed class WiringTests(WiringTests.StartedGame started) : IClassFixture<WiringTests.StartedGame>
{
    private static readonly Type[] PlainVariables =
        [typeof(BoolVariable), typeof(IntVariable), typeof(LongVariable), typeof(FloatVariable), typeof(StringVariable)];

    private readonly ClientGame game = started;

    private IEnumerable<NamedAsset> Assets => Wires.Fields.Values.Concat(Wires.AssetUses.Select(uses => uses.Key))
        .Concat(Wires.Heard.Select(heard => new NamedAsset(typeof(GameEvent), heard.Key)))
        .Concat(game.Host.Assets.All.Select(asset => new NamedAsset(asset.GetType(), asset.Name)))
        .Distinct();

    private IDToInstantiatorDictionary Popups => game.Asset<IDToInstantiatorDictionary>();

    [Fact]
    public void EveryEventThatIsHeardIsRaised() =>
        AssertOnly(LooseEnds.NeverRaised, "heard, but never raised", WithoutOtherEnd(Wires.Heard, Wires.Raised));

    [Fact]
    public void EveryEventThatIsRaisedIsHeard() =>
        AssertOnly(LooseEnds.NeverHeard, "raised, but never heard", WithoutOtherEnd(Wires.Raised, Wires.Heard));

    [Fact]
    public void EveryVariableThatIsReadIsWritten() => AssertOnly(LooseEnds.NeverWritten, "read, but never written",
        from uses in Wires.AssetUses
        where PlainVariables.Contains(uses.Key.Type) && !IsIdentifier(uses.Key)
        let inGame = uses.Where(use => !Wires.IsDeveloperTool(use.Owner))
        where inGame.Any() && inGame.All(use => use.Parameter == null && use.GoesToOneOf("get_Value", "Value", "PreviousValue"))
        select uses.Key.Name);

    [Fact]
    public void EveryIdentifierThatIsNamedIsDeclared() => AssertOnly([], "an identifier that no feature declares",
        from field in Wires.Fields
        where IsIdentifier(field.Value) && game.Asset<StringVariable>(field.Value.Name).Value == ""
        select field.Value.Name);

    [Fact]
    public void NoNameStandsForTwoTypes() => AssertOnly(LooseEnds.OfTwoTypes, "the name of two types",
        Assets.GroupBy(asset => asset.Name).Where(types => types.Count() > 1).Select(types => types.Key));

    /// <summary>
    /// Two names may not differ only in upper and lower case. There would be two assets, and each half of the code would use its own.
    /// </summary>
    [Fact]
    public void NoTwoNamesDifferOnlyInCase() => AssertOnly([], "a name that stands in two spellings",
        Assets.Select(asset => asset.Name).Distinct().GroupBy(name => name, StringComparer.OrdinalIgnoreCase)
            .Where(alike => alike.Count() > 1).Select(alike => alike.First()));

    [Fact]
    public void EveryAssetThatHearsIsThereFromTheStart() => AssertOnly([], "deaf until somebody names it",
        from type in Wires.Marked.Select(heard => heard.Owner).Distinct()
        where type.IsAssignableTo(typeof(Asset)) && !Wires.IsDeveloperTool(type) && !started.Assets.Any(type.IsInstanceOfType)
        select type.Name);

    [Fact]
    public void EveryTransitionIsStarted()
    {
        var played = CompiledCode.Uses.Where(use => use.GoesTo(typeof(Transitions), nameof(Transitions.Play)))
            .Where(use => !Wires.IsDeveloperTool(use.Owner)).Select(use => use.Value).ToHashSet();
        var all = game.Asset<Transitions>().All;
        AssertOnly(LooseEnds.TransitionsNeverStarted, "never started",
            from transition in all
            where transition.StartEvents.Count == 0 && !played.Contains(transition.Type) && all.All(there => there.WayBack != transition)
            select transition.Type.ToString());
    }

    /// <summary>
    /// Something must lead to every popup: an icon, a queue of the server, or code that opens it by
    /// its identifier or fetches it by its class.
    /// </summary>
    [Fact]
    public void EveryPopupThatAFeatureDeclaresHasAWayIn()
    {
        var icons = game.Asset<FloatingIcons>().Rows.Select(row => row.Id);
        var queued = game.Asset<PopupQueueVariable>("QueueVariableExtraOptions").Value.Keys;
        var opened = CompiledCode.Uses.Where(use => use.GoesToOneOf("Open", "Menu", "SetPopupTypeID", "AddToLoginQueue", "OfferPack")
                || use.Parameter == "TokenOffer")
            .Select(use => use.Value is FieldInfo info ? Wires.Fields.GetValueOrDefault(info)?.Name : use.Value as string).ToHashSet();
        var fetched = Built(call => call.Name is "Get" or "Show" or "Announcement");

        AssertOnly(LooseEnds.PopupsNeverOpened, "a popup that nothing opens",
            from popup in Popups.Elements
            let isAlone = Popups.Elements.Values.Count(popup.Value.Equals) == 1
            let type = popup.Value.GetPanelHandler().GetType()
            where !icons.Contains(popup.Key) && !queued.Contains(popup.Key) && !opened.Contains(popup.Key.Name)
                && !(isAlone && fetched.Contains(type))
            select popup.Key.Name);
    }

    [Fact]
    public void ADeveloperSceneOpensThePopupsThatTheGameDoesNot()
    {
        using var scene = new DevGame("Offers");
        var choice = (Dropdown)scene.Find("Offer");
        foreach (string popup in LooseEnds.PopupsNeverOpened)
        {
            choice.Value = Array.IndexOf(choice.Options, popup);
            scene.Tap("Open", seconds: 1.5);
            Assert.Equal(popup, scene.Top?.PopupTypeID?.Name);
            scene.Tap("CloseButton", seconds: 1);
        }
    }

    /// <summary>
    /// The game passes over the name of a popup that it doesn't know, because an old version must be able to. So
    /// no other test would find a misspelt name.
    /// </summary>
    [Fact]
    public void TheGameKnowsEveryPopupThatTheServerQueues()
    {
        using var player = new ServerPlayer();
        var queued = player.Get<InitV5Dto>("init", 5).Config.RemoteConfig!.QueueExtraOptions!.Select(popup => popup.Id!);
        AssertOnly([], "queued, but no popup", queued.Where(id => !Popups.IdAll.Elements.ContainsKey(id)));
    }

    /// <summary>
    /// Every component must be used by a feature or a screen, or at least by a developer scene if the game has no use for it.
    /// </summary>
    [Fact]
    public void EveryComponentIsBuilt()
    {
        var built = Built(call => call.DeclaringType!.Assembly == typeof(Feature).Assembly && call.Name != "Get");
        AssertOnly([], "a component that nothing builds",
            from type in CompiledCode.Types
            where type.IsSubclassOf(typeof(Component)) && !type.IsAbstract && !Wires.IsDeveloperTool(type) && !built.Contains(type)
            select type.Name);
    }

    private static bool IsIdentifier(NamedAsset asset) => asset.Type == typeof(StringVariable) && asset.Name.StartsWith("ID_");

    /// <summary>
    /// Returns the classes created with "new", and the type arguments of these classes and of the methods that "counts" accepts.
    /// </summary>
    private static HashSet<Type> Built(Func<MethodInfo, bool> counts) => [.. CompiledCode.Uses.SelectMany(use => use.Value switch
    {
        ConstructorInfo made when !HandsOnTo(use.Place, made) => WithArguments(made.DeclaringType!),
        MethodInfo { IsGenericMethod: true } call when counts(call) => call.GetGenericArguments(),
        _ => Type.EmptyTypes,
    })];

    /// <summary>Whether a constructor only calls another one with base(...) or this(...), which creates no other object.</summary>
    private static bool HandsOnTo(MethodBase place, ConstructorInfo other) =>
        place.IsConstructor && (other.DeclaringType == place.DeclaringType || other.DeclaringType == place.DeclaringType!.BaseType);

    private static Type[] WithArguments(Type type) =>
        type.IsGenericType ? [type.GetGenericTypeDefinition(), .. type.GetGenericArguments()] : [type];

    /// <summary>
    /// Returns the names in "ends" that "otherEnds" lacks, such as events that nobody hears. A developer scene is no other end for a name
    /// of the real game.
    /// </summary>
    private static IEnumerable<string> WithoutOtherEnd(ILookup<string, Type> ends, ILookup<string, Type> otherEnds) =>
        from end in ends
        let needsGame = !end.All(Wires.IsDeveloperTool)
        where !otherEnds[end.Key].Any(other => !needsGame || !Wires.IsDeveloperTool(other)) && !Wires.Offered.Contains(end.Key)
        select end.Key;

    private static void AssertOnly(string[] expected, string fault, IEnumerable<string> found)
    {
        string[] all = [.. found.Distinct().Order()];
        string cure = expected.Length > 0 ? $"mend it, or give {nameof(LooseEnds)} the reason" : "mend it";
        string[] complaints =
        [
            .. all.Except(expected).Select(name => $"{name} is {fault}: {cure}"),
            .. expected.Except(all).Select(name => $"{name} is no longer {fault}: take it out of {nameof(LooseEnds)}"),
        ];
        Assert.True(complaints.Length == 0, string.Join('\n', complaints));
    }

    /// <summary>A started game that all of these tests share, and the assets that it had before a test asked for any.</summary>
    public sealed class StartedGame : ClientGame
    {
        public StartedGame()
        {
            StartInMainScene();
            Assets = [.. Host.Assets.All];
        }

        public Asset[] Assets { get; }
    }
}
