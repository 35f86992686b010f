using Bistro.GameServer.Cards;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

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

    /// <summary>Says something that is true for a few days only: once on each of them it comes before all that can wait.</summary>
    public bool IsBoundToDate { get; init; }

    /// <summary>
    /// After so many greetings without it, it comes before the others, though after what is bound to a date: what runs for a day only
    /// would always find somebody who has waited longer. 0: it only takes turns with them.
    /// </summary>
    public int MostGreetingsWithout { get; init; } = 14;

    /// <summary>Having greeted the player, it lets that many days go by.</summary>
    public int DaysBetween { get; init; } = 1;

    /// <summary>Always comes, and takes no place from the others.</summary>
    public bool IsNeverLeftOut { get; init; }

    /// <summary>
    /// Asks for money. One a day that the player hasn't asked for is enough, and none comes before he has spun: it waits until he can't.
    /// </summary>
    public bool IsOffer { get; init; }

    /// <summary>The game appends it to the login's queue unasked. Only a limit of 0 keeps it out.</summary>
    public bool IsAddedByGame { get; init; }

    /// <summary>
    /// Whether there is anything to show when the game starts. A popup that would decline must not take one of the login's places.
    /// </summary>
    public Func<Turn, bool> HasReasonAtLogin { get; init; } = static _ => true;

    public Func<Turn, bool> IsOffered { get; init; } = static _ => true;

    /// <summary>
    /// The game counts the days by 24 hours, so that who comes a little earlier than yesterday wouldn't see it. So the server counts.
    /// </summary>
    public bool IsCountedHere => Moments is Moments.Login or Moments.OutOfEnergy && DailyLimit == 1 && !IsAddedByGame;
}

/// <summary>When each popup was last lined up, by its identifier.</summary>
public sealed class QueueRecord
{
    /// <summary>Only in greetings that the player has gone through.</summary>
    public Dictionary<string, long> Login { get; set; } = [];

    /// <summary>What takes the place of Login as soon as he has gone through the last greeting, too.</summary>
    public Dictionary<string, long>? Greeting { get; set; }
    public Dictionary<string, long> OutOfEnergy { get; set; } = [];

    /// <summary>The offer of the day on which it was chosen, whether or not he has seen it yet.</summary>
    public string? Offer { get; set; }
    public long OfferChosenAt { get; set; }
}

/// <summary>Which popups greet the player after the login, after a level-up, when his energy is gone and when he leaves the shop.</summary>
public static class PopupQueues
{
    /// <summary>
    /// Beside those that are never left out. Who starts the game wants to spin, and finds the rest in the menu.
    /// </summary>
    public const int PlacesAtLogin = 1;

    /// <summary>Who comes once a week seldom finds them running.</summary>
    public const int OfRareEvents = 8;

    private const int Unlimited = 999, LongestAbsence = 7;
    private const string AlbumNews = "generic_info_popup", ConnectOffer = "connect_with_facebook";

    /// <summary>Says when there will be energy again, and leads to what is free until then.</summary>
    private const string Refill = "out_of_offer";

    /// <summary>Not a popup of the game's: whether the device may tell him when his energy is full.</summary>
    private const string NotificationQuestion = "notifications";

    /// <summary>In the order in which they show. A feature adds its row.</summary>
    public static readonly QueuedPopup[] Table =
    [
        new("reward_calendar", Moments.Login, DailyLimit: Unlimited)
        {
            FromLevel = OpensAt.RewardCalendar, IsNeverLeftOut = true,
            HasReasonAtLogin = LiveOps.RewardCalendar.GreetsAtLogin,
        },
        new("newsfeed", Moments.Login, DailyLimit: Unlimited) { IsNeverLeftOut = true, HasReasonAtLogin = Raids.NewsFeed.HasUnreadLoss },
        // Often enough for friends to go on sending. Accepting them all takes its time.
        new("card_gifts", Moments.OutOfEnergy, DailyLimit: Unlimited) { MostGreetingsWithout = 3, IsOffered = CardGifts.HasOneToAccept },
        new(AlbumNews, Moments.Login)
        {
            IsBoundToDate = true,
            HasReasonAtLogin = turn => CardCatalogue.CanIntroduceAlbum(turn) && IsAlbumNew(turn),
        },
        // Who comes once a week is never on the arena when he logs in, and back on it by then.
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
        // The menu has a dot for it, so it doesn't come on top of bad news.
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
        // He has just chosen between an account and playing as a guest.
        rules.OnNewPlayer += turn => turn.Player.Queues.Login[ConnectOffer] = turn.Now;
    }

    /// <summary>He spins, so he has seen it. A game that was ended in the middle of its greeting greets with the same next time.</summary>
    public static void EndGreeting(QueueRecord record) => (record.Login, record.Greeting) = (record.Greeting ?? record.Login, null);

    /// <summary>The player hasn't spun yet since he started the game.</summary>
    public static bool IsGreeting(QueueRecord record) => record.Greeting != null;

    public static void Fill(RemoteConfig config, QueuedPopup[] table, Turn turn)
    {
        // Serves every level that is reached until the next start. Each popup knows on which it belongs.
        config.QueueLevelUp = Ids(table.Where(popup => popup.Moments.HasFlag(Moments.LevelUp)));

        if (!turn.Player.Profile.IsPlaying) Greet(config, table, turn, [.. For(Moments.Login, table, turn)]);
        ChooseOffer(table, turn);
        config.QueueShopReturn = OfferOfToday(turn) == null ? Ids(For(Moments.ShopReturn, table, turn)) : [];
    }

    /// <summary>
    /// One popup for each press of SPIN without energy. Every other time that is the one about the refill. None means that the game asks
    /// for leave to notify him, which it does only once.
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

    /// <summary>A game that runs has greeted its player, and keeps what it doesn't hear of.</summary>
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

    /// <summary>It stays all day: he meets it when his energy is gone, and no other when he leaves the shop.</summary>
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

    /// <summary>He wants to play, and finds it all in the menu.</summary>
    private static bool IsBackAfterLong(Turn turn) => WelcomeBack.DaysAway(turn) > LongestAbsence;

    private static bool IsAlbumNew(Turn turn) => IsAlbumNew(turn, turn.Player.Queues.Login);

    private static bool IsAlbumNew(Turn turn, Dictionary<string, long> lastTurns) =>
        lastTurns.GetValueOrDefault(AlbumNews) < CardCatalogue.SeasonStart(turn);

    /// <summary>The game stops asking above level 25.</summary>
    private static bool IsAskedToConnect(Turn turn) =>
        turn.World.Scenario.HasWholeCalendar && turn.Player.Profile.FacebookId == null && turn.Level <= 25;

    /// <summary>The game shows them before the queue.</summary>
    private static bool HasPrizes(Turn turn) => turn.Player.Rewards.Pending.Exists(bundle =>
        Triggers.ComeAnyTime(bundle.RewardTrigger) && !turn.Player.Absence.Later.Contains(bundle.Id!));

    /// <summary>Where there are more than places, those come that have waited longest.</summary>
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
