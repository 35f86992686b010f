using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.MiniGames;
using Bistro.Tests.GameServer;
using Bistro.Tests.LiveOps;
using Bistro.Tests.Shop;
using Bistro.Wire;

namespace Bistro.Tests.MiniGames;

/// <summary>Plays the token wheel (a mini-game), from its icon until what it has brought is collected.</summary>
public sealed class TokenWheelTests : IDisposable
{
    private const int JackpotDay = 11, ThreeEnergy = 2, FiveEnergy = 5, TwoTokens = 10;

    private LiveOpsGame game = null!;

    private string Tokens => game.TextOf("TokenCount");
    private string Bar => ((ProgressBar)game.Find("MissionBar")).Text;
    private bool IsBusy => game.IsOn("IsWheelSpinning");
    private TokenWheelConfig Config => game.Asset<TokenWheelConfig>();
    private IEnumerable<string> Bag => Config.CurrentRewards.ContainedRewards.Select(prize => $"{prize.Name} {prize.Value}");

    public void Dispose() => game?.Dispose();

    [Fact]
    public void PrizesMissionsAndTheNextWheelArePlayedAndPaidAfterClosing()
    {
        Enter(record => record.Points = 2);
        int energy = game.Energy;
        game.Drag(new(600, 300), new(40, 300));
        game.Tap("WheelInfo", 0.6);
        game.Tap("CloseButton", 0.6);

        Spin(ThreeEnergy);
        Assert.Equal(ThreeEnergy, ((PrizeWheel)game.Find("Wheel")).SliceUnderPointer);
        Assert.True(Part<TokenWheelSlice>().ElementAt(ThreeEnergy).IsGray);
        Assert.Equal(("4", "0/4"), (Tokens, Bar));

        game.Server.Act(turn => { turn.Player.TokenWheel.Points = 3; });
        StartSpin(TwoTokens);
        Assert.Equal("3", Tokens);
        game.Advance(4.5);
        Assert.Equal("5", Tokens);
        FinishSpin();
        Assert.Equal(("8", "0/6"), (Tokens, Bar));

        Spin(TokenWheel.GrandPrizeSlice);
        Assert.Equal("Level 2", game.TextOf("WheelLevel"));
        Assert.DoesNotContain(Part<TokenWheelSlice>(), slice => slice.IsGray);
        Assert.Equal(["energy 3", "energy 10", "energy 18"], Bag);
        Assert.Contains("wheel_level=1 is_level_up=1 result_index=0", game.Reported("mini_game_step")[2]);

        game.Tap("Bag", 0.6);
        Assert.Contains("31", game.WordsOn("BagContent"));
        game.Tap(new System.Numerics.Vector2(320, 200));
        game.Advance(0.6);

        var popups = game.Hear("DisplayQueuedPendingRewardsEvent");
        game.Tap("CloseWheel", 3);
        game.CollectFor(10);
        AssertBackAtTheSlot();
        Assert.Single(popups);
        Assert.Equal(energy + 31, game.Energy);
        Assert.Single(game.Reported("mini_game_started"));
        Assert.Single(game.Reported("mini_game_end"));
    }

    [Fact]
    public void ASpinIsShortEnoughForAFullPurse()
    {
        Enter();
        StartSpin(ThreeEnergy);
        game.Advance(5.5);
        Assert.False(IsBusy);
    }

    [Fact]
    public void AJackpotRisesWithTheSpinsAndPaysWhatItShowed()
    {
        Enter(record => (record.Points, record.JackpotLevel) = (3, 1), JackpotDay);
        var row = Part<TokenWheelJackpotArea>().Single();
        Spin(FiveEnergy);
        Assert.Equal((0, 5), (row.CollectedTokenCount, row.CurrentTokenCount));
        Spin(TokenWheel.GrandPrizeSlice);
        Assert.Equal((1, 5), (row.CollectedTokenCount, row.CurrentTokenCount));
        Spin(TokenWheel.JackpotSlice);
        Assert.Equal((0, 3), (row.CollectedTokenCount, row.CurrentTokenCount));
        Assert.Equal(["energy 5", "energy 18", "energy 40"], Bag);
        Assert.Equal([5, 18, 40], game.Server.Act(turn => turn.Player.Rewards.Pending.ConvertAll(bundle => bundle.GetEnergyReward())));
    }

    [Fact]
    public void AJackpotGlowsInTheFastWheel_UntilItIsWon()
    {
        Enter(day: JackpotDay);
        var blurredWheel = (Picture)((PrizeWheel)game.Find("Wheel")).Disc.Children[^1];
        StartSpin(TokenWheel.JackpotSlice);
        Assert.Equal("", blurredWheel.ShownLayers);
        FinishSpin();
        StartSpin(TokenWheel.GrandPrizeSlice);
        Assert.Equal("golden", blurredWheel.ShownLayers);
        FinishSpin();
        StartSpin(ThreeEnergy);
        Assert.Equal("", blurredWheel.ShownLayers);
    }

    [Fact]
    public void ARefusedSpinMovesNothing_AndWithoutTokensThePackIsOffered()
    {
        Enter();
        game.Server.Act(turn => { turn.Player.Wallet.WheelToken = 0; });
        game.Tap("WheelSpinButton", 1);
        Assert.Equal((false, "0", 0f), (IsBusy, Tokens, game.Find("WheelDisc").Rotation));

        game.Tap("WheelSpinButton", 2);
        game.Tap("Buy", 1);
        game.AnswerStore();
        game.ClosePurchaseResult();
        game.CollectFor(8);
        Assert.NotEqual("0", Tokens);
        Assert.Single(game.Server.Requests, path => path.Contains("token-wheel/spin"));
        Spin(ThreeEnergy);
    }

    [Fact]
    public void AfterAReplyThatCannotBeRead_TheWheelIsShownAsTheServerHasIt()
    {
        Enter(record => record.WonSlices = [.. Enumerable.Range(1, 11)]);
        game.Server.Tamper = (path, body) => path == "token-wheel/spin" ? "{" : body;
        Assert.Throws<AggregateException>(() => game.Tap("WheelSpinButton", 3));
        game.Server.Tamper = static (_, body) => body;
        game.Release(game.Find("WheelSpinButton").CanvasPosition);
        game.Advance(1);
        Assert.Equal(("Level 2", false), (game.TextOf("WheelLevel"), IsBusy || game.IsLocked));
        Assert.DoesNotContain(Part<TokenWheelSlice>(), slice => slice.IsGray);
        Spin(ThreeEnergy);
        Assert.Equal(["energy 3"], Bag);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheEventsEndLetsASpinFinishAndClosesTheWheelOnce(bool isSpinning)
    {
        Enter();
        var closings = game.Hear("OnButtonClickedCloseTokenWheel");
        game.SkipTo(Config.CountdownData.EndTime, secondsBefore: 4);
        if (isSpinning) StartSpin(ThreeEnergy);
        game.Advance(5);
        Assert.Equal(isSpinning, IsBusy);
        game.CollectFor(isSpinning ? 14 : 5);
        AssertBackAtTheSlot();
        Assert.Single(closings);
        Assert.False(Config.IsAvailable);
        Assert.DoesNotContain(game.Server.Act(turn => turn.Player.Rewards.Pending), bundle => bundle.RewardTrigger == 47);
    }

    [Fact]
    public void ASpinCountsForAchievements_AndAGameWonByAMissionStartsAfterClosing()
    {
        Enter(record => (record.Mission, record.Points) = (3, 7));
        var counted = game.Hear("WheelTokenAchievementTrack");
        Spin(ThreeEnergy);
        Assert.Single(counted);
        game.PressKey(Key.Back);
        game.Advance(3);
        game.CollectFor(8);
        game.Tap("Start", 6);
        Assert.NotNull(game.TryFind("LeaveGame"));
    }

    [Fact]
    public void KilledInASpin_TheSliceIsGreyAndItsPrizeComesAtTheNextStart()
    {
        Enter();
        int energy = game.Energy;
        StartSpin(FiveEnergy);
        game.Asset<SceneLoader>().LoadSplash();
        game.Advance(1);
        game.CollectFor(20);
        AssertBackAtTheSlot();
        Assert.Equal(energy + 5, game.Energy);
        game.Tap("Button_TokenWheel", 4.5);
        Assert.True(Part<TokenWheelSlice>().ElementAt(FiveEnergy).IsGray);
    }

    [Fact]
    public void AnEventThatBeginsDuringPlayGetsItsIcon()
    {
        game = new(new Scenario { Level = 6, Events = [EventKind.TokenWheel] });
        game.SkipTo(Config.CountdownData.EndTime + 9 * Millis.Day, secondsBefore: 5);
        game.Advance(2);
        Assert.False(Config.IsAvailable);
        game.Advance(5);
        game.Raise("StartLevelUpPendingRewardsQueue");
        game.Advance(3);
        Assert.NotNull(game.TryFind("Button_TokenWheel"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(JackpotDay)]
    public void TheServerNeverDrawsAWonSlice_ChargesARepeatedRequestOnce_AndRefusesAfterTheEnd(int day)
    {
        using var player = new ServerPlayer(new() { Level = 6, Days = day, Events = [EventKind.TokenWheel] });
        player.Act(turn => { turn.Player.Wallet.WheelToken = 100; });
        var before = player.Get<TokenWheelConfigDto>("token-wheel/get", 1).Player!;
        int tokens = 100;
        for (int spin = 0; spin < 70; spin++)
        {
            player.Post<TokenWheelSpinResponse>("token-wheel/spin", 1, "", $"spin{spin}");
            var reply = player.Post<TokenWheelSpinResponse>("token-wheel/spin", 1, "", $"spin{spin}");
            Assert.False(before.ClaimedRewards![reply.RewardIndex!.Value]);
            tokens += (int)reply.Rewards!.Where(prize => prize.Name == "wheel_token").Sum(prize => prize.Value) - 1;
            before = reply.Player!;
        }
        Assert.Equal((5, day == 0 ? 6 : 0), (before.WheelLevel, before.MissionIndex));
        Assert.Equal(tokens + (day == 0 ? 3 : 0), player.State.Wallet!.WheelToken);

        player.Clock.Now += TimeSpan.FromDays(2);
        Assert.True(player.Post<TokenWheelSpinResponse>("token-wheel/spin", 1, "") is { IsSuccess: false, IsEventActive: false });
    }

    private void Enter(Action<TokenWheelRecord>? prepare = null, int day = 0)
    {
        game = new(new Scenario { Level = 6, Days = day, Events = [EventKind.TokenWheel] });
        game.Server.Act(turn => prepare?.Invoke(turn.Player.TokenWheel));
        game.Raise("RequestTokenWheelConfig");
        game.Advance(1);
        game.Tap("Button_TokenWheel", 4.5);
    }

    private IEnumerable<T> Part<T>() where T : Component => game.Find("Wheel").Parent!.Parent!.GetAll<T>();

    /// <summary>Spins the wheel so that it stops at this slice. All others count as won already, so the server can't draw them.</summary>
    private void StartSpin(int slice)
    {
        game.Server.Act(turn => { turn.Player.TokenWheel.WonSlices = [.. Enumerable.Range(0, 12).Where(other => other != slice)]; });
        game.Tap("WheelSpinButton", 0.3);
        Assert.True(IsBusy);
    }

    private void FinishSpin()
    {
        for (int step = 0; step < 40 && IsBusy; step++) game.Advance(0.5);
        Assert.False(IsBusy || game.IsLocked);
    }

    private void Spin(int slice)
    {
        StartSpin(slice);
        FinishSpin();
    }

    private void AssertBackAtTheSlot()
    {
        Assert.Null(game.TryFind("Wheel"));
        Assert.Equal(320, game.Find("SpinButton").CanvasPosition.X, 1);
        Assert.False(game.IsLocked || IsBusy);
    }
}
