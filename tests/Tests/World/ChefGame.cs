using Bistro.Game.World;
using Bistro.GameServer;
using Bistro.Tests.Platform;

namespace Bistro.Tests.World;

/// <summary>Steps that the tests of the chefs' page and of the wardrobe have in common.</summary>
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

    /// <summary>Changes the player on the server, and lets the game ask for his new state.</summary>
    public static void Change(this ServicesGame game, Action<Turn> change)
    {
        game.Server.Act(change);
        game.Raise("RequestPlayerState");
        game.Advance(0.1);
    }
}
