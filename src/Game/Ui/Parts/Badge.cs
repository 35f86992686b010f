/*
 * Draws a small counter that other interface parts place on a button. Count turns a number into
 * text and passes it to Show, which sets visibility, text and width together and bumps the badge
 * when there is news. The nested Dot paints the shape behind the label.
 */
using System.Globalization;
using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>A red dot at the corner of a button, with or without a number. It says that something waits there.</summary>
public sealed class Badge : Picture
{
    private const int MostCounted = 99;
    private const float WidthOfThreeLetters = 1.5f;

    /// <summary>A red that is so dark that players who can't see red notice it, too.</summary>
    private static readonly SKColor DarkRed = new(0xFFA31220);

    private readonly Text label = new() { RelativeSize = Vector2.One, MaxLines = 1, Style = TextStyle.Plain(SKColors.White, isBold: true) };

    public Badge()
    {
        Name = "Badge";
        Anchor = Place.TopRight;
        IsActive = false;
        Children.Add(label);
        Size = new Vector2(38);
    }

    public string Text { get => label.Value; set => label.Value = value; }

    /// <summary>Shows this number, or "99+" for larger ones. 0 hides the badge.</summary>
    public int Count
    {
        // 99 gives "99" and 100 gives "99+". Negative numbers hide the badge just as 0 does.
        set => Show(value > 0, value > MostCounted ? $"{MostCounted}+" : value.ToString(CultureInfo.InvariantCulture));
    }

    public void Show(bool isShown, string text = "")
    {
        // Must be worked out before the next line overwrites the old state. Showing the same text
        // again is no news, so repeated updates don't make the badge jump.
        bool isNews = isShown && (!IsActive || text != Text);
        (IsActive, Text) = (isShown, text);
        // The width comes from the height, not from the old width, so it can't grow with repeated
        // calls: "99+" makes a badge of 38 by 38 into 57 by 38, and "5" brings it back.
        Size = new Vector2(text.Length > 2 ? Size.Y * WidthOfThreeLetters : Size.Y, Size.Y);
        if (isNews && IsLive) this.Bump(0.3f);
    }

    protected override Drawing CreateDrawing() => new Dot();

    protected override void OnResized()
    {
        base.OnResized();
        label.FontSize = Size.Y * 0.66f;
        label.Size = new Vector2(-Size.Y * 0.16f, 0);
    }

    private sealed record Dot : Drawing
    {
        /// <summary>
        /// Leaves room for the shadow, which is drawn 3 below the shape.
        /// </summary>
        public override float Margin => 4;

        public override void Draw(SKCanvas canvas, SKSize size)
        {
            using var paint = new SKPaint { IsAntialias = true, Color = PaletteColors.NightDark.WithAlpha(110) };
            Fill(inset: 0, drop: 3);
            paint.Color = SKColors.White;
            Fill(inset: 0);
            using var red = SKShader.CreateLinearGradient(
                default, new SKPoint(0, size.Height * 0.65f), [PaletteColors.Red, DarkRed], SKShaderTileMode.Clamp);
            // Set only after the shadow and the white rim are painted, since a shader takes the
            // place of the paint's colour.
            paint.Shader = red;
            Fill(inset: size.Height * 0.08f);

            void Fill(float inset, float drop = 0)
            {
                float radius = size.Height / 2 - inset;
                canvas.DrawRoundRect(inset, inset + drop, size.Width - 2 * inset, size.Height - 2 * inset, radius, radius, paint);
            }
        }
    }
}
