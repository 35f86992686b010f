using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// What a feature does around its icon beyond its row: another picture, a caption, a bubble, something beside the column.
/// A feature that needs this derives a handler and has it InMainScene; the panel of its page calls it.
public abstract class FloatingIconsUpdateHandler : Component
{
    public FloatingIcons FloatingIcons = null!;

    public virtual GamePage Page => GamePage.Slot;

    /// Before the features are asked whether they are available.
    public virtual void UpdatePrependFloatingIcons()
    {
    }

    /// After the icons are made and sorted.
    public virtual void UpdateAppendFloatingIcons()
    {
    }

    /// All icons have begun to slide in.
    public virtual void ShowSpecificIcons()
    {
    }

    /// All icons have begun to slide out.
    public virtual void HideSpecificIcons()
    {
    }

    /// All icons are about to slide out.
    public virtual void KillWidgetAnimations()
    {
    }

    /// Before the badges are refreshed.
    public virtual void SetPrependNotifications()
    {
    }

    /// After the badges are refreshed.
    public virtual void SetAppendNotifications()
    {
    }

    /// The icons have come to rest after a change.
    public virtual void PlayIconAnimations()
    {
    }

    /// Null while the feature has no icon.
    protected FloatingIcon? IconOf(StringVariable id) => FloatingIcons.GetFloatingIconWithId(id, Page);

    protected override void OnEnable() => FloatingIcons.Handlers.Add(this);

    protected override void OnDisable() => FloatingIcons.Handlers.Remove(this);
}
