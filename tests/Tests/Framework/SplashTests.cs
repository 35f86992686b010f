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
    [InlineData("Winter", "Default", true)]
    [InlineData("Default", "Winter", true)]
    [InlineData("Winter", "Carnival", false)]
    public void ANewSeasonShowsFromTheStartAfterItsDownload(string season, string subSeason, bool hasPicture)
    {
        var splash = game.Asset<DesignConfigSplash>();
        splash.ChooseSprite();
        (splash.Seasons.CurrentSeason.Value, splash.Seasons.CurrentSubSeason.Value) = (season, subSeason);
        foreach (bool hasContent in new[] { false, true })
        {
            game.Server.HasContent = hasContent;
            splash.SetSplashImage();
            game.Advance(0.1);
            Assert.Equal("Splash", splash.CurrentSprite);
            splash.ChooseSprite();
            Assert.Equal(hasContent && hasPicture, File.Exists(splash.CurrentSprite));
        }
    }
}
