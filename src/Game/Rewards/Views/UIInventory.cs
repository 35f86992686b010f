using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>The bag of a mini-game. It holds what the player has won so far, and shows it when he taps it.</summary>
public sealed partial class UIInventory : Component
{
    private const int PanelRewardCellSize = 100, PanelSpacingX = 30, PanelSpacingY = 15, PanelMaxRewardCountOnRow = 3;
    private const int PanelWidthOffset = 100, PanelHeightOffset = 60, ShortRowWidthOffset = 189;

    public BoolVariable IsUISoftBlockWorldObjects = null!;

    private bool isLockedFromOutside;

    public RewardData RewardData { get; set; } = new();
    public bool ShouldDisplayContent { get; set; } = true;

    /// <summary>Whether amounts of the same reward are added up in the bag.</summary>
    public bool WillCombineRewards { get; set; } = true;

    /// <summary>The number that the bag shows. A prize that is still flying is already in RewardData, but isn't counted here.</summary>
    public int RewardCount { get; private set; }

    public void SetRewardData(RewardData bundle) => RewardData = bundle;

    public void UpdateCount()
    {
        UpdateCountWithoutRedDot();
        redDot.Show(RewardCount > 0);
    }

    public void UpdateCountWithText()
    {
        UpdateCountWithoutRedDot();
        redDot.Count = RewardCount;
    }

    public void UpdateCountWithoutRedDot() => RewardCount = RewardData.ContainedRewards.Count;

    public void AddToInventory(int count)
    {
        RewardCount += count;
        redDot.Show(true);
    }

    public void PlayBounceAnimation() => button.Bump(0.3f, 0.4f);

    /// <summary>Flies a copy of the prize into the bag, which then bounces.</summary>
    public void FlyIn(RewardObject prize, float seconds, Action? landed = null)
    {
        var copy = prize.CloneFigure(Object);
        copy.Layer = PopOut.LayerOver(prize);
        Vector2 from = copy.CanvasPosition, to = Object.CanvasPosition, lift = YUp.World(0, 1.2f);
        copy.NewSequence()
            .Insert(0, copy.CurveTo(from + lift, Vector2.Lerp(from, to, 0.8f) + lift, to, seconds).Ease(Ease.InOutQuad))
            .Insert(0, copy.ScaleTo(0.5f * Object.Size.X / copy.Size.X, seconds).Ease(Ease.InQuad))
            .AppendCall(() =>
            {
                copy.Destroy();
                PlayBounceAnimation();
                landed?.Invoke();
            });
    }

    public void SetButtonClickable() => ShouldDisplayContent = button.IsInteractable = true;

    public void SetButtonNotClickable() => ShouldDisplayContent = button.IsInteractable = false;

    public void UpdateOutsideLock(bool isLocked) => isLockedFromOutside = isLocked;

    public void InventoryClicked()
    {
        if (isLockedFromOutside || !ShouldDisplayContent || RewardCount == 0 || contentPanel.IsAnimationPlaying) return;
        if (contentPanel.IsVisible) CloseContentIfVisible();
        else OpenContent();
    }

    public void CloseContentIfVisible()
    {
        if (!contentPanel.IsAnimationPlaying) contentPanel.Close();
    }

    /// <summary>Releases the lock that an open bag holds, because the mini-game can end while it is open.</summary>
    protected override void OnDisable()
    {
        if (contentPanel.IsVisible) IsUISoftBlockWorldObjects.Value = false;
    }

    private void OpenContent()
    {
        var items = WillCombineRewards ? RewardRules.CombineRewards(RewardData.ContainedRewards) : RewardData.ContainedRewards;
        grid.SetRewards(new RewardData(RewardData.Id, RewardData.RewardTrigger, items));
        var size = contentPanel.PanelBackground.Size = PanelSize(items.Count);
        float distance = (size.Y + Object.Size.Y) / 2 + 20;
        contentPanel.PointAt(Object, distance, distance);
        contentPanel.Open();
        IsUISoftBlockWorldObjects.Value = true;
    }

    private static Vector2 PanelSize(int count)
    {
        const int fullRow = PanelMaxRewardCountOnRow * (PanelRewardCellSize + PanelSpacingX) - PanelSpacingX + PanelWidthOffset;
        int rows = (count + PanelMaxRewardCountOnRow - 1) / PanelMaxRewardCountOnRow;
        return new Vector2(
            count < PanelMaxRewardCountOnRow ? count * PanelRewardCellSize + ShortRowWidthOffset : fullRow,
            rows * (PanelRewardCellSize + PanelSpacingY) - PanelSpacingY + PanelHeightOffset);
    }
}
