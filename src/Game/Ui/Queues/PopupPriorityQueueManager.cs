using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Rewards;

namespace Bistro.Game.Ui;

/// <summary>
/// Shows the popups that the server has lined up, one after the other: after the login, after a level-up, when the energy is gone,
/// and when the player leaves the shop. Each popup may decline, and each has its limits.
/// </summary>
public sealed class PopupPriorityQueueManager : Component
{
    /// <summary>Popups that hand over to a mini-game release and take the queue's lock under this name.</summary>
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

    /// <summary>The list of the queue that runs. Analytics tell by it which queue has shown a popup.</summary>
    public StringVariableListVariable CurrentQueue = null!;

    /// <summary>Offers that a player who has just bought something is spared for the rest of the run.</summary>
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

    /// <summary>Null until the run after the login has been asked for.</summary>
    private int? levelOfLastRun;

    /// <summary>The popup of this position has closed, and the run goes on as soon as rewards and purchases allow.</summary>
    private bool isAdvanceDue;
    private bool isWaitingForPurchaseRewardsToBeCollected, isPurchaseSucceededOnQueue;

    private bool IsVisiting => TransitionStateMachine.IsTransitionVisiting || CurrentGameState.Value == GameStateVisitingOldMeta;

    /// <summary>Rewards come first. A completed deck of cards ends its rewards with the same event, and is no level-up.</summary>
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

    /// <summary>The shop has fetched the offers for that moment.</summary>
    [Hears("ResponseShopConfigOutOfEnergy")]
    public void CreateOutOfEnergyQueue()
    {
        if (IsPriorityQueueActive.Value) return;
        Game.Preferences.SetProtected(AttemptsKey, Game.Preferences.GetProtected(AttemptsKey, 0) + 1);
        var queue = StringVariableListOutOfEnergyQueue;
        Run(queue, isAnnounced: false);
        // An empty queue leaves the press to the question about notifications. If that was answered before, or the popup has declined,
        // he hears when there is more.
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

    /// <summary>The rewards of a purchase have been shown, or none will come.</summary>
    [Hears("RewardBatchEnded")]
    [Hears("PurchaseFailed"), Hears("IAPValidationFailed")]
    public void ReceivedPendingRewardStepEvent()
    {
        isWaitingForPurchaseRewardsToBeCollected = false;
        if (!isAdvanceDue) return;
        // Those who hear the same event may start the next batch of rewards. Until that is known, nothing behind the popups can be tapped.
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
    /// Not before the login's run: only then has the server said which popups have limits.
    /// A date ahead comes from a clock that was wrong, and counts for nothing.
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

    /// <summary>Several batches may end in one frame. Once the run goes on, the lock is that of its pause.</summary>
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

    /// <summary>The list of friends leads to their restaurants: the rest of the run waits until the player is home again.</summary>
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

    /// <summary>Goes on to the next popup that shows, which then holds a lock of its own, or to the end of the run.</summary>
    private void AdvanceQueue()
    {
        do queueIndex++;
        while (queueIndex < CurrentQueue.Value.Count && !TryStep(CurrentQueue.Value[queueIndex]));
        LockStateController.Unlock(BaseObjectID);
        if (queueIndex < CurrentQueue.Value.Count) return;
        IsPriorityQueueActive.Value = isPurchaseSucceededOnQueue = false;
        PopupPriorityQueueManagerEnded.Raise();
    }

    /// <summary>A popup that fails is left out like one that declines.</summary>
    private bool TryStep(StringVariable id)
    {
        try { return QueueStep(id); }
        catch (Exception exception) { Game.Report(exception); }
        return false;
    }

    /// <summary>True when there is a popup to wait for.</summary>
    private bool QueueStep(StringVariable id)
    {
        if (!IDToInstantiatorDictionary.Elements.TryGetValue(id, out var registry)) return false;
        var popup = registry.GetPanelHandler();
        bool isOpenAlready = popup.IsPanelActive;
        if (!isOpenAlready && !IsWanted(popup, id)) return false;

        // Before it is shown: a popup may give up at once.
        popup.PanelPostCloseQueueAction = PriorityPopupClosed.Raise;
        if (isOpenAlready)
        {
            // One popup can serve several identifiers. Open under another, it comes again for this one.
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
        // A popup may use up its day by saying yes, so it is asked last.
        return !IsSkipped(id) && popup.CheckQueueAvailability();
    }

    private bool IsSkipped(StringVariable id) => (isPurchaseSucceededOnQueue && SkippablePopupsIDsList.Value.Contains(id))
        || (QueueVariableExtraOptions.ContainsExtraOptions(id) && !QueueVariableExtraOptions.CanShowPopup(id));
}
