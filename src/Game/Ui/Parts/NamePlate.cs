using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>
/// One line of text above a picture, on a plate as wide as the text. Without the plate, the picture would make the letters hard to read.
/// </summary>
public sealed class NamePlate : SceneObject
{
    private readonly Panel plate;
    private readonly Text words;
    private readonly float margin;

    /// <summary>Creates the plate for a restaurant's name, which is shown in the sky above the restaurant.</summary>
    public NamePlate(string name) : this(
        new Panel { Color = PanelColor.Plum, Size = new(0, 60), EdgeDepth = 7, Radius = 26 },
        new Title { Name = name, Size = new(560, 50), FontSize = 40, Position = new(0, -3) }, margin: 28)
    {
    }

    /// <summary>Creates a plate with this text. If the text is too long for its size, its letters get smaller.</summary>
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
