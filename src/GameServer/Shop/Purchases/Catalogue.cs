using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>All products that a player can buy with money at this moment, from every feature that sells something.</summary>
public static partial class Catalogue
{
    /// <summary>
    /// Offers are listed only if they still run for at least this time, because the game ends each offer five minutes early.
    /// </summary>
    public const long LeastTimeLeft = Millis.ClientBuffer + Millis.Second;

    private const string OutOfEnergy = "isFromOutOfEnergy";

    public static void Register(Rulebook rules)
    {
        rules.Get($"shop/items?{OutOfEnergy}=", 7, (turn, moment) => new IapConfigV7Dto
        {
            IapProducts = Describe(turn), ShopCoupon = Coupons.Describe(turn),
            QueueOutOfEnergy = moment == OutOfEnergy ? PopupQueues.WithoutEnergy(PopupQueues.Table, turn) : null,
        });
        rules.OnInit += (turn, init) => init.Config.IapProducts = Describe(turn);
    }

    public static IEnumerable<Product> Of(Turn turn) => turn.Rules.Sellers
        .SelectMany(seller => seller.Value.Products(turn).Select(product => product with { Kind = seller.Key }))
        .Where(product => product.EndsAt == 0 || product.EndsAt > turn.Now);

    public static List<IapProductDto> Describe(Turn turn) =>
    [
        .. Of(turn).Where(product => product.EndsAt == 0 || product.EndsAt >= turn.Now + LeastTimeLeft)
            .Select(product => Describe(turn, product)),
    ];

    internal static IapProductDto Describe(Turn turn, Product product) => new()
    {
        Id = product.Id,
        PlacementId = product.Placement,
        Type = product.Kind,
        ProductIdGoogle = StoreTiers.IdOf(product.Price),
        ProductIdApple = StoreTiers.IdOf(product.Price),
        Price = product.Price,
        Order = product.Order,
        IsLimited = product.Limit > 0,
        Limit = product.Limit,
        Purchased = Purchases.TimesBought(turn, product),
        EndTime = product.EndsAt,
        Content = product.Content,
        ExtraContent = product.Extra,
        CouponContent = product.WithCoupon,
        FirstPurchaseOffer = product.FirstPurchaseBonus,
        OfferId = product.OfferId,
        // An empty bonus is sent as well. Without one, the game would go on showing the last.
        Offer = product.Bonus ?? new(),
        CustomOffer = product.Choices == null ? null : new(product.Choices.ConvertAll(cell => new CellDto(cell))),
    };
}
