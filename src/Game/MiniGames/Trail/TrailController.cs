/*
 * Runs the trail scene from loading to leaving. The board needs both the season's sprites and the
 * server's trail, and whichever arrives last leads to InitializeScene. That method resets the
 * shared variables, takes over the server's step and has LayOutBoard place the bases, the steward
 * and the lit tile. After a step, CheckForAutoSpin asks for the next spin or ends auto spin, and
 * TriggerEndGamePopupIfGameIsOver shows the ending. Leaving goes through
 * OnButtonClickedCloseTrail, which sets isLeaving and so shuts out later replies, back presses and
 * timer ticks.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The scene of the trail game. The wheel shows how far the steward walks along the trail, where he collects rewards. At the temple the
/// game ends. The server decides the result of each spin.
/// </summary>
public sealed partial class TrailController : MiniGameScene
{
    private const int TileCount = TrailPath.TileCount;

    public TrailConfig TrailConfig = null!;
    public DesignConfigTrail DesignConfigTrail = null!;
    public TrailAudioManager TrailAudioManager = null!;
    public TrailAnalytics TrailAnalytics = null!;
    public PopupOpener PopupOpener = null!;
    public IntVariable TrailPiggyTrailStepNumber = null!;
    [Asset("TrailBetMultiplier")] public IntVariable TrailGameBetMultiplier = null!;
    public BoolVariable IsTrailGameAutoSpinEnabled = null!, IsTrailGameWheelSpinning = null!, TrailIsGameStepOngoing = null!;
    public StringVariable CompletedMiniGameId = null!, ID_Popup_MiniGameCompleted = null!;
    public GameEvent TrailSceneInitializationCompleted = null!, RequestTrailSpin = null!, AutoSpinTurnOff = null!;
    public GameEvent TriggerTrailEnding = null!, OnButtonClickedCloseTrail = null!;

    /// <summary>
    /// Null until the scene has loaded. Once set, it also keeps a repeated loading event from
    /// requesting the sprites twice.
    /// </summary>
    private DesignConfigTrail? currentSeasonDesignConfig;
    private bool isWaitingForTrailConfigResponse = true, isWaitingForTrailSpriteSetCompletion = true;
    private bool isInitialized, isGameOver, isLeaving;
    private int stewardsCurrentTrailStep;

    private TrailPathTile CurrentTrailPathTile => TileOf(stewardsCurrentTrailStep);

    /// <summary>
    /// Auto spin counts as busy even between two spins, so the back button does nothing until it is
    /// off.
    /// </summary>
    private bool IsBusy => IsTrailGameAutoSpinEnabled.Value || IsTrailGameWheelSpinning.Value || TrailIsGameStepOngoing.Value;

    [Hears("OnSceneLoadingCompletedForTransition")]
    public void ObserveOnLoadingCompletedTrailGame()
    {
        if (currentSeasonDesignConfig != null) return;
        currentSeasonDesignConfig = DesignConfigTrail.GetCurrentDesignConfig();
        console.LoadSprites(currentSeasonDesignConfig, () =>
        {
            isWaitingForTrailSpriteSetCompletion = false;
            if (!isWaitingForTrailConfigResponse) InitializeScene();
        });
    }

    /// <summary>Starts the game when the server has sent the trail. Later, this only corrects the step where the steward is.</summary>
    [Hears("ResponseTrailGet")]
    public void ObserveTrailConfigResponse()
    {
        isWaitingForTrailConfigResponse = false;
        if (isWaitingForTrailSpriteSetCompletion || isLeaving) return;
        if (!isInitialized || (!TrailIsGameStepOngoing.Value && stewardsCurrentTrailStep != TrailConfig.CurrentTrailStep))
            InitializeScene();
    }

    public void InitializeScene()
    {
        TrailConfig.CalculateWholeTrailRewardsForAllTilesOnPath();
        IsTrailGameAutoSpinEnabled.Value = TrailIsGameStepOngoing.Value = TrailIsFastForwarding.Value = false;
        currentlyMovedManySteps = totalStepsToMove = TrailOutcomeValue.Value = 0;
        // The old tile is found through stewardsCurrentTrailStep, so it must go dark before
        // SetStep changes that.
        if (isInitialized) CurrentTrailPathTile.ExtinguishPathTile();
        else TrailAnalytics.TrailStarted();
        SetStep(TrailConfig.CurrentTrailStep);
        LayOutBoard(currentSeasonDesignConfig!);
        // The first run skips this because isInitialized is set last. A later run has put the
        // steward on the server's step and goes on to the rewards.
        if (isInitialized) CheckTrailGameRewards();
        isInitialized = true;
    }

    [Hears("TrailOnBetButtonClicked")]
    public void ObserveOnButtonClickBetMultiplier()
    {
        foreach (var section in trailBases) section.ObserveOnButtonClickBetMultiplier();
    }

    [Hears("OnButtonClickedTopBarBack")]
    public void ReceivedOnButtonClickedTopBarBack()
    {
        if (IsBusy || isLeaving) return;
        OnButtonClickedCloseTrail.Raise();
        TrailAnalytics.TrailEnd();
    }

    /// <summary>Leaves the trail game if its event has ended. This waits until the steward has stopped and no popup is open.</summary>
    [Hears("CountdownTimerTicked")]
    public void CheckEventCondition()
    {
        if (!TrailConfig.HasEnded || isLeaving) return;
        // Auto spin is part of IsBusy, so it has to be off before the scene can close. If a step
        // is still running, a later tick tries again.
        AutoSpinTurnOff.Raise();
        if (!IsBusy && !isGameOver && !LockStateController.IsAnyObjectIdLocking()) OnButtonClickedCloseTrail.Raise();
    }

    [Hears("OnButtonClickedCloseTrail")]
    public void ObserveLeaving() => isLeaving = true;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        TrailAudioManager.StopPlayingStewardFastRunning();
        TrailAudioManager.StopPlayingWheelSpin();
        // InitializeScene does not reset IsTrailGameWheelSpinning, so a true value left behind
        // here could keep IsBusy true when the game is next opened.
        IsTrailGameAutoSpinEnabled.Value = IsTrailGameWheelSpinning.Value = TrailIsGameStepOngoing.Value = false;
    }

    private void LayOutBoard(DesignConfigTrail design)
    {
        int totalBaseCountPassed = stewardsCurrentTrailStep / TileCount;
        TrailBase[] all = [trailBaseStart, .. trailBases, .. trailBasesForFastScrolling];
        // Set to the full count before the first request, so a background that reports at once
        // cannot bring it to zero early.
        int awaitedBackgrounds = all.Length;
        foreach (var section in all)
        {
            section.SetDesign(design.LevelDesignConfigTrailBase);
            section.UpdateTileBackground(TilePreparationCompleted);
        }
        PrepareFastForwardingTilesPool();
        ScrollTo(TrailPath.BoardPosition(stewardsCurrentTrailStep));
        // The start base covers the stretch just behind the steward. At the beginning of the trail
        // that is index -1, where its path tiles are switched off.
        trailBaseStart.PlaceAt(totalBaseCountPassed - 1);
        trailBaseStart.TogglePathTiles(totalBaseCountPassed > 0);
        CarryPathFrom(totalBaseCountPassed);
        trailBaseEnding.Show(design.LevelDesignConfigTrailBase);
        (initialRoad.Source, steward.Object.Position) = (design.InitialRoad, TrailPath.StepPosition(stewardsCurrentTrailStep));
        CurrentTrailPathTile.LightPathTile();

        void TilePreparationCompleted()
        {
            if (--awaitedBackgrounds == 0) TrailSceneInitializationCompleted.Raise();
        }
    }

    /// <summary>
    /// The bases take turns: with a BaseCount of 2 and a first index of 3, slot 1 carries base 3
    /// and slot 0 carries base 4.
    /// </summary>
    private void CarryPathFrom(int firstBaseIndex)
    {
        for (int i = firstBaseIndex; i < firstBaseIndex + TrailBase.BaseCount; i++)
            trailBases[i % TrailBase.BaseCount].CarryPathAt(i);
    }

    /// <summary>
    /// Holds for steps on the bases carried at the moment. If a base had 10 tiles and BaseCount
    /// were 2, step 37 would be on base 3, so slot 1, tile 7.
    /// </summary>
    private TrailPathTile TileOf(int step) => trailBases[step / TileCount % TrailBase.BaseCount].GetTile(step % TileCount);

    private void SetStep(int step) => TrailPiggyTrailStepNumber.Value = stewardsCurrentTrailStep = step;

    private void CheckForAutoSpin()
    {
        TrailIsGameStepOngoing.Value = false;
        if (!IsTrailGameAutoSpinEnabled.Value) return;
        bool isOver = isGameOver || TrailConfig.HasEnded;
        // Items equal to the bet are enough: at a bet of 5, 5 items spin again, while 4 turn auto
        // spin off and raise OutOfItems.
        if (!isOver && TrailConfig.TrailItems.Value >= TrailGameBetMultiplier.Value)
        {
            TrailIsGameStepOngoing.Value = true;
            RequestTrailSpin.Raise();
            return;
        }
        AutoSpinTurnOff.Raise();
        if (!isOver) TrailConfig.OutOfItems?.Raise();
    }

    private void TriggerEndGamePopupIfGameIsOver()
    {
        if (!isGameOver) return;
        TriggerTrailEnding.Raise();
        // Set before the popup opens, so the id is in place when the popup needs it.
        CompletedMiniGameId.Value = MiniGameIds.Trail;
        PopupOpener.Open(ID_Popup_MiniGameCompleted);
    }
}
