/*
 * Writes a shop reply once, then reads it and fills the shop from it again and again, and at last
 * scrolls the filled list. The products come from the server's own catalogue for a player of the
 * same level as the game's.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.GameServer;
using Bistro.GameServer.Players;
using Bistro.GameServer.Shop;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// <summary>Measures how long the shop needs to fill itself, as it does after every purchase, and to scroll. Nothing is drawn.</summary>
public static class ShopBenchmark
{
    private const int Products = 120, Level = 10;

    public static void Run()
    {
        using var game = Bench.NewGame();
        var reader = game.Assets.Get<ShopConfigReader>();
        reader.StoreProducts.AddTiers(StoreTiers.LocalPrefix);
        game.Assets.Get<IntVariable>("PlayerLevel").Value = Level;
        var listed = Catalogue.Describe(new Turn(new PlayerRecord { Restaurant = { Level = Level } }, now: 0, new Random(1)));
        // Repeats the catalogue until there are enough products: with 50 entries, product 50 would
        // be entry 0 again. The catalogue mustn't be empty, as the remainder would then divide by
        // zero.
        string reply = WireJson.Write(new IapConfigV7Dto
        {
            IapProducts = [.. Enumerable.Range(0, Products).Select(i => listed[i % listed.Count])],
        });
        var shop = new PanelHandlerShop();
        game.Scenes.Persistent.Children.Add(shop);
        // Fills the shop before the timing starts, so that only refills are measured.
        Refill();
        shop.ShowPanel();

        Measure.Run($"reading {Products} products and filling the shop (at most 5 ms)", Refill);

        var list = (Scroll)shop.Object.Find("ShopSections")!;
        Measure.Run("a frame of the scrolling shop (0 bytes)", () =>
        {
            // Wraps round at the end: with a MaxOffset of 1,000, 990 is followed by 10.
            list.Offset = (list.Offset + 20) % list.MaxOffset;
            game.Frame(1 / 60.0);
        });

        void Refill()
        {
            reader.CheckAndParseShopConfig(WireJson.Read<IapConfigV7Dto>(reply).IapProducts);
            // The frame belongs to the refill, so that work left for the next frame is timed too.
            game.Frame(1 / 60.0);
        }
    }
}
