using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Rewards;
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

/// <summary>
/// Asks the player whether he pays. For developers, smaller buttons try the other ways in which a payment can end. Closing the sheet
/// cancels. On a server for friends, where everybody can spend the same amount, it shows what is left.
/// </summary>
public sealed class StoreSheet(
    StoreProductDto product, decimal? moneyLeft, string? name, RewardData goods, Action<StoreAnswer> answered) : ServiceSheet
{
    public ServerConnection ServerConnection = null!;

    private const float TrialHeight = 40, EndingHeight = 60, NoteHeight = TrialHeight + RowGap + EndingHeight;

    private readonly UIRewardBackground goodsView = new() { Size = new(RowWidth, 160), ShouldEnableHalo = false };
    private StoreAnswer answer;

    /// <summary>
    /// Whether the player has tapped a price near the lower end of the screen. The note is then below the buttons, else above them. So the
    /// button "Pay" never appears under the player's finger, and a second tap buys nothing.
    /// </summary>
    private bool IsPriceLow => Game.Input.Pointer.Start.Y > RowsEnd - NoteHeight - RowGap - AnswerHeight;

    public override void ShowPanel()
    {
        if (name == null) goodsView.SetRewards(goods);
        goodsView.SetRewardGridCellSizesAutomatically();
        base.ShowPanel();
    }

    protected override void OnPanelPostClose() => answered(answer);

    protected override SceneObject CreatePanel() => Sheet(LocalizationManager.StoreTitle(),
    [
        name == null ? goodsView
            : new Text { Name = "StoreGoods", Value = name, Style = Ink, FontSize = 44, MaxLines = 1, Size = new(RowWidth, 60) },
        new Text { Value = product.PriceText, Style = BoldInk, FontSize = 76, IsRich = false, MaxLines = 1, Size = new(RowWidth, 96) },
        .. IsPriceLow ? [] : Note(),
        .. moneyLeft < product.Price ? [] : (SceneObject[])
            [Answer("StorePay", LocalizationManager.StorePay(), ButtonColor.Green, () => answer = StoreAnswer.Pay, costs: true)],
        Answer("StoreCancel", LocalizationManager.ServiceCancel(), ButtonColor.Grey),
        .. IsPriceLow ? Note() : [],
    ]);

    private SceneObject[] Note() =>
        ServerConnection.Settings.HasPaymentTrouble ? TroubleToTry() : [Paragraph(Remark(), NoteHeight)];

    private string Remark() => moneyLeft is { } left
        ? LocalizationManager.StorePocketMoney($"${StoreTiers.PocketMoney}", string.Create(CultureInfo.InvariantCulture, $"${left}"))
        : LocalizationManager.StoreNoMoney();

    private SceneObject[] TroubleToTry()
    {
        PushButton[] endings =
        [
            Answer("StorePayLater", LocalizationManager.StorePayLater(), ButtonColor.Blue, () => answer = StoreAnswer.PayLater, costs: true),
            Answer("StoreDecline", LocalizationManager.StoreDecline(), ButtonColor.Blue, () => answer = StoreAnswer.Decline),
        ];
        foreach (var ending in endings) (ending.Size, ending.FontSize) = (new(250, EndingHeight), 24);
        var row = new Row { Size = new(RowWidth, EndingHeight), Spacing = 20 };
        row.Children.Add(endings);
        return
        [
            new Text
            {
                Value = LocalizationManager.StoreTryOut(), Style = FaintInk, FontSize = 24, MaxLines = 1, Size = new(RowWidth, TrialHeight),
            },
            row,
        ];
    }
}
