using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>
/// The popup that shows the coin slot's ten gift boxes and its main prize. It opens by itself after each gift but the last.
/// </summary>
public sealed partial class PanelHandlerCoinSlotGameSaga : PanelHandler
{
    /// <summary>How many items of the main prize fit at their usual size. More items are drawn smaller.</summary>
    private const int GrandPrizeItems = 3;

    public LocalizationManager LocalizationManager = null!;
    public CoinSlotConfig CoinSlotConfig = null!;
    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public PendingRewards CoinSlotSagaRewards = null!;

    private readonly PanelHandlerCoinSlotGameMissionReward PanelHandlerCoinSlotGameMissionReward = new();
    private bool shouldOpenAutomatically;

    public void ReceivedCoinSlotMilestoneRewardCollectionRequest() =>
        shouldOpenAutomatically = CoinSlotConfig.CurrentMissionIndex < CoinSlotConfig.Missions.Count - 1;

    public void ReceivedPendingRewardCollectionStepCompletion()
    {
        if (shouldOpenAutomatically) ShowPanel();
        shouldOpenAutomatically = false;
    }

    public override void ShowPanel() => ShowWhenReady(wait =>
    {
        FillRewardsData();
        SetPanelAssets(DesignConfigCoinSlot.GetCurrentDesignConfig(), wait);
    });

    private void FillRewardsData()
    {
        var rewards = CoinSlotSagaRewards.List;
        for (int i = 0; i < nodes.Length; i++)
        {
            var reward = rewards.ElementAtOrDefault(i);
            nodes[i].IsActive = reward != null;
            if (reward != null) nodes[i].Show(reward, CoinSlotConfig.CurrentMissionIndex, () => ShowReward(reward));
            MapPathImages[i].Color = i < CoinSlotConfig.CurrentMissionIndex ? ButtonColor.Green : PanelColor.Night;
        }

        UIRewardHolderGreatPrize.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true);
        UIRewardHolderGreatPrize.SetRewards(rewards[^1]);
        if (rewards[^1].ContainedRewards.Count > GrandPrizeItems) UIRewardHolderGreatPrize.SetRewardGridCellSizesAutomatically();
    }

    private void SetPanelAssets(DesignConfigCoinSlot design, PopupWait wait)
    {
        design.SagaTitle.PutOn(TextTitle);
        TextTitle.Value = LocalizationManager.CoinSlotTitle(design.StringLocalizationEntryPopupTitle);
        (PanelRewardsTop.Position, PanelRewardsTop.Color) = (design.SagaPanelRewardsTopAnchoredPosition, design.MissionInfoTab);
        (PanelRewardsMap.Position, PanelMapPath.IsActive) = (design.SagaPanelRewardsMapAnchoredPosition, design.SagaPanelPathBaseEnabled);
        wait.For(ImageBackground, design.SagaPopupBackground);
    }

    private void ShowReward(RewardData reward)
    {
        PanelHandlerCoinSlotGameMissionReward.SetMissionRewardData(reward);
        PanelHandlerCoinSlotGameMissionReward.ShowPanel();
    }
}
