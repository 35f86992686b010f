using Bistro.Wire;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.GameServer.Ui;

[Flags]
public enum Moments
{
    Login = 1, LevelUp = 2, OutOfEnergy = 4, ShopReturn = 8,
}

/// <summary>A popup that shows by itself: its identifier as the client declares it, when, and how often a day.</summary>
public sealed record QueuedPopup(string Id, Moments Moments, int DailyLimit = 1)
{
    public int FromLevel { get; init; } = 1;

    /// <summary>Once for each id of its feature's config: once an offer, once an event.</summary>
    public bool ShowsOnce { get; init; }

    /// <summary>Has news that must not wait, such as a result or a prize: it comes before all that take turns.</summary>
    public bool IsUrgent { get; init; }

    /// <summary>With two, the screen on which its gift is collected has a place of its own.</summary>
    public int Places { get; init; } = 1;

    /// <summary>Comes even when no place is left.</summary>
    public bool IsNeverLeftOut { get; init; }

    /// <summary>The game appends it to the login's queue unasked. Only a limit of 0 keeps it out.</summary>
    public bool IsAddedByGame { get; init; }

    /// <summary>
    /// Whether there is anything to show when the game starts. A popup that would decline must not take one of the login's places.
    /// </summary>
    public Func<Turn, bool> HasReasonAtLogin { get; init; } = static _ => true;

    /// <summary>For popups that share a place in a queue: whether it is listed when the game starts now.</summary>
    public Func<Turn, bool> IsInTurn { get; init; } = static _ => true;
}

/// <summary>Which popups greet the player after the login, after a level-up, when his energy is gone and when he leaves the shop.</summary>
public static class PopupQueues
{
    public const int MostInARow = 3;

    /// <summary>Rewards that wait behind a door of their own, and so don't show at the login.</summary>
    private static readonly Trigger[] ShownLater =
        [Trigger.MagicalSlotEntry, Trigger.TeamTournamentTeamRankReward, Trigger.TeamTournamentPlayerRankReward];

    /// <summary>In the order in which they show. A feature adds its row.</summary>
    private static readonly QueuedPopup[] Table =
    [
        new("reward_calendar", Moments.Login, DailyLimit: 99)
        {
            FromLevel = LiveOps.RewardCalendar.FromLevel, IsUrgent = true, IsNeverLeftOut = true, Places = 2,
            HasReasonAtLogin = LiveOps.RewardCalendar.GreetsAtLogin,
        },
        new("newsfeed", Moments.Login, DailyLimit: 99) { IsUrgent = true, HasReasonAtLogin = Raids.NewsFeed.HasUnread },
        new("card_gifts", Moments.Login, DailyLimit: 3) { Places = 2, HasReasonAtLogin = Cards.CardGifts.HasOneToAccept },
        new("generic_info_popup", Moments.Login) { HasReasonAtLogin = Cards.CardCollections.IsAlbumNews },
        new("season_ending", Moments.Login) { HasReasonAtLogin = Cards.CardCatalogue.IsSeasonEnding },
        new("invite_friends", Moments.Login, DailyLimit: 5)
        {
            IsUrgent = true, Places = 2, HasReasonAtLogin = Social.Invitations.CanClaimReward,
        },
        .. MiniGames.TamberlyParty.QueueRows,
        new("tournament", Moments.Login) { ShowsOnce = true, HasReasonAtLogin = Raids.Tournaments.GreetsAtLogin },
        new("leaderboard_arena", Moments.Login) { HasReasonAtLogin = Raids.Arena.GreetsAtLogin },
        .. Shop.TimedOffers.QueueRows,
        .. Shop.Ladders.QueueRows,
        .. Shop.ShortfallPacks.QueueRows,
        Shop.PiggyBanks.QueueRow,
        Social.TeamOffers.QueueRow,
        new("connect_with_facebook", Moments.Login) { FromLevel = 5, HasReasonAtLogin = IsAskedToConnect },
        new("coupon", Moments.Login, DailyLimit: 3) { IsAddedByGame = true, HasReasonAtLogin = turn => Shop.Coupons.Percent(turn) > 0 },
        new("friends", Moments.Login) { IsAddedByGame = true, FromLevel = 2, HasReasonAtLogin = Social.Friendships.HasRequests },
        new("invite_friends_out_of_energy", Moments.OutOfEnergy) { FromLevel = 2 },
        new("out_of_offer", Moments.OutOfEnergy, DailyLimit: 999) { IsUrgent = true },
        new("enjoying_our_game", Moments.LevelUp) { FromLevel = 6 },
    ];

    public static void Offer(Rulebook rules) => rules.OnInit += (turn, init) => Fill(init.Config.RemoteConfig ??= new(), Table, turn);

    public static void Fill(RemoteConfig config, QueuedPopup[] table, Turn turn)
    {
        var greeting = Choose(For(Moments.Login, turn.Level).Where(popup => popup.HasReasonAtLogin(turn)), WaitingResults(turn), turn);
        config.QueueLogin = Ids(greeting.Where(popup => !popup.IsAddedByGame));
        int celebrated = turn.Player.Profile.IsPlaying ? turn.Level : turn.Level + 1;
        config.QueueLevelUp = Ids(Choose(For(Moments.LevelUp, celebrated), PlacesTakenAt(celebrated), turn));
        config.QueueOutOfEnergy = Ids(Choose(For(Moments.OutOfEnergy, turn.Level), placesTaken: 0, turn));
        config.QueueShopReturn = Ids(For(Moments.ShopReturn, turn.Level));
        config.QueueExtraOptions = [.. table.Select(popup => new Popup
        {
            Id = popup.Id,
            ShouldShowOnce = popup.ShowsOnce,
            DailyLimit = popup.IsAddedByGame && !greeting.Contains(popup) ? 0 : popup.DailyLimit,
        })];

        IEnumerable<QueuedPopup> For(Moments moment, int level) =>
            table.Where(popup => popup.Moments.HasFlag(moment) && level >= popup.FromLevel && popup.IsInTurn(turn));
    }

    /// <summary>
    /// At a start the list is for the next level-up; a game that runs asks anew when the new level is celebrated. The map and the level's prize come first, and what else the level brings.
    /// </summary>
    private static int PlacesTakenAt(int level) => MiniGames.LevelGames.HasRoomForPopup(level) ? 2 : MostInARow;

    /// <summary>The game stops asking above level 25.</summary>
    private static bool IsAskedToConnect(Turn turn) =>
        turn.World.Scenario.HasWholeCalendar && turn.Player.Profile.FacebookId == null && turn.Level <= 25;

    /// <summary>
    /// The game shows these around the queue, unasked: a popup for each kind of prize that waits, the card of a mini-game among them,
    /// and a contest's result.
    /// </summary>
    private static int WaitingResults(Turn turn) =>
        turn.Player.Rewards.Pending.Select(bundle => (Trigger)(bundle.RewardTrigger ?? -1)).Except(ShownLater).Count()
        + (MiniGames.ShellGame.Rule.IsWaiting(turn) || MiniGames.EagleGame.Rule.IsWaiting(turn) ? 1 : 0)
        + (Raids.Contests.HasResult(turn) ? 1 : 0);

    /// <summary>
    /// Where there are more than places, they take turns by the hour: the server doesn't know which have reached their limits.
    /// </summary>
    private static QueuedPopup[] Choose(IEnumerable<QueuedPopup> wanted, int placesTaken, Turn turn)
    {
        QueuedPopup[] popups = [.. wanted];
        long hour = turn.Now / Millis.Hour;
        var chosen = new HashSet<QueuedPopup>();
        foreach (var (_, popup) in popups.Index().OrderBy(row => row.Item.IsUrgent ? -1 : (row.Index + hour) % popups.Length))
        {
            if (placesTaken + popup.Places > MostInARow && !popup.IsNeverLeftOut) continue;
            placesTaken += popup.Places;
            chosen.Add(popup);
        }
        return Array.FindAll(popups, chosen.Contains);
    }

    private static List<string> Ids(IEnumerable<QueuedPopup> popups) => [.. popups.Select(popup => popup.Id)];
}
