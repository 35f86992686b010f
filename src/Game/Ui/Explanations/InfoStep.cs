/*
 * Holds the objects of one step, and Arrange fits them to a layout and puts the step at its
 * starting place, from where the popup moves it in.
 */
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>One step of an explanation: a picture and its text, which move in together, and the arrow to the next step.</summary>
internal sealed class InfoStep : SceneObject
{
    private readonly Panel paper = new() { Radius = 30, EdgeDepth = 10 };
    private readonly Picture glow = new() { Source = "Glow", Tint = PaletteColors.GoldLight };

    public InfoStep() => Children.Add(paper, TextBackground, glow, Icon, Text);

    public Picture Icon { get; } = new();
    public Picture TextBackground { get; } = new() { Fit = PictureFit.Stretch };
    /// <summary>
    /// Not a child of the step, so it doesn't slide along with it. The popup adds it to its own
    /// panel.
    /// </summary>
    public Picture Arrow { get; } = new();
    public Text Text { get; } = new() { FontSize = 30 };

    public void Arrange(InfoStepLayout layout, DesignConfigGenericInfoPopup design)
    {
        Position = layout.OutPosition;
        layout.Icon.PutOn(Icon);
        (layout.Icon with { Size = layout.Icon.Size * 1.5f }).PutOn(glow);
        layout.Text.PutOn(Text);
        layout.TextBackground.PutOn(paper);
        layout.TextBackground.PutOn(TextBackground);
        layout.Arrow.PutOn(Arrow);
        Text.Align = layout.TextAlignment;
        Text.Style = layout.TextStyle;
        // The arrow starts at scale zero and stays invisible until the popup scales it to 1 after
        // the steps have arrived.
        Arrow.Scale = default;
        // The drawn paper only stands in when the design names no picture for the text background.
        paper.IsActive = design.IsInfoTextBackgroundsEnabled && design.InfoTextBackground == "";
        TextBackground.IsActive = design.IsInfoTextBackgroundsEnabled;
    }
}
