/*
 * Keeps the index of the chosen option and shows its text on the button. A tap runs Open, which
 * lays a cover with a scrolling list over the screen; a tap on a row runs the local function
 * Choose, which removes the cover, stores the index and then calls Changed. Setting Options or
 * Value from code updates the text without calling Changed.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>A button that shows the chosen option. A tap lists all options.</summary>
public sealed class Dropdown : PushButton
{
    private const float RowHeight = 64, Padding = 12;

    public Dropdown() => (Color, FontSize, Size, Clicked) = (ButtonColor.Purple, 22, Controls.Cell, Open);

    public string[] Options
    {
        get;
        set
        {
            // The old index may not fit the new options, so the choice goes back to the first.
            // This also refreshes the text.
            field = value;
            Value = 0;
        }
    } = [];

    /// <summary>The index of the chosen option.</summary>
    public int Value
    {
        get;
        set
        {
            field = value;
            // An index outside the options, such as 0 in an empty array, gives an empty text
            // instead of an exception.
            Text = Options.ElementAtOrDefault(value) ?? "";
        }
    }

    public Action? Changed { get; set; }

    private void Open()
    {
        var cover = new Button { Name = "Options", RelativeSize = Vector2.One, Layer = Layers.Trouble };
        // The list grows with the options up to a height of 1100: 17 rows take 1088, while 18
        // would take 1152 and have to scroll.
        var list = new Scroll { Size = new(440, Math.Min(1100, Options.Length * RowHeight)) };
        foreach (var (index, option) in Options.Index())
            list.Content.Children.Add(new SceneObject
            {
                Size = new(440, RowHeight), Children = { Controls.Button(option, () => Choose(index), new(420, Controls.Cell.Y)) },
            });
        // A tap on the cover itself closes the list and keeps the old choice.
        cover.Clicked = cover.Destroy;
        cover.Children.Add(Controls.Plate(list.Size + new Vector2(2 * Padding)), list);
        Game.Scenes.Persistent.Children.Add(cover);

        void Choose(int index)
        {
            cover.Destroy();
            // The new value is stored before Changed runs, so that handlers can read it from
            // Value.
            Value = index;
            Changed?.Invoke();
        }
    }
}
