using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>
/// A speech bubble with a tail that points to the speaker. Its Position is the tip of the tail. It is as large as its text; without a text
/// it keeps its Size, for pictures and rewards inside.
/// </summary>
public class SpeechBubble : Picture
{
    private const float TailLength = 20, PopSeconds = 0.3f;

    private readonly Text text = new() { FontSize = 26, MaxWidth = 340, FitsText = true, Style = TextStyle.Plain(PaletteColors.Night) };

    public SpeechBubble()
    {
        Children.Add(text);
        Size = new Vector2(120, 80);
    }

    /// <summary>Where the tail begins on the bubble's edge: Place.Bottom, Place.Left, or (0.8, 1) for the bottom near the right.</summary>
    public Vector2 Tail { get; set { Set(ref field, value); PutPivotOnTip(); } } = Place.Bottom;

    public string Text { get => text.Value; set { text.Value = value; FitToText(); } }
    public float FontSize { get => text.FontSize; set { text.FontSize = value; FitToText(); } }

    /// <summary>The width at which the text continues on a new line.</summary>
    public float MaxWidth { get => text.MaxWidth; set { text.MaxWidth = value; FitToText(); } }

    /// <summary>Lets the bubble appear by growing out of the tip of its tail.</summary>
    public Tween PopIn()
    {
        this.KillTweens();
        (Scale, IsActive) = (Vector2.Zero, true);
        return this.ScaleTo(1, PopSeconds).Ease(Ease.OutBack);
    }

    public Tween PopOut()
    {
        this.KillTweens();
        return this.ScaleTo(0, PopSeconds).Ease(Ease.InBack).OnComplete(() => IsActive = false);
    }

    protected override Drawing CreateDrawing() => new Bubble(Tail);

    protected override void OnResized()
    {
        base.OnResized();
        PutPivotOnTip();
    }

    private static Vector2 Outwards(Vector2 tail) => tail.Y is 0 or 1 ? new Vector2(0, 2 * tail.Y - 1) : new Vector2(2 * tail.X - 1, 0);

    private void PutPivotOnTip() => Pivot = Tail + Outwards(Tail) * TailLength / Size;

    private void FitToText()
    {
        if (Text != "") Size = Vector2.Max(text.Size + new Vector2(48, 32), new Vector2(96, 64));
    }

    private sealed record Bubble(Vector2 Tail) : Drawing
    {
        private const float Radius = 22, TailWidth = 16;

        public override float Margin => TailLength + 10;

        public override void Draw(SKCanvas canvas, SKSize size)
        {
            using var shape = Shape(size);
            using var paint = new SKPaint
            {
                IsAntialias = true, Color = PaletteColors.NightLight, Style = SKPaintStyle.StrokeAndFill, StrokeWidth = 7,
                StrokeJoin = SKStrokeJoin.Round,
            };
            canvas.Translate(0, 4);
            canvas.DrawPath(shape, paint);
            canvas.Translate(0, -4);
            canvas.DrawPath(shape, paint);
            using var paper = SKShader.CreateLinearGradient(
                default, new SKPoint(0, size.Height), [SKColors.White, PaletteColors.Cream], SKShaderTileMode.Clamp);
            (paint.Shader, paint.Style) = (paper, SKPaintStyle.Fill);
            canvas.DrawPath(shape, paint);
        }

        private SKPath Shape(SKSize size)
        {
            var outwards = Outwards(Tail);
            Vector2 root = Tail * new Vector2(size.Width, size.Height) - 4 * outwards,
                side = new Vector2(-outwards.Y, outwards.X) * TailWidth;
            using var builder = new SKPathBuilder();
            builder.AddRoundRect(SKRect.Create(size), Radius, Radius);
            using var body = builder.Detach();
            builder.MoveTo(root - side);
            builder.LineTo(root + outwards * TailLength);
            builder.LineTo(root + side);
            builder.Close();
            using var tail = builder.Detach();
            return body.Op(tail, SKPathOp.Union);
        }
    }
}
