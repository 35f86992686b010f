using System.Numerics;
using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>
/// Shows a bundle of rewards, with items and cards that it makes once and uses again. It may be filled before it is in a scene.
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

    /// <summary>Picks among the skins of a reward, and the colour of the gift box.</summary>
    public int SkinTier { get; set; } = 1;

    /// <summary>The whole bundle is one closed gift box.</summary>
    public bool ShowAsGiftBox { get; set; }

    /// <summary>The items that are shown, in the bundle's order. Cards and jokers are not among them.</summary>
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

    /// <summary>Gift boxes in a row take turns in their colours. -1 keeps the one that is set.</summary>
    protected void PickGiftBoxSkin(int index)
    {
        if (index != -1) SkinTier = index % GiftBoxSkins + 1;
    }

    /// <summary>One card of the collection, as against "some card".</summary>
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
