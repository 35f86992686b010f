using System.Numerics;
using Bistro.Engine;
using Bistro.Game.DevTools;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.MiniGames;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.MiniGames;
using Bistro.GameServer.Shop;
using Bistro.Tests.Shop;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.MiniGames;

/// <summary>Plays the trail (a mini-game on a long board) from its icon.</summary>
public sealed class TrailTests : IDisposable
{
    private const string Icon = "Button_viziv_uriz_game_entry", Go = "TrailSpinButton";
    private static readonly int[] WheelValues = [1, 7, 3, 9, 5, 12, 2, 8, 4, 11, 6, 10];

    private ClientGame game = null!;

    private TrailConfig Config => game.Asset<TrailConfig>();
    private int ServerStep => game.Server.Act(turn => turn.Player.Trail.Step);
    private int Spins => game.Server.Requests.Count(path => path == "trail/spin");
    private bool IsBusy => game.IsOn("IsTrailGameWheelSpinning") || game.IsOn("TrailIsGameStepOngoing");
    private IEnumerable<TrailBase> Bases => game.Find("TrailBoard").GetAll<TrailBase>();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, 11)]
    public void AutomaticSpinsLeadToTheTempleAndEachMilestoneIsPaidOnce(int type, int days)
    {
        Start(days);
        Enter(step: type == 1 ? 0 : 600, items: 500, bet: type == 1 ? 10 : 5);
        Assert.Equal(type, Config.CurrentTrailType);
        for (int tries = 0; !Config.IsCompleted; tries++)
        {
            Assert.InRange(tries, 0, 10);
            game.Hold(Go, 0.9);
            PlayOut();
        }
        int paid = game.Reported("reward_collected").Count(reward => reward.Contains($"{Trigger.TrailGameMilestoneReward}"));
        Assert.Equal(type == 1 ? 10 : 3, paid);
        long refund = Assert.Single(game.Server.Act(turn => turn.Player.Rewards.Pending)).ContainedRewards[0].Value;
        var worths = Config.Missions.Select(mission => Catalogue.WorthOf(11, mission.Milestones[^1].Rewards.ContainedRewards)).ToList();
        Assert.Equal(worths.Max(), worths[^1]);
        var lastPrize = Config.Missions[^1].Milestones[^1].Rewards.ContainedRewards;
        Assert.Contains($"chest_type={lastPrize.Single(prize => prize.Name == "chest").Value}", game.Reported("chest_collected")[^1]);
        Assert.Equal(("10/10", Spins), (game.TextOf("MilestoneCount"), game.Reported("mini_game_step").Count));
        Assert.Equal($"{refund}", game.TextOf("TrailItems"));

        game.Advance(1);
        game.Tap("LeaveCompletedGame");
        game.Advance(6);
        int energy = game.Server.Act(turn => turn.Player.Wallet.Energy);
        game.Tap("Claim");
        AssertBackAtTheSlot();
        Assert.Equal(energy + refund, game.Server.Act(turn => turn.Player.Wallet.Energy));
        Assert.Null(game.TryFind(Icon));
    }

    [Fact]
    public void WhoLeavesAFinishedTrailFindsEnergyInPlaceOfItsItemsAmongTheLiveEventsPrizes()
    {
        Start(beside: EventKind.LiveEvent);
        Assert.True(IsItemPromised());
        Enter(step: 990, items: 10, bet: 10);
        game.Tap(Go);
        PlayOut();
        game.Advance(1);
        game.Tap("LeaveCompletedGame");
        game.Advance(8);
        Assert.False(IsItemPromised());

        bool IsItemPromised() => game.Asset<LiveEventConfig>().Missions.SelectMany(mission => mission.Milestones)
            .Any(milestone => milestone.Rewards.ContainsReward("trail_item"));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void AnyMixOfBetsAndBonusesKeepsBoardBarAndServerTogether(int seed)
    {
        var dice = new Random(seed);
        Start();
        Enter(step: 0, items: 1000, bet: 1);
        var asked = game.Hear("RequestCollectPendingRewardsTrailMilestoneRewards");
        for (int moves = 0; !Config.IsCompleted; moves++)
        {
            Assert.InRange(moves, 0, 200);
            for (int taps = dice.Next(Config.Bets.Count); taps > 0; taps--) game.Tap("TrailBet");
            Script(WheelValues[dice.Next(WheelValues.Length)], bonus: dice.Next(8) switch { 0 => 5, 1 => 10, _ => 1 });
            int before = Config.CompletedMilestoneCountRegardingCurrentMissionPoints();
            asked.Clear();
            game.Tap(Go);
            PlayOut();
            int passed = Config.CompletedMilestoneCountRegardingCurrentMissionPoints();
            Assert.Equal($"{passed}/10", game.TextOf("MilestoneCount"));
            // A flight may pass several prizes, which come in one popup.
            Assert.Equal(game.IsOn("TrailIsFastForwarding") ? Math.Min(passed - before, 1) : passed - before, asked.Count);
            if (Config.IsCompleted) break;
            Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
            AssertOnTheServersTile();
            Assert.DoesNotContain(Bases.SelectMany(section => section.PathTiles),
                tile => tile.TileStepNumber <= ServerStep && tile.Children.Any(part => part is WorldRewardHolder { IsActive: true }));
        }
        Assert.IsType<PanelHandlerMiniGameCompleted>(game.Top);
    }

    [Fact]
    public void ATapEndsAutomaticSpinsAfterTheMove_AndTheLastItemBringsTheOffer()
    {
        Start();
        Enter(step: 0, items: 3, bet: 1);
        Script(1);
        game.Hold(Go, 0.9);
        game.Advance(0.4);
        game.Tap(Go);
        PlayOut();
        Assert.Equal((1, "GO"), (Spins, game.TextOf("TrailSpinText")));

        Script(4);
        game.Hold(Go, 0.9);
        PlayOut();
        game.Advance(1);
        Assert.Equal((3, "GO", "ID_Offer_OutOfTrailItem"), (Spins, game.TextOf("TrailSpinText"), game.Top?.PopupTypeID?.Name));

        game.Tap("Buy");
        game.AnswerStore();
        game.ClosePurchaseResult();
        game.Advance(1.3);
        game.Tap("Claim");
        game.Advance(4);
        Assert.Equal($"{game.Server.Act(turn => turn.Player.Wallet.TrailItem)}", game.TextOf("TrailItems"));
        Assert.NotEqual("0", game.TextOf("TrailItems"));
        Script(1);
        game.Tap(Go);
        PlayOut();
        Assert.Equal(4, Spins);
    }

    /// <summary>
    /// "Back" must end automatic spins and lead out. Otherwise the player would be caught in the game until his items are gone.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(0, 2)] // Ends on coins, which he collects first.
    [InlineData(228, 2)] // Ends on a chest.
    public void TheWayBackLeadsOutOfAutomaticSpins(int from, int steps)
    {
        Start();
        Enter(from, items: 50, bet: 1);
        Script(steps);
        game.Hold(Go, 0.9);
        game.Advance(0.4);
        game.Tap("Back");
        PlayOut();
        Assert.InRange(Spins, 1, 2);
        AssertBackAtTheSlot();
    }

    /// <summary>Who claims a prize with one tap too many hits the board. That must not undo his tap on "Back".</summary>
    [Fact]
    public void ATapOnTheBoardBesideAPrizeDoesntCancelTheWayBack()
    {
        Start();
        Enter(step: 0, items: 5, bet: 1);
        Script(2); // Ends on coins.
        game.Tap(Go);
        game.Advance(0.4);
        game.Tap("Back");
        game.Until(() => game.Top is PanelHandlerRewardPending);
        game.Advance(1.1);
        game.Tap("Claim", seconds: 0.8);
        Assert.True(IsBusy && game.Top == null);
        game.Tap(new Vector2(100, 700));
        PlayOut();
        AssertBackAtTheSlot();
    }

    [Fact]
    public void AutomaticSpinsCollectTheirPrizesThemselves()
    {
        Start();
        Enter(step: 0, items: 3, bet: 1);
        Script(2); // Ends on coins, on energy and on coins again.
        game.Hold(Go, 0.9);
        game.Advance(30);
        Assert.Equal((3, 6), (Spins, ServerStep));
    }

    [Fact]
    public void AfterEveryKindOfMoveTheStewardStandsOnTheServersTile()
    {
        Start();
        Enter(step: 5, items: 200, bet: 3);
        (int Value, int Bonus, int EndsOn, string Passed, int NextPrizeIn)[] moves =
        [
            (3, 1, 14, "0/10", 16), // Ends on energy.
            (3, 1, 32, "1/10", 48), // Moves twice, over the first milestone.
            (6, 1, 50, "1/10", 30), // Ends on the first tile of the board's next section.
            (10, 1, 80, "2/10", 70), // Ends on a milestone.
            (12, 5, 260, "4/10", 60), // Flies over two milestones.
            (3, 5, 305, "4/10", 15), // Gets a bonus, but walks, as the way is short.
            (11, 1, 338, "5/10", 92), // Ends on coins behind a milestone.
            (7, 5, 548, "6/10", 2), // Moves twice, and flies each time.
        ];
        foreach (var move in moves)
        {
            Script(move.Value, move.Bonus);
            game.Tap(Go);
            PlayOut();
            Assert.Equal((move.EndsOn, move.Passed), (ServerStep, game.TextOf("MilestoneCount")));
            Assert.Equal($"{move.NextPrizeIn} steps to the next prize", game.TextOf("NextPrize"));
            AssertOnTheServersTile();
            Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
        }
    }

    [Theory]
    [InlineData(6, false)] // Brings 12 steps at this bet, but isn't the best slice.
    [InlineData(12, true)]
    public void TheFanfareIsForTheBestSliceWhateverTheBet(int value, bool isHeard)
    {
        Start();
        Enter(step: 0, items: 2, bet: 2);
        Script(value);
        game.Tap(Go);
        bool wasHeard = false;
        for (int frame = 0; frame < 120; frame++)
        {
            game.Advance(1 / 60.0);
            wasHeard |= game.Asset<AudioSourceHolder>().List.Any(static source =>
                source is { IsPlaying: true, Clip.Name: "TrailWheelMaxRewardSFX" });
        }
        Assert.Equal(isHeard, wasHeard);
    }

    [Fact]
    public void TheWheelSetsOffWithAWholeTurnAlsoFromItsLastSlice()
    {
        Start();
        Enter(step: 0, items: 2, bet: 1);
        Script(WheelValues[^1]);
        game.Tap(Go);
        PlayOut();
        var disc = ((PrizeWheel)game.Find("TrailWheel")).Disc;
        game.Tap(Go);
        float turned = 0, last = disc.Rotation;
        for (int moving = 0, frame = 0; moving < 15 && frame < 120; frame++)
        {
            game.Advance(1 / 60.0);
            turned += (disc.Rotation - last + 720) % 360;
            last = disc.Rotation;
            if (turned > 0) moving++;
        }
        Assert.InRange(turned, 360, 720);
    }

    [Fact]
    public void NothingDisturbsADoubleMoveWhoseFirstPassEndsJustBeforeAMilestone()
    {
        Start();
        Enter(step: 413, items: 20, bet: 1);
        Script(3, bonus: 5);
        game.Tap(Go);
        for (int frame = 0; frame < 600 && game.TryFind("DoubleMoveBanner") == null; frame++) game.Advance(1 / 60.0);
        game.Find("DoubleMoveBanner");
        Assert.Equal((true, false), (game.IsLocked, ((Button)game.Find("TrailBet")).IsInteractable));
        foreach (string button in new[] { Go, "TrailBet" }) game.Tap(button);
        game.Raise("RewardBatchEnded");
        PlayOut();
        Assert.Equal((1, 443, "×1"), (Spins, ServerStep, ((PushButton)game.Find("TrailBet")).Text));
        AssertOnTheServersTile();
    }

    [Fact]
    public void TheBetIsKeptTheBarAnswersAndTheSecondVisitNeedsNoEntryPopup()
    {
        Start();
        Enter(step: 12, items: 2, bet: 3);
        game.Advance(1);
        Assert.Contains("36", game.Find("TrailWheel").Words());
        game.Tap("Milestone0");
        game.Advance(0.4);
        Assert.Equal("18 steps to go", game.TextOf("StepsToMilestone"));

        game.Tap(Go);
        game.Advance(2);
        Assert.Equal("ID_Offer_OutOfTrailItem", game.Top?.PopupTypeID?.Name);
        game.Tap("CloseButton");
        game.Advance(1);
        game.Tap("Back");
        AssertBackAtTheSlot();
        Assert.Equal((0, 1), (Spins, game.Reported("mini_game_end").Count));

        game.Tap(Icon);
        game.Advance(4);
        Assert.Equal("×3", ((PushButton)game.Find("TrailBet")).Text);
    }

    [Theory]
    [InlineData("refused")]
    [InlineData("unreadable")]
    [InlineData("lost")]
    [InlineData("minimised")]
    public void TroubleEndsAutomaticSpinsAndTheBoardStaysTrueToTheServer(string trouble)
    {
        Start();
        Enter(step: 0, items: 20, bet: 1);
        Script(1);
        game.Hold(Go, 0.9);
        Assert.Equal("STOP", game.TextOf("TrailSpinText"));
        game.Server.Script = _ => null;
        if (trouble == "refused") game.Server.Act(turn => { turn.Player.Wallet.TrailItem = 0; });
        if (trouble == "minimised") game.Host.SetInBackground(true);
        if (trouble == "minimised") game.Host.SetInBackground(false);
        game.Server.Tamper = (path, body) => path != "trail/spin" ? body : trouble switch
        {
            "unreadable" => "{",
            "lost" when Spins > 1 => throw new HttpRequestException("The reply broke off"),
            _ => body,
        };
        if (trouble == "unreadable") Assert.Throws<AggregateException>(() => game.Advance(3));
        else game.Advance(3);
        if (trouble == "lost")
        {
            game.Until(() => game.TryFind("Answer") != null);
            game.Server.Tamper = static (_, body) => body;
            game.Tap("Answer");
        }
        PlayOut();

        Assert.Equal("GO", game.TextOf("TrailSpinText"));
        Assert.Equal(trouble switch { "refused" => "0", "minimised" => "19", _ => "18" }, game.TextOf("TrailItems"));
        AssertOnTheServersTile();
    }

    [Fact]
    public void WhenTheEventEndsInAMoveTheMoveEndsFirstAndTheSceneClosesOnce()
    {
        Start();
        Enter(step: 20, items: 20, bet: 1);
        game.Calendar.Advance(TimeSpan.FromMilliseconds(Config.EventEndsAt - game.Server.Act(turn => turn.Now) - 3000));
        var heard = game.Hear("RequestCollectPendingRewardsTrailMilestoneRewards", "OnButtonClickedCloseTrail");
        Script(12);
        game.Hold(Go, 0.9);
        PlayOut();
        // He reads of the refund for unused items.
        game.Until(() => game.Shows("RefundInfo"));
        game.Advance(1);
        game.Tap("Claim", seconds: 2);
        AssertBackAtTheSlot();
        Assert.Equal(["RequestCollectPendingRewardsTrailMilestoneRewards", "OnButtonClickedCloseTrail"], heard);
        Assert.Equal(1, Spins);
    }

    [Fact]
    public void ATrailThatOpensDuringPlayBringsItsIcon()
    {
        game = new(new() { Level = 11, Days = 5, HasWholeCalendar = true });
        game.Asset<BoolVariable>("SkipFirstLoginPopupQueue").Value = true;
        game.StartInMainScene();
        Assert.Null(game.TryFind(Icon));
        game.Calendar.Advance(TimeSpan.FromDays(1));
        game.Raise("StartLevelUpPendingRewardsQueue");
        game.Advance(4);
        Assert.Contains("20", game.Find(Icon).Words());
    }

    [Fact]
    public void KilledInAMoveTheRewardsComeAtLoginAndTheStewardHasArrived()
    {
        string folder = Directory.CreateTempSubdirectory("bistro-trail-").FullName;
        Start(dataFolder: folder);
        Enter(step: 20, items: 20, bet: 1);
        Script(12);
        game.Tap(Go);
        game.Advance(2);
        string copy = game.Kill();

        game = new(new() { Level = 11, Events = [EventKind.Trail] }, copy);
        Bistro.Game.BistroGame.Start(game.Host, game.Settings);
        game.EnterAgain();
        game.Advance(2);
        Assert.True(game.Asset<PendingRewards>("PlayerPendingRewardsToBeCollected").Has(Trigger.TrailGameMilestoneReward));
        game.Tap("Claim");
        game.Advance(5);
        game.Tap(Icon);
        game.Advance(4);
        Assert.Equal((32, "1/10"), (ServerStep, game.TextOf("MilestoneCount")));
        AssertOnTheServersTile();
    }

    [Fact]
    public void ALookupThatComesBackAfterItsBaseMovedOnOrWentChangesNothing()
    {
        Start();
        Enter(step: 0, items: 0, bet: 1);
        var section = Bases.Last();
        foreach (int index in new[] { 7, 3 }) section.CarryPathAt(index);
        game.Advance(0.6);
        Assert.Equal(
            ["77 coin", "80 milestone", "81 coin", "83 double_move", "85 energy", "88 coin", "91 double_move", "93 coin", "95 energy"],
            section.PathTiles.Where(tile => tile.TileCurrentReward != "none" && tile.TileStepNumber < 96)
                .Select(tile => $"{tile.TileStepNumber} {tile.TileCurrentReward}"));

        section.CarryPathAt(5);
        section.Object.Destroy();
        game.Advance(0.6);
        Assert.All(section.PathTiles, tile => Assert.Equal("none", tile.TileCurrentReward));
    }

    [Fact]
    public void TheSimplerButtonActsOnEveryPressAndAHoldNeedsItems()
    {
        game = new();
        int actions = 0;
        var button = game.Put(new TrailButtonController { ButtonActions = () => actions++ });
        var heard = game.Hear("OutOfTrailItem");
        game.Asset<IntVariable>("TrailBetMultiplier").Value = 1;
        foreach (int items in new[] { 0, 1 })
        {
            Config.TrailItems.Value = items;
            button.OnPointerDown();
            game.Advance(1);
            button.OnPointerUp();
            game.Advance(0.3);
            Assert.Equal((items == 1, 1 + 2 * items, 1), (game.IsOn("IsTrailGameAutoSpinEnabled"), actions, heard.Count));
        }
    }

    [Fact]
    public void WhoComesBackAfterTheEndIsPaidForDiceAndNotForBoots()
    {
        Start(days: 11);
        game.Calendar.Advance(TimeSpan.FromDays(3));
        game.RestartProgram();
        game.EnterAgain();
        game.Advance(5);
        Assert.Contains("Rewards_trail_item_PR_2", game.TextOf("RefundRate"));
        game.Tap("Claim");
        game.Advance(3);
        Assert.Null(game.TryFind(Icon));
    }

    private void Start(int days = 0, string? dataFolder = null, params EventKind[] beside)
    {
        game = new(new() { Level = 11, Days = days, Events = [EventKind.Trail, .. beside] }, dataFolder);
        game.StartInMainScene();
    }

    private void Enter(int step, int items, int bet)
    {
        game.Server.Act(turn => { (turn.Player.Trail.Step, turn.Player.Wallet.TrailItem) = (step, items); });
        game.Tap(Icon);
        game.Advance(0.6);
        game.Tap("EnterTrail");
        game.Advance(4);
        for (int i = 0; i < Config.Bets.IndexOf(bet); i++) game.Tap("TrailBet");
    }

    private void Script(int value, int bonus = 1)
    {
        int bet = game.Asset<IntVariable>("TrailBetMultiplier").Value;
        BonusHitDto? hit = bonus == 1 ? null : new(bonus == 5 ? 3 : 9, bonus);
        game.Server.Script = path => path != "trail/spin"
            ? null
            : new ApiReply(200, game.Server.Act(turn => WireJson.Write(Trail.Move(turn, bet, Array.IndexOf(WheelValues, value), hit))));
    }

    /// <summary>Collects all prizes that come up, until nothing moves on the trail's board any more.</summary>
    private void PlayOut()
    {
        for (int played = 0; IsBusy; played++)
        {
            Assert.True(played < 1500, "The board doesn't come to rest");
            if (game.Top is PanelHandlerRewardPending) game.Tap("Claim");
            else if (game.TryFind("CloseButton") != null) game.Tap("CloseButton");
            else if (game.IsOn("IsChestOpeningActive")) game.Tap(GameHost.CanvasSize / 2);
            game.Advance(0.3);
        }
        game.Advance(0.6);
    }

    private void AssertOnTheServersTile()
    {
        var tile = Bases.SelectMany(section => section.PathTiles)
            .Last(tile => tile.TileStepNumber == ServerStep);
        Assert.InRange(Vector2.Distance(tile.CanvasPosition, game.Find("TrailSteward").CanvasPosition), 0, 1);
        Assert.InRange(tile.CanvasPosition.Y, 800, 900);
        Assert.False(game.IsLocked);
    }

    private void AssertBackAtTheSlot()
    {
        game.Advance(6);
        Assert.Null(game.TryFind(Go));
        Assert.False(game.IsLocked);
    }
}
