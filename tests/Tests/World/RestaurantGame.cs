using Bistro.Game.World;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.World;

namespace Bistro.Tests.World;

/// <summary>Starts the whole game, and opens the restaurant's page.</summary>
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

    /// <summary>The number of stars with which each item of the restaurant is drawn.</summary>
    public int[] Stages => [.. Screen.Skin.MetaItems.Select(item => item.Sprite.Stars)];

    public static long Price(string item, int value, int level = 1) => RestaurantPrices.Of(level).OfNextStep(item, value)!.Value;
}
