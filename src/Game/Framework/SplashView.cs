using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Framework;

/// <summary>
/// What the player sees until the game is ready: the season's picture, and the game's name in its sky.
/// Every scene on the way shows it, so that the scenes follow each other unseen.
/// </summary>
public sealed class SplashView : Component
{
    /// <summary>How long it takes through the door.</summary>
    public const float DoorSeconds = 0.4f;

    public DesignConfigSplash DesignConfigSplash = null!;

    /// <summary>Moves a screen with this picture so that the player enters the restaurant. What comes next is inside.</summary>
    public static void GoThroughDoor(SceneObject screen) => screen.ScaleTo(1.5f, DoorSeconds).Ease(Ease.InQuad);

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
            new Title { Value = "Bistro", FontSize = 136, Arch = 30, Anchor = Place.Top, Position = new(0, 220), Size = new(600, 220) });
    }
}
