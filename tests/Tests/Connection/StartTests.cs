using Bistro.Game;
using Bistro.Game.Framework;

namespace Bistro.Tests.Connection;

/// The road from the first picture to the main scene, as a player meets it.
public sealed class StartTests : IDisposable
{
    private readonly ClientGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void ANewPlayerIsInTheMainSceneWithinSixSeconds()
    {
        BistroGame.Start(game.Host, game.Settings);
        game.Advance(0.5);
        game.Tap("GuestButton");
        game.Advance(5.4);

        Assert.Equal([SceneNames.Main], game.Host.Scenes.Loaded.Select(scene => scene.Name));
    }
}
