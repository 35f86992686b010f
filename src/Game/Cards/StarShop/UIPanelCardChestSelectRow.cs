using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>An offer of the star shop. Its button is green if the player has enough stars, and locked if the offer isn't on sale.</summary>
public sealed class UIPanelCardChestSelectRow : Component
{
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip StarBuySFX = null!;
    public IntVariable CurrentCardCollectionUseStarsTier = null!;
    public GameEvent RequestCardCollectionUseStars = null!;

    private readonly UIRewardBackground rewards = new() { Position = new(-130, -6), Size = new(230, 200) };
    private readonly PushButton buttonBuy = new() { Costs = true, Position = new(120, -4), Size = new(230, 96) };
    private readonly Picture padlock = new() { Source = "Lock", Position = new(222, -44), Size = new(60) };
    private CollectibleCardsDeckConfig.StarShopItem? offer;
    private bool isAffordable, isStarPurchaseOngoing;

    /// <summary>Called when the player buys the offer, before the request is sent.</summary>
    public required Action Bought { get; init; }

    public void SetRowData(CollectibleCardsDeckConfig.StarShopItem item, int extraStars)
    {
        (offer, isAffordable) = (item, extraStars >= item.Star);
        (buttonBuy.Name, buttonBuy.Text, buttonBuy.Color) =
            ($"BuyTier{item.Tier}", CardScreenParts.Stars(item.Star), isAffordable ? ButtonColor.Green : ButtonColor.Grey);
        (buttonBuy.IsInteractable, padlock.IsActive) = (item.IsAvailable, !item.IsAvailable);
        rewards.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        rewards.SetRewards(item.Rewards);
        rewards.SetRewardGridCellSizesAutomatically();
    }

    public void SetStarPurchaseStatus(bool isOngoing) => isStarPurchaseOngoing = isOngoing;

    protected override void Layout()
    {
        (Object.Size, buttonBuy.Clicked) = (new(520, 188), OnButtonClickedUseStars);
        Object.Children.Add(
            new Panel { Color = PanelColor.Plum, Size = new(520, 174), Radius = 26, EdgeDepth = 8, HasShadow = false }, rewards, buttonBuy,
            padlock);
    }

    private void OnButtonClickedUseStars()
    {
        if (offer is not { IsAvailable: true } || isStarPurchaseOngoing) return;
        if (!isAffordable)
        {
            NotificationControllerLocator.ObjectHeld?.DisplayNotificationCardsForChest();
            return;
        }
        Bought();
        CurrentCardCollectionUseStarsTier.Value = offer.Tier;
        RequestCardCollectionUseStars.Raise();
        AudioSourceHolder.PlaySFX(StarBuySFX);
    }
}
