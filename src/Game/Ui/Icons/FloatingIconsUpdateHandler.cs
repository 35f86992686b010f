using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// What a feature does around its icon beyond its row: another picture, a caption, a bubble, something beside the column.
/// A feature that needs this derives a handler and has it InMainScene; the panel of its page calls it.
/// </summary>
public abstract class FloatingIconsUpdateHandler : Component
{
    public FloatingIcons FloatingIcons = null!;

    public virtual GamePage Page => GamePage.Slot;

    /// <summary>Before the features are asked whether they are available.</summary>
    public virtual void UpdatePrependFloatingIcons()
    {
    }

    /// <summary>After the icons are made and sorted.</summary>
    public virtual void UpdateAppendFloatingIcons()
    {
    }

    /// <summary>All icons have begun to slide in.</summary>
    public virtual void ShowSpecificIcons()
    {
    }

    /// <summary>All icons have begun to slide out.</summary>
    public virtual void HideSpecificIcons()
    {
    }

    /// <summary>All icons are about to slide out.</summary>
    public virtual void KillWidgetAnimations()
    {
    }

    /// <summary>Before the badges are refreshed.</summary>
    public virtual void SetPrependNotifications()
    {
    }

    /// <summary>After the badges are refreshed.</summary>
    public virtual void SetAppendNotifications()
    {
    }

    /// <summary>The icons have come to rest after a change.</summary>
    public virtual void PlayIconAnimations()
    {
    }

    /// <summary>Null while the feature has no icon.</summary>
    protected FloatingIcon? IconOf(StringVariable id) => FloatingIcons.GetFloatingIconWithId(id, Page);

    protected override void OnEnable() => FloatingIcons.Handlers.Add(this);

    protected override void OnDisable() => FloatingIcons.Handlers.Remove(this);
}
