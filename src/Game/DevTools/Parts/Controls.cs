using System.Globalization;
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.DevTools;

/// <summary>Creates the plain buttons, fields and labels of the developer tools.</summary>
public static class Controls
{
    private const float FieldMargin = 10;

    public static readonly Vector2 Cell = new(196, 56);

    public static PushButton Button(string words, Action clicked, Vector2? size = null) =>
        new() { Name = words, Text = words, Color = ButtonColor.Blue, FontSize = 22, Size = size ?? Cell, Clicked = clicked };

    public static Text Label(string words = "", float width = 196) =>
        new() { Value = words, FontSize = 22, IsRich = false, MaxLines = 1, Size = new(width, 34) };

    public static TextField Field(string name, string value = "", float width = 196) => new()
    {
        Name = name, Placeholder = name, Value = value, FontSize = 22, Style = TextStyle.Plain(SKColors.White),
        Size = new(width - 2 * FieldMargin, Cell.Y),
    };

    /// <summary>Puts a text field on a panel, because a field has no background of its own.</summary>
    public static Panel Framed(TextField field) => new()
    {
        Color = PanelColor.Plum, Size = field.Size + new Vector2(2 * FieldMargin, 0), Radius = 12, EdgeDepth = 0,
        HasShadow = false, HasHighlight = false, Children = { field },
    };

    public static Panel Plate(Vector2 size) =>
        new() { Color = PanelColor.Night, Size = size, Radius = 20, EdgeDepth = 4, IsTouchable = true };

    /// <summary>Arranges cells in rows of three.</summary>
    public static Grid Cells(SceneObject[] cells)
    {
        var grid = new Grid { Columns = 3, CellSize = Cell, Spacing = 8, Size = new(604, (cells.Length + 2) / 3 * (Cell.Y + 8)) };
        grid.Children.Add(cells);
        return grid;
    }

    /// <summary>The number in the field. Null if there is none or it is out of bounds. Decimals need a point in every language.</summary>
    public static T? Number<T>(this TextField field, T lowest, T highest) where T : struct, INumber<T> =>
        T.TryParse(field.Value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && number >= lowest && number <= highest
            ? number
            : null;
}
