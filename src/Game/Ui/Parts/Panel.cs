using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>A coloured box with round corners, an edge below and a soft shadow.</summary>
public class Panel : Picture
{
    public SurfaceColor Color { get; set => Set(ref field, value); } = PanelColor.Cream;

    /// <summary>The radius of the corners. Null for a third of the height.</summary>
    public float? Radius { get; set => Set(ref field, value); }

    /// <summary>The height of the edge that is visible below the panel. It makes the panel look thick.</summary>
    public float EdgeDepth { get; set => Set(ref field, value); } = 12;

    public bool HasHighlight { get; set => Set(ref field, value); } = true;
    public bool HasShadow { get; set => Set(ref field, value); } = true;

    /// <summary>How far the panel is pressed down, as a button is.</summary>
    public float Sunk { get; set => Set(ref field, value); }

    protected override Drawing CreateDrawing() =>
        new PanelDrawing(Color.Light, Color.Dark, Color.Edge, Radius ?? (Size.Y - EdgeDepth) / 3, EdgeDepth, Sunk, HasHighlight, HasShadow);

    protected override void OnResized()
    {
        base.OnResized();
        if (Radius == null) Redraw();
    }
}

/// <summary>The drawing of a panel or button. Panels with the same values share one image, so it holds nothing but their look.</summary>
internal sealed record PanelDrawing(
    SKColor Light, SKColor Dark, SKColor Edge, float Radius, float EdgeDepth, float Sunk, bool HasHighlight, bool HasShadow) : Drawing
{
    private const float OutlineWidth = 2.5f, HighlightWidth = 2.2f, ShadowBlur = 7, ShadowDrop = 7;

    public override float Margin => HasShadow ? 28 : 0;
    public override Vector2 Borders => new(Radius + 2, 0);

    public override void Draw(SKCanvas canvas, SKSize size)
    {
        var whole = new SKRect(0, Sunk, size.Width, size.Height);
        var body = new SKRect(OutlineWidth, Sunk + OutlineWidth, size.Width - OutlineWidth, size.Height - EdgeDepth + Sunk);
        float radius = Math.Min(Radius, body.Height / 2);
        using var paint = new SKPaint { IsAntialias = true };
        if (HasShadow) DrawShadow(canvas, whole, radius);

        paint.Color = Edge;
        canvas.DrawRoundRect(whole, radius + OutlineWidth, radius + OutlineWidth, paint);
        paint.Color = SKColors.White;
        using (paint.Shader = SKShader.CreateLinearGradient(
            new SKPoint(0, body.Top), new SKPoint(0, body.Bottom), [Light, Dark], SKShaderTileMode.Clamp))
        {
            canvas.DrawRoundRect(body, radius, radius, paint);
        }
        paint.Shader = null;
        if (HasHighlight) DrawHighlight(canvas, body, radius);
    }

    private void DrawShadow(SKCanvas canvas, SKRect whole, float radius)
    {
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, ShadowBlur);
        using var paint = new SKPaint { IsAntialias = true, Color = PaletteColors.NightDark.WithAlpha(110), MaskFilter = blur };
        whole.Offset(0, ShadowDrop - Sunk / 2);
        canvas.DrawRoundRect(whole, radius, radius, paint);
    }

    /// <summary>Draws a thin line of light along the top edge and around both upper corners.</summary>
    private static void DrawHighlight(SKCanvas canvas, SKRect body, float radius)
    {
        float inset = Math.Min(3.5f, radius / 3);
        var rim = SKRect.Inflate(body, -inset, -inset);
        float corner = Math.Max(1, radius - inset);
        using var builder = new SKPathBuilder();
        builder.MoveTo(rim.Left, rim.Top + corner);
        builder.ArcTo(SKRect.Create(rim.Left, rim.Top, 2 * corner, 2 * corner), 180, 90, false);
        builder.ArcTo(SKRect.Create(rim.Right - 2 * corner, rim.Top, 2 * corner, 2 * corner), 270, 90, false);
        using var path = builder.Detach();
        using var paint = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = HighlightWidth, StrokeCap = SKStrokeCap.Round,
            Color = SKColors.White.WithAlpha(120),
        };
        canvas.DrawPath(path, paint);
    }
}
