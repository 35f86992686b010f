using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>The cloud of dust in which an item is built or repaired, with tools at work.</summary>
internal sealed class BuildDust : SceneObject
{
    private readonly Picture cloud = new() { Source = "restaurant/Dust", Size = new(290, 230) };
    private readonly Picture hammer = NewTool("restaurant/Hammer", x: -60), wrench = NewTool("restaurant/Wrench", x: 62);
    private readonly SceneObject work = new();

    private readonly Particles chips = new()
    {
        Sources = ["restaurant/Plank", "Star5", "Smoke"], Rate = 16, Direction = -90, Spread = 160, Speed = new(330, 520),
        Gravity = new(0, 1000), Lifetime = new(0.45f, 0.7f), PictureSize = new(30, 52), Angle = new(0, 360), Spin = new(-500, 500),
        SizeOverLife = static life => MathF.Min(1, 4 * (1 - life)),
    };

    private readonly Particles sparkles = new()
    {
        Sources = ["Sparkle"], Burst = 22, Duration = 0, PlaysWhenShown = false, Spread = 360, Speed = new(260, 620), Drag = 3,
        Lifetime = new(0.5f, 0.8f), PictureSize = new(28, 60), Palette = [PaletteColors.GoldLight, PaletteColors.Cream],
        SizeOverLife = static life => 1 - life,
    };

    public BuildDust()
    {
        IsActive = false;
        work.Children.Add(hammer, wrench, cloud);
        Children.Add(chips, work, sparkles);
    }

    public void Rise(float size, float seconds)
    {
        foreach (var part in (SceneObject[])[this, work, cloud, hammer, wrench]) part.KillTweens();
        IsActive = true;
        Scale = Vector2.Zero;
        work.Alpha = 1;
        work.Scale = Vector2.One;
        cloud.Scale = Vector2.One;
        hammer.Rotation = -50;
        wrench.Rotation = 45;
        chips.Restart();
        this.ScaleTo(size, seconds);
        cloud.ScaleTo(new Vector2(1.07f, 0.92f), 0.14f).Loop(kind: LoopKind.Yoyo);
        hammer.RotateTo(20, 0.14f).Ease(Ease.InQuad).Loop(kind: LoopKind.Yoyo);
        wrench.RotateTo(-10, 0.2f).Loop(kind: LoopKind.Yoyo);
    }

    /// <summary>Lets the cloud of dust burst, so that the player sees how the new item grows.</summary>
    public void Clear()
    {
        chips.Stop();
        sparkles.Restart();
        work.ScaleTo(1.35f, 0.3f);
        work.FadeTo(0, 0.3f);
    }

    public void Settle(float seconds) => this.ScaleTo(0, seconds).OnComplete(() =>
    {
        foreach (var part in (SceneObject[])[cloud, hammer, wrench]) part.KillTweens();
        IsActive = false;
    });

    private static Picture NewTool(string source, float x) =>
        new() { Source = source, Size = new(120, 120), Pivot = new(0.35f, 0.95f), Position = new(x, -45) };
}
