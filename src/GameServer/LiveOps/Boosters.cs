using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.GameServer.World;
using Bistro.Wire;
using static Bistro.Wire.BoosterKind;

namespace Bistro.GameServer.LiveOps;

/// <summary>A booster that the player has won. Amount is in percent, or the number of hits of an ultra attack.</summary>
public sealed class WonBooster
{
    public BoosterKind Kind { get; set; }
    public long StartedAt { get; set; }
    public long EndsAt { get; set; }
    public int Amount { get; set; }
    public int Variant { get; set; }
    public int Limit { get; set; }
    public int Used { get; set; }
}

/// <summary>The rules of the boosters. Five kinds are won as rewards, and three run on one day a week.</summary>
public static class Boosters
{
    /// <summary>One strength in which a kind of booster exists. An ultra attack's Id has two digits: variant and number of uses.</summary>
    private sealed record Row(BoosterKind Kind, int Id, int Minutes, int Amount = 0);

    /// <summary>All kinds of boosters in all their strengths, the weakest of each kind first.</summary>
    private static readonly Row[] Rows =
    [
        new(BetBlast, 1, Minutes: 15), new(BetBlast, 2, Minutes: 60),
        new(BoosterKind.CoinCraze, 1, Minutes: 10, Amount: 50), new(BoosterKind.CoinCraze, 2, Minutes: 20, Amount: 100),
        new(CardsBoom, 1, Minutes: 30, Amount: 50), new(CardsBoom, 2, Minutes: 120, Amount: 50),
        new(VillageMania, 1, Minutes: 30, Amount: 20), new(VillageMania, 2, Minutes: 30, Amount: 35),
        new(UltraAttack, 13, Minutes: 30, Amount: 2), new(UltraAttack, 24, Minutes: 60, Amount: 3),
        new(UltraAttack, 35, Minutes: 120, Amount: 4),
    ];

    private const int MinutesOfGreeting = 5;

    private static readonly Dictionary<BoosterKind, string> RewardNames = new()
    {
        [BetBlast] = "bet_blast", [BoosterKind.CoinCraze] = "coin_craze", [CardsBoom] = "cards_boom", [VillageMania] = "village_mania",
        [UltraAttack] = "ultra_attack",
    };

    private static readonly Dictionary<BoosterKind, EventKind> Weekly = new()
    {
        [VillageMaster] = EventKind.VillageMaster, [EventBlast] = EventKind.LiveEventBlast, [PiggyBank] = EventKind.PiggyBankBlast,
    };

    public static void Register(Rulebook rules)
    {
        rules.Get("boosters", 1, turn => new BoosterEvents { PsEvents = Describe(turn), State = States.Of(turn) });
        rules.OnInit += (turn, init) => init.Player.Boosters = new() { PsEvents = Describe(turn), Data = Table() };
        rules.OnSpin += (turn, _, reply) => RaiseSpinCoins(turn, reply);
        rules.OnLevelUp += (turn, _) =>
        {
            // Only restaurants that are finished during the event are paid, not the one that has brought it.
            if (turn.Running(EventKind.VillageMaster)?.Level < turn.Level) PayVillageMaster(turn);
        };
        foreach (var (kind, name) in RewardNames) rules.Reward(name, (turn, id, trigger) => Start(turn, kind, id, trigger));
        foreach (var day in Weekly.Values) rules.Event(day);
    }

    /// <summary>Returns a booster as a reward. Grade 0 is the weakest of its kind.</summary>
    public static RewardDataObject Prize(BoosterKind kind, int grade = 0)
    {
        var rows = Array.FindAll(Rows, row => row.Kind == kind);
        return new(RewardNames[kind], rows[Math.Min(grade, rows.Length - 1)].Id);
    }

    public static bool IsOn(Turn turn, BoosterKind kind) =>
        Weekly.TryGetValue(kind, out var day) ? turn.Running(day) != null : Won(turn, kind) != null;

    /// <summary>Whether the game shows this booster, which the player has won. The game stops showing it a little before it ends.</summary>
    public static bool IsShown(Turn turn, BoosterKind kind) => Won(turn, kind, at: turn.Now + Booster.EndsEarlier) != null;

    /// <summary>Returns what the coin craze booster adds to these coins, or null. "spunAt" is when the player spun, if not now.</summary>
    public static CoinBoost? CoinCraze(Turn turn, long coins, long? spunAt = null) => Won(turn, BoosterKind.CoinCraze, spunAt) is { } craze
        ? new()
        {
            Trigger = BoostTrigger.CoinCrazeBoost, Type = (int)craze.Kind,
            Before = coins, After = coins + coins * craze.Amount / 100,
        }
        : null;

    /// <summary>How many times the player's next attack hits. More than 1 with the ultra attack booster.</summary>
    public static int UltraAttackHits(Turn turn) => Won(turn, UltraAttack)?.Amount ?? 1;

    /// <summary>Counts one use of the ultra attack booster. After its last use, the booster ends.</summary>
    public static void UseUltraAttack(Turn turn)
    {
        if (Won(turn, UltraAttack) is { } attack && ++attack.Used >= attack.Limit) attack.EndsAt = turn.Now;
    }

    /// <summary>The discount on building that the player's booster gives, in percent. 0 without that booster.</summary>
    public static int BuildDiscount(Turn turn) => Won(turn, VillageMania)?.Amount ?? 0;

    /// <summary>What the piggy bank contains besides energy, if the player opens it today.</summary>
    public static List<RewardDataObject> PiggyBankBundle(Turn turn) => turn.Running(EventKind.PiggyBankBlast) is { } day
        ? [Prizes.Coins(day.Level, spins: 40), new("chest", ChestTypes.Magical)]
        : [];

    /// <summary>The rewards for finishing a restaurant in the Master Builder event. The coins are worth its cheapest star.</summary>
    private static List<RewardDataObject> VillageMasterBundle(ScheduledEvent day) =>
        [new("energy", 30), new("chest", ChestTypes.Deluxe), new("coin", RestaurantPrices.Of(day.Level).Statue["0"])];

    private static WonBooster? Won(Turn turn, BoosterKind kind, long? at = null) =>
        turn.Player.Boosters.Find(booster => booster.Kind == kind && booster.EndsAt > (at ?? turn.Now));

    /// <summary>Whether popups after the login keep the player from using a booster that he has bought. It then lasts longer.</summary>
    private static bool IsBoughtAndDelayed(Turn turn, Trigger trigger) =>
        trigger == Trigger.PremiumCalendar && PopupQueues.IsGreeting(turn.Player.Queues);

    /// <summary>Starts a booster. If one of its kind is already running, it gets longer, and the greater strength counts.</summary>
    private static void Start(Turn turn, BoosterKind kind, long id, Trigger trigger)
    {
        var row = Array.Find(Rows, row => row.Kind == kind && row.Id == id) ?? Array.Find(Rows, row => row.Kind == kind)!;
        turn.Player.Boosters.RemoveAll(booster => booster.EndsAt <= turn.Now);
        if (Won(turn, kind) is not { } booster)
            turn.Player.Boosters.Add(booster = new() { Kind = kind, StartedAt = turn.Now, EndsAt = turn.Now });
        booster.EndsAt += (row.Minutes + (IsBoughtAndDelayed(turn, trigger) ? MinutesOfGreeting : 0)) * Millis.Minute;
        booster.Amount = Math.Max(booster.Amount, row.Amount);
        if (kind == UltraAttack) (booster.Variant, booster.Limit) = (Math.Max(booster.Variant, row.Id / 10), booster.Limit + row.Id % 10);
    }

    private static void RaiseSpinCoins(Turn turn, SpinPlayResponseV6 reply)
    {
        if (reply.Wild != null || reply.Rewards.Find(reward => reward.Name == "coin") is not { } coins) return;
        if (CoinCraze(turn, coins.Value) is not { } boost) return;
        Prizes.AddCoins(turn, boost.After - boost.Before);
        coins.Value = boost.After;
        (reply.Boosts ??= new()).Coin.Add(boost);
    }

    /// <summary>Pays the player for finishing a restaurant while the Master Builder event runs.</summary>
    public static void PayVillageMaster(Turn turn)
    {
        if (turn.Running(EventKind.VillageMaster) is { } day)
            PendingRewards.Grant(turn, Trigger.VillageMasterReward, VillageMasterBundle(day));
    }

    private static List<Booster> Describe(Turn turn)
    {
        var running = turn.Player.Boosters.FindAll(won => won.EndsAt > turn.Now).ConvertAll(Describe);
        foreach (var (kind, eventKind) in Weekly)
        {
            if (turn.Running(eventKind) is not { } day) continue;
            running.Add(new()
            {
                Id = day.Id, Type = (int)kind, EndsAt = day.EndsAt, FloatingIconOrder = IconOrders.Booster + (int)kind,
                VillageMaster = kind == VillageMaster ? new(VillageMasterBundle(day)) : null,
                PiggyBankBlast = kind == PiggyBank ? new(PiggyBankBundle(turn)) : null,
            });
        }
        return running;
    }

    private static Booster Describe(WonBooster won) => new()
    {
        Id = $"{won.Kind}-{won.StartedAt}", Type = (int)won.Kind, EndsAt = won.EndsAt,
        FloatingIconOrder = IconOrders.Booster + (int)won.Kind,
        UltraAttack = won.Kind == UltraAttack ? new(won.Variant, won.Limit, won.Used, Hits: won.Amount) : null,
        CardsBoom = won.Kind == CardsBoom ? new(won.Amount) : null,
        CoinCraze = won.Kind == BoosterKind.CoinCraze ? new(won.Amount) : null,
    };

    private static BoosterDataDto Table() => new()
    {
        BetBlast = Offers(BetBlast), VillageMania = Offers(VillageMania), UltraAttack = Offers(UltraAttack), CardsBoom = Offers(CardsBoom),
        CoinCraze = Offers(BoosterKind.CoinCraze),
    };

    /// <summary>Describes all strengths of this kind of booster for the client. Each kind has another field for the amount.</summary>
    private static List<BoosterOfferDto> Offers(BoosterKind kind) =>
    [
        .. Rows.Where(row => row.Kind == kind).Select(row =>
            new BoosterOfferDto(row.Id, row.Minutes * Millis.Minute, Discount: row.Amount, Hits: row.Amount, Percent: row.Amount)),
    ];
}
