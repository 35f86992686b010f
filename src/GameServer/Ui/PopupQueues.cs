using Bistro.GameServer.Cards;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Ui;

[Flags]
public enum Moments
{
    Login = 1, LevelUp = 2, OutOfEnergy = 4, ShopReturn = 8,
}

/// <summary>A popup that opens by itself: its identifier in the client, the moments at which it opens, and how often a day.</summary>
public sealed record QueuedPopup(string Id, Moments Moments, int DailyLimit = 1)
{
    public int FromLevel { get; init; } = 1;

    /// <summary>Whether the popup is shown only once for each ConfigId of its feature, that is, for each offer or event.</summary>
    public bool ShowsOnce { get; init; }

    /// <summary>Whether the popup tells something that is true only for a few days. It is then shown before others, once a day.</summary>
    public bool IsBoundToDate { get; init; }

    /// <summary>
    /// After how many logins without this popup it is shown before others that only take turns. 0 if it takes turns, too.
    /// </summary>
    public int MostGreetingsWithout { get; init; } = 14;

    /// <summary>How many days must pass between two times at which the popup is shown after the login.</summary>
    public int DaysBetween { get; init; } = 1;

    /// <summary>Whether the popup is shown whenever it has something to show, in addition to those that take turns.</summary>
    public bool IsNeverLeftOut { get; init; }

    /// <summary>
    /// Whether the popup asks for money. Only one of these is shown each day, and not before the player has used up his energy.
    /// </summary>
    public bool IsOffer { get; init; }

    /// <summary>
    /// Whether the client shows the popup after the login even if the server hasn't chosen it. Only a daily limit of 0 prevents that.
    /// </summary>
    public bool IsAddedByGame { get; init; }

    /// <summary>Whether the popup has something to show after the login. If not, another one gets its place.</summary>
    public Func<Turn, bool> HasReasonAtLogin { get; init; } = static _ => true;

    public Func<Turn, bool> IsOffered { get; init; } = static _ => true;

    /// <summary>
    /// Whether the server counts the popup's days. The client counts 24 hours, which would leave out players who come a little earlier.
    /// </summary>
    public bool IsCountedHere => Moments is Moments.Login or Moments.OutOfEnergy && DailyLimit == 1 && !IsAddedByGame;
}

/// <summary>When each of the popups that open by themselves was last chosen for this player.</summary>
public sealed class QueueRecord
{
    /// <summary>When each popup was last shown after a login. Only logins after which the player has spun count.</summary>
    public Dictionary<string, long> Login { get; set; } = [];

    /// <summary>The values that replace Login when the player first spins after his login. Null once he has spun.</summary>
    public Dictionary<string, long>? Greeting { get; set; }
    public Dictionary<string, long> OutOfEnergy { get; set; } = [];

    /// <summary>The name of the offer popup of the day that OfferChosenAt says, even if the player hasn't seen it yet.</summary>
    public string? Offer { get; set; }
    public long OfferChosenAt { get; set; }
}

/// <summary>Chooses the popups that open after the login or a new level, without energy, and when the player leaves the shop.</summary>
public static class PopupQueues
{
    /// <summary>How many popups are shown after the login, besides those that are never left out. Players want to spin first.</summary>
    public const int PlacesAtLogin = 1;

    /// <summary>
    /// After how many logins without it the popup of a rare event is shown before others. A player who comes once a week seldom meets such
    /// an event.
    /// </summary>
    public const int OfRareEvents = 8;

    private const int Unlimited = 999, LongestAbsence = 7;
    private const string AlbumNews = "generic_info_popup", ConnectOffer = "connect_with_facebook";

    /// <summary>The popup that says when the player gets new energy, and leads to things that are free.</summary>
    private const string Refill = "out_of_offer";

    /// <summary>Stands for the system's question whether the game may send notifications. It isn't a popup of the game.</summary>
    private const string NotificationQuestion = "notifications";

    /// <summary>All popups that open by themselves, in the order in which they are shown. Each feature adds its row.</summary>
    public static readonly QueuedPopup[] Table =
    [
        // Without a level, as a new player reaches it in the tutorial, after this choice. Before that, the game leaves the popup out.
        new("reward_calendar", Moments.Login, DailyLimit: Unlimited)
        {
            IsNeverLeftOut = true, HasReasonAtLogin = LiveOps.RewardCalendar.GreetsAtLogin,
        },
        new("newsfeed", Moments.Login, DailyLimit: Unlimited) { IsNeverLeftOut = true, HasReasonAtLogin = Raids.NewsFeed.HasUnreadLoss },
        // This comes often, so that friends go on sending. Accepting many cards takes time.
        new("card_gifts", Moments.OutOfEnergy, DailyLimit: Unlimited) { MostGreetingsWithout = 3, IsOffered = CardGifts.HasOneToAccept },
        new(AlbumNews, Moments.Login)
        {
            IsBoundToDate = true,
            HasReasonAtLogin = turn => CardCatalogue.CanIntroduceAlbum(turn) && IsAlbumNew(turn),
        },
        // A player who comes once a week is never on the arena when he logs in, but is there again when his energy is gone.
        new(AlbumNews, Moments.OutOfEnergy)
        {
            IsBoundToDate = true,
            IsOffered = turn => CardCatalogue.AreAlbumsOpen(turn) && turn.Player.Queues is var queues
                && IsAlbumNew(turn, queues.Greeting ?? queues.Login) && IsAlbumNew(turn, queues.OutOfEnergy),
        },
        new("season_ending", Moments.Login)
        {
            IsBoundToDate = true,
            HasReasonAtLogin = turn => CardCatalogue.IsSeasonEnding(turn) && !CardCollections.IsAlbumFull(turn),
        },
        new("invite_friends", Moments.Login, DailyLimit: 5) { HasReasonAtLogin = Social.Invitations.CanClaimReward },
        .. MiniGames.PartyGame.QueueRows,
        new("tournament", Moments.Login)
        {
            ShowsOnce = true, MostGreetingsWithout = OfRareEvents, HasReasonAtLogin = Raids.Tournaments.GreetsAtLogin,
        },
        new("leaderboard_arena", Moments.Login) { HasReasonAtLogin = Raids.Arena.GreetsAtLogin },
        .. Shop.TimedOffers.QueueRows,
        .. Shop.Ladders.QueueRows,
        .. Shop.ShortfallPacks.QueueRows,
        Shop.PiggyBanks.QueueRow,
        Social.TeamOffers.QueueRow,
        new(ConnectOffer, Moments.Login) { FromLevel = 5, DaysBetween = 7, HasReasonAtLogin = IsAskedToConnect },
        new("coupon", Moments.Login, DailyLimit: 3) { IsAddedByGame = true, HasReasonAtLogin = turn => Shop.Coupons.Percent(turn) > 0 },
        // The menu has a dot for this, so it isn't shown together with bad news.
        new("friends", Moments.Login)
        {
            IsAddedByGame = true, FromLevel = 2,
            HasReasonAtLogin = turn => Social.Friendships.HasRequests(turn) && !Raids.NewsFeed.HasUnreadLoss(turn),
        },
        new("invite_friends_out_of_energy", Moments.OutOfEnergy) { FromLevel = 2, IsOffered = Social.Invitations.NeedsMoreFriends },
        new(Refill, Moments.OutOfEnergy, DailyLimit: Unlimited),
        new("enjoying_our_game", Moments.LevelUp),
    ];

    public static void Register(Rulebook rules)
    {
        rules.OnInit += (turn, init) => Fill(init.Config.RemoteConfig ??= new(), Table, turn);
        rules.OnSpin += (turn, _, _) => EndGreeting(turn.Player.Queues);
        // The player has just chosen between an account and playing as a guest.
        rules.OnNewPlayer += turn => turn.Player.Queues.Login[ConnectOffer] = turn.Now;
    }

    /// <summary>Stores that the player has seen the popups after the login, as he has spun since. Otherwise they are shown again.</summary>
    public static void EndGreeting(QueueRecord record) => (record.Login, record.Greeting) = (record.Greeting ?? record.Login, null);

    /// <summary>Whether the player hasn't spun yet since the last start of the game.</summary>
    public static bool IsGreeting(QueueRecord record) => record.Greeting != null;

    public static void Fill(RemoteConfig config, QueuedPopup[] table, Turn turn)
    {
        // The client uses this list for every new level until the next start. Each popup knows its own levels.
        config.QueueLevelUp = Ids(table.Where(popup => popup.Moments.HasFlag(Moments.LevelUp)));

        if (!turn.Player.Profile.IsPlaying) Greet(config, table, turn, [.. For(Moments.Login, table, turn)]);
        ChooseOffer(table, turn);
        config.QueueShopReturn = OfferOfToday(turn) == null ? Ids(For(Moments.ShopReturn, table, turn)) : [];
    }

    /// <summary>
    /// Chooses the popup for a player who wants to spin without energy. Every second time, it is the one about new energy. Once, the list
    /// is empty: the game then asks whether it may send notifications.
    /// </summary>
    public static List<string> WithoutEnergy(QueuedPopup[] table, Turn turn)
    {
        var lastTurns = turn.Player.Queues.OutOfEnergy;
        string next = Next();
        lastTurns[next] = turn.Now;
        return next == NotificationQuestion ? [] : [next];

        string Next()
        {
            if (!lastTurns.TryGetValue(Refill, out long lastRefill) || lastRefill < lastTurns.Values.Max()) return Refill;
            if (!lastTurns.ContainsKey(NotificationQuestion)) return NotificationQuestion;
            var popups = For(Moments.OutOfEnergy, table, turn).Where(popup =>
                popup.Id != Refill && !HasHadItsDay(popup, lastTurns, turn) && (!popup.IsOffer || popup.Id == OfferOfToday(turn)));
            return ByTurn(popups, lastTurns, turn).FirstOrDefault()?.Id ?? Refill;
        }
    }

    private static IEnumerable<QueuedPopup> For(Moments moment, QueuedPopup[] table, Turn turn) =>
        table.Where(popup => popup.Moments.HasFlag(moment) && turn.Level >= popup.FromLevel && popup.IsOffered(turn));

    /// <summary>Chooses the popups after the login.</summary>
    private static void Greet(RemoteConfig config, QueuedPopup[] table, Turn turn, QueuedPopup[] popups)
    {
        var record = turn.Player.Queues;
        var wanted = popups.Where(popup => popup.HasReasonAtLogin(turn) && !HasHadItsDay(popup, record.Login, turn));
        record.Greeting = new(record.Login);
        bool hasEnoughToTell = IsBackAfterLong(turn) || (Raids.NewsFeed.HasUnreadLoss(turn) && HasPrizes(turn));
        var greeting = Choose(wanted, hasEnoughToTell ? 0 : PlacesAtLogin, record.Greeting, turn);
        config.QueueLogin = Ids(greeting.Where(popup => !popup.IsAddedByGame));
        config.QueueExtraOptions = [.. table.DistinctBy(popup => popup.Id).Select(popup => new Popup
        {
            Id = popup.Id,
            ShouldShowOnce = popup.ShowsOnce,
            DailyLimit = popup.IsAddedByGame && !greeting.Contains(popup) ? 0 : popup.IsCountedHere ? Unlimited : popup.DailyLimit,
        })];
    }

    /// <summary>Chooses the offer of the day, which is shown when the player's energy is gone or when he leaves the shop.</summary>
    private static void ChooseOffer(QueuedPopup[] table, Turn turn)
    {
        var queues = turn.Player.Queues;
        if (OfferOfToday(turn) != null || IsBackAfterLong(turn)) return;
        var offers = For(Moments.OutOfEnergy, table, turn).Where(popup => popup.IsOffer && !HasHadItsDay(popup, queues.OutOfEnergy, turn));
        if (ByTurn(offers, queues.OutOfEnergy, turn).FirstOrDefault() is { } offer)
            (queues.Offer, queues.OfferChosenAt) = (offer.Id, turn.Now);
    }

    private static string? OfferOfToday(Turn turn) =>
        turn.Player.Queues is var queues && queues.OfferChosenAt >= turn.World.StartOf(turn.Today) ? queues.Offer : null;

    private static bool HasHadItsDay(QueuedPopup popup, Dictionary<string, long> lastTurns, Turn turn) =>
        (popup.IsCountedHere || popup.DaysBetween > 1)
        && lastTurns.GetValueOrDefault(popup.Id) >= turn.World.StartOf(turn.Today - popup.DaysBetween + 1);

    /// <summary>Whether the player was away for long. He then wants to play, and sees no other popups.</summary>
    private static bool IsBackAfterLong(Turn turn) => WelcomeBack.DaysAway(turn) > LongestAbsence;

    private static bool IsAlbumNew(Turn turn) => IsAlbumNew(turn, turn.Player.Queues.Login);

    private static bool IsAlbumNew(Turn turn, Dictionary<string, long> lastTurns) =>
        lastTurns.GetValueOrDefault(AlbumNews) < CardCatalogue.SeasonStart(turn);

    /// <summary>Whether the player is asked to connect a Facebook account. The game asks only up to level 25.</summary>
    private static bool IsAskedToConnect(Turn turn) =>
        turn.World.Scenario.HasWholeCalendar && turn.Player.Profile.FacebookId == null && turn.Level <= 25;

    /// <summary>Whether the player has waiting rewards, which the game shows after the login and before the popups.</summary>
    private static bool HasPrizes(Turn turn) => turn.Player.Rewards.Pending.Exists(bundle =>
        Triggers.ComeAnyTime(bundle.RewardTrigger) && !turn.Player.Absence.Later.Contains(bundle.Id!));

    /// <summary>Chooses from the popups with something to show. If there isn't room for all, the longest waiting ones come.</summary>
    private static QueuedPopup[] Choose(IEnumerable<QueuedPopup> wanted, int places, Dictionary<string, long> lastTurns, Turn turn)
    {
        QueuedPopup[] popups = [.. wanted];
        var chosen = ByTurn(popups.Where(popup => !popup.IsNeverLeftOut), lastTurns, turn).Take(places).ToHashSet();
        foreach (var popup in chosen) lastTurns[popup.Id] = turn.Now;
        return Array.FindAll(popups, popup => popup.IsNeverLeftOut || chosen.Contains(popup));
    }

    private static IEnumerable<QueuedPopup> ByTurn(IEnumerable<QueuedPopup> popups, Dictionary<string, long> lastTurns, Turn turn)
    {
        return popups.OrderByDescending(IsDueToday).ThenByDescending(IsImpatient).ThenBy(LastTurn);

        bool IsDueToday(QueuedPopup popup) => popup.IsBoundToDate && LastTurn(popup) < turn.World.StartOf(turn.Today);

        bool IsImpatient(QueuedPopup popup) => popup.MostGreetingsWithout > 0
            && lastTurns.Values.Where(time => time > LastTurn(popup)).Distinct().Count() >= popup.MostGreetingsWithout;

        long LastTurn(QueuedPopup popup) => lastTurns.GetValueOrDefault(popup.Id);
    }

    private static List<string> Ids(IEnumerable<QueuedPopup> popups) => [.. popups.Select(popup => popup.Id)];
}
