using System.Numerics;
using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>
/// Shows a bundle of rewards. The objects for them are created once and reused. SetRewards can be called before this is in a scene.
/// </summary>
public abstract class RewardHolderBase<TItem> : SceneObject where TItem : RewardObject, new()
{
    private const int GiftBoxSkins = 5;

    private readonly List<RewardCard> uiPanelCollectibleCardObjectPool = [];
    private Action? whenInScene;
    private RewardLooks? looks;

    protected RewardHolderBase(SceneObject rewardObjectParent)
    {
        RewardObjectParent = rewardObjectParent;
        rewardObjectParent.RelativeSize = Vector2.One;
        rewardObjectParent.Components.Add(new Arrival(this));
        Children.Add(rewardObjectParent);
    }

    public SceneObject RewardObjectParent { get; }
    public TextVisibility TextVisibilityType { get; set; }

    /// <summary>Which of its looks a reward has, such as the colour of a gift box.</summary>
    public int SkinTier { get; set; } = 1;

    /// <summary>Whether a closed gift box is shown instead of the rewards.</summary>
    public bool ShowAsGiftBox { get; set; }

    /// <summary>The rewards that are shown, in the order of the bundle. Cards and jokers are in Cards instead.</summary>
    public List<TItem> Items { get; } = [];
    public List<RewardCard> Cards { get; } = [];

    protected List<TItem> RewardObjectPool { get; } = [];
    protected RewardLooks Looks => looks!;

    public void SetRewards(RewardData? bundle)
    {
        if (looks == null) whenInScene = () => Show(bundle);
        else Show(bundle);
    }

    public virtual void DisableAllRewards()
    {
        Items.Clear();
        Cards.Clear();
        foreach (var item in RewardObjectPool) item.IsActive = false;
        foreach (var card in uiPanelCollectibleCardObjectPool) card.IsActive = false;
    }

    protected abstract void Show(RewardData? bundle);

    /// <summary>Chooses the colour of the gift box. Neighbours get different ones. With -1 the colour stays.</summary>
    protected void PickGiftBoxSkin(int index)
    {
        if (index != -1) SkinTier = index % GiftBoxSkins + 1;
    }

    /// <summary>Whether the reward is a certain card of the collection, or a joker. A value up to 100 means any card.</summary>
    protected static bool IsCardView(RewardDataObject reward) => reward is { Name: "card", Value: > 100 } or { Name: "joker" };

    protected TItem TakeItem()
    {
        var item = Take(RewardObjectPool);
        item.TextVisibilityType = TextVisibilityType;
        Items.Add(item);
        return item;
    }

    protected RewardCard ShowCard(RewardDataObject reward)
    {
        var card = Take(uiPanelCollectibleCardObjectPool);
        card.Show(reward);
        Cards.Add(card);
        return card;
    }

    private T Take<T>(List<T> pool) where T : SceneObject, new()
    {
        var free = pool.Find(static candidate => !candidate.IsActive);
        if (free == null)
        {
            pool.Add(free = new T());
            RewardObjectParent.Children.Add(free);
        }
        free.IsActive = true;
        return free;
    }

    private sealed class Arrival(RewardHolderBase<TItem> holder) : Component
    {
        public RewardLooks RewardLooks = null!;

        protected override void Layout()
        {
            holder.looks = RewardLooks;
            holder.whenInScene?.Invoke();
            holder.whenInScene = null;
        }
    }
}
