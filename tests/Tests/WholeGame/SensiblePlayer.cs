using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.MiniGames;
using Bistro.Game.Social;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.MiniGames;
using Bistro.GameServer.Raids;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Social;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.Tests.WholeGame;

/// <summary>
/// Plays as well as one can without paying or watching videos: he spins, builds, takes part in everything and collects what is free. Where
/// a person would read the screen, he asks the server, but everything that he does goes through the game.
/// </summary>
public class SensiblePlayer(Scenario scenario, string? dataFolder = null) : PatientPlayer(scenario, dataFolder)
{
    /// <summary>
    /// How often he may spin and collect in turns during one visit. If he could go on for longer,
    /// playing would bring more energy than it costs.
    /// </summary>
    private const int MostRounds = 40;

    private const int LongestErrand = 3600, LongestErrandOnABadLine = 60, CoinSlotSpinsASitting = 25;
    private const int SecondsToLook = 10;

    private readonly HashSet<string> seen = [];
    private int sittings, lessonsForChef, lastCoinSlotSpin = CoinSlotSpinsASitting;

    private bool IsLineSound => Server.Api.Faults.Next == null;

    public int Level => Server.Act(turn => turn.Level);

    /// <summary>Plays until the energy is gone and nothing is left to collect.</summary>
    public void Sit()
    {
        (sittings, lastCoinSlotSpin) = (sittings + 1, Asked("coin-slot/spin") + CoinSlotSpinsASitting);
        Settle();
        for (int round = 0; round < 2 || Energy > 0; round++)
        {
            Assert.True(round < MostRounds, $"The energy never runs out: {Describe()}");
            foreach (var occupation in Occupations) occupation();
        }
    }

    /// <summary>
    /// Collects the prizes that the game doesn't offer by itself: those of the team's tournament, and that of a
    /// contest which was decided after the last spin.
    /// </summary>
    public void FetchPrizes()
    {
        Fetch("ID_Popup_Team", Trigger.TeamTournamentTeamRankReward, "Curtain");
        Fetch("ID_Popup_CoinRace", Trigger.ContestReward, "Confirm");
        Fetch("ID_Popup_ArenaOfPower", Trigger.ContestReward2, "Confirm");

        void Fetch(string icon, Trigger prize, string button) =>
            Errand(icon, turn => turn.Player.Rewards.Pending.Exists(bundle => bundle.RewardTrigger == (int)prize), button);
    }

    protected Action[] Occupations =>
    [
        TakeDailyGifts, MeetTeam, FeedChef, Spin, PlayCoinSlot, Build, PlayTokenGames, ClaimMissions, Build, LookAtNewIcons, LookIntoMenu,
        FetchPrizes,
    ];

    /// <summary>
    /// Also makes the moves of the shell game and the eagle game (two mini-games). He picks until the end, and pays to
    /// go on after a trap if he has enough coins.
    /// </summary>
    protected override bool GoOn()
    {
        if (base.GoOn()) return true;
        if (!Host.Scenes.Loaded.Any(static scene => scene.Name is "ShellGame" or "EagleGame")) return false;
        var record = Server.Act(turn => turn.Player);
        if ((record.ShellGame.Current ?? record.EagleGame.Current) is not { } run) return false;
        // If the way past a trap is too dear, he gives up, or leaves while the offer to pay isn't there yet.
        if (run.Price > Coins) return false;
        if (run.Price != null && TapOneOf("PayOffer")) return true;
        return Top == null && (TapOneOf("Card", "Cup") || true);
    }

    private void Spin()
    {
        for (int glances = 0; Energy > 0 || !IsCalm; glances++)
        {
            if (glances * Glance > 4 * LongestErrand) Assert.Fail($"The spins don't end: {Describe()}");
            bool isBetGood = Amount("BetMultiplier") == GoodBet();
            if (IsOn("IsAutoSpinEnabled") && isBetGood && Top == null) GoOn();
            else if (!IsCalm || Page != GamePage.Slot) Help();
            else if (isBetGood || !TapOneOf("BetButton")) PressSpinButton();
            Advance(Glance);
        }
        Settle();
    }

    /// <summary>Presses the spin button. At every other visit he holds it, which starts automatic spins.</summary>
    private void PressSpinButton() => Do("spins", () =>
    {
        var button = Find("SpinButton");
        Press(button.ToCanvas(button.Size / 2));
        if (sittings % 2 == 0) Advance(1.2);
        Release(button.ToCanvas(button.Size / 2));
    });

    /// <summary>Returns the highest bet that leaves him at least eight spins, or 1 if he has too little energy for that.</summary>
    private int GoodBet() =>
        Asset<IntListVariable>("BetMultiplierAvailableList").Value.Where(bet => bet * 8 <= Energy).DefaultIfEmpty(1).Max();

    private void Build()
    {
        for (int glances = 0; Server.Act(turn => CheapestItem(turn) ?? NextRestaurant(turn)) is { } next; glances++)
        {
            if (glances * Glance > LongestErrand) Assert.Fail($"The {next} can't be built: {Describe()}");
            if (!IsCalm) Help();
            else if (Page != GamePage.Restaurant) TurnTo(GamePage.Restaurant);
            else if (!TapOneOf($"Build_{next}")) GoOn();
            Advance(Glance);
        }
        Settle();
    }

    private static string? CheapestItem(Turn turn)
    {
        var items = (Arena.RestaurantOf(turn) ?? Restaurants.State(turn)).Structures!;
        var prices = Restaurants.PricesOf(turn, Boosters.BuildDiscount(turn));
        return RestaurantItems.Names.Where(item => prices.OfNextStep(item, items.Get(item)) <= turn.Player.Wallet.Coin)
            .MinBy(item => prices.OfNextStep(item, items.Get(item)));
    }

    /// <summary>
    /// Returns "next restaurant" if a new season of the arena has begun, for which he must choose a restaurant. Otherwise returns null.
    /// </summary>
    private static string? NextRestaurant(Turn turn) => States.Of(turn).Arena is { CanPick: true } ? "next restaurant" : null;

    private void TakeDailyGifts()
    {
        Errand("MenuCalendar", turn => turn.Level >= 2 && turn.Player.RewardCalendar.LastDay != turn.Today, "TapToClaim");
        Errand("DailySpin", turn => turn.Level >= 3 && turn.Player.DailySpin.LastFreeDay != turn.Today, "DailySpinButton");
        Errand("MenuShop", turn => turn.Level >= 3 && turn.Player.Shop.NextFreePackDay <= turn.Today, TakeFreePack);
        Errand("FriendsWheel",
            turn => turn.Level >= OpensAt.FriendsWheel && turn.Player.FriendsWheel.NextClaim <= turn.Now
                && Friendships.FriendsOf(turn).Count() >= 3,
            "SpinFriends");
        Errand(MiniGameIds.PartyGame, turn => HasFreeClaim(turn, EventKind.PartyGrid), "Buy");
        Errand(MiniGameIds.RewardHunt, turn => HasFreeClaim(turn, EventKind.RewardHunt), "Plate");
        Errand("MenuFriends", _ => Asset<FriendshipDatabase>().GetPendingCount() > 0, () => TapOneOf("Accept"));
        Errand("MenuInvite", turn => turn.Level >= 5 && Asked("invite-link") == 0 || Asset<FriendsManiaConfig>().CanClaimReward,
            "InviteClaim");
    }

    private static bool HasFreeClaim(Turn turn, EventKind grid) => turn.Running(grid) != null && turn.Player.Party.NextClaimAt <= turn.Now
        && turn.Player.Party.Cells.Exists(cell => !cell.IsClaimed);

    private bool TakeFreePack()
    {
        if (TryFind("PackFree") is not { } pack) return false;
        var (list, slider) = ((Scroll)Find("ShopSections"), (Scroll)Find("SliderPages"));
        list.ScrollTo(list.Offset + pack.CanvasPosition.Y - 700, 0);
        if (pack.IsBelow(slider)) slider.ShowPage(slider.Content.Children.Where(page => page.IsActive).ToList().IndexOf(pack), 0);
        Advance(0.1);
        return pack.Find("Buy") is { } free && IsInReach(free) && TapIfThere(free);
    }

    private void MeetTeam()
    {
        Errand("ID_Popup_Team", turn => turn.Level >= OpensAt.Teams && turn.Player.Team.TeamId == null,
            () => TapOneOf("JoinTeam") || TapOneOf("TeamInfo"));
        Errand("ID_Popup_Team", turn => turn.Player.Team.TeamId != null && turn.Player.Team.NextEnergyRequest <= turn.Now,
            () => TapOneOf("AskEnergy", "Donate", "GetGift"));
    }

    private void FeedChef()
    {
        Errand("MenuChefs", turn => turn.Level >= 3 && turn.Player.Chefs.FreeFoodAt <= turn.Now, "FeedFree");
        Errand("MenuChefs", turn => turn.Level >= 3 && turn.Player.Wallet.ChefExp > 0 && lessonsForChef < 3 * sittings,
            () => TapOneOf("UseExp") && ++lessonsForChef > 0);
    }

    private void PlayCoinSlot()
    {
        Errand("ID_Icon_CoinSlot",
            turn => turn.Running(EventKind.CoinSlot) is { } run && turn.Player.CoinSlot.Mission < CoinSlotRules.Missions
                && turn.Player.Wallet.Coin >= Prizes.Coins(run.Level, spins: 3).Value && Asked("coin-slot/spin") < lastCoinSlotSpin,
            "Enter", "CoinSlotSpinButton");
    }

    private void PlayTokenGames()
    {
        Errand(MiniGameIds.PearlGame, turn => HasTokens(turn, EventKind.PearlGame), "Dive", "Shell");
        Errand(MiniGameIds.TreasureTomb, turn => HasTokens(turn, EventKind.TreasureGame), "Shell");
        Errand(MiniGameIds.Arcade,
            turn => HasTokens(turn, EventKind.Arcade) && turn.Player.Arcade is not { Mission: 4, Points: >= 15 },
            "PlayArcade");
        Errand("TokenWheel", turn => HasTokens(turn, EventKind.TokenWheel), "WheelSpinButton");
        Errand("ID_Popup_TrailGameEntry", turn => HasTokens(turn, EventKind.Trail) && turn.Player.Trail.Step < Trail.Length,
            "EnterTrail", "TrailSpinButton");
    }

    private static bool HasTokens(Turn turn, EventKind game) =>
        turn.Running(game) != null && GameTokens.Of(game)!.Count(turn.Player.Wallet) > 0;

    private void ClaimMissions()
    {
        foreach (string name in (string[])["DailyAchievement", "WeeklyAchievement", "GoldenPass", "MerchantMadness", "TokensForTokens"])
        {
            var game = Asset<AchievementConfig>($"{name}Config");
            Errand($"ID_Achievement_{name}", _ => game.GetAvailability() && game.CollectibleAmount.Value > 0, ClaimMission);
        }
    }

    private bool ClaimMission()
    {
        var rows = Top?.Object.GetAll<AchievementRowObject>()
            .Where(row => row is { CurrentState: AchievementRowState.Collectible, Object.IsLive: true });
        var game = Asset<AchievementConfig>("WeeklyAchievementConfig");
        return Top is PanelHandlerWeeklyAchievement
            && TryFind($"Day{Enumerable.Range(1, 7).FirstOrDefault(day => game.GetCollectibleAmountOnDay(day) > 0)}") is { } day
            && !rows!.Any(row => game.GetAchievementDay(row.Id) <= game.CurrentDay) ? TapIfThere(day)
            : TapInList(rows?.FirstOrDefault()?.Object.Find("Mission") ?? TryFind("ClaimFree"));
    }

    private bool TapInList(SceneObject? target)
    {
        if (target == null) return false;
        for (var parent = target.Parent; parent != null && !IsInReach(target); parent = parent.Parent)
            if (parent is Scroll list) list.ScrollTo(list.Offset + target.CanvasPosition.Y - list.ToCanvas(list.Size / 2).Y, 0);
        Advance(0.1);
        return target.IsLive && IsInReach(target) && TapIfThere(target);
    }

    /// <summary>
    /// Opens everything that has an icon beside the slot machine, even offers, boosters and contests, but each only once while it runs.
    /// </summary>
    private void LookAtNewIcons()
    {
        foreach (var row in Asset<FloatingIcons>().Rows.FindAll(row => row.Page == GamePage.Slot))
        {
            // Leaves out what ends soon, as it may close while he looks at it.
            if (row.Config.CountdownData is { EndTime: > 0, RemainingTimeCountdown: < SecondsToLook }) continue;
            if (!row.IsAvailable || !seen.Add($"{row.Id.Name} {row.Config.ConfigId}")) continue;
            if (row.Design.IsUnlocked?.Invoke() != false) LookInto(row.Id.Name);
        }
    }

    /// <summary>Opens some pages from the menu, once on every fifth level.</summary>
    private void LookIntoMenu()
    {
        if (Level % 5 != 0 || !seen.Add($"Menu {Level}")) return;
        foreach (string button in (string[])["Cards", "Gifts", "Outfits", "Leaderboard", "News", "Map", "Invite"])
            LookInto($"Menu{button}");
    }

    private void LookInto(string entry)
    {
        Settle();
        Enter(entry);
        bool isTold = Shown().Exists(static one => one is ToastPlate);
        if (IsLineSound && IsCalm && Page == GamePage.Slot && !isTold) Assert.Fail($"{entry} leads nowhere: {Describe()}");
        Settle();
    }

    private void Errand(string entry, Func<Turn, bool> isWorthIt, params string[] buttons) =>
        Errand(entry, isWorthIt, () => TapOneOf(buttons) || (Top == null ? Shown() : [.. Shown().Where(one => one.IsBelow(Top.Object))])
            .Exists(one => one is Button && buttons.Any(name => IsCalled(one, name))));

    /// <summary>
    /// Opens something by its icon or its button in the menu, and makes moves in it as long as that is worth it. A move returns false if it
    /// finds itself in the wrong place.
    /// </summary>
    private void Errand(string entry, Func<Turn, bool> isWorthIt, Func<bool> move)
    {
        int glances = 0, entries = 0, lost = 0;
        for (; Server.Act(isWorthIt); glances++)
        {
            if (glances * Glance > LongestErrand || (IsLineSound && entries > 12))
                Assert.Fail($"He gets nowhere with {entry}: {Describe()}");
            if (!IsLineSound && glances * Glance > LongestErrandOnABadLine) break;
            if (IsCalm && Page == GamePage.Slot) entries += Enter(entry);
            else if (GoOn() || move()) lost = 0;
            else if (Top != null ? ++lost > 6 : IsCalm || ++lost > 40) Help();
            Advance(Glance);
        }
        if (glances > 0) Settle();
    }

    private int Enter(string entry)
    {
        if (entry.StartsWith("Menu", StringComparison.Ordinal))
        {
            TapOneOf("Menu");
            Advance(1);
            TapInList(TryFind(entry));
        }
        else TapIfThere(Asset<FloatingIcons>().GetFloatingIconWithId(Asset<StringVariable>(entry))?.Object);
        Advance(1);
        return 1;
    }

    private int Asked(string path) => Server.Requests.Count(asked => asked == path);
}
