using System.Numerics;
using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>
/// Shows a bundle of rewards in the game's world. One reward fills the holder, unless SetScale was called. Several lie on top of each other
/// until RepositionForCurrentlyActiveWorldRewardObjectsCount is called.
/// </summary>
public sealed class WorldRewardHolder : RewardHolderBase<WorldRewardObject>
{
    /// <summary>The size of a reward at scale 1. It is two world units, so a reward at scale 0.5 fills the holder.</summary>
    private const float ItemSize = 2 * YUp.Unit, FillingScale = 0.5f;
    private const float SkinScale = 0.85f, CardScale = 1.4f;
    private const int FirstGiftChest = 10, LastGiftChest = 18;

    private static readonly Vector2[][] Rows =
    [
        [new(0, 0)], [new(-0.6f, 0), new(0.6f, 0)], [new(-0.85f, 0), new(0, 0), new(0.85f, 0)],
        [new(-1.1f, 0), new(-0.35f, 0), new(0.35f, 0), new(1.1f, 0)],
    ];

    private float scaleInBox = FillingScale;
    private Action? actionToInvoke;

    public WorldRewardHolder() : base(new SceneObject()) => Size = new Vector2(YUp.Unit);

    /// <summary>Whether a chest is shown instead of the bundle. It is the chest in the bundle or, without one, any chest.</summary>
    public bool ShowChestRewardAsGiftBox { get; set; }

    /// <summary>
    /// The smallest font size for amounts, before the holder is scaled: a holder at half its size needs 40 to show 20. Applies to rewards
    /// that are set afterwards.
    /// </summary>
    public float SmallestFont { get; set; } = 20;

    /// <summary>The scale of a reward.</summary>
    public float RewardSizeToScale => Math.Max(Size.X, Size.Y) / YUp.Unit * scaleInBox;

    private int ShownCount => Items.Count + Cards.Count;

    /// <summary>The position of a reward among several, in world units. Up to four are in one row, and more are in rows of four.</summary>
    public static Vector2 GetRewardPosition(int index, int rewardCount) =>
        rewardCount <= Rows.Length ? Rows[rewardCount - 1][index] : new Vector2(index % 4 - 1.5f, 1 - index / 4);

    public void SetShowRewardAsGiftbox(bool isDisplayedAsGiftBox, int giftboxSkinByIndex)
    {
        ShowAsGiftBox = isDisplayedAsGiftBox;
        PickGiftBoxSkin(giftboxSkinByIndex);
    }

    /// <summary>Sets how large a reward is within the holder. Applies to rewards that are set afterwards.</summary>
    public void SetScale(float scaleToSet) => scaleInBox = scaleToSet;

    public void SetScaleForCurrentlyActiveWorldRewardObjectsCount()
    {
        SetScale(ShownCount switch { 1 => 0.5f, 2 => 0.4f, 3 => 0.35f, 4 => 0.3f, _ => scaleInBox });
        UpdateAllActiveObjectsScales();
    }

    public void UpdateAllActiveObjectsScales()
    {
        foreach (var item in Items) Fit(item, RewardSizeToScale);
        foreach (var card in Cards) card.Scale = new Vector2(RewardSizeToScale * CardScale);
    }

    /// <summary>Places the rewards side by side, first items and then cards. A larger multiplier moves them further apart.</summary>
    public void RepositionForCurrentlyActiveWorldRewardObjectsCount(float multiplier = 1)
    {
        for (int i = 0; i < ShownCount; i++)
        {
            var place = GetRewardPosition(i, ShownCount) * multiplier;
            (i < Items.Count ? Items[i] : (SceneObject)Cards[i - Items.Count]).Position = YUp.World(place.X, place.Y);
        }
    }

    /// <summary>Sets whether the rewards that are shown now can be tapped.</summary>
    public void ToggleClickableComponentOfWorldRewardObjects(bool isEnabled)
    {
        foreach (var item in Items) item.EnableObjectClickability = isEnabled;
    }

    /// <summary>Sets whether the rewards can be tapped, and what a tap does. The action also applies to rewards that come later.</summary>
    public void ToggleClickableComponentOfWorldRewardObjects(bool isEnabled, Action? action)
    {
        actionToInvoke = action;
        foreach (var item in Items) (item.EnableObjectClickability, item.ActionToInvoke) = (isEnabled, action);
    }

    public void FadeChest(float fadeAmount, float duration) => Items.ForEach(item => item.FadeWorldRewardObject(fadeAmount, duration));

    public void TickAllObjects() => RewardObjectPool.ForEach(static item => item.EnableTick());

    public WorldRewardObject? ReturnObjectOfRewardType(string rewardName) => RewardObjectPool.Find(item => item.RewardName == rewardName);

    public void HideRewards() => RewardObjectParent.IsActive = false;

    public void ShowRewards() => RewardObjectParent.IsActive = true;

    public void DisplayChestRewardAsGiftBox(RewardDataObject chest) => ShowItem(Looks.Of(chest, SkinTier), chest);

    public void DisplayAsGiftBox(RewardDataObject giftBox) => ShowItem(RewardLook.GiftBox(SkinTier), giftBox).RewardText.IsActive = false;

    protected override void Show(RewardData? bundle)
    {
        DisableAllRewards();
        var rewards = bundle?.ContainedRewards ?? [];
        if (ShowChestRewardAsGiftBox) DisplayChestRewardAsGiftBox(rewards.Find(static reward => reward.Name == "chest") ?? AnyChest());
        else if (ShowAsGiftBox) DisplayAsGiftBox(new RewardDataObject(RewardLook.GiftBoxKey, SkinTier));
        else
            foreach (var reward in rewards) Show(reward);
    }

    private RewardDataObject AnyChest() => new("chest", Game.Random.Next(FirstGiftChest, LastGiftChest + 1));

    private void Show(RewardDataObject reward)
    {
        if (IsCardView(reward))
        {
            var card = ShowCard(reward);
            (card.Size, card.Scale) = (new Vector2(ItemSize / CardScale), new Vector2(RewardSizeToScale * CardScale));
        }
        else ShowItem(Looks.Of(reward, SkinTier), reward);
    }

    private WorldRewardObject ShowItem(RewardLook look, RewardDataObject reward)
    {
        var item = TakeItem();
        item.Size = new Vector2(ItemSize);
        Fit(item, RewardSizeToScale * (reward.Name == "skin" ? SkinScale : 1));
        item.ActionToInvoke = actionToInvoke;
        item.SetReward(look, reward);
        return item;
    }

    private void Fit(WorldRewardObject item, float scale) =>
        (item.Scale, item.SmallestFont) = (new Vector2(scale), SmallestFont / Math.Max(scale, 0.01f));
}
