/*
 * Holds the scene's life cycle and the board's layout, while the moves themselves begin when the
 * wheel stops. Loading the sprites and receiving the trail can finish in either order, and the
 * later one calls InitializeScene. The steward's place is stewardsCurrentTrailStep; tiles, bases
 * and scroll position are derived from it, and SetStep changes it. When a move has no rewards
 * left, CheckForAutoSpin frees the game or requests the next spin, and
 * TriggerEndGamePopupIfGameIsOver follows. After OnButtonClickedCloseVizivUriz, isLeaving blocks
 * any new start.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The trail's scene. It lays the board out at the player's step, turns each spin of the wheel into a move of the steward,
/// has its rewards collected, and ends the game at the temple. The server has decided everything before the wheel turns.
/// </summary>
public sealed partial class VizivUrizController : MiniGameScene
{
    private const int TileCount = TrailPath.TileCount;

    public VizivUrizConfig VizivUrizConfig = null!;
    public DesignConfigVizivUriz DesignConfigVizivUriz = null!;
    public VizivUrizAudioManager VizivUrizAudioManager = null!;
    public VizivUrizAnalytics VizivUrizAnalytics = null!;
    public PopupOpener PopupOpener = null!;
    public IntVariable VizivUrizPiggyTrailStepNumber = null!;
    [Asset("VizivUrizBetMultiplier")] public IntVariable VizivUrizGameBetMultiplier = null!;
    public BoolVariable IsTrailGameAutoSpinEnabled = null!, IsTrailGameWheelSpinning = null!, VizivUrizIsGameStepOngoing = null!;
    public StringVariable CompletedMiniGameId = null!, ID_Popup_MiniGameCompleted = null!;
    public GameEvent VizivUrizSceneInitializationCompleted = null!, RequestVizivUrizSpin = null!, AutoSpinTurnOff = null!;
    public GameEvent TriggerVizivUrizEnding = null!, OnButtonClickedCloseVizivUriz = null!;

    private DesignConfigVizivUriz? currentSeasonDesignConfig;
    /// <summary>
    /// Each flag is cleared by its own event, and both must be false before the scene may start.
    /// </summary>
    private bool isWaitingForVizivUrizConfigResponse = true, isWaitingForVizivUrizSpriteSetCompletion = true;
    private bool isInitialized, isGameOver, isLeaving;
    private int stewardsCurrentTrailStep;

    private VizivUrizPathTile CurrentTrailPathTile => TileOf(stewardsCurrentTrailStep);

    private bool IsBusy => IsTrailGameAutoSpinEnabled.Value || IsTrailGameWheelSpinning.Value || VizivUrizIsGameStepOngoing.Value;

    [Hears("OnSceneLoadingCompletedForTransition")]
    public void ObserveOnLoadingCompletedVizivUrizGame()
    {
        if (currentSeasonDesignConfig != null) return;
        currentSeasonDesignConfig = DesignConfigVizivUriz.GetCurrentDesignConfig();
        console.LoadSprites(currentSeasonDesignConfig, () =>
        {
            isWaitingForVizivUrizSpriteSetCompletion = false;
            // If the server replied first, ObserveVizivUrizConfigResponse returned without
            // starting, so the start falls to this callback.
            if (!isWaitingForVizivUrizConfigResponse) InitializeScene();
        });
    }

    /// <summary>A later reply matters only if the server has the steward elsewhere: then the reply to a spin was unreadable.</summary>
    [Hears("ResponseVizivUrizGet")]
    public void ObserveVizivUrizConfigResponse()
    {
        isWaitingForVizivUrizConfigResponse = false;
        if (isWaitingForVizivUrizSpriteSetCompletion || isLeaving) return;
        // During a move the steward's step changes hop by hop and may lag behind the config, so
        // the two are compared when no step is running.
        if (!isInitialized || (!VizivUrizIsGameStepOngoing.Value && stewardsCurrentTrailStep != VizivUrizConfig.CurrentTrailStep))
            InitializeScene();
    }

    public void InitializeScene()
    {
        VizivUrizConfig.CalculateWholeTrailRewardsForAllTilesOnPath();
        IsTrailGameAutoSpinEnabled.Value = VizivUrizIsGameStepOngoing.Value = VizivUrizIsFastForwarding.Value = false;
        // Leaves StepsLeft at 0, so CheckMovementCompleted cannot resume a move that was cut
        // short.
        currentlyMovedManySteps = totalStepsToMove = VizivUrizOutcomeValue.Value = 0;
        if (isInitialized) CurrentTrailPathTile.ExtinguishPathTile();
        else VizivUrizAnalytics.VizivUrizStarted();
        SetStep(VizivUrizConfig.CurrentTrailStep);
        LayOutBoard(currentSeasonDesignConfig!);
        // Collects what the lost move would have brought, and ends the game if the server's step
        // is the temple. The first run skips it, since isInitialized is still false.
        if (isInitialized) CheckTrailGameRewards();
        isInitialized = true;
    }

    [Hears("VizivUrizOnBetButtonClicked")]
    public void ObserveOnButtonClickBetMultiplier()
    {
        foreach (var section in vizivUrizBases) section.ObserveOnButtonClickBetMultiplier();
    }

    [Hears("OnButtonClickedTopBarBack")]
    public void ReceivedOnButtonClickedTopBarBack()
    {
        // Leaving is refused during a move, a wheel spin or auto spin, so the end is reported with
        // no step halfway.
        if (IsBusy || isLeaving) return;
        OnButtonClickedCloseVizivUriz.Raise();
        VizivUrizAnalytics.VizivUrizEnd();
    }

    /// <summary>When the event is over, whatever runs or is open comes to its end first.</summary>
    [Hears("CountdownTimerTicked")]
    public void CheckEventCondition()
    {
        if (!VizivUrizConfig.HasEnded || isLeaving) return;
        AutoSpinTurnOff.Raise();
        // After the temple, isGameOver keeps the timer from closing the scene behind the
        // completion popup.
        if (!IsBusy && !isGameOver && !LockStateController.IsAnyObjectIdLocking()) OnButtonClickedCloseVizivUriz.Raise();
    }

    [Hears("OnButtonClickedCloseVizivUriz")]
    public void ObserveLeaving() => isLeaving = true;

    protected override void OnDestroy()
    {
        base.OnDestroy();
        VizivUrizAudioManager.StopPlayingStewardFastRunning();
        VizivUrizAudioManager.StopPlayingWheelSpin();
        // The wheel's flag is not reset by InitializeScene. Left true, it could make IsBusy refuse
        // the back button in the next game.
        IsTrailGameAutoSpinEnabled.Value = IsTrailGameWheelSpinning.Value = VizivUrizIsGameStepOngoing.Value = false;
    }

    private void LayOutBoard(DesignConfigVizivUriz design)
    {
        int totalBaseCountPassed = stewardsCurrentTrailStep / TileCount;
        VizivUrizBase[] all = [vizivUrizBaseStart, .. vizivUrizBases, .. vizivUrizBasesForFastScrolling];
        // The start base, the walking bases and the fast-scroll bases each report once. Counting
        // them all beforehand keeps an immediate report from raising the event too soon.
        int awaitedBackgrounds = all.Length;
        foreach (var section in all)
        {
            section.SetDesign(design.LevelDesignConfigVizivUrizBase);
            section.UpdateTileBackground(TilePreperationCompleted);
        }
        PrepareFastForwardingTilesPool();
        ScrollTo(TrailPath.BoardPosition(stewardsCurrentTrailStep));
        // Fills the stretch behind the steward. With no base passed yet, it stands at index -1 and
        // its tiles are turned off, as the trail has no steps there.
        vizivUrizBaseStart.PlaceAt(totalBaseCountPassed - 1);
        vizivUrizBaseStart.TogglePathTiles(totalBaseCountPassed > 0);
        CarryPathFrom(totalBaseCountPassed);
        vizivUrizBaseEnding.Show(design.LevelDesignConfigVizivUrizBase);
        (initialRoad.Source, steward.Object.Position) = (design.InitialRoad, TrailPath.StepPosition(stewardsCurrentTrailStep));
        CurrentTrailPathTile.LightPathTile();

        void TilePreperationCompleted()
        {
            if (--awaitedBackgrounds == 0) VizivUrizSceneInitializationCompleted.Raise();
        }
    }

    /// <summary>
    /// Puts each base index into the slot given by its remainder. From index 4 with a BaseCount of
    /// 2, slot 0 carries base 4 and slot 1 carries base 5.
    /// </summary>
    private void CarryPathFrom(int firstBaseIndex)
    {
        for (int i = firstBaseIndex; i < firstBaseIndex + VizivUrizBase.BaseCount; i++)
            vizivUrizBases[i % VizivUrizBase.BaseCount].CarryPathAt(i);
    }

    /// <summary>
    /// Uses the same remainder as CarryPathFrom, so the two must change together. With 10 tiles to
    /// a base and a BaseCount of 2, step 25 would be slot 0, tile 5.
    /// </summary>
    private VizivUrizPathTile TileOf(int step) => vizivUrizBases[step / TileCount % VizivUrizBase.BaseCount].GetTile(step % TileCount);

    /// <summary>
    /// Sets the field and the shared variable together, so listeners to the variable see the step
    /// that the board uses.
    /// </summary>
    private void SetStep(int step) => VizivUrizPiggyTrailStepNumber.Value = stewardsCurrentTrailStep = step;

    private void CheckForAutoSpin()
    {
        // Frees the game first; if auto spin goes on, the flag is set again before the request, so
        // the game is busy while the reply is awaited.
        VizivUrizIsGameStepOngoing.Value = false;
        if (!IsTrailGameAutoSpinEnabled.Value) return;
        bool isOver = isGameOver || VizivUrizConfig.HasEnded;
        if (!isOver && VizivUrizConfig.TrailItems.Value >= VizivUrizGameBetMultiplier.Value)
        {
            VizivUrizIsGameStepOngoing.Value = true;
            RequestVizivUrizSpin.Raise();
            return;
        }
        AutoSpinTurnOff.Raise();
        // The offer for more items is left out when the game or its event is over, as they could
        // not be used any more.
        if (!isOver) VizivUrizConfig.OutOfItems?.Raise();
    }

    private void TriggerEndGamePopupIfGameIsOver()
    {
        if (!isGameOver) return;
        TriggerVizivUrizEnding.Raise();
        CompletedMiniGameId.Value = MiniGameIds.VizivUriz;
        PopupOpener.Open(ID_Popup_MiniGameCompleted);
    }
}
