using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.World;

/// <summary>What rises from a damaged item: smoke and flames, or bubbles on the bottom of the sea.</summary>
public sealed class DamagedItemAnimation : SceneObject
{
    private readonly SceneObject fire = new()
    {
        Name = "Fire",
        Children =
        {
            new Particles
            {
                Sources = ["Smoke"], Rate = 5, Direction = -82, Spread = 24, Speed = new(60, 100), Lifetime = new(1.6f, 2.4f),
                PictureSize = new(80, 130), Spin = new(-40, 40), SizeOverLife = static life => 0.35f + 0.65f * life,
                ColorsOverLife = [new(0xF03A3346), new(0xB06A6478), new(0x008A849C)],
            },
            new Particles
            {
                Sources = ["restaurant/Flame"], Rate = 9, Direction = -90, Spread = 70, Speed = new(30, 80), Lifetime = new(0.4f, 0.7f),
                PictureSize = new(40, 68), Position = new(0, 14), SizeOverLife = static life => MathF.Sin(life * MathF.PI),
            },
        },
    };

    private readonly Particles bubbles = new()
    {
        Name = "Bubbles", IsActive = false, Sources = ["pearl/Bubble"], Rate = 9, Direction = -90, Spread = 50, Speed = new(60, 130),
        Lifetime = new(1.2f, 2), PictureSize = new(20, 52), SizeOverLife = static life => 0.5f + 0.5f * life,
        ColorsOverLife = [SKColors.White, SKColors.White, SKColors.White.WithAlpha(0)],
    };

    public DamagedItemAnimation(int index)
    {
        (Name, IsActive) = ($"Smoke{index}", false);
        Children.Add(fire, bubbles);
    }

    public bool IsUnderWater
    {
        get => bubbles.IsActive;
        set => (fire.IsActive, bubbles.IsActive) = (!value, value);
    }
}
