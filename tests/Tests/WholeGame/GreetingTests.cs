using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Raids;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Slot;
using Bistro.GameServer.Social;
using Bistro.GameServer.Ui;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.Tests.WholeGame;

/// <summary>
/// Goes through the popups that greet a player before his first spin. There must be few of them, however much there is to tell, and the
/// others must come while he plays.
/// </summary>
public class GreetingTests
{
    [Theory, InlineData(12), InlineData(24), InlineData(Restaurants.LevelCount + 1)]
    public void EachMorningBringsTheCalendar_AndNoLoginMoreThanTwoPopupsBesideIt_NorAnOffer(int level)
    {
        bool isOnArena = level > Restaurants.LevelCount;
        using var player = new CountingPlayer(Scenario.Real with { Level = level, IsOnArena = isOnArena, HasWelcomeGift = false });
        var all = new List<Type>();
        var offers = PopupQueues.Table.Where(popup => popup.IsOffer).Select(popup => popup.Id).ToHashSet();
        for (int login = 0; login < 10; login++)
        {
            var greeting = player.GoThroughGreeting();
            all.AddRange(greeting);
            string names = $"{player.SecondsUntilSpin} s: {string.Join(", ", greeting.Select(type => type.Name))}";
            Assert.True(greeting.Count <= (login % 2 == 0 ? 4 : 2), names);
            Assert.True(greeting.Contains(typeof(PanelHandlerRewardCalendar)) == (login % 2 == 0), names);
            Assert.Empty(player.Greeted.Intersect(offers));
            // The first start takes longer, as it shows that he can hold more energy and shields. Later ones may include a mini-game.
            if (login < 2) Assert.True(player.SecondsUntilSpin < (login == 0 ? 20 : 15), names);
            player.WalkAway(TimeSpan.FromHours(login % 2 == 0 ? 5 : 19));
            player.RestartProgram();
        }
        Assert.Contains(typeof(PanelHandlerNewsfeed), all);
    }

    /// <summary>
    /// Somebody starts the game at the same time each day, plays until his energy is gone, and looks into the shop. In ten weeks he must
    /// meet every popup that the server can choose for him, except for those that belong to other levels.
    /// </summary>
    [Theory]
    [InlineData(15, "generic_info_popup", "season_ending", "leaderboard_arena")]
    [InlineData(Restaurants.LevelCount + 1, "connect_with_facebook", "offer_starter_pack", "generic_info_popup")]
    public void InTenWeeksEveryPopupGreetsAPlayerWhoStartsOnceADay(int level, params string[] ofOtherLevels)
    {
        bool isOnArena = level > Restaurants.LevelCount;
        using var player = new CountingPlayer(Scenario.Real with { Level = level, IsOnArena = isOnArena, HasWelcomeGift = false });
        var (greeted, later) = (new List<string>(), new List<string>());
        int emptyPresses = 0;
        for (int day = 0; day < 70; day++)
        {
            player.GoThroughGreeting();
            greeted.AddRange(player.Greeted);
            player.Greeted.Clear();
            for (int press = 0; press < 4; press++)
            {
                player.SpinWithoutEnergy();
                Assert.True(player.Greeted.Count <= 1, string.Join(", ", player.Greeted));
                later.AddRange(player.Greeted);
                if (player.Greeted.Count == 0) emptyPresses++;
                player.Greeted.Clear();
            }
            player.Asset<BoolVariable>("ShouldTriggerPriorityPopupQueueOnShopClose").Value = true;
            player.Raise("ShopClosed");
            player.Settle();
            later.AddRange(player.Greeted);
            player.Server.Act(LiveADay);
            player.Host.Preferences.SetProtected(PiggyBankConfig.IntroShownKey, true);
            player.WalkAway(TimeSpan.FromDays(1));
            player.RestartProgram();
        }
        Assert.Equal(0, emptyPresses);
        Assert.Empty(Queued(Moments.Login).Except(ofOtherLevels).Except(greeted));
        Assert.Empty(Queued(Moments.OutOfEnergy | Moments.ShopReturn).Except(ofOtherLevels).Except(later));
        if (!isOnArena) return;
        // Each album is introduced once, and on most of its last days he hears that it ends.
        Assert.Equal(3, greeted.Concat(later).Count(id => id == "generic_info_popup"));
        Assert.InRange(greeted.Count(id => id == "season_ending"), 9, 16);
    }

    /// <summary>
    /// A player has left in the middle of everything: with missions to claim, unused tokens, a pass that he had paid for and a mini-game
    /// that he hadn't begun. When he comes back, only a few popups may greet him, and the rest must come while he plays.
    /// </summary>
    [Theory, InlineData(3), InlineData(14), InlineData(60), InlineData(400)]
    public void WhoComesBackIsWelcomedOnce_SpinsWithinHalfAMinute_AndFindsAllThatWaitedAsHePlays(int days)
    {
        using var player = new CountingPlayer(Scenario.Real with { Level = 30, Days = 14, HasWelcomeGift = false });
        player.GoThroughGreeting();
        player.Server.Act(LeaveMuchOpen);
        player.WalkAway(TimeSpan.FromDays(days));
        for (int start = 1; start <= 2; start++)
        {
            player.RestartProgram();
            var greeting = player.GoThroughGreeting();
            string names = $"{player.SecondsUntilSpin} s: {string.Join(", ", greeting.Select(type => type.Name))}";
            // A reader needs twice these 15 seconds. One of the popups may tell of his losses.
            Assert.True(player.SecondsUntilSpin < 15 && greeting.Count <= 5, names);
            Assert.Equal(start == 1, player.Banners.Contains("We missed you!"));
            if (days > 7) Assert.Empty(player.Greeted.Except(["reward_calendar", "newsfeed"]));
        }
        Assert.True(player.Server.Act(turn => turn.Player.Rewards.Pending.Count) > 1);
        player.Server.Act(turn => turn.Player.Wallet.Energy = 500);
        player.Raise("RequestPlayerState");
        for (int spin = 0; spin < 30; spin++)
        {
            player.Tap("SpinButton");
            player.Settle();
        }
        player.AssertNothingWaits();
        Assert.Empty(player.Server.Act(turn => turn.Player.Absence.Later));
    }

    [Fact]
    public void WhoComesBackAndSpendsHisLastEnergyFindsAllThatWaited_AndNoOffer()
    {
        using var player = new CountingPlayer(Scenario.Real with { Level = 30, Days = 14, HasWelcomeGift = false });
        player.GoThroughGreeting();
        player.Server.Act(LeaveMuchOpen);
        player.WalkAway(TimeSpan.FromDays(14));
        player.RestartProgram();
        player.GoThroughGreeting();
        player.Server.Act(turn => (turn.Player.Wallet.Energy, turn.Player.Energy.NextRefill) = (1, turn.Now + Energy.RefillEvery));
        player.Raise("RequestPlayerState");
        player.Settle();

        player.Tap("SpinButton");
        Assert.DoesNotContain(player.GoThroughGreeting(), popup => popup != typeof(PanelHandlerRewardPending));
        player.AssertNothingWaits();
        Assert.Empty(player.Server.Act(turn => turn.Player.Absence.Later));
    }

    [Fact]
    public void WhoComesBackReadsThatHisTokensAndMissionsOfEndedEventsWerePaid()
    {
        using var player = new CountingPlayer(Scenario.Real with { Level = 30, HasWelcomeGift = false });
        player.GoThroughGreeting();
        player.Server.Act(turn =>
        {
            turn.Player.Wallet.Trident = 9;
            turn.Count(PlayerAction.SpendEnergy, 500);
        });
        player.WalkAway(TimeSpan.FromDays(5));
        player.RestartProgram();
        player.GoThroughGreeting();
        Assert.Superset(
            new HashSet<string> { "We missed you!", "Energy for Tridents", "Energy for Merchant Tokens" }, player.Banners);
    }

    [Theory, InlineData(1, "EventReward, IAP"), InlineData(3, "AntiChurnReward, IAP")]
    public void WhatWasBoughtIsThereAtOnce_AndATournamentsResultAfterAFewSpins(int days, string atOnce)
    {
        using var player = new GameServer.ServerPlayer(new() { Level = 12, HasWholeCalendar = true });
        player.Act(turn =>
        {
            Tournaments.AddPoints(turn, 10);
            turn.Player.Absence.LastDay = turn.Today;
            foreach (var trigger in (Trigger[])[Trigger.IAP, Trigger.EventReward])
                turn.Player.Rewards.Pending.Add(new($"{trigger}", (int)trigger, [new("chest", ChestTypes.Common)]));
        });
        player.Clock.Now += TimeSpan.FromDays(days);
        Assert.Equal(atOnce, Listed());

        player.Act(turn => turn.Player.Profile.IsPlaying = true);
        for (int spin = 0; spin < 5; spin++) player.Act(turn => turn.Rules.OnSpin!(turn, 1, new()));
        Assert.Equal($"{atOnce}, TournamentEndReward", Listed());

        string Listed() => string.Join(", ", player.State.PendingRewards!.Select(bundle => (Trigger)bundle.RewardTrigger)
            .Where(trigger => trigger is Trigger.IAP or Trigger.EventReward or Trigger.AntiChurnReward or Trigger.TournamentEndReward)
            .Select(trigger => $"{trigger}").Order());
    }

    [Fact]
    public void TenLevelsInOneSittingBringThePopupsThatBelongToThem()
    {
        using var player = new CountingPlayer(Scenario.Real with { Level = 12, HasWelcomeGift = false });
        player.GoThroughGreeting();
        player.Greeted.Clear();
        for (int level = 12; level < 22; level++)
        {
            player.TurnToRestaurant();
            player.BuildLastStar();
            player.Settle();
        }
        Assert.Equal(22, player.Server.Act(turn => turn.Level));
        Assert.Empty(Queued(Moments.LevelUp).Except(player.Greeted));
    }

    private static IEnumerable<string> Queued(Moments moments) =>
        PopupQueues.Table.Where(popup => (popup.Moments & moments) != 0).Select(popup => popup.Id);

    /// <summary>Changes the player as a day of play would, so that the popups have something to tell him at his next start.</summary>
    internal static void LiveADay(Turn turn)
    {
        Spins.Play(turn, new() { Bet = 1 });
        if (turn.Today % 5 != 0) Tournaments.AddPoints(turn, 100);
        turn.Player.Offers.PiggyBank = new() { Fill = 100_000, Week = (turn.Today + 1) / 7 };
        turn.Player.Invitations.Points = turn.Today % 2;
        turn.Player.Wallet.Coin = 1000;
        if (turn.Player.Friends.All.FirstOrDefault() is { } request) request.Status = FriendshipStatus.Friends;
        if (Teams.Of(turn) == null)
            TeamMembers.Admit(Teams.Enter(turn.World, Teams.All(turn).First(team => !team.IsFull).Id)!, turn.Player.Id);

        // A new season of the arena begins with the choice of a restaurant.
        if (States.Of(turn).Arena?.AvailableRestaurants is [int level, ..])
            (turn.Player.Arena.Level, turn.Player.Restaurant.IsOnArena) = (level, true);
        if (turn.Player.Restaurant.IsOnArena) turn.Player.Arena.Crowns = 5;
    }

    private static void LeaveMuchOpen(Turn turn)
    {
        LiveADay(turn);
        foreach (var action in Enum.GetValues<PlayerAction>().Where(action => action is > PlayerAction.LoginDay and < PlayerAction.WinCoins))
            turn.Count(action, 500);
        var pass = Achievements.Find(turn, AchievementGameTypes.GoldenPass)!;
        (pass.Progress.IsPaid, pass.Bought[0]) = (true, new(9.99, turn.Level));
        turn.Player.PremiumCalendars.Add(new() { Run = turn.Running(EventKind.PremiumCalendar)!, EndsAt = turn.EndOfDay });
        foreach (var token in GameTokens.All) token.Add(turn.Player.Wallet, 20);
        turn.Player.ShellGame.Ready.Add(new() { Tier = 1, GivenBy = Trigger.LevelUpReward });
    }

    /// <summary>
    /// Goes through the popups that greet a player, and notes which came and how long they took. The greeting is over as soon as he plays a
    /// mini-game that he has won.
    /// </summary>
    private sealed class CountingPlayer(Scenario scenario) : PatientPlayer(scenario)
    {
        private readonly List<Type> shown = [];
        private PanelHandler? last;
        private DateTimeOffset? arrivedAt;

        /// <summary>Whether the first of the popups that the server has chosen has been shown.</summary>
        private bool isQueueShowing;

        /// <summary>The identifiers of the popups that the server has chosen and the game has shown.</summary>
        public HashSet<string> Greeted { get; } = [];

        /// <summary>The titles under which prizes were shown, such as "We missed you!".</summary>
        public HashSet<string> Banners { get; } = [];

        /// <summary>How many seconds passed from the arrival at the slot machine until the player could spin.</summary>
        public double SecondsUntilSpin { get; private set; }

        private SurfaceColor KeyColor => Find("SpinButton").Find("Key")!.Children.OfType<Panel>().First().Color;

        public void SpinWithoutEnergy()
        {
            Asset<IntVariable>("PlayerEnergy").Value = 0;
            Raise("OutOfEnergy");
            Until(() => Top is { IsVisible: true, IsVisibilityAnimationOngoing: false });
            Advance(1);
            CheckPlaceOfSpinButton();
            Settle();
        }

        public List<Type> GoThroughGreeting()
        {
            shown.Clear();
            Greeted.Clear();
            Banners.Clear();
            arrivedAt = null;
            Settle();
            return [.. shown];
        }

        /// <summary>
        /// Fails if a popup has a button where the spin button was. The player may press there once more before he sees the popup, and must
        /// not buy, allow or refuse anything by that. Accepting a friend's gift does no harm.
        /// </summary>
        private void CheckPlaceOfSpinButton()
        {
            var spin = Find("SpinButton");
            for (float x = 0.01f; x < 1; x += 0.14f)
                for (float y = 0.01f; y < 1; y += 0.14f)
                    if (Host.Scenes.Pick(spin.ToCanvas(spin.Size * new Vector2(x, y))) is PushButton { Name: not "AcceptGift" } button)
                        Assert.Fail($"{button} stands where SPIN was: {Describe()}");
        }

        protected override void BeforeFrame()
        {
            base.BeforeFrame();
            if (IsOn("IsPriorityQueueActive") && Top?.PopupTypeID is { } id) Greeted.Add(id.Value);
            if (Host.Scenes.Loaded is [{ Name: SceneNames.Main }]) arrivedAt ??= Calendar.GetUtcNow();
            if (arrivedAt is { } arrival && !IsCalm) SecondsUntilSpin = (Calendar.GetUtcNow() - arrival).TotalSeconds;
            if (Top is PanelHandlerRewardPending && Top.Object.Find("Banner") is Title { IsLive: true } banner) Banners.Add(banner.Value);
            if (Top?.Object.Find("Reasons") is Text { IsLive: true } reasons)
                Banners.UnionWith(reasons.Value.Split('\n')[^1].Split("\u00A0· "));
            bool isPlaying = Host.Scenes.Loaded.Any(scene => scene.GetAll<MiniGameScene>().Any());
            if (IsOn("IsPriorityQueueActive") && !isPlaying && !Locks.IsSpinLocked())
                Assert.Fail($"One could spin under the next popup: {Describe()}");
            isQueueShowing = IsOn("IsPriorityQueueActive") && (isQueueShowing || Top is not (null or PanelHandlerWaitingCircle));
            if (isQueueShowing && !isPlaying && Top == null && KeyColor == ButtonColor.Green)
                Assert.Fail($"It looks as if one could spin between two popups: {Describe()}");
            if (Top == last || Top is PanelHandlerWaitingCircle) return;
            // Some rewards have a popup of their own over the reward popup. Both count as one.
            if (Top is PanelHandlerRewardCompletion) shown[^1] = Top.GetType();
            if (last is PanelHandlerRewardCompletion && Top is PanelHandlerRewardPending) return;
            // A gift's card counts as no popup.
            if (last is PanelHandlerCardGiftsCollection && Top is PanelHandlerCollectibleCardDetail) return;
            last = Top;
            // The list of gifts counts once.
            if (Top is PanelHandlerCardGiftsCollection && shown.LastOrDefault() == Top.GetType()) return;
            if (Top is not (null or PanelHandlerAreYouSure or PanelHandlerRewardCompletion) && !isPlaying) shown.Add(Top.GetType());
        }
    }
}
