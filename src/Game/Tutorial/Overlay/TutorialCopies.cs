using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Tutorial;

/// <summary>
/// Unseen copies that lie over some real objects and go along with them, so that a tap does the tutorial's deed and not the object's.
/// </summary>
public sealed class TutorialCopies : Component
{
    public required TutorialController Tutorial { get; init; }
    public required int Count { get; init; }

    /// <summary>The real object of an index, or null while that can't be tapped.</summary>
    public required Func<int, SceneObject?> Actual { get; set; }
    public required Action<int> Clicked { get; init; }

    public TutorialClickableObject this[int index] => (TutorialClickableObject)Object.Children[index];

    /// <summary>Only the copies that are asked for are offered.</summary>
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

/// <summary>Acts whatever is locked, since the tutorial holds those locks itself, but only while the step takes input.</summary>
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
