using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>A striped bar that slides in, with the word "Loading..." that is typed again and again.</summary>
public sealed class LoadingBarAnimation : Component
{
    private const float StripeWidth = 48, StripesPerSecond = 0.5f, MoveSeconds = 5;

    private readonly TiledPicture LoadingBarRenderer = new()
    {
        Source = "Stripes", RelativeSize = Vector2.One, TileSize = new(StripeWidth), Drift = new(StripesPerSecond * StripeWidth, 0),
    };
    private readonly Text text = new() { FontSize = 26, Style = PanelColor.Night.TextStyle, RelativeSize = Vector2.One };

    protected override void Layout() => Object.Children.Add(
        new Panel { Color = PanelColor.Night, RelativeSize = Vector2.One, EdgeDepth = 3, Radius = Object.Size.Y / 2, HasHighlight = false },
        new Mask { RelativeSize = Vector2.One, Size = new(-12), Radius = Object.Size.Y / 2 - 6, Children = { LoadingBarRenderer } },
        text);

    protected override void Start()
    {
        LoadingBarRenderer.Position = new Vector2(-LoadingBarRenderer.Size.X, 0);
        LoadingBarRenderer.MoveTo(Vector2.Zero, MoveSeconds).Ease(Ease.OutQuad);
        PlayTextAnimation();
    }

    private void PlayTextAnimation()
    {
        (text.Value, text.Alpha) = ("Loading...", 1);
        text.TypeOut(2);
        text.FadeTo(0, 1).Delay(2).OnComplete(PlayTextAnimation);
    }
}
