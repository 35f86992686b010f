using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>Tells a player without energy when he gets some, and leads him to something free, or else to the shop.</summary>
public sealed class PanelHandlerOutOfOffer : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public CountdownData CountdownDataPlayerEnergy = null!;
    public WayToShop WayToShop = null!;
    public FreeHelp FreeHelp = null!;
    public IntVariable PlayerEnergy = null!;

    private readonly Notice notice = new() { Name = "OutOfOffer", Picture = "offers/EmptyCup", Position = new(0, SpinPlace.Top - 390) };
    private bool isPurchasing;
    private Action? wayToFreeHelp;

    protected override bool TakesTapsWhileMovingIn => false;

    public override void ShowPanel()
    {
        notice.Title = LocalizationManager.PopupOutOfOfferTitle("Energy");
        var free = FreeHelp.Find();
        (notice.Button.Text, wayToFreeHelp) = (free?.Word ?? LocalizationManager.PopupShopToTheShop(), free?.Go);
        isPurchasing = false;
        base.ShowPanel();
        UpdateCountdown();
    }

    public void HidePanelWithPurchase(bool isPurchasing)
    {
        this.isPurchasing = isPurchasing;
        HidePanel();
    }

    [Hears("CountdownTimerTicked")]
    public void UpdateCountdown()
    {
        if (!IsVisible) return;
        notice.Info = LocalizationManager.PopupGeneralOutOfEnergyWait(
            TimeFormat.ToHMS(CountdownDataPlayerEnergy.RemainingTimeCountdown, shouldAlwaysDisplayMinutes: true));
    }

    /// <summary>Closes the popup when energy has come: the hour is over, or a team mate has helped.</summary>
    [Hears("ResponsePlayerState"), Hears("ResponsePlayerStateAfterPushNotificationReceived"), Hears("UpdateEnergyBar")]
    public void CloseOnceThereIsEnergy()
    {
        if (PlayerEnergy.Value == 0) return;
        // Who has waited for energy presses SPIN at once. Only a press on the popup's own button can come too late.
        MayBeTappedLate |= notice.Button.Contains(Game.Input.Pointer.Position);
        HidePanel();
    }

    protected override void OnPanelPostClose()
    {
        if (!isPurchasing) return;
        if (wayToFreeHelp != null) wayToFreeHelp();
        else WayToShop.GoFrom(this);
    }

    protected override SceneObject CreatePanel()
    {
        (notice.Closed, notice.Button.Clicked) = (() => HidePanelWithPurchase(false), () => HidePanelWithPurchase(true));
        return notice;
    }
}
