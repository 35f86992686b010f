using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;
using static Bistro.Game.Platform.PurchaseFailureReason;

namespace Bistro.Game.Shop;

/// <summary>Tells the player how a purchase has ended.</summary>
public sealed class PanelHandlerPurchaseResultInfo : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public PurchaseDetails PurchaseDetails = null!;
    public AudioClip PurchaseSuccess = null!;
    public GameEvent OnClosedPurchaseResultInfo = null!;

    private readonly Notice notice = new() { Name = "PurchaseResult" };

    /// <summary>Shows what the server has decided about the purchase.</summary>
    public void ShowRegardingPanel()
    {
        switch (PurchaseDetails.Status)
        {
            case PurchaseStatus.Validated: ShowSuccess(); break;
            case PurchaseStatus.Cancelled: ShowCancelled(); break;
            case >= PurchaseStatus.FirstPending and <= PurchaseStatus.LastPending: ShowPending(); break;
            default: ShowError(LocalizationManager.PopupPurchaseResultInfoBodyPaymentDeclined()); break;
        }
    }

    /// <summary>Shows why the store has sold nothing.</summary>
    public void PurchaseFailed()
    {
        switch (PurchaseDetails.PurchaseFailStatus)
        {
            case ExistingPurchasePending or DuplicateTransaction: ShowPending(); break;
            case UserCancelled: ShowCancelled(); break;
            case ProductUnavailable: ShowError(LocalizationManager.PopupPurchaseResultInfoBodyProductUnavailable()); break;
            case PaymentDeclined: ShowError(LocalizationManager.PopupPurchaseResultInfoBodyPaymentDeclined()); break;
            default: ShowError(LocalizationManager.PopupPurchaseResultInfoBodyPurchasingUnavailable()); break;
        }
    }

    protected override SceneObject CreatePanel()
    {
        notice.Closed = notice.Button.Clicked = HidePanel;
        notice.Button.Text = LocalizationManager.PopupGeneralOk();
        return notice;
    }

    protected override void OnPanelPostClose() => OnClosedPurchaseResultInfo.Raise();

    private void ShowSuccess()
    {
        AudioSourceHolder.PlaySFX(PurchaseSuccess);
        Show("Served", LocalizationManager.PopupPurchaseResultInfoTitleSuccess(), LocalizationManager.PopupPurchaseResultInfoBodySuccess());
    }

    private void ShowPending() => Show(
        "Pending", LocalizationManager.PopupPurchaseResultInfoTitlePending(), LocalizationManager.PopupPurchaseResultInfoBodyPending());

    private void ShowCancelled() => Show(
        "Empty", LocalizationManager.PopupPurchaseResultInfoTitleUserCancelled(),
        LocalizationManager.PopupPurchaseResultInfoBodyUserCancelled());

    private void ShowError(string info) => Show("Failed", LocalizationManager.PopupPurchaseResultInfoTitleError(), info);

    private void Show(string picture, string title, string info)
    {
        (notice.Picture, notice.Title, notice.Info) = ($"shop/Order{picture}", title, info);
        ShowPanel();
    }
}
