using Bistro.GameServer.Calendar;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// Where a feature says what it answers, what it adds to the replies that all share, and which moments it takes part in.
/// Features are heard in the order of Features.All and must not rely on it.
/// </summary>
public sealed class Rulebook : PlayerRoutes
{
    private readonly Dictionary<string, RewardKind> rewardKinds = [];

    public Rulebook(IEnumerable<Action<Rulebook>> features)
    {
        States.Register(this);
        Inits.Register(this);
        Prizes.Register(this);
        foreach (var offer in features) offer(this);
    }

    public static Rulebook OfTheGame { get; } = new(Features.All);

    /// <summary>An account was opened. With a level in the scenario, the player stands on it already.</summary>
    public Action<Turn>? OnNewPlayer { get; set; }

    public Action<Turn, LoginResponse>? OnLogin { get; set; }

    /// <summary>The player's account is about to go: the time to take him out of what is kept of others.</summary>
    public Action<Turn>? OnDelete { get; set; }

    /// <summary>
    /// Before every request of a player, and before his events end that are over by now: what came due while they ran, and counts there.
    /// </summary>
    public Action<Turn>? OnTimePassed { get; set; }

    /// <summary>Before every request of a player: what the clock has brought since the last one.</summary>
    public Action<Turn>? OnCatchUp { get; set; }

    /// <summary>The game was started anew, and the first reply is not yet written: the time to close what was broken off.</summary>
    public Action<Turn>? OnStart { get; set; }

    /// <summary>
    /// At "init", "state" and a spin that wins no coins: the game can be told of a loss without mistaking it for part of a win.
    /// </summary>
    public Action<Turn>? OnQuietMoment { get; set; }

    /// <summary>Fills in the feature's section of the first reply.</summary>
    public Action<Turn, InitV5Dto>? OnInit { get; set; }

    /// <summary>Fills in the feature's part of the state.</summary>
    public Action<Turn, StateDto>? OnState { get; set; }

    /// <summary>A spin was played with this bet and is paid. Its reply lacks only the state.</summary>
    public Action<Turn, int, SpinPlayResponseV6>? OnSpin { get; set; }

    /// <summary>The player stands on the new level. What is added to the list becomes the prize for it.</summary>
    public Action<Turn, List<RewardDataObject>>? OnLevelUp { get; set; }

    /// <summary>
    /// A pending bundle was credited. A feature may add to what the reply says of it, as the merchant does with his offers.
    /// </summary>
    public Action<Turn, RewardData, CollectPendingRewardResultExternal>? OnCollected { get; set; }

    /// <summary>The calendar hands over the gift of the day. What a feature grants with the calendar's trigger now comes with it.</summary>
    public Action<Turn>? OnDailyGift { get; set; }

    /// <summary>A rival's raid has come due, at a quiet moment. Several come oldest first.</summary>
    public Action<Turn, RivalRaid>? OnRaided { get; set; }

    /// <summary>The player opened a case or fired a shot, and it is counted. Tournaments add his standing to the reply.</summary>
    public Action<Turn, RaidResultDto>? OnRaidReply { get; set; }

    /// <summary>Whether the player with that id is a friend, and so may be attacked.</summary>
    public Func<Turn, string, bool> AreFriends { get; set; } = static (_, _) => false;

    /// <summary>Hears every Turn.Count.</summary>
    public Action<Turn, PlayerAction, long>? OnCount { get; set; }

    /// <summary>Fills in the feature's section of a purchase's reply, also of one that was refused or came again.</summary>
    public Action<Turn, PurchaseV7ResponseDto>? OnPurchaseReply { get; set; }

    /// <summary>Fills in where the ladder stands that the reply names.</summary>
    public Action<Turn, PurchaseLadderV7ResponseDto>? OnLadderPurchaseReply { get; set; }

    internal Dictionary<string, Shop.Seller> Sellers { get; } = [];

    internal Dictionary<EventKind, EventRules> Events { get; } = [];

    internal Dictionary<string, Platform.AdOffer> AdOffers { get; } = [];

    /// <summary>Puts an ad on offer at one of AdPlacements.</summary>
    public void Ad(string placement, Platform.AdOffer offer) => AdOffers.Add(placement, offer);

    /// <summary>
    /// Adds what a feature sells for money just now to the catalogue. Unless it delivers by itself, the goods become pending rewards.
    /// </summary>
    public void Sell(string kind, Func<Turn, IEnumerable<Shop.Product>> products, Shop.Deliver? deliver = null) =>
        Sellers.Add(kind, new(products, deliver ?? Shop.Purchases.GrantRewards));

    /// <summary>Says how rewards of this name are credited.</summary>
    public void Reward(string name, RewardKind credit) => rewardKinds.Add(name, credit);

    /// <summary>Takes charge of a row of the calendar. Each call comes once for a player and event; "ended" only after "started".</summary>
    public void Event(EventKind kind, Action<Turn, ScheduledEvent>? started = null, Action<Turn, ScheduledEvent>? ended = null) =>
        Events.Add(kind, new(started, ended));

    internal RewardKind? FindReward(string? name) => rewardKinds.GetValueOrDefault(name ?? "");
}
