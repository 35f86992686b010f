using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The stone door that closes between two rooms of the tomb.</summary>
public sealed class TreasureTombSplashAnimationController : Component
{
    public LocalizationManager LocalizationManager = null!;

    private readonly SplashScreen splashScreen = new() { Name = "TombDoor", Source = "treasure/TombDoor" };
    private readonly Title title = new() { Size = new(580, 110), Arch = 18, Layer = Layers.Curtain, IsActive = false };

    public void PlaySplashInAnimation(float animationSpeed)
    {
        (title.Scale, title.IsActive) = (Vector2.Zero, true);
        title.ScaleTo(1, 0.25f / animationSpeed).Ease(Ease.OutQuad);
        splashScreen.PlayIn(animationSpeed);
        splashScreen.PlaySound("CurtainSound");
    }

    public void PlaySplashOutAnimation(float animationSpeed)
    {
        splashScreen.Play("Out", animationSpeed);
        title.ScaleTo(0, 0.2f / animationSpeed).Ease(Ease.InQuad).OnComplete(() => title.IsActive = false);
    }

    public void EnableSplash() => splashScreen.IsActive = true;
    public void DisableSplash() => splashScreen.IsActive = false;

    protected override void Layout()
    {
        title.Value = LocalizationManager.TreasureTombNextRoom();
        Object.Children.Add(splashScreen, title);
    }
}
