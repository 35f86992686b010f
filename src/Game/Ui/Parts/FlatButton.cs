using Bistro.Engine;

namespace Bistro.Game.Ui;

/// A picture, a row or a card that can be tapped: it has no key of its own, but clicks like one.
public class FlatButton : Button
{
    /// The sound of a click; empty for silence.
    public string ClickSound { get; set; } = "ButtonClick";

    protected override void OnClick()
    {
        this.PlaySound(ClickSound);
        base.OnClick();
    }
}
