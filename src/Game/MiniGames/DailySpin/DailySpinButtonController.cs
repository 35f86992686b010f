using Bistro.Engine;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The button under the daily wheel. It acts when it has been pressed down all the way.</summary>
public sealed class DailySpinButtonController : SpinButtonController
{
    public void Show(SurfaceColor color, string text) => SetLook(color, text);

    public void SetButtonStateClickable() => CurrentButtonState = ButtonState.Clickable;
    public void SetButtonStateHalfClickable() => CurrentButtonState = ButtonState.HalfClickable;
    public void SetButtonStateNotClickable() => CurrentButtonState = ButtonState.NotClickable;

    public override void OnPointerDown()
    {
        base.OnPointerDown();
        ButtonTrigger.CompleteTweens();
        if (CurrentButtonState == ButtonState.HalfClickable) MoveKey(ButtonMaxDownWhileSpinningPosY, 0.1f);
        else if (CurrentButtonState == ButtonState.Clickable) MoveKey(ButtonMaxDownWhileNotSpinning, 0.1f).OnComplete(ButtonActions);
    }

    public override void OnPointerUp()
    {
        base.OnPointerUp();
        ButtonTrigger.MoveTo(default, 0.25f).Delay(0.15f);
    }
}
