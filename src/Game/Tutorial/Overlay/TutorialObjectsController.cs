using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Tutorial;

/// Unseen copies that lie over build buttons, cases and crosshairs, so that a tap does the tutorial's deed and asks no server.
public sealed class TutorialObjectsController : Component
{
    private readonly TutorialClickableObject[] copies = [new(), new(), new(), new()];
    private Func<int, SceneObject?>? actualObject;
    private Action<int>? clicked;

    public Func<bool> IsTakingInput { get; set; } = static () => false;

    /// The first of the objects that can be tapped now, for the hand.
    public SceneObject? First { get; private set; }

    /// Until the step ends. "actual" gives the object of each index from 0 to 3, or null while that can't be tapped.
    public void Cover(Func<int, SceneObject?> actual, Action<int> onClick)
    {
        (actualObject, clicked) = (actual, onClick);
        Follow();
    }

    public void Uncover()
    {
        actualObject = null;
        Follow();
    }

    protected override void Layout()
    {
        (Object.RelativeSize, Object.Layer) = (Vector2.One, Layers.Tutorial + 1);
        foreach (var (index, copy) in copies.Index())
        {
            (copy.Name, copy.IsActive, copy.Clicked) = ($"TutorialCopy{index}", false, () => ExecuteActions(index));
            Object.Children.Add(copy);
        }
    }

    protected override void Update() => Follow();

    private void ExecuteActions(int index)
    {
        if (IsTakingInput() && actualObject?.Invoke(index) != null) clicked?.Invoke(index);
    }

    private void Follow()
    {
        First = null;
        for (int index = 0; index < copies.Length; index++)
        {
            var actual = actualObject?.Invoke(index);
            copies[index].IsActive = actual is { IsLive: true };
            if (actual is not { IsLive: true }) continue;
            First ??= actual;
            copies[index].Size = actual.Size;
            copies[index].CanvasPosition = actual.ToCanvas(actual.Size / 2);
        }
    }
}

/// Acts whatever is locked: the tutorial holds those locks itself.
public sealed class TutorialClickableObject : ClickableObject
{
    protected override void OnPointerUp(Pointer pointer)
    {
        OnPointerCancel(pointer);
        if (IsInteractable && Contains(pointer.Position)) Clicked?.Invoke();
    }
}
