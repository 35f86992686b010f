using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Framework;

/// <summary>Shakes the pages of the main screen when something hits, such as an attack.</summary>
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
        // The movement is small and slow: quick large swings make the whole picture flicker.
        shake = Object.PunchPosition(YUp.World(0.05f, 0), ShakeSeconds, swings: 3);
        // The page grows a little, so that its edges don't come into sight while it shakes.
        Object.Scale = new(1.025f);
        Object.ScaleTo(1, ShakeSeconds);
    }

    protected override void Layout() => Object.Children.Add(particleHolder);
}
