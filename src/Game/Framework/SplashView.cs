using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Framework;

/// <summary>
/// The picture that the player sees until the game is ready, with the game's name on it. All scenes of the start show it, so the player
/// doesn't notice that they change.
/// </summary>
public sealed class SplashView : Component
{
    /// <summary>How long the player's way through the restaurant's door takes.</summary>
    public const float DoorSeconds = 0.4f;

    /// <summary>The tint that makes a night of the evening sky.</summary>
    private static readonly SKColor Night = new(0xFF50A0FF);

    public DesignConfigSplash DesignConfigSplash = null!;

    /// <summary>Enlarges the screen, so that the player seems to go through the door of the restaurant in the picture.</summary>
    public static void GoThroughDoor(SceneObject screen) => screen.ScaleTo(1.5f, DoorSeconds).Ease(Ease.InQuad);

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        // Only winter has a picture of its own, which shows the night.
        bool isWinter = DesignConfigSplash.CurrentSprite != DesignConfigSplash.DefaultSprite;
        Object.Children.Add(
            // Visible until the picture is loaded.
            new RayBackground { Tint = isWinter ? Night : SKColors.White },
            new Picture
            {
                Name = "SplashImage", Source = DesignConfigSplash.CurrentSprite, Fit = PictureFit.Cover, RelativeSize = Vector2.One,
            },
            new Title { Value = "Bistro", FontSize = 136, Arch = 30, Anchor = Place.Top, Position = new(0, 220), Size = new(600, 220) });
    }
}
