using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>One row of the wild game's pay table: how many coins the player gets for a number of dishes.</summary>
public sealed class WildRowPrize : SceneObject
{
    private static readonly TextStyle PrizeBrown = TextStyle.Plain(PaletteColors.GoldEdge, isBold: true);

    public readonly Text Prize = new() { Size = new(250, 50), Position = new(86, -3), FontSize = 36, MaxLines = 1, Align = Place.Right };
    public readonly Text FoodCount = new()
    {
        Size = new(70, 50), Position = new(-128, -3), FontSize = 36, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };

    /// <summary>The golden frame around the row of the pay table that the player has reached.</summary>
    private readonly Panel outline = new()
    {
        Color = ButtonColor.Gold, RelativeSize = Vector2.One, Size = new(14), EdgeDepth = 6, IsActive = false,
        Children =
        {
            new Panel
            {
                Color = PanelColor.Cream, RelativeSize = Vector2.One, Size = new(-16, -20), Position = new(0, -2), EdgeDepth = 0,
                HasShadow = false,
            },
        },
    };
    private Tween? highlight;

    /// <summary>Creates a row of the pay table. "dish" is the picture of the dish; "when" is a text that says when it is paid.</summary>
    public WildRowPrize(string dish, string when)
    {
        outline.Children.Add(new Panel
        {
            Color = ButtonColor.Red, Position = new(8, 28), Size = new(130, 28), Radius = 13, EdgeDepth = 3, HasShadow = false,
            Children =
            {
                new Text
                {
                    Value = when, Size = new(120, 26), Position = new(0, -2), FontSize = 20, MaxLines = 1,
                    Style = ButtonColor.Red.TextStyle,
                },
            },
        });
        Size = new(470, 50);
        Children.Add(
            new Panel { Color = PanelColor.Night, RelativeSize = Vector2.One, EdgeDepth = 4, HasShadow = false }, outline,
            new Picture { Source = dish, Size = new(52), Position = new(-192, -2) }, FoodCount,
            new Picture { Source = "Coin", Size = new(42), Position = new(-56, -2) }, Prize);
        SetTextMaterialToGolden();
    }

    public bool IsCurrent => outline.IsActive;

    public void SetRowPrizeCurrent()
    {
        if (IsCurrent) return;
        ToggleOutline(true);
        SetTextMaterialToBrown();
        highlight = this.ScaleTo(1.05f, 0.45f).Ease(Ease.InOutSine).Loop(-1, LoopKind.Yoyo);
    }

    public void SetRowPrizePassed()
    {
        ToggleOutline(false);
        SetTextMaterialToGolden();
        highlight?.Kill();
        Scale = Vector2.One;
    }

    public void ToggleOutline(bool isShown) => outline.IsActive = isShown;

    public void SetTextMaterialToGolden() => Prize.Style = Title.Golden;

    public void SetTextMaterialToBrown() => Prize.Style = PrizeBrown;
}
