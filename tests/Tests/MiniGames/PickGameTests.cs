using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.MiniGames;
using Bistro.Tests.Rewards;
using Bistro.Tests.Shop;
using Bistro.Tests.Ui;
using Bistro.Wire;
using ActionType = Bistro.Wire.EnumVariablesAchievements.Enums;

namespace Bistro.Tests.MiniGames;

/// <summary>
/// Plays the shell game and the eagle game, from the reward that leads to them until what they have brought is collected.
/// </summary>
public sealed class PickGameTests : IDisposable
{
    private readonly RewardGame game = new(new() { Level = 5, Events = [EventKind.WeeklyAchievements] });
    private bool isShell, knowsEagleRules;

    private ProgressBar StepBar => (ProgressBar)game.Find("StepBar");
    private SurfaceColor PayColor => ((PushButton)game.Find("PayOffer")).Color;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Plays each game to its last step. "filledSections" has a digit for each step: how many of the progress bar's five sections are
    /// filled then.
    /// </summary>
    [Theory]
    [InlineData("shell_game", "1111112345", "energy 35")]
    [InlineData("eagle_game", "011111112345", "energy 57")]
    public void PlayedToTheEndAGamePaysItsPrizesAndTheJackpot(string name, string filledSections, string winnings)
    {
        Enter(name);
        int steps = filledSections.Length;
        for (int step = 1; step <= steps; step++)
        {
            Assert.Equal($"{step}/{steps}", game.TextOf("StepText"));
            Assert.Equal(filledSections[step - 1] - '0', 5 * StepBar.Value, 0.01);
            Assert.Equal(step == 1 ? "Leave" : "Take it & go", ((PushButton)game.Find("LeaveGame")).Text);
            Pick(0, "energy");
        }
        game.Advance(3);
        Assert.Equal([winnings], game.Shown);
        game.Claim();
        AssertBackAtTheSlot();
        Assert.Equal(steps, game.Reported("mini_game_step").Count);
        Assert.Single(game.Reported("mini_game_started"));
        Assert.Single(game.Reported("mini_game_end"));

        var (reach, complete) = isShell
            ? (ActionType.ShellGameReachStep_X_Repeat_Y, ActionType.CompleteShellGame_X_Times)
            : (ActionType.EagleGameReachStep_X_Repeat_Y, ActionType.CompleteEagleGame_X_Times);
        var games = game.Asset<Table<int, AchievementConfig>>("AchievementConfigs");
        var shown = games.Elements[AchievementGameTypes.Weekly].AchievementAmounts;
        var saved = game.Server.Act(turn => turn.Player.Achievements.Single().Progress);
        Assert.Equal((steps, 1), (shown[reach].Amounts.Single(), shown[complete].AmountX));
        Assert.Equal((steps, 1), (saved.RunsOf((int)reach)!.Single(), saved.Counts[(int)complete]));
    }

    [Theory]
    [InlineData("shell_game", "5")]
    [InlineData("eagle_game", "4")]
    public void TheStepBarFillsOnAndThenItsWindowFollowsWithAllThatIsInIt(string name, string bonusStep)
    {
        Enter(name);
        Pick(0, "energy");
        Pick(0, "energy", seconds: 0);
        var mark = game.Find($"BonusStep{bonusStep}");
        var place = mark.Position;
        while (StepBar.Value < 0.4f) game.Advance(0.02);
        Assert.Equal(place, mark.Position);

        float section = StepBar.Size.X / 5;
        while (StepBar.Value > 0.2f)
        {
            game.Advance(0.02);
            Assert.Equal((0.4f - StepBar.Value) * 5 * section, (place - mark.Position).Length(), 0.5f);
        }
    }

    [Theory]
    [InlineData("shell_game", "bomb")]
    [InlineData("eagle_game", "snake")]
    public void InWinterTooABrokenOffVideoLeavesTheOfferUsable(string name, string trap)
    {
        game.Server.Tamper = (path, body) => path == "init" ? body.Replace("\"season\":\"Default\"", "\"season\":\"Winter\"") : body;
        game.Asset<StringVariable>("CurrentSeason").Value = "Winter";
        Enter(name);
        if (isShell) Assert.Equal("Winter", ((Skeleton)game.Find("Steward")).Skin);
        Pick(0, trap);
        game.Tap("WatchAd", 1);
        game.Tap("CloseAd", seconds: 2);
        Assert.True(game.Server.Act(turn => Run(turn).Price != null));
        game.Tap("PayOffer", seconds: 2);
        Assert.Null(game.TryFind("FailOffer"));
    }

    [Fact]
    public void TheCalendarsThirdDayLeadsIntoAShellGameAndBack()
    {
        game.Server.Act(turn => { turn.Player.RewardCalendar = new() { LastDay = turn.Today - 1, Streak = 2, Progress = 2 }; });
        game.Open("ID_Popup_RewardCalendar");
        game.Advance(2);
        game.Tap("TapToClaim", seconds: 4);
        game.Claim();
        game.Tap("Start", seconds: 9);
        isShell = true;
        Pick(0, "energy");
        Leave();
        game.Claim();
        AssertBackAtTheSlot();
    }

    [Theory]
    [InlineData("shell_game", "bomb")]
    [InlineData("eagle_game", "snake")]
    public void ATrapIsPassedWithAVideoThenWithCoinsAndTheWinningsAreKept(string name, string trap)
    {
        Enter(name);
        Pick(0, "energy");
        Pick(0, trap);
        game.PressKey(Key.Back);
        game.Tap(new System.Numerics.Vector2(10, 700));
        // A tap that was meant for the next card or cup buys nothing.
        var next = game.Find(isShell ? "Card1" : "Cup1");
        foreach (float down in (float[])[0.01f, 0.5f, 0.99f]) game.Tap(next.ToCanvas(next.Size * new System.Numerics.Vector2(0.5f, down)));
        game.Tap("GiveUp", 1);
        game.Tap("PlayOn", 1);
        game.Tap("WatchAd", seconds: 6);
        game.Tap("CloseAd", seconds: 2);
        Assert.Null(game.TryFind("FailOffer"));

        Pick(1, trap);
        Assert.Null(game.TryFind("WatchAd"));
        long price = 0;
        game.Server.Act(turn => { (price, turn.Player.Wallet.Coin) = (Run(turn).Price!.Value, 0); });
        game.Asset<LongVariable>("PlayerCoin").Value = price;
        game.Tap("PayOffer", 1);
        Assert.NotNull(game.TryFind("FailOffer"));

        game.Server.Act(turn => { turn.Player.Wallet.Coin = price + 7; });
        game.Asset<LongVariable>("PlayerCoin").Value = price + 7;
        game.Tap("PayOffer", seconds: 2);
        Assert.Equal(7, game.Coins);
        Pick(2, "energy");
        Leave();
        Assert.Equal(["energy 2"], game.Shown);
        game.Claim();
        AssertBackAtTheSlot();
        Assert.Equal(2, game.Reported("paid_by").Count);
    }

    [Theory]
    [InlineData("shell_game", "bomb")]
    [InlineData("eagle_game", "snake")]
    public void ARefusedPickCanBeRepeatedAndGivingUpLosesAll(string name, string trap)
    {
        Enter(name);
        game.Server.Script = path => path.EndsWith("-game/step") ? new(200, """{"isSuccess":false}""") : null;
        Pick(0, "energy");
        Assert.Empty(game.Reported("mini_game_step"));
        game.Server.Script = static _ => null;
        Pick(0, "energy");
        Pick(0, trap);
        game.Tap("GiveUp", 1);
        game.Tap("ConfirmLeave", seconds: 6);
        AssertBackAtTheSlot();
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
    }

    /// <summary>
    /// A trap brings the offer to pay or to give up. Whoever taps one of these buttons twice may hit the next question with his second tap,
    /// while that is still growing or shrinking. This must not answer it.
    /// </summary>
    [Theory]
    [InlineData("shell_game", "bomb")]
    [InlineData("eagle_game", "snake")]
    public void ADoubleTapAtAnOfferLosesNothing(string name, string trap)
    {
        Enter(name);
        Pick(0, trap);
        for (double pause = 0; pause < 0.15; pause += 0.02)
        {
            TapTwice("GiveUp");
            TapTwice("PlayOn");
            Assert.True(game.Shows("PayOffer"));

            void TapTwice(string button)
            {
                var place = game.Find(button).CanvasPosition;
                game.Tap(place);
                game.Advance(pause);
                game.Tap(place);
                game.Advance(0.5);
            }
        }
        Assert.Empty(game.Reported("mini_game_end"));
    }

    /// <summary>
    /// The player taps the button to leave the game, and at once picks a card or cup. The question whether he wants to leave comes a moment
    /// after his tap, but the pick must not count.
    /// </summary>
    [Theory]
    [InlineData("shell_game", "bomb", 0), InlineData("shell_game", "bomb", 0.1)]
    [InlineData("eagle_game", "snake", 0), InlineData("eagle_game", "snake", 0.1)]
    public void NothingCanBePickedOnceLeavingWasAskedFor(string name, string trap, double replyDelay)
    {
        Enter(name);
        Pick(0, "energy");
        game.Server.Api.Faults.Next = _ => new() { DelaySeconds = replyDelay };
        game.Tap("LeaveGame");
        Pick(1, trap);
        game.Tap("PlayOn", 1);
        Pick(1, "energy");
        Leave();
        Assert.Equal(["energy 2"], game.Shown);
        game.Claim();
        AssertBackAtTheSlot();
    }

    [Theory, InlineData("shell_game"), InlineData("eagle_game")]
    public void TwoGamesThatCameTogetherArePlayedOneAfterTheOther(string name)
    {
        game.Grant(Trigger.LevelUpReward, new RewardDataObject(name, 2));
        Enter(name);
        Pick(0, "energy");
        Leave();
        game.Claim();
        game.Tap("Start", seconds: 9);
        Pick(0, "energy");
        Leave();
        game.Claim();
        AssertBackAtTheSlot();
    }

    /// <summary>
    /// Leaves the first of two games with nothing, and presses SPIN as soon as the curtain has opened. The second game's start card comes a
    /// moment later, and would cover the spin and even a raid.
    /// </summary>
    [Fact]
    public void NoSpinBeginsBetweenTwoGamesThatCameTogether()
    {
        game.Grant(Trigger.LevelUpReward, new RewardDataObject("shell_game", 1));
        Enter("shell_game");
        game.Tap("LeaveGame", 1);
        game.Tap("ConfirmLeave", 1);
        game.Until(() => game.Asset<TransitionStateMachine>().Current == null);
        game.Tap("SpinButton", 1);
        Assert.False(game.IsOn("IsSlotSpinning"));
        Assert.True(game.Shows("StartCard"));
    }

    [Theory]
    [InlineData("shell_game", 20)]
    [InlineData("eagle_game", 12)]
    public void AnInterruptedGameGoesOnWhereItWasLeft(string name, int steps)
    {
        game.Server.Act(turn => (name == "shell_game" ? turn.Player.ShellGame : turn.Player.EagleGame)
            .Interrupted.Add(new() { Tier = 3, Step = 7, Winnings = [new("energy", 30)] }));
        Enter(name, tier: 3);
        if (isShell) Assert.Equal(3, game.Asset<IntVariable>("ShellGameType").Value);
        Assert.Equal($"8/{steps}", game.TextOf("StepText"));
        Pick(0, "energy");
        Assert.Equal($"9/{steps}", game.TextOf("StepText"));
        Leave();
        Assert.Equal(["energy 31"], game.Shown);
    }

    [Theory, InlineData("shell_game"), InlineData("eagle_game")]
    public void AGameThatWasLeftAtATrapBeginsWithItsOffer(string name)
    {
        game.Server.Act(turn => (name == "shell_game" ? turn.Player.ShellGame : turn.Player.EagleGame).Interrupted.Add(new()
        {
            Tier = 3, Step = 7, Winnings = [new("energy", 30)], Hidden = [new("energy", 1), new("energy", 1)], TrapsMet = 1, Price = 5,
        }));
        Enter(name, tier: 3);
        game.Advance(3);
        game.Tap("PayOffer", seconds: 2);
        Pick(1, "energy");
        Leave();
        Assert.Equal(["energy 31"], game.Shown);
        game.Claim();
        AssertBackAtTheSlot();
    }

    [Theory]
    [InlineData("shell_game", "bomb")]
    [InlineData("eagle_game", "snake")]
    public void TooFewCoinsLeadToTheCoinPackAndBack(string name, string trap)
    {
        Enter(name);
        game.Asset<LongVariable>("PlayerCoin").Value = 100;
        Pick(0, trap);
        Assert.Equal(ButtonColor.Grey, PayColor);
        game.Tap("PayOffer", seconds: 3);
        Assert.Equal(game.Server.Act(turn => Run(turn).Price) - 100, game.Asset<LongVariable>("RequiredCurrencyForRevive").Value);
        game.Server.Act(turn => { turn.Player.Wallet.Coin = 100; });
        BuyPack();
        Assert.Equal(ButtonColor.Green, PayColor);
        game.Tap("PayOffer", seconds: 2);
        Assert.Null(game.TryFind("FailOffer"));
        Pick(1, "energy");
        Leave();
        game.Claim();
        AssertBackAtTheSlot();
    }

    [Theory]
    [InlineData("shell_game", "bomb")]
    [InlineData("eagle_game", "snake")]
    public void TheCounterOverTheFailOfferSellsOnePack(string name, string trap)
    {
        Enter(name);
        Pick(0, trap);
        long before = game.Coins;
        game.Tap("FailOfferCounter", 1);
        game.Tap("FailOfferCounter", 1);
        Assert.IsType<Game.Shop.PanelHandlerOfferShellGamePack>(game.Asset<VisiblePanels>("VisiblePanels").Top);
        BuyPack();
        Assert.True(game.Coins > before);
        game.Tap("GiveUp", 1);
        game.Tap("ConfirmLeave", seconds: 6);
        AssertBackAtTheSlot();
        Assert.Null(game.TryFind("FailOfferCounter"));
    }

    [Fact]
    public void ASecondClimbLeavesNothingMoreBehindThanTheFirst()
    {
        var left = new HashSet<(int Listeners, int Tweens)>();
        for (int visit = 0; visit < 2; visit++)
        {
            Enter("eagle_game");
            Leave();
            left.Add((game.Host.Assets.All.OfType<GameEvent>().Sum(heard => heard.EventListeners.Count), game.Host.Tweens.Count));
        }
        Assert.Single(left);
    }

    [Fact]
    public void AClimbThatWaitsForAPickAllocatesNothing()
    {
        Enter("eagle_game");
        Assert.Equal(0, TestGame.BytesOfFrames(game.Host, 30));
    }

    private PickRun Run(Turn turn) => (isShell ? turn.Player.ShellGame : turn.Player.EagleGame).Current!;

    private void Enter(string name, int tier = 1)
    {
        isShell = name == "shell_game";
        game.Grant(Trigger.LevelUpReward, new RewardDataObject(name, tier));
        game.Raise("StartLevelUpPendingRewardsQueue");
        game.Claim(readyAfter: 2);
        game.Tap("Start", seconds: 9);
        if (!isShell && !knowsEagleRules) game.Tap("CloseButton", seconds: 3);
        else game.Advance(1);
        knowsEagleRules = !isShell;
    }

    /// <summary>Picks a card or cup, and changes the game on the server so that this is hidden in it.</summary>
    private void Pick(int index, string hidden, double seconds = 7.8)
    {
        game.Server.Act(turn => { Run(turn).Hidden = [.. Run(turn).Hidden.Select(_ => new RewardDataObject(hidden, 1))]; });
        game.Tap($"{(isShell ? "Card" : "Cup")}{index}");
        // A second tap follows at once, and must not count.
        if (hidden == "energy") game.Tap($"{(isShell ? "Card" : "Cup")}1", seconds);
        else game.Advance(3);
    }

    private void BuyPack()
    {
        game.Tap("Buy");
        game.AnswerStore();
        game.ClosePurchaseResult();
        game.Claim(readyAfter: 2);
    }

    private void Leave()
    {
        game.Tap("LeaveGame", 1);
        game.Tap("ConfirmLeave", seconds: 6);
    }

    private void AssertBackAtTheSlot()
    {
        game.Advance(1);
        Assert.Null(game.TryFind("LeaveGame"));
        Assert.False(game.IsLocked);
        Assert.False(game.IsOn("IsShellGameActive"));
        Assert.True(game.Machine.IsIdle);
    }
}
