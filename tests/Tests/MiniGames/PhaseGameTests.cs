using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.MiniGames;
using Bistro.Tests.LiveOps;
using Bistro.Tests.Shop;
using Bistro.Tests.Ui;
using Bistro.Wire;
using static Bistro.Wire.ShellOutcome;

namespace Bistro.Tests.MiniGames;

/// <summary>Plays the pearl game and the treasure game from their icons.</summary>
public sealed class PhaseGameTests : IDisposable
{
    private LiveOpsGame game = null!;
    private bool isPearl;

    private EventKind Kind => isPearl ? EventKind.PearlGame : EventKind.TreasureGame;
    private string Icon => $"Button_{(isPearl ? MiniGameIds.PearlGame : MiniGameIds.TreasureTomb)}";
    private string Tokens => ((Counter)game.Find("TokenCount")).Text;
    private string SaveFile => Path.Combine(game.Host.Options.DataFolder, "QXCache", isPearl ? "PearlGame.qx" : "EgyptTreasure.qx");
    private int[] ClosedShells => [.. Enumerable.Range(0, 12).Where(i => game.TryFind($"Shell{i}") is Button { IsInteractable: true })];

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(true, 3, 1 + 4 + 7 + 20)]
    [InlineData(false, 6, 1 + 4 + 7 + 10 + 11 + 14 + 40)]
    public void PlayedToTheEndAGamePaysAllThatWasFoundAndCanBeStartedAgain(bool pearl, int phases, int energy)
    {
        Begin(pearl);
        Pick(0, Reward, new("energy", 1));
        Pick(1, Token, new(pearl ? "trident" : "egypt_key", 1));
        Pick(2, Empty);
        Assert.Equal("8", Tokens);
        game.Tap("Bag", 1);
        game.Tap("Bag", 1);
        for (int phase = 0; phase < phases; phase++)
        {
            Assert.Equal($"{phase}/{phases}", game.TextOf("PhaseText"));
            Pick(3, PhaseWon);
            game.PressKey(Key.Back);
            game.Tap("ClaimPhase", pearl ? 7.2 : 5);
        }
        Assert.Equal($"{phases}/{phases}", game.TextOf("PhaseText"));
        game.Tap("LeaveCompletedGame", 3);
        Assert.Equal(energy, ((UIRewardBackground)game.Find("Rewards")).Items.Single(item => item.RewardName == "energy").Reward.Value);
        game.CollectFor(16);
        Assert.False(game.IsLocked);
        Assert.Equal(phases + 3, game.Reported("mini_game_step").Count);
        Assert.Contains($"mission_end={phases}", Assert.Single(game.Reported("mini_game_end")));
        Enter();
        Assert.Equal([0, 1, 2, 3], ClosedShells);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheSameShellsAreOpenOnTheNextVisitAndADamagedRecordIsRebuilt(bool pearl)
    {
        Begin(pearl);
        Pick(2, Empty);
        game.PressKey(Key.Back);
        game.Advance(3);
        Enter();
        Assert.Null(game.Top);
        Assert.Equal([0, 1, 3], ClosedShells);
        Assert.DoesNotContain("Empty", ClosedShells.SelectMany(shell => game.Find($"Shell{shell}").Words()));

        game.Tap("LeaveGame", 3);
        File.WriteAllText(SaveFile, """{"id":null,"openShells":null}""");
        Enter();
        game.Tap("CloseButton", 1);
        Assert.Equal([1, 2, 3], ClosedShells);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ARefusedPickGivesTheBoardBackAndWithoutTokensThePackIsSold(bool pearl)
    {
        Begin(pearl);
        game.Server.Act(turn => { turn.Player.Wallet.Trident = turn.Player.Wallet.EgyptKey = 0; });
        game.Tap("Shell1", 4);
        Assert.Equal([0, 1, 2, 3], ClosedShells);
        Assert.Equal("0", Tokens);
        Assert.False(game.IsLocked);
        game.Tap("Shell1", 2);
        Assert.IsType<Bistro.Game.Shop.PanelHandlerOfferMetaPack>(game.Top);
        Assert.Single(game.Server.Requests, "pearl-game/step");
        game.Tap("CloseButton", 1);
        game.Tap("TopPrize", 1);
        Assert.Equal((pearl, pearl), (game.TryFind("BagContent") != null, game.Top == null));

        game.Advance(3);
        if (pearl) game.Tap("Shell1", 2);
        game.Tap("Buy");
        game.AnswerStore();
        game.ClosePurchaseResult();
        game.CollectFor(6);
        Assert.Equal($"{game.Server.Act(turn => turn.Player.Wallet.Trident + turn.Player.Wallet.EgyptKey)}", Tokens);
        Assert.NotEqual("0", Tokens);
    }

    [Theory]
    [InlineData(true, Reward, 3)]
    [InlineData(false, PhaseWon, 6)]
    public void KilledBeforeAPickIsSavedTheWinningsComeAtLoginAndTheBoardLastsToItsLastShell(bool pearl, int outcome, int shellsLeft)
    {
        Begin(pearl);
        game.Server.Api.Faults.Always = new() { Path = "step", DelaySeconds = 5 };
        Pick(2, outcome, new("energy", 4));
        Restart(new() { Level = 5, Events = [Kind] });
        Assert.Contains(((UIRewardBackground)game.Find("Rewards")).Items, item => item.Reward is { Name: "energy", Value: 4 });
        game.CollectFor(5);
        Enter();
        for (int i = 1; i < shellsLeft; i++) Pick(ClosedShells[0], Empty);
        Pick(ClosedShells[0], PhaseWon);
        Assert.IsAssignableFrom<PanelHandlerPhaseReward>(game.Top);
    }

    [Fact]
    public void TheFirstStartAfterTheEventTurnsTheKeysIntoEnergy()
    {
        Begin(pearl: false);
        Pick(0, Empty);
        Restart(new() { Level = 5, Days = 3 });
        int energy = game.Energy;
        Assert.IsType<PanelHandlerMiniGameRefund>(game.Top);
        game.CollectFor(5);
        Assert.Equal((energy + 18, 0), (game.Energy, game.Asset<IntVariable>("PlayerEgyptKey").Value));
        Assert.Null(game.TryFind(Icon));
    }

    [Fact]
    public void OnePopupTellsOfTheTokensOfAllMiniGamesThatEndedTogetherAndAnotherOfTheMerchants()
    {
        game = new(
            new() { Level = 5, Events = [EventKind.TreasureGame, EventKind.Arcade, EventKind.MerchantMadness] },
            dataFolder: Directory.CreateTempSubdirectory("bistro-test-").FullName);
        game.Server.Act(turn => turn.Player.Wallet.MerchantToken = 7);
        Restart(new() { Level = 5, Days = 3 });
        int energy = game.Energy;
        Assert.IsType<PanelHandlerMiniGameRefund>(game.Top);
        Assert.All(["egypt_key", "arcade_token"], token => Assert.Contains(token, game.TextOf("RefundInfo")));
        Assert.Equal(["45"], game.WordsOn("Refund"));
        game.CollectFor(9);
        Assert.Equal(energy + 10 * 2 + 5 * 5 + 7, game.Energy);
        Assert.IsNotType<PanelHandlerRewardPending>(game.Top);
    }

    [Theory]
    [InlineData(true, Reward)]
    [InlineData(true, PhaseWon)]
    [InlineData(false, Reward)]
    [InlineData(false, PhaseWon)]
    public void AnEventThatEndsMidwayLeavesTheSceneOnceAndTheWinningsStillCome(bool pearl, int outcome)
    {
        Begin(pearl);
        game.SkipTo(game.Server.Act(turn => turn.Player.Events[0].EndsAt), secondsBefore: 1.2);
        Pick(0, outcome, new("energy", 4));
        if (outcome == PhaseWon) game.Tap("ClaimPhase", 7);
        game.Advance(4);
        Assert.Null(game.TryFind("LeaveGame"));
        Assert.Equal(pearl ? 1 : 0, game.Reported("mini_game_end").Count);
        Assert.Contains(((UIRewardBackground)game.Find("Rewards")).Items, item => item.Reward is { Name: "energy", Value: 4 });
        game.CollectFor(5);
        Assert.False(game.IsLocked);
        Assert.Null(game.TryFind(Icon));
    }

    [Fact]
    public void ARelicFillsItsBarPaysIntoTheBagAndEndsCompleted()
    {
        game = new(EventKind.TreasureGame);
        game.Server.Act(turn => { turn.Player.PearlGame.Relics = [0, 1, 8]; });
        Enter();
        game.Tap("CloseButton", 1);
        game.Tap("TopPrize", 2);
        Assert.IsType<Game.Shop.PanelHandlerOfferMetaPack>(game.Top);
        game.Tap("CloseButton", 1);
        Pick(0, Reward, new("collectible_002", 1));
        Pick(1, Reward, new("collectible_003", 1));
        Pick(2, Reward, new("collectible_001", 1));
        Assert.Equal(["1/2", "0/3", "Completed"], TreasureTombConfig.CollectibleNames.Select(name => game.WordsOn($"{name}Bar")[0]));
        var bag = game.Asset<TreasureTombConfig>().RewardDataInventory.ContainedRewards;
        var pending = game.Server.Act(turn => turn.Player.Rewards.Pending.SelectMany(bundle => bundle.ContainedRewards).ToList());
        Assert.Equal(["energy", "chest"], bag.Select(item => item.Name));
        Assert.Equivalent(pending, bag, strict: true);
        Assert.Contains("c2_mission_index=1", game.Reported("mini_game_step")[0]);
    }

    [Fact]
    public void ARefusedStartLeavesTheEntryPopupClosableAndUsableAgain()
    {
        (game, isPearl) = (new(EventKind.PearlGame), true);
        game.Server.Script = path =>
            path == "pearl-game/start" ? new ApiReply(200, """{"isEventActive":true,"currentPhase":null,"eventEndsAt":null}""") : null;
        game.Tap(Icon, 1);
        game.Tap("Dive2", 1);
        game.Tap("Dive2", 1);
        Assert.Equal(2, game.Server.Requests.Count(path => path == "pearl-game/start"));
        game.Tap("CloseButton", 1);
        Assert.False(game.IsLocked);
        game.Server.Script = static _ => null;
        game.Tap(Icon, 1);
        game.Tap("Dive2", 6);
        Assert.Equal("0/8", game.TextOf("PhaseText"));
    }

    [Fact]
    public void TheSplashLeadsIntoARunThatIsOpenAndAFishFleesFromATapOnce()
    {
        Begin(pearl: true);
        game.Tap("LeaveGame", 3);
        game.Host.Scenes.Loaded[0].GetAll<PearlGameSplashAnimationController>().Single().ShowSplashScreenWithDelay(0);
        game.Advance(0.5);
        Assert.NotNull(game.TryFind("PearlSplash"));
        game.Advance(4);
        Assert.Null(game.TryFind("PearlSplash"));
        var fish = game.Find("Fish").Parent!.Get<PearlGameFish>()!;
        bool wasFacingRight = fish.IsFacingRight;
        fish.FishClicked();
        fish.FishClicked();
        Assert.NotEqual(wasFacingRight, fish.IsFacingRight);
        game.Advance(3.1);
        Assert.False(fish.IsFishClicked);
    }

    [Fact]
    public void EventsThatBeginDuringTheSessionBringTheirIconsInTurn()
    {
        (game, isPearl) = (new(new Scenario { Level = 5, Days = 10, HasWholeCalendar = true }), true);
        var pearl = game.Asset<PearlGameConfig>();
        var treasure = game.Asset<TreasureTombConfig>();
        Assert.Equal((false, false), (pearl.IsAvailable, treasure.IsAvailable));
        game.SkipTo(game.Server.Act(turn => turn.EndOfDay), secondsBefore: -1);
        CloseGreeting(until: pearl);
        Assert.Equal((true, false), (pearl.IsAvailable, treasure.IsAvailable));
        game.SkipTo(pearl.CountdownData.EndTime + 2 * Millis.Day, secondsBefore: 2);
        game.Advance(5);
        CloseGreeting(until: treasure);
        Assert.Equal((false, true), (pearl.IsAvailable, treasure.IsAvailable));

        // The game learns of new events when the popups that greet the player are closed.
        void CloseGreeting(Config until)
        {
            for (int i = 0; i < 20 && !until.IsAvailable; i++)
            {
                game.Top?.HidePanel();
                game.Advance(1);
            }
        }
    }

    private void Begin(bool pearl)
    {
        isPearl = pearl;
        game = new(new() { Level = 5, Events = [Kind] }, dataFolder: Directory.CreateTempSubdirectory("bistro-test-").FullName);
        Assert.Null(game.TryFind($"Button_{(pearl ? MiniGameIds.TreasureTomb : MiniGameIds.PearlGame)}"));
        Enter();
        Assert.IsType<PanelHandlerGenericInfoPopup>(game.Top);
        game.Tap("CloseButton", 1);
    }

    private void Restart(Scenario scenario) => game = new(scenario, dataFolder: game.Kill());

    private void Enter()
    {
        game.Advance(1);
        game.Tap(Icon, 1);
        if (game.Top is PanelHandlerPearlGameEntry) game.Tap("Dive0");
        game.Advance(6);
    }

    /// <summary>
    /// Taps a shell, and changes the game on the server so that this outcome is hidden in it. The tap on another
    /// shell, which follows at once, must not count.
    /// </summary>
    private void Pick(int index, int outcome, RewardDataObject? content = null)
    {
        game.Server.Act(turn =>
        {
            var hidden = turn.Player.PearlGame.Run!.Hidden;
            hidden.RemoveAt(hidden.FindIndex(shell => shell.Outcome == PhaseWon == (outcome == PhaseWon)));
            hidden.Insert(0, new HiddenShell(outcome, outcome == PhaseWon ? null : content));
        });
        game.Tap($"Shell{index}");
        Assert.False(((Button)game.Find("LeaveGame")).IsInteractable);
        game.Tap($"Shell{(index + 1) % 4}", 3);
    }
}
