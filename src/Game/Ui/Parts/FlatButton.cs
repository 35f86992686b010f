using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>A picture, a row or a card that can be tapped: it has no key of its own, but clicks like one.</summary>
public class FlatButton : Button
{
    /// <summary>The sound of a click; empty for silence.</summary>
    public string ClickSound { get; set; } = "ButtonClick";

    protected override void OnClick()
    {
        this.PlaySound(ClickSound);
        base.OnClick();
    }
}
