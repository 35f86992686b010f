using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>A button that is a picture, a row or a card. It doesn't look like a button, but makes the same sound.</summary>
public class FlatButton : Button
{
    /// <summary>The name of the sound that a tap makes; empty for no sound.</summary>
    public string ClickSound { get; set; } = "ButtonClick";

    protected override void OnClick()
    {
        this.PlaySound(ClickSound);
        base.OnClick();
    }
}
