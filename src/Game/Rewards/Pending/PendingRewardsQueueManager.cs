using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>
/// When several kinds of rewards wait at once, after login or a level-up, it shows one kind after the other.
/// At the end come chests that were left closed, and the wardrobe's rewards.
/// </summary>
public sealed class PendingRewardsQueueManager : Component
{
    private const float MiniGameQueueDelay = 0.6f;

    /// <summary>Their features have a ceremony of their own for these.</summary>
    private static readonly Trigger[] NotAtLogin =
    [
        Trigger.TournamentEndReward, Trigger.CoinSlotEntry, Trigger.TeamTournamentTeamRankReward,
        Trigger.TeamTournamentPlayerRankReward, Trigger.WardrobeReward,
    ];

    private static readonly Trigger[] AtLogin = [.. Enum.GetValues<Trigger>().Except(NotAtLogin)];

    /// <summary>
    /// What a start would offer, such as the gifts of events that are over. In a running game, duels and arena show theirs.
    /// </summary>
    private static readonly Trigger[] OnNewDay = Array.FindAll(AtLogin, static trigger => Triggers.ComeAnyTime((int)trigger));

    /// <summary>
    /// Who is welcomed back gets all in one popup that has none of its own, and energy for the tokens of games that are long over.
    /// Only what is left of a purchase says by itself of which.
    /// </summary>
    private static readonly Trigger[] ShownWithWelcome =
    [
        .. PanelHandlerRewardPending.Refunds,
        .. OnNewDay.Where(static trigger => !PanelHandlerRewardPending.HasCeremony(trigger)).Except(
        [
            Trigger.PurchaseRemainder, Trigger.GoldenPassRemainder, Trigger.ProgressPackRemainder, Trigger.MultipackRemainder,
            Trigger.AntiChurnReward,
        ]),
        // The last one names the popup.
        Trigger.AntiChurnReward,
    ];

    /// <summary>
    /// What one popup can tell of: all that a game has brought, under the name of the last one that is there. The player needn't know which
    /// of his prizes were bought.
    /// </summary>
    private static readonly Trigger[][] ShownTogether =
    [
        PanelHandlerRewardPending.Refunds,
        [Trigger.Achievement, Trigger.PurchasedMission],
        [Trigger.PassMilestoneReward, Trigger.PurchasedPassMilestone],
        [Trigger.ArcadeMilestone, Trigger.ArcadePrize],
        [Trigger.TokenWheelMission, Trigger.TokenWheelJackpot, Trigger.TokenWheelSpin],
        [Trigger.DailySpin, Trigger.PurchasedDailySpin],
        [Trigger.PurchasedClaim, Trigger.PartyGame, Trigger.RewardHunt],
    ];

    private static readonly Trigger[] PendingPurchaseRewardsList =
    [
        Trigger.IAP, Trigger.LadderStep, Trigger.LadderMilestone, Trigger.PurchasedDailySpin, Trigger.PurchasedClaim, Trigger.PartyGame,
        Trigger.PiggyBank,
    ];

    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public LockStateController LockStateController = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public BoolVariable InitialPendingRewardsQueueActiveFlag = null!;
    public GameEvent PendingRewardCollectionQueueStarted = null!, PendingRewardCollectionQueueCompleted = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public StringVariable ID_Popup_OutfitCollectionTypeRewardCollection = null!;
    public BoolVariable IsQueueLeadingToWardrobe = null!;
    public PopupOpener PopupOpener = null!;
    public IdleScreen IdleScreen = null!;

    private readonly List<Trigger> currentPendingRewardQueueToBeCollected = [];
    private bool isLogin, announcesEnd, isPaused, isStepOwed, isDeferredPurchaseValidated;
    private bool isWaitingForWardrobeRewardCollection, isLastPendingChestsCollectionDone;

    public bool IsActive { get; private set; }

    [Hears("FirstTimeSceneOpeningPassedTutorial")]
    public void SetFirstLoginPendingRewardQueue()
    {
        isLogin = true;
        StartQueue(announcesEnd: true, AtLogin);
    }

    [Hears("StartLevelUpPendingRewardsQueue")]
    public void StartLevelUpPendingRewardsQueue() =>
        StartQueue(announcesEnd: true, [Trigger.LevelUpReward, Trigger.VillageMasterReward]);

    [Hears("CheckEndedEventsPendingRewards")]
    public void StartEndedEventsQueue()
    {
        if (Array.Exists(OnNewDay, PlayerPendingRewards.Has)) StartQueue(announcesEnd: false, OnNewDay);
    }

    /// <summary>Whom the server welcomes back hears of some prizes only while he spins.</summary>
    [Hears("LiveEventStateMachineLiveOpsProgressionCompleted")]
    public void StartQueueAfterSpin()
    {
        if (!InitialPendingRewardsQueueActiveFlag.Value && IdleScreen.IsAtRest) StartEndedEventsQueue();
    }

    /// <summary>
    /// On the arena the next restaurant is no new level, but the one that is finished has a prize. After a season's last there is none
    /// to pick, only the news of the next season.
    /// </summary>
    [Hears("NewLevelsComingSoonClosed")]
    [Hears(nameof(TransitionType.GoingFromArenaLevelSelectionToCore) + "Covered")]
    public void StartArenaPickQueue()
    {
        Trigger[] prizes = [Trigger.LevelUpReward, Trigger.VillageMasterReward];
        if (Array.Exists(prizes, PlayerPendingRewards.Has)) StartRoutine(ShowAfterCurtain());

        IEnumerator<Wait> ShowAfterCurtain()
        {
            while (TransitionStateMachine.Current != null) yield return Wait.Frame;
            StartQueue(announcesEnd: false, prizes);
        }
    }

    /// <summary>Goes before whatever an active queue still has to show.</summary>
    [Hears("CheckCollectibleCardDeckCompletePendingReward")]
    public void StartCardCollectionDeckCompletedQueue()
    {
        Trigger[] rest = [.. currentPendingRewardQueueToBeCollected];
        IsActive = isPaused = false;
        StartQueue(announcesEnd: true, [Trigger.CardDeckComplete, Trigger.SeasonalAlbumCompleted, .. rest]);
    }

    [Hears("StartArcadePendingRewardQueue")]
    public void StartArcadePendingRewardQueue() =>
        StartQueue(announcesEnd: false, [Trigger.ArcadePrize, Trigger.ArcadeMilestone]);

    [Hears("StartAchievementPendingRewardQueue")]
    public void StartAchievementPendingRewardQueue() => StartQueue(announcesEnd: false,
    [
        Trigger.Achievement, Trigger.AchievementMilestone, Trigger.PassMilestoneReward, Trigger.AchievementMerchantOffer,
        Trigger.AchievementColumnReward, Trigger.PurchasedMission, Trigger.PurchasedPassMilestone,
    ]);

    [Hears("StartPremiumCalendarPendingRewardQueue")]
    public void StartPremiumCalendarPendingRewardQueue() => StartQueue(announcesEnd: false, [Trigger.PremiumCalendar]);

    public void StartTokenWheelPendingRewardQueue() =>
        StartQueue(announcesEnd: false, [Trigger.TokenWheelSpin, Trigger.TokenWheelMission, Trigger.TokenWheelJackpot]);

    [Hears("CheckTeamTournamentEndPendingRewardsQueue")]
    public void StartTeamTournamentEndPendingRewardsQueue() =>
        StartQueue(announcesEnd: false, [Trigger.TeamTournamentPlayerRankReward, Trigger.TeamTournamentTeamRankReward]);

    /// <summary>Has no triggers of its own: it leads to the chests and the wardrobe.</summary>
    public void StartMiniGameQueue() => StartQueue(announcesEnd: false, [], MiniGameQueueDelay);

    [Hears("DeferredPurchaseValidationSucceeded")]
    public void ObserveDeferredPurchaseValidationSucceeded() => isDeferredPurchaseValidated = true;

    /// <summary>The wheel has them shown without a queue.</summary>
    [Hears("OnClosedLuckySpinPurchase")]
    public void ObserveClosedLuckySpinPurchase() => isDeferredPurchaseValidated = false;

    [Hears("OnClosedPurchaseResultInfo")]
    public void StartDeferredPurchasePendingRewardsQueue()
    {
        if (!isDeferredPurchaseValidated) return;
        isDeferredPurchaseValidated = false;
        StartQueue(announcesEnd: false, PendingPurchaseRewardsList);
    }

    /// <summary>A batch that is still on has an end of its own to come.</summary>
    [Hears("RewardBatchEnded")]
    public void ReceivedPendingRewardStepEvent()
    {
        isStepOwed = isPaused;
        if (!isPaused && PendingRewardsStateMachine.IsIdle) CurrentPendingRewardQueueStep();
    }

    [Hears("RewardRelatedPopupDisplayed")]
    [Hears("MiniGameSplashDisplayed")]
    public void ObserveRewardRelatedPopupDisplayed() => isPaused = IsActive;

    [Hears("ReturnFromRewardRelatedPopup")]
    public void ObserveReturnFromRewardRelatedPopup()
    {
        isPaused = false;
        if (isStepOwed) ReceivedPendingRewardStepEvent();
    }

    [Hears("MinigameQueueCancellation")]
    public void ObserveMinigameEndOrCancel()
    {
        if (IsActive) ObserveReturnFromRewardRelatedPopup();
        else StartMiniGameQueue();
    }

    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveReturnFromSideSceneTransition()
    {
        if (IsActive) ObserveReturnFromRewardRelatedPopup();
        else if (TransitionStateMachine.IsTransitionTokenWheelGame) StartTokenWheelPendingRewardQueue();
        // A mission's gift is still waiting if the reply to its spin got lost.
        else if (TransitionStateMachine.IsTransitionCoinSlot)
            StartQueue(announcesEnd: false, [Trigger.CoinSlotMission], MiniGameQueueDelay);
    }

    public void CheckInsertPendingRewardsForShellGame()
    {
        if (PlayerPendingRewards.Has(Trigger.ShellGameReward)) currentPendingRewardQueueToBeCollected.Insert(0, Trigger.ShellGameReward);
        CurrentPendingRewardQueueStep();
    }

    [Hears("OutfitCollectionPopupClosed")]
    public void ObserveOutfitCollectionPopupClosed()
    {
        if (!IsActive || !isWaitingForWardrobeRewardCollection) return;
        isWaitingForWardrobeRewardCollection = false;
        if (currentPendingRewardQueueToBeCollected.Count > 0) CurrentPendingRewardQueueStep();
        else EndOfPendingRewardsQueue();
    }

    /// <summary>What is asked for while a queue runs is shown at its end: a late reply may be the only one to ask.</summary>
    private void StartQueue(bool announcesEnd, Trigger[] triggers, float delay = 0)
    {
        if (IsActive)
        {
            this.announcesEnd |= announcesEnd;
            var current = currentPendingRewardQueueToBeCollected;
            current.AddRange([.. triggers.Where(PlayerPendingRewards.Has).Except(current)]);
            return;
        }
        (IsActive, this.announcesEnd) = (true, announcesEnd);
        isStepOwed = isWaitingForWardrobeRewardCollection = false;
        IsQueueLeadingToWardrobe.Value = true;
        currentPendingRewardQueueToBeCollected.Clear();
        currentPendingRewardQueueToBeCollected.AddRange(triggers.Where(PlayerPendingRewards.Has));
        LockStateController.Lock(this, LockTypes.Queue);
        PendingRewardCollectionQueueStarted.Raise();
        if (delay > 0) Invoke(CurrentPendingRewardQueueStep, delay);
        else CurrentPendingRewardQueueStep();
    }

    private void CurrentPendingRewardQueueStep()
    {
        if (!IsActive || isWaitingForWardrobeRewardCollection) return;
        LockStateController.Unlock(this);
        if (currentPendingRewardQueueToBeCollected.Count > 0)
        {
            // Off the list first: a batch that turns out empty ends before the call returns.
            var trigger = currentPendingRewardQueueToBeCollected[0];
            currentPendingRewardQueueToBeCollected.RemoveAt(0);
            var together = ShownWith(trigger);
            currentPendingRewardQueueToBeCollected.RemoveAll(together.Contains);
            PendingRewardsStateMachine.Display(together);
        }
        else if (!isLastPendingChestsCollectionDone)
        {
            isLastPendingChestsCollectionDone = true;
            PendingRewardsStateMachine.CheckIsThereAnyRemainingUncollectedPendingChestReward();
        }
        else if (HasWardrobeRewards())
        {
            isWaitingForWardrobeRewardCollection = true;
            PopupOpener.Open(ID_Popup_OutfitCollectionTypeRewardCollection);
        }
        else EndOfPendingRewardsQueue();
    }

    private Trigger[] ShownWith(Trigger trigger)
    {
        if (PlayerPendingRewards.Has(Trigger.AntiChurnReward) && ShownWithWelcome.Contains(trigger))
            return Array.FindAll(ShownWithWelcome, PlayerPendingRewards.Has);
        if (isLogin && PanelHandlerRewardPending.LeftOvers.Contains(trigger))
            return Array.FindAll(PanelHandlerRewardPending.LeftOvers, PlayerPendingRewards.Has);
        return Array.Find(ShownTogether, triggers => triggers.Contains(trigger)) ?? [trigger];
    }

    private bool HasWardrobeRewards() => PlayerPendingRewards.Has(Trigger.WardrobeReward)
        && IDToInstantiatorDictionary.Elements.ContainsKey(ID_Popup_OutfitCollectionTypeRewardCollection);

    private void EndOfPendingRewardsQueue()
    {
        IsActive = isLogin = isWaitingForWardrobeRewardCollection = false;
        IsQueueLeadingToWardrobe.Value = InitialPendingRewardsQueueActiveFlag.Value = false;
        if (announcesEnd) PendingRewardCollectionQueueCompleted.Raise();
    }
}
