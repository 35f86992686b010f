using Bistro.Game.World;
using Bistro.GameServer;
using Bistro.Tests.Platform;

namespace Bistro.Tests.World;

/// <summary>Steps that the tests of the chefs' page and of the wardrobe share.</summary>
internal static class ChefGame
{
    public static ServicesGame Start(int level)
    {
        var game = new ServicesGame(new() { Level = level });
        game.StartAsGuest();
        return game;
    }

    public static ChefSkinPlayer Chefs(this ServicesGame game) => game.Asset<ChefSkinPlayer>();

    public static void GoToChefs(this ServicesGame game) => game.Choose("Chef");

    /// <summary>The server changes the player, and the game hears of it.</summary>
    public static void Change(this ServicesGame game, Action<Turn> change)
    {
        game.Server.Act(change);
        game.Raise("RequestPlayerState");
        game.Advance(0.1);
    }
}
