namespace Bistro.Engine;

/// Something to press: a finger that lets go inside of it clicks.
public class Button : SceneObject
{
    public Button() => IsTouchable = true;

    public Action? Clicked { get; set; }

    /// Told when a finger comes down on the button, and when it is gone again, wherever it went.
    public Action? OnPointerDownAction { get; set; }
    public Action? OnPointerUpAction { get; set; }

    /// A button that isn't interactable still takes the pointer, so that nothing below it is hit.
    public bool IsInteractable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (!value) IsPressed = false;
            OnLookChanged();
        }
    } = true;

    /// True while a finger holds the button down.
    public bool IsPressed
    {
        get;
        private set
        {
            if (field == value) return;
            field = value;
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

    protected internal override void OnPointerDown(Pointer pointer)
    {
        IsPressed = IsInteractable;
        OnPointerDownAction?.Invoke();
    }

    protected internal override void OnPointerMove(Pointer pointer) => IsPressed = IsInteractable && Contains(pointer.Position);

    protected internal override void OnPointerUp(Pointer pointer)
    {
        bool isClick = IsPressed && Contains(pointer.Position);
        IsPressed = false;
        OnPointerUpAction?.Invoke();
        if (isClick) Click();
    }

    protected internal override void OnPointerCancel(Pointer pointer)
    {
        IsPressed = false;
        OnPointerUpAction?.Invoke();
    }
}
