using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>
/// One line over a picture, on a plate as wide as its words: a lantern right behind a letter would be read as its accent.
/// </summary>
public sealed class NamePlate : SceneObject
{
    private readonly Panel plate;
    private readonly Text words;
    private readonly float margin;

    /// <summary>For a restaurant's name, in the place's sky.</summary>
    public NamePlate(string name) : this(
        new Panel { Color = PanelColor.Plum, Size = new(0, 60), EdgeDepth = 7, Radius = 26 },
        new Title { Name = name, Size = new(560, 50), FontSize = 40, Position = new(0, -3) }, margin: 28)
    {
    }

    /// <summary>The words shrink to the width that they were given.</summary>
    public NamePlate(Panel plate, Text words, float margin)
    {
        (this.plate, this.words, this.margin) = (plate, words, margin);
        Children.Add(plate, words);
    }

    public string Value
    {
        get => words.Value;
        set
        {
            words.Value = value;
            plate.Size = new Vector2(Math.Min(words.Measure().X, words.Size.X) + 2 * margin, plate.Size.Y);
        }
    }
}
