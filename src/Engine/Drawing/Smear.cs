using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// Shows its children as a photo with a long exposure shows a turning disc: smeared along the turn. So one sees all of them go by, and
/// nothing flickers, however fast they turn. The children must form a disc, and keep their look while it is smeared.
/// </summary>
public sealed class Smear : SceneObject
{
    private const int Steps = 6;
    private const float WidestSmear = 60, NarrowestSmear = WidestSmear / (1 << (Steps - 1));

    /// <summary>The share of the window's sharpness that smears need. With more, the first frames of a turn would take long.</summary>
    private const float Sharpness = 0.5f;

    private const float Vividness = 1.07f, Lightness = 1.012f, Grey = Lightness - Vividness;

    /// <summary>Makes colours a little stronger and lighter, because mixing them makes them dull.</summary>
    private static readonly SKColorFilter Stronger = SKColorFilter.CreateColorMatrix(
    [
        Vividness + Grey * 0.30f, Grey * 0.59f, Grey * 0.11f, 0, 0,
        Grey * 0.30f, Vividness + Grey * 0.59f, Grey * 0.11f, 0, 0,
        Grey * 0.30f, Grey * 0.59f, Vividness + Grey * 0.11f, 0, 0,
        0, 0, 0, 1, 0,
    ]);

    /// <summary>The disc as it is, then its smears. Each is twice as wide as the one before, and made from it when first shown.</summary>
    private readonly SKImage?[] images = new SKImage?[Steps + 1];
    private readonly SKPaint paint = new();
    private bool hidesChildren;

    /// <summary>
    /// How far each point of the disc is smeared, in degrees. At 0 the children are shown as they are. Can't be set while drawing.
    /// </summary>
    public float Degrees
    {
        get;
        set
        {
            field = value;
            if (value <= 0) Forget();
            else images[0] ??= Game.Scenes.Photograph(this, Sharpness);
        }
    }

    protected internal override void Draw(Painter painter)
    {
        hidesChildren = Degrees >= NarrowestSmear && !painter.IsAhead;
        if (!hidesChildren) return;
        painter.Tell(default, 0);
        painter.Canvas.Save();
        painter.Canvas.ClipRect(default);
    }

    protected internal override void DrawOver(Painter painter)
    {
        if (hidesChildren) painter.Canvas.Restore();
        if (Degrees <= 0 || painter.IsAhead) return;
        float step = Degrees < NarrowestSmear ? Degrees / NarrowestSmear : Math.Min(Steps, 1 + MathF.Log2(Degrees / NarrowestSmear));
        int wider = (int)MathF.Ceiling(step);
        painter.Tell(new(0, 0, Size.X, Size.Y), HashCode.Combine(step, images[0]!.UniqueId));
        if (wider > 1) Show(painter, ImageOf(wider - 1), 1);
        Show(painter, ImageOf(wider), step - (wider - 1));
    }

    protected override void OnDestroyed()
    {
        Forget();
        paint.Dispose();
    }

    private void Show(Painter painter, SKImage image, float opacity)
    {
        paint.Color = SKColors.White.WithAlpha((byte)(255 * opacity * painter.Alpha));
        painter.Canvas.DrawImage(image, new SKRect(0, 0, Size.X, Size.Y), Painter.Smooth, paint);
    }

    private SKImage ImageOf(int step) => images[step] ??= Widen(ImageOf(step - 1), NarrowestSmear * (1 << step) / 4);

    /// <summary>Lays two copies of the image over each other, turned against each other by this many degrees.</summary>
    private static SKImage Widen(SKImage image, float degrees)
    {
        using var surface = SKSurface.Create(image.Info);
        using var half = new SKPaint { BlendMode = SKBlendMode.Plus, ColorFilter = Stronger, Color = SKColors.White.WithAlpha(128) };
        var canvas = surface.Canvas;
        canvas.RotateDegrees(degrees / 2, image.Width / 2f, image.Height / 2f);
        canvas.DrawImage(image, 0, 0, Painter.Smooth, half);
        canvas.RotateDegrees(-degrees, image.Width / 2f, image.Height / 2f);
        half.Color = SKColors.White.WithAlpha(127);
        canvas.DrawImage(image, 0, 0, Painter.Smooth, half);
        return surface.Snapshot();
    }

    private void Forget()
    {
        for (int i = 0; i < images.Length; i++)
        {
            images[i]?.Dispose();
            images[i] = null;
        }
    }
}
