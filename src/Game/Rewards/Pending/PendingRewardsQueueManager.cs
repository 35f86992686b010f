using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>
/// Shows the waiting rewards one kind after the other, for example after login or a new level. At the end it opens chests that are still
/// closed, and shows the rewards of the wardrobe.
/// </summary>
public sealed class PendingRewardsQueueManager : Component
{
    private const float MiniGameQueueDelay = 0.6f;

    /// <summary>The rewards that aren't shown after login, because their features show them in their own way.</summary>
    private static readonly Trigger[] NotAtLogin =
    [
        Trigger.TournamentEndReward, Trigger.CoinSlotEntry, Trigger.TeamTournamentTeamRankReward,
        Trigger.TeamTournamentPlayerRankReward, Trigger.WardrobeReward,
    ];

    private static readonly Trigger[] AtLogin = [.. Enum.GetValues<Trigger>().Except(NotAtLogin)];

    /// <summary>
    /// The rewards that can be shown at any time, such as gifts of events that are over. Duels and the arena show theirs themselves.
    /// </summary>
    private static readonly Trigger[] OnNewDay = Array.FindAll(AtLogin, static trigger => Triggers.ComeAnyTime((int)trigger));

    /// <summary>
    /// The rewards that a player who was away for long gets in one popup: energy for old tokens, and all that have no popup of their own,
    /// except the rest of what he has bought.
    /// </summary>
    private static readonly Trigger[] ShownWithWelcome =
    [
        .. PanelHandlerRewardPending.Refunds,
        .. OnNewDay.Where(static trigger => !PanelHandlerRewardPending.HasCeremony(trigger)).Except(
        [
            Trigger.PurchaseRemainder, Trigger.GoldenPassRemainder, Trigger.ProgressPackRemainder, Trigger.MultipackRemainder,
            Trigger.AntiChurnReward,
        ]),
        // The popup gets its name from the last one.
        Trigger.AntiChurnReward,
    ];

    /// <summary>Rewards that are shown together in one popup, because they belong to the same game. Each row is such a popup.</summary>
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

    /// <summary>Shows rewards that came with a spin. A player who was away for long gets some of his rewards with his first spin.</summary>
    [Hears("LiveEventStateMachineLiveOpsProgressionCompleted")]
    public void StartQueueAfterSpin()
    {
        if (!InitialPendingRewardsQueueActiveFlag.Value && IdleScreen.IsAtRest) StartEndedEventsQueue();
    }

    /// <summary>
    /// Shows the prize for a finished restaurant of the arena, when the player has chosen the next one. After the last restaurant of a
    /// season there is none to choose, only the news of the next season.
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

    /// <summary>Shows the prizes for completed decks and albums before everything that an active queue still has to show.</summary>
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

    /// <summary>Opens the chests that are left after a mini-game, and then shows the rewards of the wardrobe.</summary>
    public void StartMiniGameQueue() => StartQueue(announcesEnd: false, [], MiniGameQueueDelay);

    [Hears("DeferredPurchaseValidationSucceeded")]
    public void ObserveDeferredPurchaseValidationSucceeded() => isDeferredPurchaseValidated = true;

    /// <summary>Forgets the purchase, because the lucky wheel shows its rewards without a queue.</summary>
    [Hears("OnClosedLuckySpinPurchase")]
    public void ObserveClosedLuckySpinPurchase() => isDeferredPurchaseValidated = false;

    [Hears("OnClosedPurchaseResultInfo")]
    public void StartDeferredPurchasePendingRewardsQueue()
    {
        if (!isDeferredPurchaseValidated) return;
        isDeferredPurchaseValidated = false;
        StartQueue(announcesEnd: false, PendingPurchaseRewardsList);
    }

    /// <summary>Shows the next kind of waiting rewards when the last ones have been collected.</summary>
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
        // The prize of a mission still waits if the reply to its spin was lost.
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

    /// <summary>
    /// Shows the rewards with these triggers one after the other, after those that are being shown already. If announcesEnd is true,
    /// PendingRewardCollectionQueueCompleted is raised at the end.
    /// </summary>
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
            // Removed first, because an empty batch ends before Display returns.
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
