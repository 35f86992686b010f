using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Rewards;

namespace Bistro.Game.Ui;

/// <summary>
/// Shows the popups that the server has chosen, one after the other: after the login, after a new level, when the energy is gone, and when
/// the player leaves the shop. Popups with nothing to show are left out.
/// </summary>
public sealed class PopupPriorityQueueManager : Component
{
    /// <summary>The name of the lock that keeps the player from tapping the game between two popups of the queue.</summary>
    public static readonly BaseObjectID BaseObjectID = new("PopupPriorityManager");

    private const string LastLoginDateKey = "LastLoginDate", DateFormat = "MM/dd/yyyy HH:mm:ss", AttemptsKey = "OutOfEnergyAttempts";
    private const float Pause = 0.2f;

    public LockStateController LockStateController = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public PushService PushService = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public PopupQueueVariable QueueVariableExtraOptions = null!;
    public StringVariableListVariable StringVariableListLoginQueue = null!, StringVariableListLevelUpQueue = null!;
    public StringVariableListVariable StringVariableListOutOfEnergyQueue = null!, StringVariableListReturnFromShopQueue = null!;

    /// <summary>The list of popups that is being shown. Analytics reports it with each popup.</summary>
    public StringVariableListVariable CurrentQueue = null!;

    /// <summary>The offers that are left out of the rest of the queue if the player has just bought something.</summary>
    public StringVariableListVariable SkippablePopupsIDsList = null!;
    public StringVariable ID_Popup_Friends = null!, ID_Popup_Coupon = null!, ID_Popup_OutOfOffer = null!;
    public IDVariableHolder ID_Clicked = null!;
    public IntVariable PlayerLevel = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateVisitingOldMeta = null!;
    public BoolVariable IsPriorityQueueActive = null!, IsBottomMenuLocked = null!, SkipFirstLoginPopupQueue = null!;
    public BoolVariable ShouldTriggerPriorityPopupQueueOnShopClose = null!;
    public GameEvent PopupPriorityQueueManagerStarted = null!, PopupPriorityQueueManagerEnded = null!, PriorityPopupClosed = null!;

    private int queueIndex;

    /// <summary>The player's level when a queue of popups last started; null before the queue after the login.</summary>
    private int? levelOfLastRun;

    /// <summary>Whether the next popup must follow as soon as rewards and purchases allow.</summary>
    private bool isAdvanceDue;
    private bool isWaitingForPurchaseRewardsToBeCollected, isPurchaseSucceededOnQueue;

    private bool IsVisiting => TransitionStateMachine.IsTransitionVisiting || CurrentGameState.Value == GameStateVisitingOldMeta;

    /// <summary>Starts the queue of popups after the login or after a new level, when all rewards have been collected.</summary>
    [Hears("PendingRewardCollectionQueueCompleted")]
    public void PrepareAndDisplayPriorityQueue()
    {
        if (IsBottomMenuLocked.Value || levelOfLastRun == PlayerLevel.Value) return;
        bool isLogin = levelOfLastRun == null;
        levelOfLastRun = PlayerLevel.Value;
        if (isLogin) CreateLoginPopupQueue();
        else CreateLevelUpQueue();
    }

    public void CreateLoginPopupQueue()
    {
        if (SkipFirstLoginPopupQueue.Value) PopupPriorityQueueManagerEnded.Raise();
        else if (!IsBottomMenuLocked.Value) Run(StringVariableListLoginQueue, isAnnounced: true);
    }

    public void CreateLevelUpQueue() => Run(StringVariableListLevelUpQueue, isAnnounced: true);

    /// <summary>Starts the queue of popups for players without energy, when the shop has loaded the offers for it.</summary>
    [Hears("ResponseShopConfigOutOfEnergy")]
    public void CreateOutOfEnergyQueue()
    {
        if (IsPriorityQueueActive.Value) return;
        Game.Preferences.SetProtected(AttemptsKey, Game.Preferences.GetProtected(AttemptsKey, 0) + 1);
        var queue = StringVariableListOutOfEnergyQueue;
        Run(queue, isAnnounced: false);
        // If the queue is empty, the player is asked about notifications. If he has answered that before, or no popup has opened, he is
        // told when he gets more energy.
        if (IsPriorityQueueActive.Value || (queue.Value.Count == 0 && PushService.IsPermitted == null)) return;
        queue.SetValue([ID_Popup_OutOfOffer]);
        Run(queue, isAnnounced: false);
    }

    [Hears("ShopClosed")]
    public void CreateReturnFromShopQueue()
    {
        if (IsPriorityQueueActive.Value || !ShouldTriggerPriorityPopupQueueOnShopClose.Value) return;
        ShouldTriggerPriorityPopupQueueOnShopClose.Value = false;
        Run(StringVariableListReturnFromShopQueue, isAnnounced: false);
    }

    [Hears("PriorityPopupClosed")]
    public void ReceivedPriorityPopupClosedEvent()
    {
        isAdvanceDue = IsPriorityQueueActive.Value;
        AdvanceIfDue();
    }

    [Hears("PurchaseStarted")]
    public void FlagQueueForPurchaseResultExpectation() => isWaitingForPurchaseRewardsToBeCollected = IsPriorityQueueActive.Value;

    [Hears("PurchaseSucceeded")]
    public void SuccessfulPurchase() => isPurchaseSucceededOnQueue = IsPriorityQueueActive.Value;

    /// <summary>Shows the next popup of the queue after the rewards of a purchase were shown, or after the purchase has failed.</summary>
    [Hears("RewardBatchEnded")]
    [Hears("PurchaseFailed"), Hears("IAPValidationFailed")]
    public void ReceivedPendingRewardStepEvent()
    {
        isWaitingForPurchaseRewardsToBeCollected = false;
        if (!isAdvanceDue) return;
        // The same event may start further rewards. Until that is clear, the player can't tap anything behind the popups.
        LockStateController.Lock(BaseObjectID, LockTypes.Popup);
        Invoke(LookAgain, 0);
    }

    [Hears("CheckCouponForQueue")]
    public void AddCouponLoginQueue() => AddToLoginQueue(ID_Popup_Coupon);

    [Hears("CheckFriendsLoginQueue")]
    public void AddFriendsLoginQueue() => AddToLoginQueue(ID_Popup_Friends);

    public void ResetOutOfEnergyAttempts()
    {
        Game.Preferences.SetProtected(AttemptsKey, 0);
        Game.Preferences.Save();
    }

    protected override void Awake()
    {
        IsPriorityQueueActive.Value = false;
        ResetOutOfEnergyAttempts();
    }

    private void AddToLoginQueue(StringVariable popup)
    {
        if (!StringVariableListLoginQueue.Value.Contains(popup)) StringVariableListLoginQueue.Value.Add(popup);
    }

    /// <summary>
    /// Allows popups that have a daily limit again after a day. This runs only after the login, when the server has said which popups have
    /// limits. If the stored date lies in the future, the clock was wrong, and the date is ignored.
    /// </summary>
    private void ResetDailyCountsAfterADay()
    {
        var now = Game.Time.Calendar.GetLocalNow().DateTime;
        string stored = Game.Preferences.GetProtected(LastLoginDateKey, "");
        bool isKnown = DateTime.TryParseExact(stored, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var last);
        if (isKnown && last <= now && now - last < TimeSpan.FromDays(1)) return;
        Game.Preferences.SetProtected(LastLoginDateKey, now.ToString(DateFormat, CultureInfo.InvariantCulture));
        if (isKnown) QueueVariableExtraOptions.ResetDailyCounts();
    }

    private void Run(StringVariableListVariable queue, bool isAnnounced)
    {
        if (IsPriorityQueueActive.Value) return;
        ResetDailyCountsAfterADay();
        LockStateController.Lock(BaseObjectID, LockTypes.Popup);
        if (isAnnounced) PopupPriorityQueueManagerStarted.Raise();
        CurrentQueue.SetValue(queue);
        (queueIndex, IsPriorityQueueActive.Value) = (-1, true);
        AdvanceQueue();
    }

    /// <summary>Lets the queue show its next popup, if no other event of this frame has done that already.</summary>
    private void LookAgain()
    {
        if (!isAdvanceDue) return;
        LockStateController.Unlock(BaseObjectID);
        AdvanceIfDue();
    }

    private void AdvanceIfDue()
    {
        if (!isAdvanceDue || isWaitingForPurchaseRewardsToBeCollected || !PendingRewardsStateMachine.IsIdle) return;
        isAdvanceDue = false;
        if (IsVisiting) StartRoutine(AdvanceAfterVisit());
        else AdvanceAfterPause();
    }

    /// <summary>Shows the next popup of the queue when the player has returned from a visit to a friend's restaurant.</summary>
    private IEnumerator<Wait> AdvanceAfterVisit()
    {
        LockStateController.Unlock(BaseObjectID);
        while (IsVisiting) yield return Wait.Frame;
        ReceivedPriorityPopupClosedEvent();
    }

    private void AdvanceAfterPause()
    {
        LockStateController.Lock(BaseObjectID, LockTypes.Popup);
        Invoke(AdvanceQueue, Pause);
    }

    /// <summary>Shows the next popup of the queue that has something to show, or ends the queue.</summary>
    private void AdvanceQueue()
    {
        do queueIndex++;
        while (queueIndex < CurrentQueue.Value.Count && !TryStep(CurrentQueue.Value[queueIndex]));
        LockStateController.Unlock(BaseObjectID);
        if (queueIndex < CurrentQueue.Value.Count) return;
        IsPriorityQueueActive.Value = isPurchaseSucceededOnQueue = false;
        PopupPriorityQueueManagerEnded.Raise();
    }

    /// <summary>Shows a popup of the queue. If it fails, it is left out. True if the queue must wait for it to close.</summary>
    private bool TryStep(StringVariable id)
    {
        try { return QueueStep(id); }
        catch (Exception exception) { Game.Report(exception); }
        return false;
    }

    /// <summary>Shows a popup of the queue if it has something to show. True if the queue must wait for it to close.</summary>
    private bool QueueStep(StringVariable id)
    {
        if (!IDToInstantiatorDictionary.Elements.TryGetValue(id, out var registry)) return false;
        var popup = registry.GetPanelHandler();
        bool isOpenAlready = popup.IsPanelActive;
        if (!isOpenAlready && !IsWanted(popup, id)) return false;

        // This must be set before the popup is shown, because the popup may close at once.
        popup.PanelPostCloseQueueAction = PriorityPopupClosed.Raise;
        if (isOpenAlready)
        {
            // One popup can have several identifiers. If it is open for another one, the queue shows it again for this one.
            if (popup.PopupTypeID is { } shown && shown != id) queueIndex--;
            return true;
        }
        QueueVariableExtraOptions.MarkPopupShown(id);
        popup.ShowPanel(Pause);
        return true;
    }

    private bool IsWanted(PanelHandler popup, StringVariable id)
    {
        ID_Clicked.Value = id;
        popup.SetPopupTypeID(id);
        popup.SetPanelConfigByTypeIndex();
        // This question comes last, because some popups count as shown today if they say yes.
        return !IsSkipped(id) && popup.CheckQueueAvailability();
    }

    private bool IsSkipped(StringVariable id) => (isPurchaseSucceededOnQueue && SkippablePopupsIDsList.Value.Contains(id))
        || (QueueVariableExtraOptions.ContainsExtraOptions(id) && !QueueVariableExtraOptions.CanShowPopup(id));
}
