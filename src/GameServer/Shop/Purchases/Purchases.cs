using Bistro.GameServer.Cards;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

public sealed class PurchaseRecord
{
    public int Total { get; set; }

    /// <summary>The sum of all the player's purchases, in whole dollars.</summary>
    public int Points { get; set; }

    public int LastDay { get; set; }
    public int OnLastDay { get; set; }

    /// <summary>How many times each limited product was bought. The key combines the offer and the product's id.</summary>
    public Dictionary<string, BoughtProduct> Bought { get; set; } = [];
}

public sealed record BoughtProduct(int Times, long OfferEndsAt);

/// <summary>Delivers paid orders. Each is delivered only once, as the same transaction marks its token as used.</summary>
public static class Purchases
{
    /// <summary>How long the server remembers purchases after the end of an offer, because late orders still count for its limit.</summary>
    private const long CountedAfterEnd = 30 * Millis.Day;

    public static void Register(Rulebook rules)
    {
        rules.Post<ShopPurchaseV7RequestBody>("shop/purchase", 7, Buy);
        rules.Post<ShopPurchaseV7RequestBody>("shop/purchase/ladder", 7, BuyLadderStep);
        rules.OnInit += (turn, init) => init.Player.PlayerPurchaseCounts = new(turn.Player.Purchases.Total);
        rules.OnLogin += (turn, reply) => reply.TotalPurchasePoint = turn.Player.Purchases.Points;
    }

    public static int TimesBought(Turn turn, Product product) => turn.Player.Purchases.Bought.GetValueOrDefault(KeyOf(product))?.Times ?? 0;

    /// <summary>The usual way to deliver: the goods become a reward that the player collects.</summary>
    public static bool GrantRewards(Turn turn, Sale sale)
    {
        if (sale.Rewards.Count > 0) PendingRewards.Grant(turn, Trigger.IAP, [.. sale.Rewards]);
        return true;
    }

    private static PurchaseV7ResponseDto Buy(Turn turn, ShopPurchaseV7RequestBody request)
    {
        var (status, delivery, sale) = Validate(turn, request, isLadderRoute: false);
        var reply = new PurchaseV7ResponseDto
        {
            IsSuccess = delivery != null,
            LuckySpin = delivery?.LuckySpinResult == null ? sale?.LuckySpin : LuckySpins.Described,
            LuckySpinResult = delivery?.LuckySpinResult,
            Metadata = delivery?.Product.Metadata,
        };
        turn.Rules.OnPurchaseReply?.Invoke(turn, reply);
        return Completed(reply, turn, status, delivery);
    }

    private static PurchaseLadderV7ResponseDto BuyLadderStep(Turn turn, ShopPurchaseV7RequestBody request)
    {
        var (status, delivery, _) = Validate(turn, request, isLadderRoute: true);
        var reply = new PurchaseLadderV7ResponseDto
        {
            IsPurchaseSuccess = delivery != null, IsStepSuccess = delivery != null, LadderId = request.LadderId,
        };
        turn.Rules.OnLadderPurchaseReply?.Invoke(turn, reply);
        return Completed(reply, turn, status, delivery);
    }

    /// <summary>
    /// Checks an order, and delivers it if it is paid. The returned Sale is null if nothing is delivered now, for example because it
    /// already was.
    /// </summary>
    private static (int Status, Delivery? Delivery, Sale? Sale) Validate(Turn turn, ShopPurchaseV7RequestBody request, bool isLadderRoute)
    {
        if (Store.Find(turn, request.PurchaseToken) is not { } order) return (PurchaseStatus.Unknown, null, null);
        if (order.Delivery != null) return (PurchaseStatus.Validated, order.Delivery, null);
        if (order.State == StoreOrderState.Waiting) return (PurchaseStatus.FirstPending, null, null);

        var product = order.Offers.Find(offer => offer.Id == request.ProductId && offer.Kind == IapProductDto.LadderType == isLadderRoute);
        var sale = product == null ? null : new Sale(product, request, order.OrderedAt);
        if (sale == null || !TryDeliver(turn, sale))
        {
            Store.Refund(order);
            return (PurchaseStatus.Refused, null, null);
        }
        Count(turn, sale.Product);
        (order.Delivery, order.Offers) = (new(Describe(sale), sale.LuckySpinResult), []);
        return (PurchaseStatus.Validated, order.Delivery, sale);
    }

    private static bool TryDeliver(Turn turn, Sale sale)
    {
        var product = sale.Product;
        if (product.Limit > 0 && TimesBought(turn, product) >= product.Limit) return false;
        var choices = sale.Request.CustomOffer?.Choices ?? [];
        if (product.Choices is { } cells && !AreNewPicks(turn, cells, choices)) return false;
        sale.Rewards.AddRange(Catalogue.Describe(turn, product).Goods(choices));
        return turn.Rules.Sellers.TryGetValue(product.Kind, out var seller) && seller.Deliver(turn, sale);
    }

    /// <summary>Checks that the player has picked one thing from each list, and nothing that he owns already.</summary>
    private static bool AreNewPicks(Turn turn, List<List<RewardDataObject>> cells, List<int> positions) =>
        positions.Count == cells.Count
        && cells.Zip(positions).All(pair => pair.First.ElementAtOrDefault(pair.Second) is { } pick && !IsOwned(turn, pick));

    private static bool IsOwned(Turn turn, RewardDataObject pick) => pick.Name switch
    {
        "card" => CardCollections.CopiesOf(turn, CardId.FromRewardValue(pick.Value)) > 0,
        "emote" => Social.TeamChat.OwnsEmote(turn, pick.Value),
        "skin" => turn.Player.Chefs.Owned.Exists(chef => chef.Id == pick.Value || chef.Skins.Exists(skin => skin == pick.Value)),
        "chef_exp" => Chefs.AreAllAtTop(turn),
        _ => false,
    };

    private static void Count(Turn turn, Product product)
    {
        var record = turn.Player.Purchases;
        record.Total++;
        record.Points += (int)product.Price;
        (record.OnLastDay, record.LastDay) = (BoughtToday(turn) + 1, turn.Today);
        foreach (var (key, bought) in record.Bought)
            if (bought.OfferEndsAt != 0 && turn.Now > bought.OfferEndsAt + CountedAfterEnd) record.Bought.Remove(key);
        if (product.Limit > 0) record.Bought[KeyOf(product)] = new(TimesBought(turn, product) + 1, product.EndsAt);
        turn.Count(PlayerAction.Purchase);
    }

    private static int BoughtToday(Turn turn) => turn.Player.Purchases.LastDay == turn.Today ? turn.Player.Purchases.OnLastDay : 0;

    private static string KeyOf(Product product) => $"{product.OfferId}/{product.Id}";

    private static ProductDto Describe(Sale sale) => new()
    {
        Id = sale.Product.Id, PlacementId = sale.Product.Placement, Type = sale.Product.Kind, Rewards = sale.Rewards,
        Metadata = sale.Metadata,
    };

    private static T Completed<T>(T reply, Turn turn, int status, Delivery? delivery) where T : PurchaseResponse
    {
        reply.Status = status;
        reply.Product = delivery?.Product;
        reply.PlayerPurchaseCounts = new(turn.Player.Purchases.Total, BoughtToday(turn));
        reply.ShopCoupon = Coupons.Describe(turn);
        reply.IapProducts = Catalogue.Describe(turn);
        reply.State = States.Of(turn);
        return reply;
    }
}
