using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Tutorial;

/// <summary>
/// Invisible copies that lie above real objects and move with them. A tap then does what the tutorial wants, not what the object would do.
/// </summary>
public sealed class TutorialCopies : Component
{
    public required TutorialController Tutorial { get; init; }
    public required int Count { get; init; }

    /// <summary>The real object that belongs to an invisible copy, by its index. Null while the object can't be tapped.</summary>
    public required Func<int, SceneObject?> Actual { get; set; }
    public required Action<int> Clicked { get; init; }

    public TutorialClickableObject this[int index] => (TutorialClickableObject)Object.Children[index];

    /// <summary>Makes only the copies tappable for which isOffered returns true.</summary>
    public void Offer(Func<int, bool> isOffered)
    {
        for (int index = 0; index < Count; index++) this[index].SetClickability(isOffered(index));
        Follow();
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        foreach (int index in Enumerable.Range(0, Count))
            Object.Children.Add(new TutorialClickableObject(Tutorial)
            {
                IsActive = false, Clicked = () => Click(index), Components = { new SpaceTap() },
            });
    }

    protected override void Update() => Follow();

    private void Click(int index)
    {
        if (Actual(index) != null) Clicked(index);
    }

    private void Follow()
    {
        for (int index = 0; index < Count; index++)
        {
            var copy = this[index];
            var actual = copy.IsInteractable ? Actual(index) : null;
            copy.IsActive = actual is { IsLive: true };
            if (actual is not { IsLive: true }) continue;
            copy.Size = actual.Size;
            copy.CanvasPosition = actual.ToCanvas(actual.Size / 2);
        }
    }
}

/// <summary>An invisible object that can be tapped although the screen is locked, but only while the tutorial's step takes input.</summary>
public sealed class TutorialClickableObject(TutorialController tutorial) : ClickableObject
{
    public void SetClickability(bool isClickable) => IsInteractable = isClickable;

    protected override void OnPointerUp(Pointer pointer)
    {
        OnPointerCancel(pointer);
        if (IsInteractable && Contains(pointer.Position)) ExecuteActions();
    }

    private void ExecuteActions()
    {
        if (tutorial.IsCurrentStepStarted() && !tutorial.IsCurrentStepEnded()) Clicked?.Invoke();
    }
}
