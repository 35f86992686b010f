using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>A dark bar that fills with colour from the left.</summary>
public class ProgressBar : SceneObject
{
    private const float Rim = 5, SmallestLabel = 20;

    private readonly Panel groove = new() { Color = PanelColor.Night, RelativeSize = Vector2.One, EdgeDepth = 3, HasHighlight = false };
    private readonly Mask window = new() { RelativeSize = Vector2.One };
    private readonly Panel filling = new() { RelativeSize = Vector2.One, EdgeDepth = 4, HasShadow = false, Color = ButtonColor.Green };
    private readonly Panel flash = new()
    {
        Color = PanelColor.White, RelativeSize = Vector2.One, EdgeDepth = 4, HasShadow = false, Alpha = 0,
    };
    private readonly Text label = new() { RelativeSize = Vector2.One, MaxLines = 1, Style = PanelColor.Night.TextStyle };

    public ProgressBar()
    {
        filling.Children.Add(flash);
        window.Children.Add(filling);
        Children.Add(groove, window, label);
        Size = new Vector2(360, 44);
    }

    /// <summary>The part of the bar that is filled, from 0 to 1.</summary>
    public float Value { get; set { field = Math.Clamp(value, 0, 1); Fill(); } }

    public SurfaceColor Color { get => filling.Color; set => filling.Color = value; }
    public string Text { get => label.Value; set => label.Value = value; }

    /// <summary>The text on the bar, for animations that count its numbers.</summary>
    public Text Label => label;

    /// <summary>Fills the bar from its present value to this one.</summary>
    public Tween FillTo(float value, float seconds)
    {
        float from = 0;
        return this.Animate(seconds, t => Value = float.Lerp(from, value, t), () => from = Value);
    }

    /// <summary>Turns the filled part white, or gives it back its colour.</summary>
    public Tween Flash(bool isLit, float seconds) => flash.FadeTo(isLit ? 1 : 0, seconds);

    protected override void OnResized()
    {
        base.OnResized();
        groove.Radius = (Size.Y - groove.EdgeDepth) / 2;
        window.Padding = new SkiaSharp.SKRect(Rim, Rim, Rim, Rim + 1);
        window.Radius = Size.Y / 2 - Rim;
        filling.Size = new Vector2(-2 * Rim, -2 * Rim);
        filling.Radius = flash.Radius = window.Radius - 2;
        label.FontSize = Math.Max(Size.Y * 0.55f, SmallestLabel);
        Fill();
    }

    // The filled part moves in from the left, so that its end stays round.
    private void Fill()
    {
        filling.IsActive = Value > 0;
        filling.Position = new Vector2((Value - 1) * (Size.X - 2 * Rim), 0);
    }
}
