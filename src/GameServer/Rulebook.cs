using Bistro.GameServer.Calendar;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer;

/// Where a feature says what it answers, what it adds to the replies that all share, and which moments it takes part in.
/// Features are heard in the order of Features.All and must not rely on it.
public sealed class Rulebook : PlayerRoutes
{
    private readonly Dictionary<string, RewardKind> rewardKinds = [];

    public Rulebook(IEnumerable<Action<Rulebook>> features)
    {
        States.Offer(this);
        Inits.Offer(this);
        Prizes.Offer(this);
        foreach (var offer in features) offer(this);
    }

    public static Rulebook OfTheGame { get; } = new(Features.All);

    /// An account was opened. With a level in the scenario, the player stands on it already.
    public Action<Turn>? OnNewPlayer { get; set; }

    public Action<Turn, LoginResponse>? OnLogin { get; set; }

    /// Before every request of a player: what the clock has brought since the last one.
    public Action<Turn>? OnCatchUp { get; set; }

    /// The game was started anew, and the first reply is not yet written: the time to close what was broken off.
    public Action<Turn>? OnStart { get; set; }

    /// At "init", "state" and a spin that wins no coins: the game can be told of a loss without mistaking it for part of a win.
    public Action<Turn>? OnQuietMoment { get; set; }

    /// Fills in the feature's section of the first reply.
    public Action<Turn, InitV5Dto>? OnInit { get; set; }

    /// Fills in the feature's part of the state.
    public Action<Turn, StateDto>? OnState { get; set; }

    /// A spin was played with this bet and is paid. Its reply lacks only the state.
    public Action<Turn, int, SpinPlayResponseV6>? OnSpin { get; set; }

    /// The player stands on the new level. What is added to the list becomes the prize for it.
    public Action<Turn, List<RewardDataObject>>? OnLevelUp { get; set; }

    /// A pending bundle was credited. A feature may add to what the reply says of it, as the merchant does with his offers.
    public Action<Turn, RewardData, CollectPendingRewardResultExternal>? OnCollected { get; set; }

    /// The calendar hands over the gift of the day. What a feature grants with the calendar's trigger now comes with it.
    public Action<Turn>? OnDailyGift { get; set; }

    /// A rival's raid has come due, at a quiet moment. Several come oldest first.
    public Action<Turn, RivalRaid>? OnRaided { get; set; }

    /// The player opened a case or fired a shot, and it is counted. Tournaments add his standing to the reply.
    public Action<Turn, RaidResultDto>? OnRaidReply { get; set; }

    /// Whether the player with that id is a friend, and so may be attacked.
    public Func<Turn, string, bool> AreFriends { get; set; } = static (_, _) => false;

    /// Hears every Turn.Count.
    public Action<Turn, PlayerAction, long>? OnCount { get; set; }

    /// Fills in the feature's section of a purchase's reply, also of one that was refused or came again.
    public Action<Turn, PurchaseV7ResponseDto>? OnPurchaseReply { get; set; }

    /// Fills in where the ladder stands that the reply names.
    public Action<Turn, PurchaseLadderV7ResponseDto>? OnLadderPurchaseReply { get; set; }

    internal Dictionary<string, Shop.Seller> Sellers { get; } = [];

    internal Dictionary<EventKind, EventRules> Events { get; } = [];

    internal Dictionary<string, Platform.AdOffer> AdOffers { get; } = [];

    /// Puts an ad on offer at one of AdPlacements.
    public void Ad(string placement, Platform.AdOffer offer) => AdOffers.Add(placement, offer);

    /// Adds what a feature sells for money just now to the catalogue. Unless it delivers by itself, the goods become pending rewards.
    public void Sell(string kind, Func<Turn, IEnumerable<Shop.Product>> products, Shop.Deliver? deliver = null) =>
        Sellers.Add(kind, new(products, deliver ?? Shop.Purchases.GrantRewards));

    /// Says how rewards of this name are credited.
    public void Reward(string name, RewardKind credit) => rewardKinds.Add(name, credit);

    /// Takes charge of a row of the calendar. Each call comes once for a player and event; "ended" only after "started".
    public void Event(EventKind kind, Action<Turn, ScheduledEvent>? started = null, Action<Turn, ScheduledEvent>? ended = null) =>
        Events.Add(kind, new(started, ended));

    internal RewardKind? FindReward(string? name) => rewardKinds.GetValueOrDefault(name ?? "");
}
