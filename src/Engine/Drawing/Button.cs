namespace Bistro.Engine;

/// <summary>An object that can be pressed. A finger that lets go inside the button clicks it.</summary>
public class Button : SceneObject
{
    public Button() => IsTouchable = true;

    public Action? Clicked { get; set; }

    /// <summary>
    /// Whether a click spends something that the player may want to keep. The Tab key skips such a button, and the second click of a double
    /// click that began on another object doesn't press it.
    /// </summary>
    public bool Costs { get; set; }

    /// <summary>Whether a click only plays an animation or does nothing. The Tab key skips such a button.</summary>
    public bool IsMerePlay { get; init; }

    /// <summary>Called when a finger comes down on the button.</summary>
    public Action? OnPointerDownAction { get; set; }
    public Action? OnPointerUpAction { get; set; }

    /// <summary>Whether the button can be pressed. If not, it still takes the pointer, so that no object behind it is pressed.</summary>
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

    /// <summary>Whether a finger holds the button down.</summary>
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

    /// <summary>Clicks the button from code, as a finger would.</summary>
    public void Click()
    {
        if (IsInteractable && IsLive) OnClick();
    }

    protected virtual void OnClick() => Clicked?.Invoke();

    /// <summary>Called when the button is pressed, released, enabled or disabled.</summary>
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
        bool isMeant = Costs ? pointer.FirstMet == this : pointer.IsMeantFor(this);
        bool isClick = IsPressed && Contains(pointer.Position) && isMeant;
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
