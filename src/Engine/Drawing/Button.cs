namespace Bistro.Engine;

/// Something to press: a finger that lets go inside of it clicks.
public class Button : SceneObject
{
    private bool isInteractable = true, isPressed;

    public Button() => IsTouchable = true;

    public Action? Clicked { get; set; }

    /// A button that isn't interactable still takes the pointer, so that nothing below it is hit.
    public bool IsInteractable
    {
        get => isInteractable;
        set
        {
            if (isInteractable == value) return;
            isInteractable = value;
            if (!value) isPressed = false;
            OnLookChanged();
        }
    }

    /// True while a finger holds the button down.
    public bool IsPressed
    {
        get => isPressed;
        private set
        {
            if (isPressed == value) return;
            isPressed = value;
            OnLookChanged();
        }
    }

    /// Does what a finger would do.
    public void Click()
    {
        if (IsInteractable && IsLive) OnClick();
    }

    protected virtual void OnClick() => Clicked?.Invoke();

    /// Pressed, released, switched on or off.
    protected virtual void OnLookChanged()
    {
    }

    protected internal override void OnPointerDown(Pointer pointer) => IsPressed = isInteractable;

    protected internal override void OnPointerMove(Pointer pointer) => IsPressed = isInteractable && Contains(pointer.Position);

    protected internal override void OnPointerUp(Pointer pointer)
    {
        bool isClick = IsPressed && Contains(pointer.Position);
        IsPressed = false;
        if (isClick) Click();
    }

    protected internal override void OnPointerCancel(Pointer pointer) => IsPressed = false;
}
