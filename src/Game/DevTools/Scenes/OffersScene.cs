/*
 * Lists the offers of the player's product holder in a dropdown and opens the chosen one. Opening
 * passes the offer's id from the scene to the popup component, which copies it to ID_Clicked and
 * raises an event. In canned mode, MakeUp also gives the products made-up rewards, prices and end
 * times. It fills one shared reward first and then hands it to the products.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;

namespace Bistro.Game.DevTools;

/// <summary>Opens any offer, chosen by its id.</summary>
public sealed class OffersScene : FeatureScene
{
    public PlayerProductsHolder PlayerProductsHolder = null!;
    public StoreProducts StoreProducts = null!;

    private readonly DevelopmentScene_Test_OfferPopups offers = new();

    protected override SceneObject[] Compose()
    {
        Script(offers);
        if (IsCanned) Status.Value = "Nobody confirms a purchase here";
        // Offers for teams are left out, because the made-up player has no team.
        var ids = PlayerProductsHolder.Elements.Where(static offer => offer.Value[0] is not TeamPlayerProduct)
            .Select(static offer => offer.Key).ToArray();
        // The options keep the order of ids, so Open can use the dropdown's index to find the id.
        var choice = new Dropdown { Name = "Offer", Options = Array.ConvertAll(ids, static id => id.Name) };
        return [choice, Controls.Button("Open", Open), Controls.Button("New goods", MakeUp)];

        void Open()
        {
            offers.ID_Selected_Offer.Value = ids[choice.Value];
            offers.OnButtonClickedGenericOfferFunction();
        }
    }

    protected override void MakeUp()
    {
        // Outside canned mode the products keep their own data, and "New goods" does nothing.
        if (!IsCanned) return;
        // This must come before the loop, which reads the reward that it creates.
        offers.FillData();
        foreach (var (i, product) in PlayerProductsHolder.Elements.Values.SelectMany(static products => products).Index())
        {
            (product.Id, product.IsAvailable, product.HaveCooldown, product.Limit) = (product.Name, true, true, 1);
            product.Rewards = product.ExtraRewards = offers.RewardData.Value;
            // The index counts on through the products of all offers and wraps around the tiers:
            // with 5 tiers, the product at i = 7 gets tier 2. The list of tiers must not be empty.
            product.StoreProduct = StoreProducts.TieredProducts[i % StoreProducts.TieredProducts.Count];
            product.PlayerProductOffer.AddPercent = 200;
            product.SetEndTime(MockPlayerData.Tomorrow);
        }
    }
}

public sealed class DevelopmentScene_Test_OfferPopups : Component
{
    [Asset("TestOfferRewards")]
    public RewardDataVariable RewardData = null!;
    public IDVariableHolder ID_Selected_Offer = null!, ID_Clicked = null!;
    [Asset("OpenPanel")]
    public GameEvent OnButtonClickedGenericOffer = null!;

    public void FillData() => RewardData.Value = new(Game.Random.GenerateRandomAlphaNumericStr(32), 0,
    [
        MadeUp.CreateCoinReward(1000), MadeUp.CreateEnergyReward(15), MadeUp.CreateChestReward(Game.Random.Next(1, 30)),
        MadeUp.CreateChefExpReward(),
    ]);

    public void OnButtonClickedGenericOfferFunction()
    {
        // The id is set before the event is raised, so that a listener finds the offer just
        // chosen.
        ID_Clicked.Value = ID_Selected_Offer.Value;
        OnButtonClickedGenericOffer.Raise();
    }
}
