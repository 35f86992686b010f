using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.World;

/// <summary>Celebrates a finished restaurant, and leads on to the map, the arena, or the news that there are no more restaurants.</summary>
public sealed partial class MetaLevelCompleteAnimationController : Component
{
    private const float ResetDelay = 0.75f;

    /// <summary>When the last build's star has landed, as a part of the time until the celebration begins, from 0 to 1.</summary>
    private const float LastStarLands = 0.75f;

    public LockStateController LockStateController = null!;
    public KitchenConfig KitchenConfig = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public LevelAdvance LevelAdvance = null!;
    public RestaurantViewLocator RestaurantViewLocator = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public ArenaConfig ArenaConfig = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public EnumVariableHolder CurrentArenaStatus = null!;
    public EnumVariable ArenaStatusNotStarted = null!, ArenaStatusOnCurrentArena = null!;
    public EnumVariable ArenaStatusOnPastArena = null!, ArenaStatusOnCurrentArenaCompleted = null!;
    public EnumVariable GameScreenMeta = null!;
    public StateVariableHolder CurrentGameScreen = null!;
    public BoolVariable ArenaCanPick = null!, CanUpdateApp = null!, IsMetaBlockingPopupShouldBeShownInsteadOfMapView = null!;
    public IntVariable TypeOfMetaBlockingPopup = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable NewLevelsComingSoonPopup = null!;
    public GameEvent HideMetaUI = null!, InitializeMetaScene = null!, ShowNeedToUpdateYourAppPopup = null!;
    public GameEvent OpenMapViewAfterLevelAdvancement = null!, OpenArenaLevelSelectionAfterLevelAdvancement = null!;

    private bool isWaitingForLevelUp;

    /// <summary>Whether another level follows this restaurant. Stored before the level-up, as that changes KitchenConfig.</summary>
    private bool bringsLevel;

    /// <summary>How much energy the tutorial pays for its restaurant. Null outside the tutorial.</summary>
    private int? tutorialPrize;

    private bool NeedsUpdate => CanUpdateApp.Value
        || (IsMetaBlockingPopupShouldBeShownInsteadOfMapView.Value && TypeOfMetaBlockingPopup.Value == MetaLevelEndChecker.UpdateNeeded);

    /// <summary>Whether the player has built all restaurants of this season of the arena.</summary>
    private bool IsSeasonBuilt => CurrentArenaStatus.Value == ArenaStatusOnCurrentArenaCompleted;

    /// <summary>Whether the player starts a new season of the arena now, instead of celebrating a finished restaurant.</summary>
    private bool IsNewSeason => CurrentArenaStatus.Value == ArenaStatusOnPastArena;

    public bool IsActive { get; private set; }

    [Hears("MetaLevelCompleted")]
    public void StartAnimation()
    {
        if (ArenaCanPick.Value || !KitchenConfig.IsLastLevel || IsSeasonBuilt) Begin(hideAt: 1.2f, popupAt: 2.5f);
    }

    public void StartAnimationInstantly() => Begin(hideAt: 0.5f, popupAt: 1);

    public void StartAnimationForTutorial(int energy)
    {
        tutorialPrize = energy;
        StartAnimationInstantly();
    }

    /// <summary>Ends the celebration if the server hasn't moved the player to the next level. He then stays in his restaurant.</summary>
    [Hears("ResponseRestaurantLevelUp")]
    public void ReceivedLevelUp()
    {
        if (!isWaitingForLevelUp) return;
        isWaitingForLevelUp = false;
        if (PlayerMetaData.Level == LevelAdvance.ShownLevel) Stay();
    }

    [Hears("ResponseGrandChefArena")]
    public void ResponseGrandChefArena()
    {
        if (CurrentGameScreen.Value != GameScreenMeta) return;
        if (ArenaCanPick.Value) StartAnimation();
        else if (NeedsUpdate) ShowNeedToUpdateYourAppPopup.Raise();
        else if (PlayerMetaData.IsRestaurantCompleted && KitchenConfig.IsLastLevel
            && CurrentArenaStatus.Value != ArenaStatusOnCurrentArena)
            PopupOpener.Open(NewLevelsComingSoonPopup);
    }

    public void OnButtonClickedNextLevel()
    {
        HideAnimation();
        if (tutorialPrize != null) LevelAdvance.End();
        else if (!IsSeasonBuilt && (!ArenaCanPick.Value || CurrentArenaStatus.Value == ArenaStatusNotStarted))
            OpenMapViewAfterLevelAdvancement.Raise();
        else if (!IsSeasonBuilt && ArenaConfig.IsActive) OpenArenaLevelSelectionAfterLevelAdvancement.Raise();
        else
        {
            PopupOpener.Open(NewLevelsComingSoonPopup);
            Invoke(Stay, ResetDelay);
            return;
        }
        Invoke(ResetAnimation, ResetDelay);
    }

    private void Begin(float hideAt, float popupAt)
    {
        if (IsActive) return;
        IsActive = true;
        bringsLevel = !KitchenConfig.IsLastLevel && !FeatureUnlockController.IsOnArena();
        isWaitingForLevelUp = tutorialPrize == null && bringsLevel;
        LevelAdvance.Begin();
        LockStateController.Lock(this, LockTypes.Map);
        StartRoutine(Celebrate(hideAt, popupAt));
    }

    private IEnumerator<Wait> Celebrate(float hideAt, float popupAt)
    {
        yield return Wait.Seconds(LastStarLands * hideAt);
        if (!IsNewSeason) RestaurantViewLocator.ObjectHeld?.Skin.Cheer();
        yield return Wait.Seconds((1 - LastStarLands) * hideAt);
        HideMetaUI.Raise();
        OpenParty();
        yield return Wait.Seconds(popupAt - hideAt);
        // The prize comes with the level-up.
        while (isWaitingForLevelUp) yield return Wait.Frame;
        TriggerLevelCompletedPopupAnimation(EnergyPrize());
    }

    private long? EnergyPrize() => tutorialPrize ?? PlayerPendingRewards.List
        .Where(bundle => bundle.RewardTrigger == (int)Trigger.LevelUpReward)
        .SelectMany(bundle => bundle.ContainedRewards)
        .LastOrDefault(reward => reward.Name == "energy")?.Value;

    private void Stay()
    {
        ResetAnimation();
        LevelAdvance.End();
        InitializeMetaScene.Raise();
    }

    private void ResetAnimation()
    {
        StopRoutines();
        (IsActive, tutorialPrize) = (false, null);
        ClearStage();
        LockStateController.Unlock(this);
    }
}
