using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>A small "i". A tap on it shows an explanation in a speech bubble, which disappears by itself.</summary>
public sealed class InfoBubble : Button
{
    private readonly UIGenericInfoPanel panel;

    public InfoBubble()
    {
        (Name, Size) = ("Info", new Vector2(52));
        Children.Add(new Picture { Source = "Info", RelativeSize = Vector2.One }, Bubble);
        Components.Add(panel = new UIGenericInfoPanel { PanelBase = Bubble });
    }

    /// <summary>The speech bubble. It is above the button unless its Anchor and Tail are changed.</summary>
    public SpeechBubble Bubble { get; } = new() { Anchor = Place.Top };

    public string Text { get => Bubble.Text; set => Bubble.Text = value; }

    protected override void OnClick()
    {
        this.PlaySound("ButtonClick");
        panel.OnButtonClickedDisplayInfoPanel();
        base.OnClick();
    }
}
