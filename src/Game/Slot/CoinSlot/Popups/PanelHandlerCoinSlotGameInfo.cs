using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>The popup with the coin slot's pay table. It opens by itself once in every event.</summary>
public sealed class PanelHandlerCoinSlotGameInfo : PanelHandler
{
    private const float FirstOpeningDelay = 1.2f;

    public LocalizationManager LocalizationManager = null!;
    public CoinSlotConfig CoinSlotConfig = null!;
    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public BoolVariable IsCoinSlotAutoSpinEnabled = null!;
    public AwaitedTap AwaitedTap = null!;

    private readonly PanelHandlerCoinSlotInfoRow[] PanelHandlerCoinSlotInfoRows =
        [.. CoinSlotRules.Rows.Select(static (row, i) => new PanelHandlerCoinSlotInfoRow(row) { Position = new(0, -340 + 92 * i) })];

    public void ObserveOnButtonClickedCoinSlotInfo()
    {
        if (AwaitedTap.IsDue(this, ObserveOnButtonClickedCoinSlotInfo) && !IsCoinSlotAutoSpinEnabled.Value) ShowPanel();
    }

    public void ObserveSceneTransitionToDisplayCoinSlotGameScreenClosed() => ShowPanel(FirstOpeningDelay);

    /// <summary>
    /// Opens the coin slot's pay table if the player hasn't seen it in this event. If he has, the coin slot goes on after the delay.
    /// </summary>
    public override void ShowPanel(float delay)
    {
        string key = $"MagicalQuestGameInfo_{CoinSlotConfig.ConfigId}";
        if (Game.Preferences.Get(key, 0) != 0)
        {
            Invoke(() => PanelPostCloseEvent?.Invoke(), delay);
            return;
        }

        Game.Preferences.Set(key, 1);
        Game.Preferences.Save();
        ShowPanel();
    }

    public override void ShowPanel() => ShowWhenReady(FillPanelData);

    protected override SceneObject CreatePanel()
    {
        var frame = new PopupFrame
        {
            Name = "PayTable", Title = LocalizationManager.CoinSlotInfoTitle(DesignConfigCoinSlot.StringLocalizationInfoPopupTitle),
            Closed = HidePanel, Position = new(0, 50), Size = new(560, 960),
        };
        frame.Content.Children.Add(PanelHandlerCoinSlotInfoRows);
        frame.Content.Children.Add(new Text
        {
            Value = LocalizationManager.CoinSlotPaysInfo(), Position = new(-10, -425), Size = new(450, 60), FontSize = 27,
            Style = TextStyle.Plain(PaletteColors.GoldEdge, isBold: true),
        });
        return frame;
    }

    private void FillPanelData(PopupWait wait)
    {
        foreach (var (row, icons) in PanelHandlerCoinSlotInfoRows.Zip(CoinSlotConfig.CoinSlotResultMultipliersInfo.Values))
            row.SetPanelAssetsWithIndex(icons, DesignConfigCoinSlot.GetCurrentDesignConfig(), wait);
    }
}
