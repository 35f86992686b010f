using Bistro.GameServer.Calendar;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// In the Rulebook, each feature registers the requests that it answers, its part of common replies, and the moments at which it must be
/// called. Features mustn't depend on the order in which they are called.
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

    /// <summary>Called when a player has been created. If the scenario names a level, he is already on it.</summary>
    public Action<Turn>? OnNewPlayer { get; set; }

    public Action<Turn, LoginResponse>? OnLogin { get; set; }

    /// <summary>Called before a player is deleted. Features then remove him from the records of other players.</summary>
    public Action<Turn>? OnDelete { get; set; }

    /// <summary>
    /// Called before a request reads or changes a player, even if another player sends it, and before ended events are closed. Features do
    /// here what became due while those events still ran.
    /// </summary>
    public Action<Turn>? OnTimePassed { get; set; }

    /// <summary>Like OnTimePassed, but called after ended events are closed, for everything else that has become due.</summary>
    public Action<Turn>? OnCatchUp { get; set; }

    /// <summary>Called when the game has been started anew, before the first reply. Features can then close what was interrupted.</summary>
    public Action<Turn>? OnStart { get; set; }

    /// <summary>
    /// Called for requests that win no coins: "init", "state" and some spins. Features then carry out and report losses, which the game
    /// would otherwise mix up with a win.
    /// </summary>
    public Action<Turn>? OnQuietMoment { get; set; }

    /// <summary>Fills in the feature's section of the first reply after the login.</summary>
    public Action<Turn, InitV5Dto>? OnInit { get; set; }

    /// <summary>Fills in the feature's part of the player's state.</summary>
    public Action<Turn, StateDto>? OnState { get; set; }

    /// <summary>Called after a spin of the slot machine has been paid, with its bet. Its reply is complete except for the state.</summary>
    public Action<Turn, int, SpinPlayResponseV6>? OnSpin { get; set; }

    /// <summary>Called when the player has reached a new level. Rewards that are added to the list belong to the level's prize.</summary>
    public Action<Turn, List<RewardDataObject>>? OnLevelUp { get; set; }

    /// <summary>Called when the player has collected a waiting reward. Features can add to the reply, as the merchant does.</summary>
    public Action<Turn, RewardData, CollectPendingRewardResultExternal>? OnCollected { get; set; }

    /// <summary>Called when the reward calendar gives the gift of the day. Features may grant rewards that come together with it.</summary>
    public Action<Turn>? OnDailyGift { get; set; }

    /// <summary>
    /// Called when a simulated player's raid on this player is carried out. If there are several, the oldest comes first. Raids of real
    /// players are carried out at once, without this.
    /// </summary>
    public Action<Turn, RivalRaid>? OnRaided { get; set; }

    /// <summary>Called after the player has opened a case in a heist or fired a rocket. Features can add something to the reply.</summary>
    public Action<Turn, RaidResultDto>? OnRaidReply { get; set; }

    /// <summary>Whether the player with this id is a friend, whom the player may choose to attack.</summary>
    public Func<Turn, string, bool> AreFriends { get; set; } = static (_, _) => false;

    /// <summary>Called when the player has done something that missions or contests count, with the action and its amount.</summary>
    public Action<Turn, PlayerAction, long>? OnCount { get; set; }

    /// <summary>Fills in the feature's section of the reply to a purchase, even if the purchase was refused or repeated.</summary>
    public Action<Turn, PurchaseV7ResponseDto>? OnPurchaseReply { get; set; }

    /// <summary>Fills in the player's progress on the ladder, an offer with several steps, after he has bought a step.</summary>
    public Action<Turn, PurchaseLadderV7ResponseDto>? OnLadderPurchaseReply { get; set; }

    internal Dictionary<string, Shop.Seller> Sellers { get; } = [];

    internal Dictionary<EventKind, EventRules> Events { get; } = [];

    internal Dictionary<string, Platform.AdOffer> AdOffers { get; } = [];

    /// <summary>Offers a reward for an advertisement at one of the AdPlacements.</summary>
    public void Ad(string placement, Platform.AdOffer offer) => AdOffers.Add(placement, offer);

    /// <summary>Adds products that the player can buy with money now. Without "deliver", their contents become pending rewards.</summary>
    public void Sell(string kind, Func<Turn, IEnumerable<Shop.Product>> products, Shop.Deliver? deliver = null) =>
        Sellers.Add(kind, new(products, deliver ?? Shop.Purchases.GrantRewards));

    /// <summary>Registers what happens when the player gets a reward with this name.</summary>
    public void Reward(string name, RewardKind credit) => rewardKinds.Add(name, credit);

    /// <summary>Registers what happens when an event of the calendar starts and ends, each once for a player and event.</summary>
    public void Event(EventKind kind, Action<Turn, ScheduledEvent>? started = null, Action<Turn, ScheduledEvent>? ended = null) =>
        Events.Add(kind, new(started, ended));

    internal RewardKind? FindReward(string? name) => rewardKinds.GetValueOrDefault(name ?? "");
}
