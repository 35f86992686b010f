using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game;

public abstract partial class Feature
{
    /// <summary>Declares the products of an offer. If there are several, a number is added to the name "placement" of each.</summary>
    protected List<PlayerProduct> Products(string placement, StoreProductLabel label, int count = 1) =>
        count == 1 ? [Product(placement, label)] : [.. Enumerable.Range(1, count).Select(number => Product(placement + number, label))];

    /// <summary>Declares a popup with the products that it sells. Returns its design, for the feature to fill in.</summary>
    protected TDesign Offer<TPopup, TDesign>(string variableName, string placement, StoreProductLabel label, int count = 1)
        where TPopup : PanelHandlerOffer, new() where TDesign : DesignConfig
    {
        var (products, design) = (Products(placement, label, count), Assets.Get<TDesign>($"DesignConfig{placement}"));
        var popup = Popup<TPopup>(variableName, OfferNames.PopupOf(placement)).With(products[0], design);
        Assets.Get<PlayerProductsHolder>().Elements[popup.ID] = products;
        SkipAfterPurchase(popup);
        return design;
    }

    /// <summary>Leaves this popup out of the present queue of popups if the player has just bought something.</summary>
    protected void SkipAfterPurchase(PanelProperties popup) =>
        Assets.Get<StringVariableListVariable>("SkippablePopupsIDsList").Value.Add(popup.ID);
}
