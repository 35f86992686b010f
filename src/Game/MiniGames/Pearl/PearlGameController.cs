/*
 * Runs the board of shells, from the tap to the next pick. OnPicked answers a tap at once, and
 * Reveal then builds a timeline for the outcome, which normally finishes with EndReveal. A pearl
 * takes a longer way: the reward popup opens, its PearlGamePearlMovementDone leads to
 * UpdateProgressBar, and that either completes the game or replaces the board before it calls
 * EndReveal. The bag, the progress icon and the trident counter are shared with popups and reward
 * flights through locators.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The scene of the pearl game, on the sea floor.</summary>
public sealed class PearlGameController() : PhaseGameController<PearlGameShellObject>(PanelHandlerAreYouSureLogOut.PearlGameFileName)
{
    /// <summary>
    /// Points on the timeline of a reveal: the content appears, then leaves the shell, and then the
    /// reveal ends.
    /// </summary>
    private const float OpensAt = 0.675f, LeavesAt = 1, EndsAt = 1.5f;
    private const int FishCount = 3, Waves = 3;

    public PearlGameConfig PearlGameConfig = null!;
    public PearlGameAnalytics PearlGameAnalytics = null!;
    public PearlGameAudioManager PearlGameAudioManager = null!;
    public DesignConfigPearlGame DesignConfigPearlGame = null!;
    public IntVariable PlayerTrident = null!;
    public StringVariable ID_Popup_OutOfPearlGame = null!;
    public GameEvent PearlGameSceneInitializeCompleted = null!, GoingFromAnyPlaceToPearlGameCovered = null!;
    public GameEvent RequestPearlGameStep = null!, ResponsePearlGameStep = null!, ResponsePearlGameConfig = null!;
    public GameEvent ShowPearlGameInfoPopup = null!;
    public GameEvent ReturnFromPearlGameAfterCompletion = null!, OpenPearlGameRewardPopup = null!;
    public GameEvent PassPhaseOnPearlGame = null!, SetPhaseOnPearlGame = null!;
    public GameEvent PearlGameSetBagCount = null!, PearlGameSetBagAnimationBounce = null!;
    public GameObjectLocator GameObjectLocatorPearlGameProgressBarPearl = null!, GameObjectLocatorPearlGameBag = null!;
    public GameObjectLocator TargetTrident = null!;

    public FishAnimationController FishAnimationController { get; } = new();

    protected override PhaseGameConfig Config => PearlGameConfig;
    protected override PhaseGameAnalytics Analytics => PearlGameAnalytics;
    protected override DesignConfigPhaseGame Design => DesignConfigPearlGame;

    /// <summary>
    /// Built on first use and then kept, because the fields it takes are still null while the
    /// object is being constructed.
    /// </summary>
    protected override PhaseGameWiring Wiring => field ??= new(
        MiniGameIds.PearlGame, PlayerTrident, ID_Popup_OutOfPearlGame, PearlGameSceneInitializeCompleted,
        GoingFromAnyPlaceToPearlGameCovered, RequestPearlGameStep, ResponsePearlGameStep, ResponsePearlGameConfig,
        ShowPearlGameInfoPopup, ReturnFromPearlGameAfterCompletion);

    /// <summary>Shows the next board of shells when a found pearl has reached the progress bar, or the end after the last pearl.</summary>
    [Hears("PearlGamePearlMovementDone")]
    public void UpdateProgressBar()
    {
        // The bar moves first. A game that is over by now has had its last pearl; otherwise the
        // shells are swapped between PassPhaseOnPearlGame, which starts the transition, and
        // SetPhaseOnPearlGame, which confirms it. The new board starts at 3 and is released 2.6
        // later, at 5.6, so EndReveal at 5.7 comes last.
        ProgressBar.UpdateProgressBar(AnimationSpeed);
        if (!Config.IsInGame) NewTimeline().Call(0.75, Complete);
        else
            NewTimeline()
                .Call(0.75, PassPhaseOnPearlGame.Raise)
                .Call(1.75, ShowPhasePrize).Call(1.75, HideShells)
                .Call(2.5, SetPhaseOnPearlGame.Raise)
                .Call(3, () => CreateShells(isPhaseCreate: true))
                .Call(5.7, EndReveal);
    }

    protected override void CreateScene()
    {
        base.CreateScene();
        Scenery.Children.Add(FishAnimationController);
        // The reward popup and the trident flights find their targets through these locators, so
        // they are set once the base has built the scene.
        GameObjectLocatorPearlGameProgressBarPearl.ObjectHeld = ProgressBar.Icon;
        (GameObjectLocatorPearlGameBag.ObjectHeld, TargetTrident.ObjectHeld) = (UIInventory, TokenCounter.IconObject);
    }

    protected override void Awake()
    {
        base.Awake();
        // PanelHandlerPearlGameReward is given these two events to change the bag, which belongs
        // to this scene.
        Hear(PearlGameSetBagCount, UpdateBagCount);
        Hear(PearlGameSetBagAnimationBounce, SetBagAnimationBounce);
    }

    protected override void Begin(bool showsInfo)
    {
        // Fish that are already swimming are kept if this runs again.
        if (FishAnimationController.Fishes.Count == 0) FishAnimationController.CreateFishWithCount(FishCount);
        CreateShells(isPhaseCreate: false);
        // The board is released at 2.6, so the info at 3 doesn't cover the shells while they are
        // still arriving.
        if (showsInfo) NewTimeline().Call(3, ShowFirstInfo);
    }

    /// <summary>
    /// This compares numbers, so a new outcome outside the range from Empty to Token is unknown
    /// until the range is changed. One inside it would pass, and Reveal would treat it as empty.
    /// </summary>
    protected override bool IsKnown(int outcome) => outcome is >= ShellOutcome.Empty and <= ShellOutcome.Token;

    protected override void OnPicked(PearlGameShellObject shell)
    {
        shell.PlayShellBoingAnimation();
        // The sound isn't on a timeline, so its delay is scaled here: at an AnimationSpeed of 2 it
        // is 0.25 seconds.
        PearlGameAudioManager.PlayShellPopWithTridentSfx(0.5f / AnimationSpeed);
    }

    protected override void Reveal(int outcome)
    {
        // Kept in a local, so that the later steps still act on this shell if Picked changes.
        var shell = Picked;
        shell.PlayShellTridentAnimation();
        var reveal = NewTimeline().Call(OpensAt, shell.ShowRewards);
        if (outcome == ShellOutcome.PhaseWon) PlayClickedShellPearlAnimation(reveal, shell);
        else if (outcome == ShellOutcome.Reward) PlayClickedShellRewardAnimation(reveal, shell);
        else if (outcome == ShellOutcome.Token) PlayClickedShellTridentAnimation(reveal, shell);
        else PlayClickedShellEmptyAnimation(reveal, shell);
    }

    private void ShowFirstInfo()
    {
        // The player may have begun to leave during the wait.
        if (!IsLeaving) ShowPearlGameInfoPopup.Raise();
    }

    private void CreateShells(bool isPhaseCreate)
    {
        var layout = LayOutShells(isPhaseCreate).Call(2.6, ReleaseBoard);
        foreach (var shell in createdShells)
        {
            // The shells come in three waves, at 1, 1.3 and 1.6. Shell 5 is in the last (5 % 3 =
            // 2); it starts to grow at 1.8 and is full size at 2.1, before the board is released
            // at 2.6.
            float at = 1 + shell.ShellIndex % Waves * 0.3f;
            layout.Call(at, shell.PlayShellEntryAnimation).Call(at + 0.2, shell.PlayShellGlowAnimation)
                .Insert(at + 0.2, shell.ScaleTo(shell.TargetSize, 0.3f).Ease(Ease.OutBack));
        }
    }

    private void PlayClickedShellEmptyAnimation(Sequence reveal, PearlGameShellObject shell) =>
        reveal.Call(LeavesAt, shell.ScaleDownEmptyText).Call(EndsAt, EndReveal);

    /// <summary>
    /// The bag bounces at 1.5, and its count follows at 2.16, after EndReveal has been called.
    /// </summary>
    private void PlayClickedShellRewardAnimation(Sequence reveal, PearlGameShellObject shell) =>
        shell.FlyReward(reveal, LeavesAt, UIInventory, endScale: 0.2f)
            .Call(OpensAt, PearlGameAudioManager.PlayPrizeSfx)
            .Call(EndsAt, SetBagAnimationBounce).Call(EndsAt, EndReveal)
            .Call(2.16, UpdateBagCount);

    private void PlayClickedShellTridentAnimation(Sequence reveal, PearlGameShellObject shell) =>
        shell.FlyReward(reveal, LeavesAt, TokenCounter.IconObject).Call(EndsAt, () =>
        {
            TokenCounter.IconObject.Bump();
            PearlGameAudioManager.PlayTridentSfx();
            EndReveal();
        });

    /// <summary>
    /// EndReveal is left out here, because UpdateProgressBar calls it once the next board is in
    /// place. The popup shows the pearl from now on, so the shell hides its own.
    /// </summary>
    private void PlayClickedShellPearlAnimation(Sequence reveal, PearlGameShellObject shell) => reveal.Call(2, () =>
    {
        OpenPearlGameRewardPopup.Raise();
        shell.HideRewards();
        PearlGameAudioManager.PlayPearlFoundSfx();
    });
}
