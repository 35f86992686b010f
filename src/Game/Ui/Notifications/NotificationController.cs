using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>
/// Shows short messages in the middle of the screen, when the player tries something that isn't possible now. While one message is shown,
/// others are dropped.
/// </summary>
public sealed partial class NotificationController : Component
{
    private const float PopInSeconds = 0.4f, DriftSeconds = 1, LeaveAt = 1.5f, LeaveSeconds = 0.3f, EndAt = 2.5f;

    public LocalizationManager LocalizationManager = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip Toast = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;

    private readonly ToastPlate PanelBaseNotification = new() { IsActive = false };

    /// <summary>Shows the message. Use isSilent if the thing that the player has tapped makes its own sound, like a padlock.</summary>
    public void DisplayNotification(string message, bool isSilent = false)
    {
        if (PanelBaseNotification.IsActive) return;
        if (!isSilent) AudioSourceHolder.PlaySFX(Toast);
        PanelBaseNotification.Text = message;
        PanelBaseNotification.IsActive = true;
        (PanelBaseNotification.Scale, PanelBaseNotification.Position) = (Vector2.Zero, Vector2.Zero);
        NewSequence()
            .Insert(0, PanelBaseNotification.ScaleTo(1, PopInSeconds).Ease(Ease.OutQuad))
            .Insert(0, PanelBaseNotification.MoveTo(YUp.World(0, 1), DriftSeconds).Ease(Ease.OutQuad))
            .Insert(LeaveAt, PanelBaseNotification.ScaleTo(0, LeaveSeconds).Ease(Ease.OutQuad))
            .Call(EndAt, () => PanelBaseNotification.IsActive = false);
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(PanelBaseNotification);
        NotificationControllerLocator.ObjectHeld = this;
    }
}

/// <summary>Gives all screens access to the NotificationController.</summary>
public sealed class NotificationControllerLocator : Asset
{
    public NotificationController? ObjectHeld { get; set; }
}
