using Bistro.Game.World;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.Tests.World;

/// The whole game, on the restaurant's page.
public sealed class RestaurantGame : ClientGame
{
    public RestaurantGame(int level = 1, params EventKind[] events) : base(new() { Level = level, Events = events })
    {
        StartInMainScene();
        TurnToRestaurant();
    }

    public RestaurantScreen Screen => Asset<RestaurantViewLocator>().ObjectHeld!;
    public long CoinsOnServer => Server.Act(turn => turn.Player.Wallet.Coin);
    public string StarBar => ((Game.Ui.ProgressBar)Find("StarBar")).Text;

    /// The stars with which each item is drawn.
    public int[] Stages => [.. Screen.Skin.MetaItems.Select(item => item.Sprite.Stars)];

    public void TurnToRestaurant()
    {
        Raise("OnButtonClickedCornerMeta");
        Advance(0.5);
    }

    /// The server's restaurant is changed, and the game hears of it.
    public void Have(int building, int farm, int vehicle, int statue, long coins = 1_000_000_000)
    {
        Server.Act(turn =>
        {
            turn.Player.Restaurant.Structures = new StructuresDto { Building = building, Farm = farm, Vehicle = vehicle, Statue = statue };
            turn.Player.Wallet.Coin = coins;
        });
        Raise("RequestPlayerState");
        Raise("RequestAdConfig");
        Advance(0.3);
    }

    public void BuildLastStar()
    {
        Have(52, 52, 52, 42);
        Tap("Build_statue");
    }

    public static long Price(string item, int value, int level = 1) => RestaurantPrices.Of(level).OfNextStep(item, value)!.Value;
}
