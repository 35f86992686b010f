/*
 * Runs the premium calendar's popup from opening through purchase and claim to closing. ShowPanel
 * asks for a fresh config, and SetPanel draws it once the reply is there. Purchases and claims go
 * out as events, with the calendar's type in a shared variable, and the replies come back through
 * the Hears methods. After a claim, AnimateClaimedRewards holds back redraws until the gifts have
 * flown off.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>The popup that sells a week of gifts and gives out one a day. The player gets the claimed gifts when it closes.</summary>
public sealed partial class PanelHandlerPremiumCalendar : PanelHandler
{
    /// <summary>How many seconds the claimed gifts of the premium calendar take to fly off.</summary>
    private const float ClaimSeconds = 1.6f;

    public LocalizationManager LocalizationManager = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public StringBoolDictionary DisplayedConfigDictionary = null!;
    public IntVariable ClaimedPremiumCalendarType = null!, GetPremiumCalendarType = null!;
    public GameEvent RequestPremiumCalendarConfig = null!, ResponsePremiumCalendarConfig = null!, RequestPremiumCalendarClaim = null!;
    public GameEvent OnClosedPremiumCalendar = null!;

    private PremiumCalendarConfig config = null!;
    private DesignConfigPremiumCalendar design = null!;
    /// <summary>
    /// The day whose claim awaits a reply, or -1 if there is none.
    /// </summary>
    private int requestedClaimDayIndex = -1;
    private bool hasClaimed;

    /// <summary>
    /// Picks the config and the look by PopupTypeID. It must run before anything reads config,
    /// including CheckQueueAvailability and SetIsPopupDisplayedBefore.
    /// </summary>
    public override void SetPanelConfigByTypeIndex()
    {
        var properties = IDToInstantiatorDictionary.Elements2[PopupTypeID!];
        (config, design) = ((PremiumCalendarConfig)properties.Config!, (DesignConfigPremiumCalendar)properties.DesignConfigPanel!);
    }

    public override bool CheckQueueAvailability() => config.GetAvailability();

    public override void SetIsPopupDisplayedBefore() => DisplayedConfigDictionary.Mark(config.ConfigId);

    public override void ShowPanel()
    {
        SetPanelConfigByTypeIndex();
        ShowWhenReady(wait =>
        {
            wait.For(background, design.Background);
            // The wait for the reply is set up before RequestConfig raises the request, so even an
            // immediate reply is noticed. A calendar that is no longer available cancels the
            // opening, and prices are needed only if it is still for sale.
            wait.For(ResponsePremiumCalendarConfig, then: () =>
            {
                if (!config.IsAvailable) wait.GiveUp();
                else if (!config.IsPurchased) wait.ForPrices(config.PlayerProduct);
            });
            RequestConfig();
        }, SetPanel);
    }

    public void OnButtonClickedCell(int index)
    {
        var toasts = NotificationControllerLocator.ObjectHeld;
        if (!config.IsPurchased) toasts?.DisplayNotificationPremiumCalendarPurchase();
        // Days other than the current one do nothing more. The current day is claimed if it is
        // bought and ready. Otherwise a message tells the remaining time and the day counted from
        // 1, so index 2 is day "3".
        if (index != config.CurrentMissionIndex) return;
        if (config is { IsPurchased: true, IsCurrentMissionClaimable: true }) RequestClaim(index);
        else
        {
            toasts?.DisplayNotificationPremiumCalendarClaim(
                LocalizationManager.ToDHM(config.MissionCountdown.RemainingTimeCountdown), $"{index + 1}");
        }
    }

    [Hears("ResponsePremiumCalendarClaim")]
    public void ObserveClaimResponse()
    {
        int day = requestedClaimDayIndex;
        // Cleared before the animation, so that one request is celebrated once. A reply that this
        // popup didn't ask for finds -1 and is ignored.
        requestedClaimDayIndex = -1;
        if (day >= 0 && config.IsClaimSuccess) AnimateClaimedRewards(day);
    }

    /// <summary>Updates the popup after the premium calendar was bought, has a new day to claim, or is over.</summary>
    [Hears("ResponsePremiumCalendarConfig"), Hears("ResponseAllPremiumCalendarConfigs")]
    public void CheckCurrentCalendarStatus()
    {
        // An active blocker means that the claim animation runs, and a redraw would disturb it.
        // The animation calls this method again at its end, so the skipped update isn't lost.
        if (CurrentPanelStatus != PanelStatus.Visible || contentBlocker.IsActive) return;
        if (config.IsAvailable) SetPanel();
        else HidePanel();
    }

    protected override void OnPanelPostClose()
    {
        // The flag is set when the claim is sent, not when it succeeds, so closing the popup
        // before the reply still raises the event, once per opening.
        if (hasClaimed) OnClosedPremiumCalendar.Raise();
        hasClaimed = false;
    }

    private void RequestConfig()
    {
        // The event carries no argument, so the type has to be in the variable before Raise.
        GetPremiumCalendarType.Value = config.GameType;
        RequestPremiumCalendarConfig.Raise();
    }

    private void RequestClaim(int day)
    {
        // Set before the request is raised, because ObserveClaimResponse needs the day as soon as
        // the reply comes.
        requestedClaimDayIndex = day;
        ClaimedPremiumCalendarType.Value = config.GameType;
        hasClaimed = true;
        RequestPremiumCalendarClaim.Raise();
    }

    private void ObservePurchaseResponse(bool isBought)
    {
        // The popup isn't changed here. The reply to the new request leads to
        // CheckCurrentCalendarStatus, which redraws it as bought.
        if (isBought) RequestConfig();
    }

    private void SetPanel()
    {
        SetIsPopupDisplayedBefore();
        panelHandlerTimer.Type = config.IsPurchased ? TimerType.EndsIn : TimerType.OfferEndsIn;
        (frame.Title, panelHandlerTimer.Countdown) = (LocalizationManager.PopupGenericOfferTitle(PopupTypeID!.Value), config.CountdownData);
        frame.FontWrapper.SetFontType(design.TitleFontType);
        (contentBlocker.IsActive, purchaseButton.IsActive) = (false, !config.IsPurchased);
        if (!config.IsPurchased) purchaseButton.ShowPrice(config.PlayerProduct);
        foreach (var (i, cell) in cells.Index())
        {
            cell.IsActive = i < config.Missions.Count;
            if (!cell.IsActive) continue;
            cell.Show(LocalizationManager.PopupRewardCalendarDay(i + 1), config.GetRewardData(i, 0), design.Color);
            // Before the purchase, no day is locked, claimable or ticked.
            if (!config.IsPurchased) continue;
            // With current day 2, days 0 and 1 are locked and ticked, days 3 to 6 are only locked,
            // and day 2 can be claimed if its time has come.
            if (i != config.CurrentMissionIndex) cell.SetAsLocked();
            else if (config.IsCurrentMissionClaimable) cell.SetAsClaimable();
            if (i < config.CurrentMissionIndex) cell.TickRewards();
        }
    }

    private void AnimateClaimedRewards(int day)
    {
        // Stops touches and, through the check in CheckCurrentCalendarStatus, also redraws while
        // the gifts fly.
        contentBlocker.IsActive = true;
        cells[day].TickRewards();
        cells[day].AnimateShadows(isFadeIn: true);
        // The next day's shadows fade out as this day's fade in. After the last day there is no
        // next cell, so nothing happens.
        cells.ElementAtOrDefault(day + 1)?.AnimateShadows(isFadeIn: false);
        foreach (var reward in cells[day].GetRewards()) reward.CloneRewardAndAnimate(PanelBase);
        frame.PlaySound("SparklePopSFX");
        Invoke(() =>
        {
            // The blocker must go first, or CheckCurrentCalendarStatus would return at once and
            // the popup would keep its old state.
            contentBlocker.IsActive = false;
            CheckCurrentCalendarStatus();
        }, ClaimSeconds);
    }
}
