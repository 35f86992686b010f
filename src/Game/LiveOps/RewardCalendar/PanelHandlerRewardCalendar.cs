using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>The popup with the gift of the day. While the gift waits, a tap anywhere claims it, and nothing closes the popup.</summary>
public sealed partial class PanelHandlerRewardCalendar : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public RewardCalendarConfig RewardCalendarConfig = null!;
    public DesignConfigRewardCalendar DesignConfigRewardCalendar = null!;
    public GameEvent RequestRewardCalendarConfig = null!, ResponseConfigRewardCalendar = null!, RequestRewardCalendarClaim = null!;
    public GameEvent AnimationEndRewardCalendarClaim = null!;
    public RewardCalendarAudioManager RewardCalendarAudioManager = null!;

    /// <summary>Whether taps are ignored, because the reward calendar still opens or a claim was sent.</summary>
    private bool isClaimClicked = true;
    private bool isWaitingForClaim, isFromQueue;

    /// <summary>The end of the day that the reward calendar shows.</summary>
    private long shownExpireTime;

    protected internal override bool IsBackButtonFunctional => exitButton.IsActive;

    private RewardCalendarStreakDayObject Today => streakDays[Math.Clamp(RewardCalendarConfig.CurrentStreak, 0, streakDays.Length - 1)];

    public override bool CheckQueueAvailability() => FeatureUnlockController.IsRewardCalendarEnabled() && RewardCalendarConfig.CanClaim;

    /// <summary>Shows the popup from the queue after the login. The calendar is known then, so the server isn't asked again.</summary>
    public override void ShowPanel(float delay)
    {
        isFromQueue = true;
        base.ShowPanel(delay);
    }

    public override void ShowPanel()
    {
        bool mustAsk = !isFromQueue;
        isFromQueue = false;
        if (!RewardCalendarConfig.IsAvailable) return;
        ShowWhenReady(wait =>
        {
            wait.For(headerImage, DesignConfigRewardCalendar.GetCurrentDesignConfig().Header);
            if (!mustAsk) return;
            wait.For(ResponseConfigRewardCalendar);
            RequestRewardCalendarConfig.Raise();
        }, CreateAndShowPanel);
    }

    public void RewardCalendarClaim()
    {
        if (isClaimClicked) return;
        if (!RewardCalendarConfig.CanClaim)
        {
            HidePanel();
            return;
        }
        isClaimClicked = isWaitingForClaim = true;
        AllowClosing(false);
        RequestRewardCalendarClaim.Raise();
    }

    /// <summary>Shows what the player has won in the reward calendar. After a refusal, he can try again or close the popup.</summary>
    [Hears("ResponseRewardCalendarClaim")]
    public void ObserveClaimResponse()
    {
        if (!isWaitingForClaim) return;
        isWaitingForClaim = false;
        if (RewardCalendarConfig.IsClaimSuccess)
        {
            RewardCalendarConfig.CanClaim = false;
            PlayRewardCalendarClaimAnimation();
            return;
        }
        isClaimClicked = false;
        AllowClosing(true);
    }

    /// <summary>Updates the reward calendar if a new day has begun while it was open or opening.</summary>
    [Hears("ResponseConfigRewardCalendar")]
    public void ObserveNewDay()
    {
        bool isOutdated = shownExpireTime != RewardCalendarConfig.ExpireTime;
        if (CurrentPanelStatus == PanelStatus.Visible && !isClaimClicked && isOutdated) CreateAndShowPanel();
    }

    [Hears("CountdownTimerTicked")]
    public void UpdateRewardCalendarCountdownText()
    {
        if (!IsPanelActive || !expireTimeText.IsActive) return;
        string left = TimeFormat.ToHMS(RewardCalendarConfig.CountdownData.RemainingTimeCountdown, shouldAlwaysDisplayMinutes: true);
        expireTimeText.Value = LocalizationManager.PopupRewardCalendarRefreshesIn(left);
    }

    protected override void OnPanelPostClose()
    {
        timeline?.Kill();
        isClaimClicked = true;
        foreach (var day in streakDays) day.StopPulsing();
    }

    private void CreateAndShowPanel()
    {
        var (config, design) = (RewardCalendarConfig, DesignConfigRewardCalendar.GetCurrentDesignConfig());
        shownExpireTime = config.ExpireTime;
        foreach (var (i, day) in streakDays.Index())
        {
            day.Show(LocalizationManager.PopupRewardCalendarDay(i + 1), config.RewardDates.ElementAtOrDefault(i).Rewards,
                day == streakDays[^1] ? design.BigCell : design.SmallCell, design.Ribbon, isCollected: i < config.CurrentStreak);
        }
        if (config.CanClaim) Today.ShowAsClaimable(pulseDelay: 2);
        ribbonImage.Color = design.Ribbon;
        progressBar.UpdateProgressBarMilestonesRewardCalendar(config.CurrentProgress, config.GetMilestoneRewardDates());
        progressBar.SetProgressBarRewardCalendar(config.GetProgressBarRatio());

        (tapToClaimText.IsActive, expireTimeText.IsActive) = (config.CanClaim, !config.CanClaim);
        UpdateRewardCalendarCountdownText();
        AllowClosing(!config.CanClaim);
        RewardCalendarAudioManager.PlayPrizeSFX();
        PlayOpeningAnimation();
    }

    private void AllowClosing(bool isAllowed)
    {
        exitButton.IsActive = isAllowed;
        RevertBackButtonClickability();
    }
}
