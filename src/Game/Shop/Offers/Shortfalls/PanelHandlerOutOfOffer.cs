using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>The last word to a player without energy: when the refill comes, and the way to the shop.</summary>
public sealed class PanelHandlerOutOfOffer : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public CountdownData CountdownDataPlayerEnergy = null!;
    public WayToShop WayToShop = null!;

    private readonly Notice notice = new() { Name = "OutOfOffer", Picture = "offers/EmptyCup" };
    private bool isPurchasing;

    public override void ShowPanel()
    {
        (notice.Title, notice.Button.Text) =
            (LocalizationManager.PopupOutOfOfferTitle("Energy"), LocalizationManager.PopupShopToTheShop());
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

    protected override void OnPanelPostClose()
    {
        if (isPurchasing) WayToShop.GoFrom(this);
    }

    protected override SceneObject CreatePanel()
    {
        (notice.Closed, notice.Button.Clicked) = (() => HidePanelWithPurchase(false), () => HidePanelWithPurchase(true));
        return notice;
    }
}
