using Bistro.Game.Localization;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.Tutorial;

/// <summary>
/// The spin button of the main tutorial, which replaces the real one. It only works in steps that allow it, and has no automatic spins.
/// </summary>
public sealed class TutorialSpinButtonController : SpinButtonController
{
    public LocalizationManager LocalizationManager = null!;

    public required Func<bool> CanGetInput { get; init; }

    public void SetButtonStateClickable() => CurrentButtonState = ButtonState.Clickable;

    public void SetButtonStateHalfClickable() => CurrentButtonState = ButtonState.HalfClickable;

    public void SetButtonStateNotClickable() => CurrentButtonState = ButtonState.NotClickable;

    public void InvokeActions() => ButtonActions?.Invoke();

    public override void OnPointerDown()
    {
        base.OnPointerDown();
        if (CurrentButtonState is ButtonState.NotClickable or ButtonState.PressedStuck) return;
        if (CurrentButtonState == ButtonState.HalfClickable || !CanGetInput())
        {
            MoveKey(ButtonMaxDownWhileSpinningPosY, 0.1f);
            return;
        }
        SetButtonStateHalfClickable();
        MoveKey(ButtonMaxDownWhileNotSpinning, 0.1f);
        Invoke(InvokeActions, 0.1f);
    }

    public override void OnPointerUp()
    {
        base.OnPointerUp();
        MoveKey(ButtonBasePosY, 0.25f).Delay(0.15f);
    }

    protected override void Start() => SetLook(ButtonColor.Green, LocalizationManager.AssetSpinButton());
}
