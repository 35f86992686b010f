/*
 * Builds a tilted picture with a face and one line of text as its children, laid out for 300 by
 * 360, so that the owner can resize it as a whole by Scale: at 0.82 it is 246 wide.
 */
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>A wanted poster with the face of somebody who has raided the player.</summary>
public sealed class WantedPoster : Picture
{
    private readonly Avatar face = new() { Position = new(0, 26), Size = new(170, 178) };
    private readonly Text word = new()
    {
        Position = new(0, -98), Size = new(238, 56), FontSize = 50, MaxLines = 1, Style = TextStyle.Plain(PaletteColors.Rust, isBold: true),
    };

    public WantedPoster()
    {
        Name = "WantedPoster";
        Source = "raids/WantedPoster";
        Size = new(300, 360);
        Rotation = -4;
        Children.Add(word, face);
    }

    public string Words { set => word.Value = value; }

    public void ShowFace(string image) => face.Show(image);
}
