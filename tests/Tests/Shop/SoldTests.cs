using System.Text.RegularExpressions;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Players;
using Bistro.GameServer.Shop;
using Bistro.Tests.GameServer;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Shop;

/// <summary>
/// Checks for everything that is sold that three things agree: what the popup promises, what the
/// payment sheet names, and what the player gets.
/// </summary>
public sealed partial class SoldTests
{
    /// <summary>
    /// Kinds of products for which the payment sheet shows a name and no amounts, since what they bring comes later,
    /// depends on luck or grows with every spin.
    /// </summary>
    private static readonly string[] Named = ["achievements", "daily_spin", "lucky_spin", "piggy_bank", "premium_calendar"];

    private static readonly EventKind[] AllEvents = Enum.GetValues<EventKind>();

    [Theory]
    [InlineData(5, true), InlineData(30, true), InlineData(60, true), InlineData(80, true)]
    [InlineData(5, false), InlineData(30, false), InlineData(60, false), InlineData(80, false)]
    public void ThePaymentSheetNamesWhatIsDelivered(int level, bool isFirstOrder)
    {
        using var game = new TestGame();
        using var player = new ServerPlayer(new() { Level = level, Events = AllEvents, HasOffers = true });
        if (!isFirstOrder) player.Buy(1.99, "ShopEnergy1");
        var reader = game.Asset<ShopConfigReader>();
        reader.StoreProducts.AddTiers(StoreTiers.LocalPrefix);
        HashSet<(string, bool)> sold = [];
        for (int day = 0; day < 21; day++, player.Clock.Now += TimeSpan.FromDays(1))
        {
            var catalogue = player.Get<IapConfigV7Dto>("shop/items", 7);
            game.Asset<LongVariable>("ServerTime").Value = player.Act(turn => turn.Now);
            reader.ParseShopConfig(catalogue.IapProducts);
            foreach (var product in catalogue.IapProducts)
            {
                if (Named.Contains(product.Type) || product.Type == IapProductDto.LadderType) continue;
                if (!sold.Add((product.PlacementId!, catalogue.ShopCoupon != null))) continue;
                var offer = reader.PlayerProducts.AllPlayerProducts[product.PlacementId!];
                offer.Choose(product.Id);
                // On level 80 he owns all outfits, and has to choose something else.
                if (product.CustomOffer != null) offer.SelectedPersonalizedRewards = [0, 1, level < 80 ? 0 : 1];
                var (goods, pending) = Try(player, product, offer.SelectedPersonalizedRewards);
                Assert.Equal((product.Id, List(offer.Goods.ContainedRewards)), (product.Id, List(goods)));
                Assert.Equal((product.Id, List(goods)), (product.Id, List(pending)));
            }
        }
        Assert.Contains(("ShopCoin1", true), sold);
        Assert.Contains(("ShopCoin1", false), sold);
        Assert.Contains((OfferNames.Personalized, false), sold);
    }

    /// <summary>
    /// Opens every popup that sells something, and compares each price's goods with those on the payment sheet. Each case has another
    /// weekday, and therefore other offers.
    /// </summary>
    [Theory, InlineData(5, 1), InlineData(30, 0), InlineData(60, 3), InlineData(80, 6)]
    public void ThePaymentSheetNamesWhatThePopupShows(int level, int day)
    {
        using var game = OfferTests.Start(new() { Level = level, Days = day, Events = AllEvents, HasOffers = true });
        int prices = 0;
        foreach (var (hasCoupon, isFirstOrder) in new[] { (true, true), (true, false), (false, true) })
        {
            game.Server.Act(turn =>
            {
                turn.Player.Shop.RowPurchases = isFirstOrder ? 0 : 1;
                turn.Player.Shop.UsedCoupon = hasCoupon ? null : turn.Running(EventKind.Coupon)!.Id;
            });
            game.Raise("RequestConfigShopPrices");
            game.Advance(0.5);
            foreach (var id in game.Asset<IDToInstantiatorDictionary>().Elements.Keys.ToList())
            {
                game.Asset<PopupOpener>().Open(id);
                game.Advance(0.8);
                if (game.Top is { } popup)
                    foreach (var price in PricesOn(popup.Object).ToList()) prices += Compare(game, id.Name, popup, price) ? 1 : 0;
                for (int open = 0; game.Top != null && open < 5; open++)
                {
                    game.Top.HidePanelInstant();
                    game.Advance(0.1);
                }
            }
        }
        Assert.InRange(prices, 120, 300);
    }

    /// <summary>
    /// Taps a price, and compares the amounts on the popup with those on the payment sheet. Returns false if the sheet shows no amounts.
    /// </summary>
    private static bool Compare(ShopGame game, string popupName, PanelHandler popup, PushButton price)
    {
        var shown = AmountsIn(popup.Object);
        price.Click();
        game.Advance(0.4);
        if (game.Top is not StoreSheet sheet) return false;
        var (offer, named) = (game.Asset<PurchaseDetails>().PlayerProduct!, AmountsIn(sheet.Object));
        // The offer of all packs at once shows each pack by itself, and no sum.
        bool hasName = sheet.Object.Find("StoreGoods") != null || offer.Name == OfferNames.PickAll + 4;
        foreach (var item in hasName ? [] : offer.Goods.ContainedRewards.Where(item => RewardRules.IsCurrency(item.Name)))
        {
            long extra = offer.FirstPurchaseRewards.GetRewardAmount(item.Name!);
            Assert.Contains(item.Value.ToKMB(), named);
            foreach (long part in (long[])[item.Value - extra, extra])
                Assert.True(part == 0 || shown.Overlaps([part.ToKMB(), part.ToPrice(), $"{part}"]),
                    $"{popupName} sells {item.Value} {item.Name} for {price.Text}, and shows {string.Join(' ', shown)}");
        }
        game.Tap("StoreCancel");
        game.Advance(0.4);
        game.ClosePurchaseResult();
        return !hasName;
    }

    private static IEnumerable<PushButton> PricesOn(SceneObject root) => !root.IsLive ? []
        : root is PushButton button ? button.Text.StartsWith('$') && button.IsInteractable ? [button] : []
        : root.Children.SelectMany(PricesOn);

    private static HashSet<string> AmountsIn(SceneObject root) =>
        [.. root.Words().SelectMany(words => Amount().Matches(words)).Select(match => match.Value)];

    /// <summary>
    /// Buys a product, and then sets the player back to what he had before. Returns the goods that the reply names, and those that were
    /// then waiting to be collected.
    /// </summary>
    private static (List<RewardDataObject> Goods, List<RewardDataObject> Pending) Try(
        ServerPlayer player, IapProductDto product, List<int> choices)
    {
        var before = player.Act(turn => WireJson.Read<PlayerRecord>(WireJson.Write(turn.Player)));
        int waiting = before.Rewards.Pending.Count;
        var reply = player.Validate(player.Order(product.Price), product.Id, new(choices));
        Assert.True(reply.IsSuccess, product.Id);
        var pending = player.Act(turn => turn.Player.Rewards.Pending[waiting..].SelectMany(bundle => bundle.ContainedRewards).ToList());
        player.Act(turn =>
        {
            foreach (var part in typeof(PlayerRecord).GetProperties()) part.SetValue(turn.Player, part.GetValue(before));
            Store.OrdersOf(turn).Clear();
        });
        return (reply.Product!.Rewards!, pending);
    }

    private static string List(IEnumerable<RewardDataObject> goods) => string.Join(", ", goods.Select(item => $"{item.Value} {item.Name}"));

    [GeneratedRegex(@"\d[\d.,]*[KMB]?")]
    private static partial Regex Amount();
}
