using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// The base for features that change their icon beyond its design, for example its picture or text, or show something beside it. Such a
/// feature derives a handler and adds it by InMainScene. The panel of the page then calls its methods.
/// </summary>
public abstract class FloatingIconsUpdateHandler : Component
{
    public FloatingIcons FloatingIcons = null!;

    public virtual GamePage Page => GamePage.Slot;

    /// <summary>Called before the panel checks which features are available.</summary>
    public virtual void UpdatePrependFloatingIcons()
    {
    }

    /// <summary>Called after the icons have been created and sorted.</summary>
    public virtual void UpdateAppendFloatingIcons()
    {
    }

    /// <summary>Called when all icons have begun to slide in.</summary>
    public virtual void ShowSpecificIcons()
    {
    }

    /// <summary>Called when all icons have begun to slide out.</summary>
    public virtual void HideSpecificIcons()
    {
    }

    /// <summary>Called just before all icons slide out.</summary>
    public virtual void KillWidgetAnimations()
    {
    }

    /// <summary>Called before the badges of the icons are updated.</summary>
    public virtual void SetPrependNotifications()
    {
    }

    /// <summary>Called after the badges of the icons have been updated.</summary>
    public virtual void SetAppendNotifications()
    {
    }

    /// <summary>Called when all icons stand still after a change.</summary>
    public virtual void PlayIconAnimations()
    {
    }

    /// <summary>The icon with this identifier, or null if the feature has none now.</summary>
    protected FloatingIcon? IconOf(StringVariable id) => FloatingIcons.GetFloatingIconWithId(id, Page);

    protected override void OnEnable() => FloatingIcons.Handlers.Add(this);

    protected override void OnDisable() => FloatingIcons.Handlers.Remove(this);
}
