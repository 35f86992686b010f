using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>A switch in the settings that is on or off.</summary>
public class ToggleSwitch : Button
{
    private const float SlideSeconds = 0.3f;

    private readonly Panel groove = new() { RelativeSize = Vector2.One, EdgeDepth = 4, HasHighlight = false };
    private readonly Panel knob = new() { Color = PanelColor.White, EdgeDepth = 5 };

    public ToggleSwitch()
    {
        Children.Add(groove, knob);
        Size = new Vector2(104, 52);
    }

    /// <summary>The variable that the switch shows and changes; null if there is none. The owner must save the player's choice.</summary>
    public BoolVariable? Variable
    {
        get;
        set
        {
            field = value;
            if (value != null) IsOn = value.Value;
        }
    }

    public bool IsOn
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Show(isAtOnce: !IsLive);
        }
    }

    private Vector2 KnobPlace => new((IsOn ? 1 : -1) * (Size.X - Size.Y) / 2, -2);

    public void ToggleVariable()
    {
        IsOn = !(Variable?.Value ?? IsOn);
        Variable?.Value = IsOn;
    }

    protected override void OnClick()
    {
        this.PlaySound("Switch");
        ToggleVariable();
        base.OnClick();
    }

    protected override void OnResized()
    {
        base.OnResized();
        groove.Radius = (Size.Y - groove.EdgeDepth) / 2;
        knob.Size = new Vector2(Size.Y - 4, Size.Y + 2);
        knob.Radius = knob.Size.X / 2;
        Show(isAtOnce: true);
    }

    private void Show(bool isAtOnce)
    {
        groove.Color = IsOn ? ButtonColor.Green : ButtonColor.Grey;
        if (IsLive) knob.KillTweens();
        if (isAtOnce) knob.Position = KnobPlace;
        else knob.MoveTo(KnobPlace, SlideSeconds).Ease(Ease.OutQuad);
    }
}
