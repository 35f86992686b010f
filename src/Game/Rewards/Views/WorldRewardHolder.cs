using System.Numerics;
using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>
/// A bundle of rewards in the game's world. Until SetScale says otherwise, one reward fills the holder's box;
/// several lie on top of each other until they are set out with RepositionForCurrentlyActiveWorldRewardObjectsCount.
/// </summary>
public sealed class WorldRewardHolder : RewardHolderBase<WorldRewardObject>
{
    /// <summary>An item at scale 1 is two world units wide, so that SetScale(0.5f) fills the box.</summary>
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

    /// <summary>The whole bundle is one chest: its own, or any.</summary>
    public bool ShowChestRewardAsGiftBox { get; set; }

    /// <summary>
    /// How small the amounts may be written, by the holder's own measure: one that is shown at half its size needs 40.
    /// Holds for the rewards that are shown next.
    /// </summary>
    public float SmallestFont { get; set; } = 20;

    /// <summary>The scale of an item.</summary>
    public float RewardSizeToScale => Math.Max(Size.X, Size.Y) / YUp.Unit * scaleInBox;

    private int ShownCount => Items.Count + Cards.Count;

    /// <summary>Where one of so many rewards lies, in world units: up to four in a row, more in rows of four from the top.</summary>
    public static Vector2 GetRewardPosition(int index, int rewardCount) =>
        rewardCount <= Rows.Length ? Rows[rewardCount - 1][index] : new Vector2(index % 4 - 1.5f, 1 - index / 4);

    public void SetShowRewardAsGiftbox(bool isDisplayedAsGiftBox, int giftboxSkinByIndex)
    {
        ShowAsGiftBox = isDisplayedAsGiftBox;
        PickGiftBoxSkin(giftboxSkinByIndex);
    }

    /// <summary>Holds for the rewards that are shown next.</summary>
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

    /// <summary>Items first, then cards. The multiplier spreads them further apart.</summary>
    public void RepositionForCurrentlyActiveWorldRewardObjectsCount(float multiplier = 1)
    {
        for (int i = 0; i < ShownCount; i++)
        {
            var place = GetRewardPosition(i, ShownCount) * multiplier;
            (i < Items.Count ? Items[i] : (SceneObject)Cards[i - Items.Count]).Position = YUp.World(place.X, place.Y);
        }
    }

    /// <summary>For the items that are shown now.</summary>
    public void ToggleClickableComponentOfWorldRewardObjects(bool isEnabled)
    {
        foreach (var item in Items) item.EnableObjectClickability = isEnabled;
    }

    /// <summary>Also says what a tap does, on these items and on those that are shown later.</summary>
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
