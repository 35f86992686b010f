/*
 * Builds the book that the album popup and the recipe popup share: a binding, a page, two arrows
 * and a close button. The constructor takes all three click actions, so the book knows nothing of
 * albums or decks. Its owner adds content to Page and sets Color, which reaches only the binding.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>An open cookbook in front of its season's wallpaper: one page in its binding, and an arrow at each lower corner.</summary>
internal sealed class Cookbook : SceneObject
{
    private readonly Panel binding = new() { RelativeSize = Vector2.One, Radius = 30, EdgeDepth = 14 };

    public Cookbook(Action previous, Action next, Action close)
    {
        (Position, Size) = (new Vector2(0, 20), new Vector2(620, 1120));
        Children.Add(
            binding,
            new Picture { Source = "cards/CookbookPage", Position = new(0, -6), Size = new(600, 1070) },
            Page,
            Arrow("PreviousPage", "ArrowLeft", -120, previous),
            Arrow("NextPage", "ArrowRight", 120, next),
            new CrossButton { Position = new(274, -548), Clicked = close });
    }

    public SceneObject Page { get; } = new() { Position = new(12, 0) };

    public SurfaceColor Color { set => binding.Color = value; }

    /// <summary>
    /// It isn't part of the book and has no source yet; the popup puts it behind the book and shows
    /// its album's background in it.
    /// </summary>
    public static Picture Wallpaper() => new() { RelativeSize = Vector2.One };

    private static PushButton Arrow(string name, string icon, float x, Action clicked) =>
        new() { Name = name, Icon = icon, Color = ButtonColor.Gold, Position = new(x, 572), Size = new(150, 92), Clicked = clicked };
}
