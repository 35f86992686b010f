using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>
/// The button below anything on offer, which is free, costs a video or costs money. Its Show methods choose between these.
/// </summary>
public sealed class PriceButton : SceneObject
{
    private readonly PushButton key = new() { Name = "Buy", RelativeSize = Vector2.One };
    private readonly Till till;
    private WatchAdButton? video;

    public PriceButton()
    {
        Size = new(300, 96);
        Children.Add(key);
        Components.Add(till = new Till(this));
    }

    /// <summary>Decides at every tap whether the button may act. If it returns false, it can show the player the reason itself.</summary>
    public Func<bool>? MayStart { get; set; }

    /// <summary>Called when the button's video or purchase begins.</summary>
    public Action? Started { get; set; }

    /// <summary>Called when this button's video or purchase is over. True means that it was watched or validated.</summary>
    public Action<bool>? Ended { get; set; }

    public SurfaceColor Color { set => key.Color = value; }

    /// <summary>Whether the button takes taps. If not, it is grey.</summary>
    public bool IsOffered
    {
        get => key.IsInteractable;
        set
        {
            key.IsInteractable = value;
            video?.IsOffered = value;
        }
    }

    public void ShowFree(Action claim, string? words = null) =>
        ShowKey(words ?? till.LocalizationManager.PopupGeneralFree(), claim, costs: false);

    public void ShowCoins(long price, Action buy) =>
        ShowKey($"<size=30><sprite name=\"Coin_04\"></size>{price.ToKMB()}", buy, costs: true);

    /// <summary>Shows the price of an offer, and the bonus below it. The price is known after PopupWait.ForPrices.</summary>
    public void ShowPrice(PlayerProduct offer, string bonus = "") => ShowKey(offer.PriceText + bonus, () => till.Buy(offer), costs: true);

    /// <summary>Makes the button show a video. The placement is one of AdPlacements.</summary>
    public void ShowVideo(string placement)
    {
        if (video == null)
        {
            Children.Add(video = new WatchAdButton
            {
                Placement = placement, RelativeSize = Vector2.One, IsOffered = IsOffered, MayStart = () => MayStart?.Invoke() != false,
                Started = () => Started?.Invoke(), Watched = () => Ended?.Invoke(true), Missed = () => Ended?.Invoke(false),
            });
        }
        video.Placement = placement;
        video.IsActive = true;
        key.IsActive = false;
    }

    /// <summary>Clicks the button from code, for an offer that can be tapped as a whole.</summary>
    public void Click()
    {
        if (IsActive) (key.IsActive ? key : video)?.Click();
    }

    private void ShowKey(string words, Action act, bool costs)
    {
        (key.Text, key.Costs, key.IsActive) = (words, costs, true);
        video?.IsActive = false;
        key.Clicked = () =>
        {
            if (MayStart?.Invoke() != false) act();
        };
    }

    private sealed class Till(PriceButton button) : Component
    {
        public LocalizationManager LocalizationManager = null!;
        public StoreManager StoreManager = null!;
        public PurchaseDetails PurchaseDetails = null!;

        private bool isBuying;

        public void Buy(PlayerProduct offer)
        {
            if (StoreManager.IsBusy) return;
            isBuying = true;
            button.Started?.Invoke();
            StoreManager.BuyProductID(offer);
        }

        [Hears("PurchaseAnswered", Always = true)]
        public void ObserveAnswer() => End(PurchaseDetails.IsValidationSuccess);

        [Hears("PurchaseFailed", Always = true)]
        public void ObserveFailure() => End(isBought: false);

        private void End(bool isBought)
        {
            if (!isBuying) return;
            isBuying = false;
            button.Ended?.Invoke(isBought);
        }
    }
}
