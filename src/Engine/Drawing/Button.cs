namespace Bistro.Engine;

/// <summary>Something to press: a finger that lets go inside of it clicks.</summary>
public class Button : SceneObject
{
    public Button() => IsTouchable = true;

    public Action? Clicked { get; set; }

    /// <summary>
    /// Pressing it spends what the player may want to keep: only a finger does that, and never a key pressed in passing,
    /// nor the second click of a double click that was meant for something else.
    /// </summary>
    public bool Costs { get; set; }

    /// <summary>It only answers the tap and leads nowhere, so Tab passes it by.</summary>
    public bool IsMerePlay { get; init; }

    /// <summary>Told when a finger comes down on the button, and when it is gone again, wherever it went.</summary>
    public Action? OnPointerDownAction { get; set; }
    public Action? OnPointerUpAction { get; set; }

    /// <summary>A button that isn't interactable still takes the pointer, so that nothing below it is hit.</summary>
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

    /// <summary>True while a finger holds the button down.</summary>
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

    /// <summary>Does what a finger would do.</summary>
    public void Click()
    {
        if (IsInteractable && IsLive) OnClick();
    }

    protected virtual void OnClick() => Clicked?.Invoke();

    /// <summary>Pressed, released, switched on or off.</summary>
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
        bool isClick = IsPressed && Contains(pointer.Position) && (!Costs || pointer.FirstMet == this);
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
