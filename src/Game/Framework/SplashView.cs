using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Framework;

/// What the player sees until the game is ready: the season's picture, and the game's name in its sky.
/// Every scene on the way shows it, so that the scenes follow each other unseen.
public sealed class SplashView : Component
{
    public DesignConfigSplash DesignConfigSplash = null!;

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(
            // Until the picture is read.
            new RayBackground(),
            new Picture
            {
                Name = "SplashImage", Source = DesignConfigSplash.CurrentSprite, Fit = PictureFit.Cover, RelativeSize = Vector2.One,
            },
            new Title { Value = "Bistro", FontSize = 136, Arch = 30, Anchor = Place.Top, Position = new(0, 150), Size = new(600, 220) });
    }
}
