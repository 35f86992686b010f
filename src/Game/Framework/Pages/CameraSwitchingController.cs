using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Framework;

/// <summary>Shakes the view of the pages when something hits.</summary>
public sealed class CameraSwitchingController : Component
{
    private const float ShakeSeconds = 0.8f;

    public BoolVariable IsScreenChanging = null!, IsHapticEnabled = null!;

    private readonly Particles particleHolder = new()
    {
        Sources = ["Smoke"], Burst = 12, Duration = 0, PlaysWhenShown = false, Speed = new(250, 600), Drag = 3,
        PictureSize = new(70, 150), Lifetime = new(0.5f, 0.8f), ColorsOverLife = [PaletteColors.Cream, PaletteColors.Cream.WithAlpha(0)],
    };

    private Tween? shake;

    [Hears("ShakeCamera")]
    public void ShakeCamera()
    {
        if (IsScreenChanging.Value || shake is { IsEnded: false }) return;
        particleHolder.Restart();
        if (!IsHapticEnabled.Value) return;
        // A little, and slowly: quick large swings make the whole picture flicker.
        shake = Object.PunchPosition(YUp.World(0.05f, 0), ShakeSeconds, swings: 3);
        // Just as much larger as it shakes, so that neither the next page nor the dark beside the last one comes into sight.
        Object.Scale = new(1.025f);
        Object.ScaleTo(1, ShakeSeconds);
    }

    protected override void Layout() => Object.Children.Add(particleHolder);
}
