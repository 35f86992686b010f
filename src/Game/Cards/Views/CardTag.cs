using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>A word that is stuck onto a card or a deck.</summary>
internal sealed class CardTag : Panel
{
    private readonly Text label = new()
    {
        RelativeSize = Vector2.One, Size = new(-12, -6), Position = new(0, -2), FontSize = 22, MaxLines = 1,
    };

    public CardTag()
    {
        (IsActive, HasShadow, EdgeDepth) = (false, false, 5);
        Children.Add(label);
    }

    /// <summary>No text, no tag.</summary>
    public void Show(string text, SurfaceColor color) =>
        (IsActive, label.Value, Color, label.Style) = (text != "", text, color, color.TextStyle);
}
