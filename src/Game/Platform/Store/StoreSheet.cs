using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Platform;

public enum StoreAnswer
{
    Cancel,
    Pay,
    PayLater,
    Decline,
}

/// <summary>The store's question, with a button for every way in which a payment can end. To close it is to cancel.</summary>
public sealed class StoreSheet(StoreProductDto product, Action<StoreAnswer> answered) : ServiceSheet
{
    private StoreAnswer answer;

    protected override void OnPanelPostClose() => answered(answer);

    protected override SceneObject CreatePanel() => Sheet(
        LocalizationManager.StoreTitle(),
        new Text { Value = product.PriceText, Style = BoldInk, FontSize = 76, IsRich = false, MaxLines = 1, Size = new(RowWidth, 96) },
        Paragraph(LocalizationManager.StoreNoMoney(), height: 50),
        Answer("StorePay", LocalizationManager.StorePay(), ButtonColor.Green, () => answer = StoreAnswer.Pay),
        Answer("StorePayLater", LocalizationManager.StorePayLater(), ButtonColor.Blue, () => answer = StoreAnswer.PayLater),
        Answer("StoreDecline", LocalizationManager.StoreDecline(), ButtonColor.Red, () => answer = StoreAnswer.Decline),
        Answer("StoreCancel", LocalizationManager.ServiceCancel(), ButtonColor.Grey));
}
