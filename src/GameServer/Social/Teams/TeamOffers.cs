using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Shop;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.Social;

/// <summary>A pack on sale on certain days. Buying it leaves a gift in the team chat for the first members who take it.</summary>
public static class TeamOffers
{
    public const int GiftQuota = 10;

    private const string Placement = "OfferTeam";
    private const int GiftEnergy = 15;
    private const double Price = 4.99;

    /// <summary>How long a gift can be taken. It also waits for who comes back after a weekend.</summary>
    private const long GiftLasts = 3 * Millis.Day;

    private const string Popup = "offer_team";

    public static readonly QueuedPopup QueueRow = new(Popup, Moments.OutOfEnergy)
    {
        IsOffer = true,
        IsOffered = turn => turn.Player.Team.TeamId != null && turn.Running(EventKind.TeamOffer) is { } day
            && turn.Player.Queues.OutOfEnergy.GetValueOrDefault(Popup) < day.StartsAt,
    };

    private static List<RewardDataObject> Gift => [new("energy", GiftEnergy)];

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.TeamOffer);
        rules.Sell("team_offer", Products, Deliver);
        rules.Post<RequestTeamOfferClaim>("team-offers/claim", 1, Claim);
    }

    public static List<TeamOfferDto> Describe(Turn turn) => turn.Running(EventKind.TeamOffer) is { } day
        ? [new(0, new(day.Id, day.StartsAt, day.EndsAt, day.Round, IsActive: true), new(GiftQuota, Gift))]
        : [];

    public static void LeaveGift(Clubhouse house, string buyerId)
    {
        var gift = new TeamOfferPurchaseMessageData
        {
            PtoId = Guid.NewGuid().ToString("N"), GiftDurationSeconds = (int)(GiftLasts / Millis.Second), GiftQuota = GiftQuota,
            GiftRewards = Gift,
        };
        TeamLife.React(house, house.Post(TeamChatMessageType.TeamOfferPurchase, buyerId, new() { Data = gift }));
    }

    public static bool CanTake(Clubhouse house, MessageDto purchase, TeamMember member) =>
        member.Id != purchase.PlayerId && member.JoinedAt <= purchase.CreatedAt && HasGiftLeft(house, purchase)
        && !purchase.Data!.ClaimedBy.Exists(claim => claim.PlayerId == member.Id);

    /// <summary>Whether a purchase still has gifts. They are for those who were members when it was made.</summary>
    public static bool HasGiftLeft(Clubhouse house, MessageDto purchase) =>
        house.Now < purchase.CreatedAt + purchase.Data!.GiftDurationSeconds * Millis.Second
        && purchase.Data.ClaimedBy.Count < purchase.Data.GiftQuota;

    /// <summary>Stores that a player has taken a gift from the chat, and tells the team. The caller has to give him the reward.</summary>
    public static void Take(Clubhouse house, MessageDto purchase, string playerId)
    {
        purchase.Data!.ClaimedBy.Add(new(playerId, DateTimeOffset.FromUnixTimeMilliseconds(house.Now).ToString("O")));
        house.Update(purchase);
    }

    /// <summary>
    /// Lists the pack, also for players without a team, as the game doesn't ask again when they join one. Only team members see the pack.
    /// </summary>
    private static IEnumerable<Product> Products(Turn turn)
    {
        if (turn.Running(EventKind.TeamOffer) is not { } day) yield break;
        yield return new(Placement, Placement, Price)
        {
            Content = [Catalogue.EnergyFor(turn, Price), Catalogue.CoinsFor(turn, Price, times: 0.5), new("chest", ChestTypes.Common)],
            OfferId = day.Id, EndsAt = day.EndsAt, Limit = 2, Order = IconOrders.Offer,
        };
    }

    /// <summary>Delivers the pack. If the buyer has left his team since, he gets his own part, but there is no gift.</summary>
    private static bool Deliver(Turn turn, Sale sale)
    {
        if (Teams.Of(turn) is { } house) LeaveGift(house, turn.Player.Id);
        return Purchases.GrantRewards(turn, sale);
    }

    private static TeamOfferClaimResponse Claim(Turn turn, RequestTeamOfferClaim request)
    {
        if (Teams.Of(turn) is not { } house
            || house.Messages.Find(message => message.Data is { } gift && gift.PtoId == request.PtoId) is not { } purchase
            || !CanTake(house, purchase, house.Team.Find(turn.Player.Id)!))
            return new(false);
        Take(house, purchase, turn.Player.Id);
        PendingRewards.Grant(turn, Trigger.TeamOfferGift, [.. purchase.Data!.GiftRewards]);
        return new(true, State: States.Of(turn));
    }
}
