using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

public sealed partial class PanelHandlerRewardHunt
{
    private readonly Picture background = new() { Size = GameHost.CanvasSize };
    private readonly Grid rewardTable = new() { Name = "RewardTable", Position = new(0, -222), Size = new(520, 250), Align = Place.Center };
    private readonly SceneObject plateParent = new() { Name = "Plates" };
    private readonly PrizeCelebration celebration = new();
    private readonly Text nextClaimText = NewNextClaimText();
    private readonly PriceButton unlockButton = new() { Name = "UnlockPlates" };
    private readonly CrossButton closeButton = new() { Position = new(268, -500) };
    private readonly SceneObject contentBlocker = new() { Size = GameHost.CanvasSize, IsTouchable = true, IsActive = false };

    public List<RewardHuntTableCell> ActiveRewards { get; } = [];
    public List<RewardHuntPlateCell> ActivePlates { get; } = [];

    protected override SceneObject CreatePanel()
    {
        (PanelPostOpenEvent, PanelPreClosingEvent) = (ObservePostOpenEvent, ObservePreClosingEvent);
        (unlockButton.Started, unlockButton.Ended) = (() => isWaitingPurchaseResult = true, ObservePaymentEnded);
        closeButton.Clicked = HidePanel;
        var title = new Title
        {
            Value = LocalizationManager.PopupRouletteGameTitle(MiniGameIds.RewardHunt), Position = new(0, -448), Size = new(430, 80),
            Arch = 8,
        };
        var timer = new TimeLeft(RewardHuntConfig.CountdownData) { Position = new(0, -386) };
        return new SceneObject
        {
            Size = GameHost.CanvasSize,
            Children =
            {
                background, title, timer, rewardTable, celebration, plateParent, nextClaimText, unlockButton, contentBlocker, closeButton,
            },
        };
    }

    /// <summary>Shows the table of prizes. If the design has no sizes for that many prizes, there is no table.</summary>
    private void SetRewards()
    {
        var items = RewardHuntConfig.Items;
        while (ActiveRewards.Count < items.Count)
        {
            ActiveRewards.Add(new());
            rewardTable.Children.Add(ActiveRewards[^1]);
        }
        rewardTable.IsActive = design.RewardCellViews.TryGetValue(items.Count, out var view);
        if (view == null) return;
        (rewardTable.CellSize, rewardTable.Columns) = (view.GridSize, (items.Count + 1) / 2);
        (rewardTable.Spacing, rewardTable.RowSpacing) = (view.GridSpacing.X, view.GridSpacing.Y);
        foreach (var (index, cell) in ActiveRewards.Index())
        {
            cell.IsActive = index < items.Count;
            if (cell.IsActive) cell.Show(items[index], view);
        }
    }

    private void SetPlates()
    {
        int count = Math.Min(RewardHuntConfig.Items.Count, design.PlateCellViews.Count);
        while (ActivePlates.Count < count)
        {
            ActivePlates.Add(new() { CurrentIndex = ActivePlates.Count });
            plateParent.Children.Add(ActivePlates[^1]);
        }
        foreach (var (index, plate) in ActivePlates.Index())
        {
            plate.Object.IsActive = index < count;
            if (index < count) (plate.Object.Position, plate.Object.Size) = design.PlateCellViews[index];
        }
    }
}
