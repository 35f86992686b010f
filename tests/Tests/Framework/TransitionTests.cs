using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.GameServer.World;
using static Bistro.Game.Framework.TransitionType;

namespace Bistro.Tests.Framework;

/// <summary>
/// Tests the curtain that closes before one scene and opens on the next, with everything that works behind it. No other part of the game
/// runs that could confirm that a scene is ready.
/// </summary>
public sealed class TransitionTests : IDisposable
{
    private const string Covered = "SceneTransitionAnimationClosedCoveringPlayerCameraAndReadyToAdvance";

    private readonly ClientGame game = new();
    private readonly Transitions transitions;

    public TransitionTests()
    {
        transitions = game.Asset<Transitions>();
        transitions[GoingFromAnyPlaceToShellGame].StartsOn("GoTest").ConfirmedBy("TestReady");
        foreach (var transition in transitions.All.Where(transition => transition.Scene != null))
            game.Host.Scenes.Define(transition.Scene!, () => new Table());
        game.Host.Scenes.Define(SceneNames.TechnicalProblem, () => new SceneObject());
        game.Show(new SceneObject
        {
            Size = GameHost.CanvasSize, Children = { new TransitionAnimationController() },
            Components = { new TransitionContent(), new AdditiveSceneLoader(), new GameStateController() },
        });
    }

    private TransitionType Running => game.Asset<TransitionStateMachine>().TransitionTypeIndex;
    private string State => game.Asset<StateVariableHolder>("CurrentGameState").GetCurrentStateName();

    public void Dispose() => game.Dispose();

    [Fact]
    public void EveryTransitionOpensAfterItsLastConfirmationAndNotBefore()
    {
        Assert.Equal(40, transitions.All.Count());
        var covered = game.Hear(Covered);
        foreach (var transition in transitions.All)
        {
            covered.Clear();
            transitions.Play(transition.Type);
            bool isRaid = transition.Type is EnemySceneTransitionHeist or EnemySceneTransitionSabotage or EnemySceneShortSabotageTransition;
            game.Advance(2.2);
            for (int missing = transition.Confirmations - (isRaid ? 1 : transition.Scene != null ? 2 : 0); missing > 0; missing--)
            {
                Assert.True(covered.Count == 0 && game.IsLocked, $"{transition.Type} opened early");
                transitions.Confirm(transition.Type);
                game.Advance(0.05);
            }
            game.Advance(2);
            Assert.True(covered.Count == 1 && Running == None, $"{transition.Type} didn't end");
        }
    }

    [Fact]
    public void TheBarShowsOnlyWhereThereIsSomethingToWaitFor()
    {
        transitions.Play(GoingFromMapLevelAdvancementToCore);
        game.Advance(1.4);
        Assert.False(game.Shows("CurtainBar"));
        game.Advance(0.3);
        Assert.True(game.Shows("CurtainBar"));
        transitions.Confirm(GoingFromMapLevelAdvancementToCore);
        game.Advance(0.1);
        Assert.False(game.Shows("CurtainBar"));
    }

    /// <summary>Who presses Escape during a spin is asked whether he leaves. An attack mustn't begin under this question.</summary>
    [Fact]
    public void TheCurtainWaitsForTheAnswerWhetherThePlayerLeaves()
    {
        game.Show(new PopupLayer());
        var covered = game.Hear(Covered);
        game.PressKey(Key.Back);
        transitions.Play(GoingFromArenaLevelSelectionToCore);
        game.Advance(3);
        Assert.Empty(covered);
        game.Tap("Stay");
        game.Advance(3);
        Assert.Single(covered);
    }

    [Fact]
    public void AMiniGameComesBehindTheCurtainAndTakesItsLocksAlong()
    {
        game.Raise("TestReady");
        game.Raise("GoTest");
        transitions.Play(EnemySceneTransitionHeist);
        transitions.Confirm(EnemySceneTransitionHeist);
        game.Raise("TestReady");
        game.Advance(4);
        Assert.Equal((GoingFromAnyPlaceToShellGame, "GameStateCore"), (Running, State));
        Assert.True(game.IsOn("IsScreenChangingTransitionOngoing"));

        game.Raise("TestReady");
        game.Advance(1.3);
        Assert.Equal((None, "GameStateShellGame", true), (Running, State, game.IsLocked));

        transitions.Play(SceneTransitionToReturnFromShellGameToCoreClosed);
        game.Advance(2.45);
        Assert.Equal((None, "GameStateCore", false), (Running, State, game.IsLocked));
        Assert.Null(game.Host.Scenes.Find("ShellGame"));
    }

    [Fact]
    public void AGameThatIsLeftWhileTheCurtainStillOpensIsLeftAfterIt()
    {
        game.Raise("GoTest");
        while (State != "GameStateShellGame")
        {
            game.Raise("TestReady");
            game.Advance(0.1);
        }
        game.Advance(0.8);
        Assert.Equal(GoingFromAnyPlaceToShellGame, Running);
        transitions.Play(SceneTransitionToReturnFromShellGameToCoreClosed);
        game.Advance(3);
        Assert.Equal((None, "GameStateCore", false), (Running, State, game.IsLocked));
    }

    [Fact]
    public void WithoutItsDownloadAThemedCurtainIsCloudsThisOnce()
    {
        foreach (var (hasContent, curtain) in new[] { (false, "Clouds"), (true, "Transition_PearlGame") })
        {
            game.Server.HasContent = hasContent;
            transitions.Play(ReturningFromPearlGameToCore);
            game.Advance(1);
            Assert.NotNull(game.TryFind(curtain));
            game.Advance(2);
            Assert.False(game.IsLocked);
        }
    }

    [Fact]
    public void ASceneThatFailsLeadsToTheTechnicalProblem()
    {
        game.Host.Scenes.Define("ShellGame", () => new Table { IsBroken = true });
        game.Raise("GoTest");
        Assert.Throws<AggregateException>(() => game.Advance(2));
        game.Advance(0.1);
        Assert.NotNull(game.Host.Scenes.Find(SceneNames.TechnicalProblem));
    }

    [Fact]
    public void TheMapIsLoadedOnceHoweverOftenItIsAskedFor()
    {
        game.Host.Scenes.Define(AdditiveSceneLoader.MapView, () => new SceneObject());
        var loaded = game.Hear("OnLoadingCompletedMapView");
        foreach (string request in new[] { "LoadMapViewScene", "LoadMapViewScene", "UnloadMapViewScene", "LoadMapViewScene" })
        {
            game.Raise(request);
            game.Raise(request);
            game.Advance(0.1);
        }
        Assert.Equal(2, loaded.Count);
    }

    [Theory]
    [InlineData("RequestShellGameAsPendingReward", "Start", "CloseCard", "SplashStartShellGame")]
    [InlineData("RequestEagleGameAsPendingReward", "CloseCard", "Start", "MinigameQueueCancellation SplashCancelEagleGame")]
    [InlineData("ShowSplashWildGame", "Start", "Start", "SplashStartWildGame")]
    public void TheStartCardTakesOneAnswer(string request, string first, string second, string expected)
    {
        game.Put(new MiniGameSplashAnimationController());
        var heard = game.Hear(["MinigameQueueCancellation",
            .. Enum.GetNames<SplashType>().SelectMany(type => new[] { $"SplashStart{type}", $"SplashCancel{type}" })]);
        game.Raise(request);
        game.Advance(1.2);
        Assert.True(game.IsLocked);
        Assert.Equal(request.Contains("Wild"), game.TryFind("CloseCard") == null);
        game.Tap(first);
        game.Tap(second);
        game.Advance(1.6);

        Assert.Equal(expected, string.Join(' ', heard));
        Assert.Equal(first == "CloseCard", game.Asset<InGameNotification>(nameof(InGameNotification)).NotificationQueue.Count == 1);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void OnTheStartCardOfWildSpinsTheChefWearsHisOutfit()
    {
        game.Asset<ChefSkinConfig>().ParseChefConfig(Chefs.Catalogue);
        (game.Asset<ChefSkinPlayer>().CurrentChefId, game.Asset<ChefSkinPlayer>().CurrentSkinId) = (2, 2003);
        game.Put(new MiniGameSplashAnimationController());
        game.Raise("ShowSplashWildGame");
        game.Advance(1.2);
        var chef = game.Find("Card").Children.OfType<Skeleton>().Single();
        Assert.Equal(("Eagle", Outfits.All.Single(outfit => outfit.Id == 2003).Name), (chef.Data.Name, chef.Skin));
    }

    private sealed class Table : MiniGameScene
    {
        public bool IsBroken { get; init; }

        protected override void CreateScene()
        {
            if (IsBroken) throw new InvalidOperationException("A leg is missing");
            Object.Children.Add(new RayBackground());
            LockStateController.Lock(this, LockTypes.Minigame);
        }
    }
}
