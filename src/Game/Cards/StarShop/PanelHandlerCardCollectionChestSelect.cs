using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>
/// The star shop, which sells chests for the stars of spare cards. After a purchase it is locked until the chest is collected.
/// </summary>
public sealed class PanelHandlerCardCollectionChestSelect : CardPopup
{
    private readonly Title textStarAmount = new() { Name = "StarAmount", Position = new(0, -3), Size = new(240, 64), FontSize = 50 };
    private readonly Scroll list = new() { Position = new(0, 104), Size = new(540, 570) };
    private readonly List<UIPanelCardChestSelectRow> uiPanelCardChestSelectRows = [];
    private bool isWaitingForPendingRewardsCollectionToEnd;

    public override void ShowPanel()
    {
        if (!AreCardsEnabled) return;
        SetData();
        base.ShowPanel();
    }

    public override void HidePanel()
    {
        if (!isWaitingForPendingRewardsCollectionToEnd) base.HidePanel();
    }

    /// <summary>Shows the offers and the player's stars. Also called after a chest, because its spare cards bring new stars.</summary>
    [Hears("ResponseCardCollectionUseStars")]
    [Hears("ResponseCardCollectionConfig")]
    public void SetData()
    {
        var (offers, stars) = (CollectibleCardsDeckConfig.StarShopItems, CollectibleCardsPlayerConfig.TotalCardExtraStars);
        textStarAmount.Value = CardScreenParts.Stars(stars);
        while (uiPanelCardChestSelectRows.Count < offers.Count)
        {
            uiPanelCardChestSelectRows.Add(new UIPanelCardChestSelectRow { Bought = () => SetWaiting(true) });
            list.Content.Children.Add(uiPanelCardChestSelectRows[^1]);
        }
        foreach (var (i, row) in uiPanelCardChestSelectRows.Index())
        {
            row.Object.IsActive = i < offers.Count;
            if (i < offers.Count) row.SetRowData(offers[i], stars);
        }
    }

    [Hears("RewardBatchEnded", Always = true)]
    public void ReceivedPendingRewardsCollectionStepEnd() => SetWaiting(false);

    protected override SceneObject CreatePanel() => new PopupFrame
    {
        Title = LocalizationManager.StarShopTitle(), Closed = HidePanel, Position = new(0, 40), Size = new(570, 840),
        Content =
        {
            Children =
            {
                new Panel
                {
                    Color = PanelColor.Night, Position = new(0, -346), Size = new(270, 84), EdgeDepth = 6, Children = { textStarAmount },
                },
                new Text
                {
                    Value = LocalizationManager.StarShopInfo(), Position = new(0, -242), Size = new(490, 84), FontSize = 28,
                    Style = TextStyle.Plain(PaletteColors.Night),
                },
                list,
            },
        },
    };

    private void SetWaiting(bool isWaiting)
    {
        isWaitingForPendingRewardsCollectionToEnd = isWaiting;
        foreach (var row in uiPanelCardChestSelectRows) row.SetStarPurchaseStatus(isWaiting);
    }
}
