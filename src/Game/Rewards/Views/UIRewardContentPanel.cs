using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>
/// Explains a reward that the player has tapped, in a panel beside it: what a chest contains, how an outfit looks, or what a booster does.
/// The panels belong to no popup, and close when the reward disappears.
/// </summary>
public sealed partial class UIRewardContentPanel : Component
{
    private const float CellSize = 80;

    public ChestConfig ChestConfig = null!;
    public ChefSkinConfig ChefSkinConfig = null!;
    public LockStateController LockStateController = null!;
    public GameObjectLocator GameObjectLocatorUIRewardContentPanel = null!;
    public GameEvent ChestContentClicked = null!;

    private SceneObject? explained;

    public PopOut ChestContentPanel { get; } = new() { Name = "ChestContent" };
    public PopOut SkinContentPanel { get; } = new() { Name = "SkinContent" };
    public PopOut RewardContentPanel { get; } = new() { Name = "RewardContent" };

    public static UIRewardContentPanel? Of(GameHost game) =>
        game.Assets.Get<GameObjectLocator>(nameof(GameObjectLocatorUIRewardContentPanel)).ObjectHeld is { IsLive: true } panel
            ? panel.Get<UIRewardContentPanel>()
            : null;

    /// <summary>Explains a reward, except currencies. isOnWorld is true if the reward is on a screen and not in a popup.</summary>
    public void OnRewardClicked(string rewardName, long value, SceneObject reward, bool isOnWorld = false)
    {
        if (rewardName == "chest") ChestClicked(value, reward, isOnWorld);
        else if (rewardName == "skin") SkinClicked(value, reward);
        else if (RewardRules.IsBooster(rewardName) || RewardRules.IsMiniGame(rewardName)) AnimateRewardContent(rewardName, value, reward);
    }

    /// <summary>Shows what a chest can contain. If isOnWorld is true, the chest is in no popup, and the screen gets locked.</summary>
    public void ChestClicked(long chestType, SceneObject reward, bool isOnWorld = false)
    {
        if (isOnWorld && LockStateController.IsUIBlockingWorldObjects.Value) return;
        if (!ChestConfig.Chests.TryGetValue((int)chestType, out var chest)) return;
        if (isOnWorld) LockStateController.Lock(this, LockTypes.Popup);
        ChestContentClicked.Raise();
        var items =
            chest.Content.Where(static line => line.Name != "joker").Select(static line => new RewardDataObject(line.Name!, line.Value));
        var joker = chest.Content.Find(static line => line.Name == "joker");
        ShowContent(new RewardData(null, null, [.. items]), reward, joker == null ? "" : ChestConfig.GetValueText(joker));
        contentPanelRewardHolder.SetCustomText(chest.Content);
    }

    public void GiftBoxClicked(RewardData bundle, SceneObject reward) => ShowContent(bundle, reward, jokerLine: "");

    public void SkinClicked(long skinValue, SceneObject reward)
    {
        if (!ChefSkinConfig.Skins.TryGetValue((int)skinValue, out var skin)) return;
        ShowOutfit(skin);
        Open(SkinContentPanel, reward, above: 190, below: 190);
    }

    public void CloseChestContentIfVisible() => ChestContentPanel.Close();

    public void CloseSkinContentIfVisible() => SkinContentPanel.Close();

    public void CloseRewardContentIfVisible() => RewardContentPanel.Close();

    protected override void Update()
    {
        if (explained is not { IsLive: false }) return;
        explained = null;
        CloseAllBut(null);
    }

    protected override void OnDestroy() => ReleaseLock();

    private void ShowContent(RewardData bundle, SceneObject reward, string jokerLine)
    {
        bool hasJoker = jokerLine != "";
        int count = Math.Max(bundle.ContainedRewards.Count, hasJoker ? 3 : 1), rows = (count + ContentColumns - 1) / ContentColumns;
        float gridHeight = rows * (CellSize + ContentSpacing.Y) - ContentSpacing.Y;
        var size = new Vector2(Math.Min(count, ContentColumns) * (CellSize + ContentSpacing.X) + 38, gridHeight + (hasJoker ? 160 : 80));
        ChestContentPanel.PanelBackground.Size = size;
        contentPanelRewardHolder.Size = size with { Y = gridHeight };
        jokerReward.IsActive = hasJoker;
        jokerRewardText.Value = jokerLine;
        contentPanelRewardHolder.SetRewards(bundle);
        Open(ChestContentPanel, reward, above: size.Y / 2 + 78, below: size.Y / 2 + 70);
    }

    private void AnimateRewardContent(string rewardName, long value, SceneObject reward)
    {
        explanation.Show(rewardName, value);
        Open(RewardContentPanel, reward, above: 255, below: 255);
    }

    private void Open(PopOut popOut, SceneObject reward, float above, float below)
    {
        // A reward inside such a panel is explained on top of it, so the panel stays open.
        if (!reward.IsBelow(Object))
        {
            explained = reward;
            CloseAllBut(popOut);
        }
        popOut.BringToFront();
        popOut.PointAt(reward, above, below);
        popOut.Open();
    }

    private void CloseAllBut(PopOut? kept)
    {
        foreach (var popOut in (ReadOnlySpan<PopOut>)[ChestContentPanel, SkinContentPanel, RewardContentPanel])
            if (popOut != kept) popOut.Close();
    }

    private void ReleaseLock() => LockStateController.Unlock(this);
}
