using Bistro.Engine;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The particles of a raid. They start to fly when they are restarted.</summary>
internal static class RaidEffects
{
    public static Particles NewCoinBurst() => new()
    {
        Sources = CoinBurstAnimationController.TurningCoin, Burst = 22, Duration = 0, Tumble = new(0.8f, 2.2f), PictureSize = new(34, 54),
        Speed = new(450, 900), Spread = 80, Gravity = new(0, 1800), Lifetime = new(0.8f, 1.2f), PlaysWhenShown = false, StaysBehind = true,
    };

    public static Particles NewSmoke() => new()
    {
        Sources = ["Smoke"], Burst = 14, Duration = 0, Speed = new(180, 480), Drag = 3, PictureSize = new(90, 170),
        Lifetime = new(0.6f, 1.1f),
        ColorsOverLife = [PaletteColors.Cream, PaletteColors.Grey.WithAlpha(0)], PlaysWhenShown = false, StaysBehind = true,
    };

    public static Particles NewBlast() => new()
    {
        Sources = ["raids/Explosion"], Burst = 5, Duration = 0, Speed = new(60, 260), Drag = 4, PictureSize = new(200, 380),
        Angle = new(0, 360),
        Lifetime = new(0.3f, 0.55f), SizeOverLife = static life => MathF.Sin(MathF.Sqrt(life) * MathF.PI), PlaysWhenShown = false,
        StaysBehind = true,
    };
}
