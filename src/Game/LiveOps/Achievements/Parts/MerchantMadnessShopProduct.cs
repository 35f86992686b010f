/*
 * Shows one offer of the merchant and passes a purchase on to the rest of the game. SetData keeps
 * the offer and draws its goods, remaining count and price. A tap runs a short press animation,
 * and at its lowest point Buy compares the price with the player's tokens. Buy then either
 * explains the shortage or stores the offer's id and raises the claim event. Neither the tokens
 * nor the count change here, so SetData has to be called again to show the result.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>One of the merchant's goods: what it is, how many are left, and its price in tokens.</summary>
public sealed class MerchantMadnessShopProduct : Component
{
    private const float PressSeconds = 0.1f;

    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public AchievementConfig MerchantMadnessConfig = null!;
    public IntVariable PlayerMerchantToken = null!;
    public GameEvent RequestMerchantMadnessOfferClaim = null!;

    private readonly Panel plate = new() { RelativeSize = Vector2.One, Radius = 22, EdgeDepth = 7, HasShadow = false };
    private readonly Text countText =
        new() { Position = new(0, -116), Size = new(120, 34), FontSize = 26, Style = AchievementRowObject.Ink };
    private readonly Picture purchasedImage = new() { Source = "Check", Position = new(0, -30), Size = new(90) };
    private readonly PushButton button = new() { Name = "BuyOffer", Costs = true, Position = new(0, 92), Size = new(152, 68) };
    private AchievementConfig.MerchantOffer offer = null!;
    private Sequence? press;

    /// <summary>
    /// Reads the offer, so it is usable only after SetData.
    /// </summary>
    public long Id => offer.Id;
    public UIRewardBackground UIRewardBackground { get; } = new() { Position = new(0, -34), Size = new(160) };

    public void SetData(AchievementConfig.MerchantOffer shown)
    {
        offer = shown;
        UIRewardBackground.ShowGoods(offer.Rewards);
        SetCount(offer.UsedCount, offer.Limit);
        SetCostText(offer.Price, hasPurchased: offer.IsSoldOut);
    }

    public void OnButtonClickedOffer()
    {
        // While a press is still running, further taps are dropped, so a quick double tap raises
        // one request.
        if (offer.IsSoldOut || press is { IsEnded: false }) return;
        press = NewSequence().Append(Object.ScaleTo(0.8f, PressSeconds)).AppendCall(Buy).Append(Object.ScaleTo(1, PressSeconds));
    }

    protected override void Layout()
    {
        (Object.Size, button.Clicked) = (new(174, 286), OnButtonClickedOffer);
        Object.Children.Add(plate, countText, UIRewardBackground, purchasedImage, button);
    }

    /// <summary>
    /// Shows what is left, not what is used: 2 used of 5 gives "3/5".
    /// </summary>
    private void SetCount(int used, int limit) => countText.Value = $"{limit - used}/{limit}";

    private void SetCostText(long cost, bool hasPurchased)
    {
        (purchasedImage.IsActive, button.IsInteractable) = (hasPurchased, !hasPurchased);
        (plate.Color, UIRewardBackground.Alpha, button.Icon, button.Text) = hasPurchased
            ? (AchievementRowObject.Done, 0.5f, "", LocalizationManager.MerchantMadnessPurchased())
            : (PanelColor.White, 1, "Rewards_merchant_token", cost.ToKMB());
        // Compares with the balance at the time of SetData. A grey button still takes taps, so
        // that Buy can tell the player that tokens are missing.
        button.Color = cost <= PlayerMerchantToken.Value ? ButtonColor.Green : ButtonColor.Grey;
    }

    private void Buy()
    {
        // The balance is read again here, because it may have changed since the button was
        // colored.
        if (PlayerMerchantToken.Value < offer.Price)
        {
            NotificationControllerLocator.ObjectHeld?.DisplayNotificationMerchantMadnessResource();
            Object.PlaySound("LockedButtonSFX");
            return;
        }
        // Set before the event is raised, because the event itself carries no offer id.
        MerchantMadnessConfig.PurchasedMerchantOfferId = offer.Id;
        RequestMerchantMadnessOfferClaim.Raise();
    }
}
