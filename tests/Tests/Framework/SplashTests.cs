using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;

namespace Bistro.Tests.Framework;

public sealed class SplashTests : IDisposable
{
    private readonly ClientGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheSplashShowsAtOnceAndMakesRoomForTheLogin()
    {
        game.Host.Scenes.Define(SceneNames.Initialization, () => new SceneObject());
        BistroGame.Start(game.Host, game.Settings);
        game.Advance(1 / 60.0);
        Assert.Equal("Splash", ((Picture)game.Find("SplashImage")).Source);

        game.Advance(0.2);
        Assert.Equal(SceneNames.Initialization, game.Host.Scenes.Active?.Name);
    }

    [Theory]
    [InlineData("Winter", "Default", "SplashWinter")]
    [InlineData("Default", "Winter", "SplashWinter")]
    [InlineData("Winter", "Carnival", "Splash")]
    public void ANewSeasonShowsFromTheNextStartOn(string season, string subSeason, string picture)
    {
        var splash = game.Asset<DesignConfigSplash>("DesignConfigSplash");
        splash.ChooseSprite();
        splash.RememberSeason(season, subSeason);
        Assert.Equal("Splash", splash.CurrentSprite);
        splash.ChooseSprite();
        Assert.Equal(picture, splash.CurrentSprite);
    }
}
