using Bistro.Game.Shop;

namespace Bistro.Game;

public abstract partial class Feature
{
    /// <summary>
    /// Declares something that players buy with money. "placement" is its name, for which the server's catalogue lists what is sold.
    /// </summary>
    protected PlayerProduct Product(string placement, StoreProductLabel label) => Product<PlayerProduct>(placement, label);

    protected T Product<T>(string placement, StoreProductLabel label) where T : PlayerProduct
    {
        var product = Assets.Get<T>(placement);
        product.StoreProductLabel = label;
        Assets.Get<PlayerProducts>().AllPlayerProducts[placement] = product;
        return product;
    }
}
