using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>
/// Shows a bundle of rewards as a grid, with the last reward first. Set how it should look, and then call SetRewards. The size of the
/// cells, the spacing and the columns can be changed at any time.
/// </summary>
public sealed class UIRewardBackground() : RewardHolderBase<UIRewardObject>(new RewardGrid())
{
    private readonly List<(string? Name, long Value)> shownItems = [];
    private string? shownId;
    private int countedItems;
    private bool showsInfoButtons, isClickable;
    private Action? overriddenClickAction;
    private Panel? rewardBackground;

    public Vector2 CellSize { get => GridLayoutGroup.CellSize; set => GridLayoutGroup.CellSize = value; }
    public Vector2 CellSpacing { get => GridLayoutGroup.CellSpacing; set => GridLayoutGroup.CellSpacing = value; }
    public int ColumnCount { get => GridLayoutGroup.Columns; set => GridLayoutGroup.Columns = value; }

    /// <summary>Where the rewards are if there is room left, as one of the constants in Place.</summary>
    public Vector2 Align { get => GridLayoutGroup.Align; set => GridLayoutGroup.Align = value; }

    public bool ShouldEnableHalo { get; set; } = true;

    /// <summary>The colour of the halos, "White" or "Yellow".</summary>
    public string HaloSkin { get; set; } = "White";

    /// <summary>Whether each reward has a plate behind it.</summary>
    public bool IsContentPanelReward { get; set; }

    public float RewardScale { get; set; } = 1;
    public int GiftBoxSkinIndex { get; private set; } = 1;

    /// <summary>The gift box that is shown instead of the rewards. Null unless ShowAsGiftBox is set.</summary>
    public UIRewardObject? UIRewardGiftBox { get; private set; }

    private RewardGrid GridLayoutGroup => (RewardGrid)RewardObjectParent;

    /// <summary>Sets what a tap on a reward does, for rewards that are set afterwards. Without an action, the tap explains it.</summary>
    public void ToggleInfoButtonVisibilityAndClickability(bool isVisible, bool isClickable, Action? action = null) =>
        (showsInfoButtons, this.isClickable, overriddenClickAction) = (isVisible, isVisible || isClickable, action);

    public void ToggleInfoButtonVisibilityAndClickabilityThenApplyChangesToRewards(bool isVisible, bool isClickable)
    {
        ToggleInfoButtonVisibilityAndClickability(isVisible, isClickable);
        foreach (var item in Items) item.ToggleInfoButtonVisibilityAndApplyChanges(showsInfoButtons, this.isClickable);
    }

    public void ToggleBackgroundImageVisibility(bool isVisible)
    {
        if (isVisible && rewardBackground == null)
        {
            Children.Add(rewardBackground = new Panel { Color = PanelColor.Plum, RelativeSize = Vector2.One, Radius = 22, EdgeDepth = 6 });
            Children.Move(rewardBackground, 0);
        }
        rewardBackground?.IsActive = isVisible;
    }

    public void SetShowRewardAsGiftbox(int skinIndex, bool isShown)
    {
        ShowAsGiftBox = isShown;
        PickGiftBoxSkin(skinIndex);
        if (skinIndex != -1) SetGiftBoxSkinIndex(SkinTier);
    }

    public void SetGiftBoxSkinIndex(int skinNumber)
    {
        GiftBoxSkinIndex = skinNumber;
        UIRewardGiftBox?.SetGiftBoxSkin(skinNumber);
    }

    public void SetCellSize(float size) => CellSize = new Vector2(size);

    public void SetCellSize(float x, float y) => CellSize = new Vector2(x, y);

    /// <summary>Sets the size of the cells so that all rewards fill one row.</summary>
    public void SetRewardGridCellSizesAutomatically()
    {
        var room = Size / new Vector2(ShowAsGiftBox ? 1 : Math.Max(1, countedItems), 1);
        (CellSize, CellSpacing) = (room * 0.7f, room * 0.3f);
    }

    /// <summary>Sets the size of the cells so that this many columns fill the width. The cells are square.</summary>
    public void SetRewardGridCellSizesAutomatically(int columns, int paddingX, int paddingY)
    {
        columns = Math.Max(1, columns);
        SetCellSize((Size.X - (columns - 1) * paddingX) / columns);
        CellSpacing = new Vector2(paddingX, paddingY);
    }

    public void SetRewardGridRegardingPendingRewardCount() =>
        SetRewardGridCellSizesAutomatically(countedItems switch { 0 => 0, 1 or 4 => 2, < 10 => 3, _ => 4 }, 30, 15);

    /// <summary>Makes the grid as high as this many rewards need in rows of four.</summary>
    public void SetRectSizeInRespectToRewardCount(int count) =>
        Size = new Vector2(GameHost.CanvasSize.X, (CellSize.Y + CellSpacing.Y) * ((count + 3) / 4));

    /// <summary>Shows what a chest can contain, instead of amounts. Such texts are long, so they use the whole plate.</summary>
    public void SetCustomText(IEnumerable<ChestContentData> lines)
    {
        foreach (var line in lines)
            foreach (var item in Items)
                if (item.RewardName == line.Name)
                {
                    item.SetCustomText(Looks.ChestConfig.GetValueText(line));
                    item.SetTextSize(CellSize.X * UIRewardObject.PlateWidth - 4, CellSize.Y);
                }
    }

    public void ScrambleAllRewards(float seconds) => Items.ForEach(item => item.ScrambleRewardText(seconds));

    public void EnableTickObjects() => Items.ForEach(static item => item.EnableTick());

    public void SetChestRewardToMiddlePosition()
    {
        foreach (var item in Items)
            if (item.RewardName == "chest") GridLayoutGroup.Children.Move(item, Items.Count / 2);
    }

    public void OpenChest() => UIRewardGiftBox?.OpenChest();

    public void ScaleUpChestRewards() => UIRewardGiftBox?.ScaleTo(1, 0.1f);

    public void DisableChestObjectsInPool() => UIRewardGiftBox?.IsActive = false;

    public override void DisableAllRewards()
    {
        base.DisableAllRewards();
        shownId = null;
        UIRewardGiftBox = null;
    }

    protected override void Show(RewardData? bundle)
    {
        if (bundle != null && IsShown(bundle)) return;
        GridLayoutGroup.IsBeingFilled = true;
        DisableAllRewards();
        var rewards = bundle?.ContainedRewards ?? [];
        Remember(bundle?.Id, rewards);
        if (ShowAsGiftBox) ShowGiftBox();
        else
            foreach (var reward in rewards)
                GridLayoutGroup.Children.Move(IsCardView(reward) ? ShowClickableCard(reward) : ShowItem(reward), 0);
        GridLayoutGroup.IsBeingFilled = false;
    }

    /// <summary>Whether this bundle is already shown. Then nothing is changed, so that ticks and open boxes stay.</summary>
    private bool IsShown(RewardData bundle)
    {
        var rewards = bundle.ContainedRewards;
        if (bundle.Id == null || bundle.Id != shownId || rewards.Count != shownItems.Count) return false;
        for (int i = 0; i < rewards.Count; i++)
            if (shownItems[i] != (rewards[i].Name, rewards[i].Value)) return false;
        return true;
    }

    private void Remember(string? id, List<RewardDataObject> rewards)
    {
        (shownId, countedItems) = (id, rewards.Count);
        shownItems.Clear();
        foreach (var reward in rewards) shownItems.Add((reward.Name, reward.Value));
    }

    private void ShowGiftBox()
    {
        showsInfoButtons = false;
        UIRewardGiftBox = Prepare(TakeItem());
        Items.Clear();
        UIRewardGiftBox.TextVisibilityType = TextVisibility.Disabled;
        UIRewardGiftBox.SetReward(RewardLook.GiftBox(GiftBoxSkinIndex), new RewardDataObject("GiftBox", GiftBoxSkinIndex));
    }

    private SceneObject ShowClickableCard(RewardDataObject reward)
    {
        var card = ShowCard(reward);
        card.View.ToggleClickability(reward.Name == "card");
        return card;
    }

    private UIRewardObject ShowItem(RewardDataObject reward)
    {
        const int deckTier = 3;
        var item = Prepare(TakeItem());
        item.SetReward(Looks.Of(reward, reward.Name == "card" ? deckTier : SkinTier), reward, HaloSkin);
        return item;
    }

    private UIRewardObject Prepare(UIRewardObject item)
    {
        (item.ShouldEnableHalo, item.IsContentPanelReward) = (ShouldEnableHalo, IsContentPanelReward);
        item.SetClickabilityParameters(showsInfoButtons, isClickable, overriddenClickAction);
        item.Scale = new Vector2(RewardScale);
        return item;
    }
}
