using System.Globalization;
using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// The red dot at the corner of a button: something waits there. It is hidden until it is shown or gets a count.
public sealed class Badge : Picture
{
    private const int MostCounted = 99;

    private readonly Text label = new() { RelativeSize = Vector2.One, MaxLines = 1, Style = TextStyle.Plain(SKColors.White, isBold: true) };

    public Badge()
    {
        (Name, Anchor, IsActive) = ("Badge", Place.TopRight, false);
        Children.Add(label);
        Size = new Vector2(38);
    }

    public string Text { get => label.Value; set => label.Value = value; }

    /// Shows the number, "99+" for more than fit; none hides the badge.
    public int Count
    {
        set => Show(value > 0, value > MostCounted ? $"{MostCounted}+" : value.ToString(CultureInfo.InvariantCulture));
    }

    public void Show(bool isShown, string text = "")
    {
        bool isNews = isShown && (!IsActive || text != Text);
        (IsActive, Text) = (isShown, text);
        if (isNews && IsLive) this.Bump(0.3f);
    }

    protected override Drawing CreateDrawing() => new Dot();

    protected override void OnResized()
    {
        base.OnResized();
        label.FontSize = Size.Y * 0.58f;
        label.Size = new Vector2(-Size.X * 0.22f, 0);
    }

    private sealed record Dot : Drawing
    {
        public override float Margin => 4;

        public override void Draw(SKCanvas canvas, SKSize size)
        {
            float radius = size.Height / 2;
            using var paint = new SKPaint { IsAntialias = true, Color = PaletteColors.NightDark.WithAlpha(110) };
            canvas.DrawCircle(radius, radius + 3, radius, paint);
            paint.Color = SKColors.White;
            canvas.DrawCircle(radius, radius, radius, paint);
            using var red = SKShader.CreateLinearGradient(
                default, new SKPoint(0, radius * 1.3f), [PaletteColors.RedLight, PaletteColors.Red], SKShaderTileMode.Clamp);
            paint.Shader = red;
            canvas.DrawCircle(radius, radius, radius * 0.84f, paint);
        }
    }
}
