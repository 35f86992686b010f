using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Tests.Shop;

public sealed class CatalogueTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly ShopConfigReader reader;

    public CatalogueTests()
    {
        reader = game.Asset<ShopConfigReader>();
        reader.StoreProducts.AddTiers(StoreTiers.LocalPrefix);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void AnOfferIsOffWhenItIsUnlistedSoldOutOrAboutToEnd()
    {
        var offer = game.Asset<PlayerProduct>("ShopSlider1");
        game.Asset<LongVariable>("ServerTime").Value = 1_000_000;

        Assert.True(Listed(product => product.EndTime = 1_301_000));
        Assert.False(Listed(product => product.EndTime = 1_300_999));
        Assert.False(Listed(product => (product.IsLimited, product.Limit, product.Purchased) = (true, 1, 1)));
        Assert.True(Listed(product => (product.Limit, product.Purchased) = (1, 5)));
        Assert.False(Listed(product => product.PlacementId = "Elsewhere"));

        bool Listed(Action<IapProductDto> change)
        {
            var product = Product("P", offer.Name, 4.99);
            change(product);
            reader.ParseShopConfig([product]);
            return offer.GetAvailability();
        }
    }

    [Fact]
    public void APersonalisedOfferNeedsEnoughInEveryCell_AndIsPlainAgainWithoutCells()
    {
        var offer = game.Asset<PlayerProduct>("ShopSlider1");
        offer.MinSelectablePersonalizedRewardAmount = 2;
        var product = Product("P", offer.Name, 4.99);
        product.CustomOffer = new([new([new("coin", 1), new("energy", 1), new("shield", 1)]), new([new("coin", 1)])]);

        reader.ParseShopConfig([product]);
        Assert.False(offer.GetAvailability());
        product.CustomOffer = null;
        reader.ParseShopConfig([product]);

        Assert.Equal((false, true), (offer.IsPersonalized, offer.GetAvailability()));
    }

    [Fact]
    public void ThePiggyBankChoosesAmongItsProducts_AndLadderStepsKeepTheirFirstTier()
    {
        var piggy = game.Asset<PiggyBankConfig>();
        IapProductDto[] steps = [Product("Step", "", 0.99), Product("Step", "", 9.99)];
        foreach (var step in steps) step.Type = IapProductDto.LadderType;

        reader.ParseShopConfig([Product("Small", "PiggyBank", 1.99), Product("Large", "PiggyBank", 4.99), .. steps]);
        piggy.ParsePlayerPiggyBankConfig(
            new() { IsAvailable = true, ProductIdGeneric = "Small", PiggySize = 7, FillAmount = 3, EndTime = 400_000 });

        Assert.Equal((true, 1.99, 2), (piggy.IsAvailable, piggy.PlayerStoreProduct.StoreProduct!.GenericPrice, piggy.ConsiderFillRate));
        Assert.Equal(0.99, reader.PlayerProducts.LadderStoreProductsById["Step"].GenericPrice);
    }

    [Fact]
    public void ACachedPriceLastsThirtyDaysFromItsFirstWriting()
    {
        var (cache, tier) = (game.Asset<PriceCache>(), reader.StoreProducts.TieredProducts[0]);
        cache.Update([tier]);
        game.Calendar.Advance(TimeSpan.FromDays(20));
        cache.Take(cache.Read());
        Assert.True(tier.IsCached);
        tier.SetDetails("0,89 €", 0.89m, "EUR", "", "");
        cache.Update([tier]);

        game.Calendar.Advance(TimeSpan.FromDays(11));
        tier.SetPlaceholderDetails();
        cache.Take(cache.Read());

        Assert.Equal(("0,89 €", false, false), (tier.LocalizedPriceString, tier.IsCached, tier.IsInitialized));
    }

    private static IapProductDto Product(string id, string placement, double price) =>
        new() { Id = id, PlacementId = placement, ProductIdGoogle = StoreTiers.IdOf(price) };
}
