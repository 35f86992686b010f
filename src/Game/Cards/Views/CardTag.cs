using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>A small tag with a word, on a card or a deck. It gets wider for a longer word.</summary>
internal sealed class CardTag : Panel
{
    private const float Margin = 22, MaxWidth = 116;

    private readonly Text label = new()
    {
        RelativeSize = Vector2.One, Size = new(-12, -6), Position = new(0, -2), FontSize = 22, MaxLines = 1,
    };

    public Vector2 MinSize { get; init; } = new(84, 38);

    public CardTag()
    {
        IsActive = false;
        HasShadow = false;
        EdgeDepth = 5;
        Children.Add(label);
    }

    /// <summary>Shows a text in a colour. With an empty text, the tag disappears.</summary>
    public void Show(string text, SurfaceColor color)
    {
        IsActive = text != "";
        label.Value = text;
        Color = color;
        label.Style = color.TextStyle;
        if (IsActive) Size = MinSize with { X = Math.Max(MinSize.X, Math.Min(label.Measure().X + Margin, MaxWidth)) };
    }
}
