using SkiaSharp;

namespace Bistro.Engine;

/// <summary>How a picture is fitted into a box of another shape.</summary>
public enum PictureFit
{
    /// <summary>The whole picture is shown as large as fits, in the middle of the box.</summary>
    Inside,

    /// <summary>The picture fills the box, and what stands out is cut off.</summary>
    Cover,

    Stretch,
}

/// <summary>A picture from a file, with the changes that the game makes to it: gray, blurred, dyed or with other layers.</summary>
internal sealed record PictureFile(Pictures Pictures, string Source, PictureFit Fit, bool IsGray, float BlurHeight, string Layers = "")
    : Drawing
{
    public SKColor Dye { get; init; } = SKColors.White;
    public float Vividness { get; init; } = 1;

    public override bool IsSlow => true;

    public override void Draw(SKCanvas canvas, SKSize size)
    {
        var content = Pictures.Open(Source, Layers);
        // The box may cover only a part of its last pixel. That pixel must be filled, too.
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

    /// <summary>The colour that a colour of the file gets when the picture is drawn gray or dyed.</summary>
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

    /// <summary>The filter that multiplies each colour by the dye, and then makes it stronger or weaker, as Vividness says.</summary>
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

/// <summary>The content of a picture file: a vector drawing or pixels.</summary>
internal sealed record PictureContent(SKSize Size, Action<SKCanvas> Draw)
{
    public LivingPart[] Life { get; init; } = [];
}
