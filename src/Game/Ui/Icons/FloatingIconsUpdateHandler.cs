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

    /// <summary>Lets the feature prepare its icon, for example choose its look. Called before the icons are created.</summary>
    public virtual void UpdatePrependFloatingIcons()
    {
    }

    /// <summary>Lets the feature change its icon, for example its text. Called after the icons have been created and sorted.</summary>
    public virtual void UpdateAppendFloatingIcons()
    {
    }

    /// <summary>Shows what the feature has beside the usual icons, such as the piggy bank. Called when the icons slide in.</summary>
    public virtual void ShowSpecificIcons()
    {
    }

    /// <summary>Hides what the feature has beside the usual icons, such as the piggy bank. Called when the icons slide out.</summary>
    public virtual void HideSpecificIcons()
    {
    }

    /// <summary>Ends the animations that the feature plays on its icon. Called just before all icons slide out.</summary>
    public virtual void KillWidgetAnimations()
    {
    }

    /// <summary>Lets the feature decide whether its icon gets a badge. Called before the badges of all icons are updated.</summary>
    public virtual void SetPrependNotifications()
    {
    }

    /// <summary>Lets the feature change the badge of its icon. Called after the badges of all icons have been updated.</summary>
    public virtual void SetAppendNotifications()
    {
    }

    /// <summary>Plays the feature's own animation on its icon. Called when all icons stand still after a change.</summary>
    public virtual void PlayIconAnimations()
    {
    }

    /// <summary>The icon with this identifier, or null if the feature has none now.</summary>
    protected FloatingIcon? IconOf(StringVariable id) => FloatingIcons.GetFloatingIconWithId(id, Page);

    protected override void OnEnable() => FloatingIcons.Handlers.Add(this);

    protected override void OnDisable() => FloatingIcons.Handlers.Remove(this);
}
