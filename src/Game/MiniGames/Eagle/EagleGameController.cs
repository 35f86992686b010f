/*
 * Runs the eagle game as an exchange of events with the server's side. Start asks for the state,
 * InitializeScene shows it, and Pick sends a choice whose answer arrives in ResponseEagleGameStep.
 * EagleGameConfig carries the data of every answer, so the handlers take no arguments.
 * IsEagleGameAnimationPlaying is the lock for taps: a pick sets it, and it is released when the
 * cups have been shuffled or a snake has been paid off.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The scene of the eagle game. The cups show what is under them and are shuffled, and the player picks one. Then the eagle flies up to the
/// next ledge, unless there was a snake.
/// </summary>
public sealed partial class EagleGameController : MiniGameScene
{
    private const string InfoShownKey = "IsEagleGameInfoShownBefore";

    public LocalizationManager LocalizationManager = null!;
    public EagleGameConfig EagleGameConfig = null!;
    public EagleGameAudioManager EagleGameAudioManager = null!;
    public EagleGameAnalytics EagleGameAnalytics = null!;
    public DesignConfigEagleGame DesignConfigEagleGame = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_EagleGameFailOffer = null!, ID_Popup_MiniGameQuit = null!;
    public GameEvent RequestEagleGameConfig = null!, RequestEagleGameStep = null!, RequestEagleGameQuit = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public GameEvent EagleGameInitializationCompleted = null!, ReturnFromEagleGameAfterCompletion = null!;
    public GameEvent ShowEagleGameInfoPopup = null!, OnButtonClickedEagleGameInfo = null!, UpdateCoinBarAfterEagleGamePayOffer = null!;

    /// <summary>
    /// Stays valid after the answer, when Current is already the next step, so that Picked still
    /// finds the cup to open.
    /// </summary>
    private int clickedCupIndex;

    /// <summary>Whether cups and buttons ignore taps, because an animation is playing.</summary>
    public bool IsEagleGameAnimationPlaying
    {
        get;
        private set
        {
            // The initial true goes straight to the backing field and skips this setter, so the
            // buttons and the inventory follow the lock only from the first assignment on. An
            // assignment of the same value still refreshes the leave button's text for the current
            // step.
            field = value;
            inventory.UpdateOutsideLock(value);
            leaveButton.IsInteractable = infoButton.IsInteractable = !value;
            leaveButton.Text = LocalizationManager.MiniGameLeaveAfter(Current.Index);
        }
    } = true;

    private EagleGameConfig.StepData Current => EagleGameConfig.CurrentStepData;
    private EagleGameCup Picked => cups[clickedCupIndex];

    /// <summary>Shows the eagle game at the step that the server has sent: at the start, and after a request that failed.</summary>
    [Hears("ResponseEagleGameConfig")]
    public void InitializeScene()
    {
        if (!EagleGameConfig.IsAccepted)
        {
            // The server knows no game, so there is nothing to play.
            Close();
            return;
        }
        // At the summit there is no step left to pick in, so the game is ended through the same
        // quit request as after the ending sequence.
        if (EagleGameConfig.IsAtTop)
        {
            RequestEagleGameQuit.Raise();
            return;
        }
        // Assigning true again is needed although the lock starts as true: it runs the setter,
        // which disables the buttons and sets their text.
        canvas.IsActive = IsEagleGameAnimationPlaying = true;
        miniGameProgressBarController.CreateProgressBarEagleGame();
        inventory.SetRewardData(EagleGameConfig.CollectedReward);
        currentTopPrizeHolder.Show(Current.MaxReward);
        grandPrizeHolder.Show(EagleGameConfig.Jackpot);
        PlayInitialSequence();
    }

    public void CupClickedWithIndex(int index)
    {
        if (!IsEagleGameAnimationPlaying) Pick(index);
    }

    [Hears("ResponseEagleGameStep")]
    public void ResponseEagleGameStep()
    {
        // The lock is still on from Pick. It stays on while the state is requested again, and
        // InitializeScene then plays the opening anew.
        if (!EagleGameConfig.IsAccepted)
        {
            RequestEagleGameConfig.Raise();
            return;
        }
        bool isSnake = EagleGameConfig.CurrentStepResult.IsSnake;
        // After a snake the leave button is gone until the offer is paid; the popup that
        // PlaySnakeSequence opens takes over.
        leaveButton.IsActive = !isSnake;
        Picked.PlayCupOpenAnimation();
        // The snake is checked first. Without one the index has already advanced, so a success on
        // the last of 12 steps gives index 12 and IsAtTop holds.
        if (isSnake) PlaySnakeSequence();
        else if (EagleGameConfig.IsAtTop) PlayEndingSequence();
        else PlayRewardSequence();
        EagleGameAnalytics.EagleGameStep(isSuccess: !isSnake);
    }

    [Hears("ResponseEagleGamePayOffer")]
    public void ResponseEagleGameCoinPay() => GoOnAfterSnake("coin");

    [Hears("ResponseEagleGameAdWatchPayOffer")]
    public void ResponseEagleGameAdPay() => GoOnAfterSnake("ad");

    [Hears("ResponseEagleGameQuit")]
    public void ResponseEagleGameQuit()
    {
        // Keeps cups and buttons quiet while the scene is being left.
        IsEagleGameAnimationPlaying = true;
        ReturnFromEagleGameAfterCompletion.Raise();
        EagleGameAnalytics.EagleGameEnd();
    }

    public void ButtonCloseEagleGame()
    {
        if (!IsEagleGameAnimationPlaying) PopupOpener.Open(ID_Popup_MiniGameQuit);
    }

    public void ButtonInfoEagleGame()
    {
        if (!IsEagleGameAnimationPlaying) OnButtonClickedEagleGameInfo.Raise();
    }

    protected override void Start()
    {
        // The sky is set before the server is asked, since it does not depend on the answer.
        var design = DesignConfigEagleGame.GetCurrentDesignConfig();
        (sky.Source, sky.ShownLayers) = (design.Background, design.ShownLayers);
        EagleGameInitializationCompleted.Raise();
        RequestEagleGameConfig.Raise();
    }

    /// <summary>
    /// Does not check the lock itself, because the replay of a snake calls it while the lock is on.
    /// Taps come through CupClickedWithIndex, which does check it.
    /// </summary>
    private void Pick(int index)
    {
        (IsEagleGameAnimationPlaying, clickedCupIndex) = (true, index);
        Picked.IsInteractable = false;
        EagleGameAudioManager.PlayCupClickSFX();
        eagle.HideDialogBubble();
        RequestEagleGameStep.Raise();
    }

    private void GoOnAfterSnake(string paidWith)
    {
        // An answer without payment changes nothing: the taps stay locked and the leave button
        // stays hidden.
        if (!EagleGameConfig.CurrentStepResult.IsOfferPaid) return;
        EagleGameAnalytics.EagleGameFailPay(paidWith);
        // The step is not dealt again after the payment. The picked cup remains switched off, and
        // the player chooses among the others.
        UpdateCoinBarAfterEagleGamePayOffer.Raise();
        (IsEagleGameAnimationPlaying, leaveButton.IsActive) = (false, true);
        eagle.ShowDialogBubble(LocalizationManager.EagleGameInfo(1));
    }
}
