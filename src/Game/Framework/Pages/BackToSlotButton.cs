using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Framework;

/// <summary>The round button in the corner of a page that points to the slot machine.</summary>
public sealed class BackToSlotButton : Component
{
    public GameEvent OnButtonClickedCornerSlot = null!;

    public required Vector2 Corner { get; init; }

    /// <summary>Hides the button to the slot machine during raids and visits, which have their own ways back.</summary>
    [Hears("SceneTransitionToDisplaySide")]
    public void Hide() => Object.IsActive = false;

    [Hears("SceneTransitionReturnFromSide", Always = true)]
    public void Show() => Object.IsActive = true;

    protected override void Layout()
    {
        (Object.Anchor, Object.Position) = (Corner, new Vector2(Corner == Place.BottomLeft ? 65 : -65, -65));
        Object.Children.Add(new IconButton
        {
            Name = "BackToSlot", Size = new(104, 104), Plate = "frame/IconPlateBlue", Picture = { Source = "MenuPlay" },
            Clicked = OnButtonClickedCornerSlot.Raise, Components = { new BackTap() },
        });
    }
}
