using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Platform;

/// <summary>
/// The button of every offer that costs an ad. It is grey while an ad is loaded. A tap shows the ad for the button's placement. However the
/// ad ends, the button can then be tapped again.
/// </summary>
public sealed class WatchAdButton : PushButton
{
    public WatchAdButton()
    {
        Name = "WatchAd";
        SetButtonAd();
        Components.Add(new Offer(this));
    }

    /// <summary>The offer to which the button belongs, as one of AdPlacements.</summary>
    public required string Placement { get; set; }

    /// <summary>The words on the button. If this is null, it says "Watch".</summary>
    public string? Words { get; set; }

    /// <summary>Whether the player may watch an ad now. If not, the button is grey even when an ad is ready.</summary>
    public bool IsOffered { get; set; } = true;

    /// <summary>Decides at every tap whether the button may act. If it returns false, it can show the player the reason itself.</summary>
    public Func<bool>? MayStart { get; set; }

    /// <summary>Called just before the ad is shown.</summary>
    public Action? Started { get; set; }

    /// <summary>Called when the ad was watched to its end. The prize is claimed by whichever manager hears AcceptedRewardAd.</summary>
    public Action? Watched { get; set; }

    /// <summary>Called when the ad was closed early or couldn't be shown.</summary>
    public Action? Missed { get; set; }

    private sealed class Offer(WatchAdButton button) : Component
    {
        public LocalizationManager LocalizationManager = null!;
        public EnumVariableHolderAdUnitPlacement EnumVariableHolderAdUnitPlacement = null!;
        public BoolVariable IsRewardedAdReady = null!, IsAdActive = null!;
        public GameEvent ShowRewardedAd = null!;

        private bool isWaiting;

        protected override void Awake() => button.Clicked = Watch;

        protected override void OnEnable() => Update();

        protected override void Update()
        {
            button.IsInteractable = IsAdActive.Value && IsRewardedAdReady.Value && button.IsOffered && !isWaiting;
            string words = IsRewardedAdReady.Value ? button.Words ?? LocalizationManager.AdWatch() : LocalizationManager.AdLoading();
            if (button.Text != words) button.Text = words;
        }

        [Hears("AcceptedRewardAd", Always = true)]
        public void ObserveAccepted() => End(button.Watched);

        [Hears("RewardedAdInterrupted", Always = true), Hears("RejectedRewardAd", Always = true)]
        public void ObserveMissed() => End(button.Missed);

        private void Watch()
        {
            if (isWaiting || button.MayStart?.Invoke() == false) return;
            isWaiting = true;
            EnumVariableHolderAdUnitPlacement.CurrentValue = button.Placement;
            button.Started?.Invoke();
            ShowRewardedAd.Raise();
        }

        private void End(Action? told)
        {
            if (!isWaiting) return;
            isWaiting = false;
            told?.Invoke();
        }
    }
}
