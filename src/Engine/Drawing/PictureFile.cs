using SkiaSharp;

namespace Bistro.Engine;

/// <summary>How a picture meets a box of another shape.</summary>
public enum PictureFit
{
    /// <summary>As large as fits, in the middle.</summary>
    Inside,

    /// <summary>Fills the box; what stands out is cut off.</summary>
    Cover,

    Stretch,
}

/// <summary>A picture from a file, with the variants that the game makes of it in code.</summary>
internal sealed record PictureFile(Pictures Pictures, string Source, PictureFit Fit, bool IsGray, float BlurHeight, string Layers = "")
    : Drawing
{
    public SKColor Dye { get; init; } = SKColors.White;
    public float Vividness { get; init; } = 1;

    public override bool IsSlow => true;

    public override void Draw(SKCanvas canvas, SKSize size)
    {
        var content = Pictures.Open(Source, Layers);
        // The last pixel shows, too, of which the box may cover only a part.
        if (Fit == PictureFit.Cover) size += new SKSize(1 / canvas.TotalMatrix.ScaleX, 1 / canvas.TotalMatrix.ScaleY);
        using var paint = LayerPaint();
        if (paint != null) canvas.SaveLayer(paint);
        canvas.Concat(PlaceOf(content, size));
        content.Draw(canvas);
        if (paint != null) canvas.Restore();
    }

    internal override IEnumerable<LivingPart> FindLife(SKSize size)
    {
        var content = Pictures.Open(Source, Layers);
        var place = PlaceOf(content, size);
        return content.Life.Select(part => part with { Box = place.MapRect(part.Box), Lid = InLight(part.Lid) });
    }

    private SKMatrix PlaceOf(PictureContent content, SKSize size)
    {
        var (scaleX, scaleY) = (size.Width / content.Size.Width, size.Height / content.Size.Height);
        if (Fit == PictureFit.Inside) scaleX = scaleY = Math.Min(scaleX, scaleY);
        if (Fit == PictureFit.Cover) scaleX = scaleY = Math.Max(scaleX, scaleY);
        return SKMatrix.CreateScaleTranslation(scaleX, scaleY,
            (size.Width - content.Size.Width * scaleX) / 2, (size.Height - content.Size.Height * scaleY) / 2);
    }

    /// <summary>What becomes of a colour of the file.</summary>
    private SKColor InLight(SKColor color)
    {
        using var pixel = new SKBitmap(1, 1);
        using var canvas = new SKCanvas(pixel);
        using var paint = LayerPaint() ?? new SKPaint();
        paint.Color = color;
        canvas.DrawPaint(paint);
        return pixel.GetPixel(0, 0);
    }

    private SKPaint? LayerPaint()
    {
        if (!IsGray && Dye == SKColors.White && Vividness == 1 && BlurHeight <= 0) return null;
        return new SKPaint
        {
            ColorFilter = IsGray ? Gray : Dyed(),
            ImageFilter = BlurHeight > 0 ? SKImageFilter.CreateBlur(0, BlurHeight) : null,
        };
    }

    /// <summary>Each colour is multiplied by the dye and then moved away from the grey of its brightness.</summary>
    private SKColorFilter Dyed()
    {
        var (red, green, blue) = (Dye.Red / 255f, Dye.Green / 255f, Dye.Blue / 255f);
        float grey = 1 - Vividness;
        var (greyOfRed, greyOfGreen, greyOfBlue) = (grey * 0.30f * red, grey * 0.59f * green, grey * 0.11f * blue);
        return SKColorFilter.CreateColorMatrix(
        [
            greyOfRed + Vividness * red, greyOfGreen, greyOfBlue, 0, 0,
            greyOfRed, greyOfGreen + Vividness * green, greyOfBlue, 0, 0,
            greyOfRed, greyOfGreen, greyOfBlue + Vividness * blue, 0, 0,
            0, 0, 0, Dye.Alpha / 255f, 0,
        ]);
    }

    internal static readonly SKColorFilter Gray = SKColorFilter.CreateColorMatrix(
    [
        0.30f, 0.59f, 0.11f, 0, 0,
        0.30f, 0.59f, 0.11f, 0, 0,
        0.32f, 0.60f, 0.14f, 0, 0,
        0, 0, 0, 1, 0,
    ]);
}

/// <summary>What stands in a picture file: a vector drawing or pixels.</summary>
internal sealed record PictureContent(SKSize Size, Action<SKCanvas> Draw)
{
    public LivingPart[] Life { get; init; } = [];
}
