/*
 * Drives a round of the shell game by events: it raises requests, WebShellGameManager writes the
 * answers into the shared data and variables, and the methods marked Hears react to them.
 * InitializeGame sets up the scene and starts the opening. After that each round goes from
 * ClickedIndex through the server to Step, which opens the cards and starts the change to the next
 * step. A bomb stops this loop until an offer is paid or the player gives up. Cards stay locked
 * from a pick until the scene is ready for another one.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The scene of the shell game. The player picks one of four cards, wins what is on it, and goes on to the next step. The game ends when he
/// leaves, reaches the last step, or gives up at a bomb.
/// </summary>
public sealed partial class ShellGameController : MiniGameScene
{
    private const float PromptSeconds = 3, OtherCardsDelay = 2;
    /// <summary>
    /// A bomb reaches the controller as a flag, not as a card, so this object takes the card's
    /// place. ShellObject.OpenShell recognises it by the name "bomb".
    /// </summary>
    private static readonly RewardDataObject Bomb = new("bomb", 1);

    public LocalizationManager LocalizationManager = null!;
    public ShellGameData ShellGameData = null!;
    public ShellGameAudioManager ShellGameAudioManager = null!;
    public ShellGameAnalytics ShellGameAnalytics = null!;
    public DesignConfigShellGame DesignConfigShellGame = null!;
    public IntVariable ShellGameSelectedIndex = null!, ShellGameCurrentStep = null!;
    public BoolVariable ShellGameIsBomb = null!, IsShellGameActive = null!;
    public RewardDataVariable RewardDataShellGameTotalReward = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_ShellGameFailOffer = null!, ID_Popup_MiniGameQuit = null!;
    public GameEvent RequestShellGame = null!, RequestShellGameStep = null!, RequestShellGameQuitWithRewards = null!;
    public GameEvent ShellGameStarted = null!, ShellGameSceneInitializeCompleted = null!, ReturnFromShellGameAfterCompletion = null!;
    public GameEvent UpdateCoinBarAfterShellGamePayOffer = null!;

    /// <summary>
    /// Holds the one pending call of Prompt. MoveShellsIn replaces it, and a pick or the end of the
    /// game stops it.
    /// </summary>
    private Routine? countdown;
    /// <summary>
    /// The first flag keeps Prompt from replacing the greeting and is cleared by a pick. The second
    /// stays set after the first pick, so an opening that is replayed after a failed request has no
    /// greeting.
    /// </summary>
    private bool isIntroBubbleActive, hasPicked;

    /// <summary>
    /// Valid only after ClickedIndex has set the index. It must keep pointing at the same card
    /// until the prize has flown off, over 2 seconds after the answer.
    /// </summary>
    private ShellObject Picked => shells[ShellGameSelectedIndex.Value];

    /// <summary>Shows the shell game at the step that the server has sent: at the start, and after a request that failed.</summary>
    [Hears("ResponseShellGame")]
    public void InitializeGame()
    {
        if (!ShellGameData.IsAccepted)
        {
            // The server knows no game, so there is nothing to play.
            Close();
            return;
        }
        // With 10 of 10 steps completed there is no card left to pick, so the rewards are
        // requested without an opening.
        if (ShellGameData.CurrentStepIndex >= ShellGameData.LastStep)
        {
            RequestShellGameQuitWithRewards.Raise();
            return;
        }
        // This method runs again after a failed request, so the start is announced only while the
        // game is inactive. The test must come before the next line sets the flag.
        if (!IsShellGameActive.Value) ShellGameStarted.Raise();
        IsShellGameActive.Value = canvas.IsActive = true;
        canvas.Alpha = 1;
        ResetShells();
        LockShells();
        SetNodeValuesForBeginningFullSpin();
        SetStewardSkin();
        progressBar.CreateProgressBarShellGame();
        currentTopPrizeHolder.Show(ShellGameData.CurrentTopReward);
        grandPrizeHolder.Show(Bundles.Of("ShellGameGrandPrize", ShellGameData.Jackpot));
        inventory.SetRewardData(RewardDataShellGameTotalReward.Value);
        // ExitShellGame releases this lock.
        LockStateController.Lock(this, LockTypes.Minigame);
    }

    /// <summary>
    /// Takes a pick, from the player or from Arrive. The index is stored first because Picked reads
    /// it, and the cards are locked before the request so that a second pick can't follow while the
    /// answer is pending.
    /// </summary>
    public void ClickedIndex(int index)
    {
        ShellGameSelectedIndex.Value = index;
        LockShells();
        foreach (var shell in shells) shell.KillShakeSequence();
        Picked.BringToFront();
        Picked.PlayGlowAnimation();
        (isIntroBubbleActive, hasPicked) = (false, true);
        countdown?.Stop();
        ShellGameAudioManager.PlayCardTouchSFX();
        RequestShellGameStep.Raise();
    }

    [Hears("ResponseShellGameStep")]
    public void Step()
    {
        if (!ShellGameData.IsAccepted)
        {
            // The answer to this request runs InitializeGame again, which rebuilds the scene from
            // the step that the server reports.
            RequestShellGame.Raise();
            return;
        }
        bool isBomb = ShellGameIsBomb.Value;
        // The manager accepts only an answer for step CurrentStepIndex + 1 and stores it at
        // CurrentStepIndex, so CurrentStepData is the entry just written.
        var chosen = isBomb ? Bomb : ShellGameData.CurrentStepData.ChosenCard;
        Picked.OpenShell(chosen, delay: 0);
        PlayPlacementSound(chosen, delay: 1);
        ShellGameAnalytics.ShellGameStep(isSuccess: !isBomb);
        Invoke(UpdateDialogBubble, 1.5f);
        if (isBomb)
        {
            // GoOnAfterBomb shows the button again once the offer is paid.
            leaveWithRewardsButton.IsActive = false;
            PopupOpener.Open(ID_Popup_ShellGameFailOffer);
            return;
        }
        // Picked.OpenShell has already set IsOpened, which is how this call leaves out the picked
        // card.
        OpenOtherShells();
        Invoke(PlayRewardParticleAnimation, 2);
        Invoke(ContinueToNextStepAnimation, 2.5f);
    }

    [Hears("ResponseShellGamePayOffer")]
    public void ResponsePayOffer()
    {
        if (GoOnAfterBomb("coin")) PlayShellShakeAnimation();
    }

    [Hears("ResponseShellRewardAdsOffer")]
    public void ResponseRewardAdsOffer() => GoOnAfterBomb("ad");

    [Hears("ResponseShellGameGiveUp")]
    public void ResponseGiveUp() => ResponseQuitWithRewards();

    [Hears("ResponseShellGameQuitWithRewards")]
    public void ResponseQuitWithRewards()
    {
        countdown?.Stop();
        stewardAnimator.SetTrigger("Bye");
        Say(LocalizationManager.ShellGameBye());
        LockShells();
        // The fade ends at 0.6 + 0.4 = 1 second, just when ExitShellGame switches the canvas off.
        canvas.FadeTo(0, 0.4f).Delay(0.6f);
        Invoke(ExitShellGame, 1);
    }

    protected override void Start()
    {
        SetAssets();
        ShellGameSceneInitializeCompleted.Raise();
        RequestShellGame.Raise();
    }

    /// <summary>
    /// Clearing the flag makes the next visit announce its start and begin with an empty total. The
    /// sound is stopped here too, because the scene can go away before Arrive stops it.
    /// </summary>
    protected override void OnDestroy()
    {
        IsShellGameActive.Value = false;
        ShellGameAudioManager.StopWorldReverseSFX();
        base.OnDestroy();
    }

    private void PlayPlacementSound(RewardDataObject chosen, float delay)
    {
        // A reward that is neither the bomb nor "coin" gets the energy sound, whatever its name.
        if (chosen == Bomb) ShellGameAudioManager.PlayCardPlacementBombRewardSFX(delay);
        else if (chosen.Name == "coin") ShellGameAudioManager.PlayCardPlacementCoinRewardSFX(delay);
        else ShellGameAudioManager.PlayCardPlacementEnergyRewardSFX(delay);
    }

    private void OpenOtherShells()
    {
        var closed = Array.FindAll(shells, shell => !shell.IsOpened);
        // Zip stops at the shorter list. If card 0 was a paid bomb and card 2 is picked now, only
        // cards 1 and 3 are closed, so at most two rewards are shown.
        foreach (var (shell, reward) in closed.Zip(ShellGameData.CurrentStepData.OtherCards))
        {
            shell.OpenShell(reward, OtherCardsDelay);
            ShellGameAudioManager.PlayCardFlipSFX(OtherCardsDelay + 1);
        }
    }

    private void UpdateDialogBubble()
    {
        bool isBomb = ShellGameIsBomb.Value;
        stewardAnimator.SetTrigger(isBomb ? "Sad" : "Happy");
        Say(isBomb ? LocalizationManager.ShellGameBadLuck() : LocalizationManager.ShellGameRandomSuccessText());
        if (!isBomb) ShellGameAudioManager.PlayPiggyCheerSFX();
    }

    private bool GoOnAfterBomb(string paidWith)
    {
        // TakePayment clears the bomb flag only if the payment went through. Otherwise the bomb
        // stands and the cards stay locked.
        if (ShellGameIsBomb.Value) return false;
        UpdateCoinBarAfterShellGamePayOffer.Raise();
        ring.MarkPassed(ShellGameData.CurrentStepIndex);
        Say(LocalizationManager.ShellGameChooseACard(), delay: 0.5f);
        leaveWithRewardsButton.IsActive = true;
        // The step has not changed, so the player picks again among the cards that are still
        // closed.
        UnlockShells();
        stewardAnimator.SetTrigger("SadOut");
        ShellGameAnalytics.ShellGameFailPay(paidWith);
        return true;
    }

    private void ResetShells()
    {
        // Bonus steps are counted from 1 and the index from 0: index 4 asks about step 5.
        bool isBonusStep = ShellGameData.IsCurrentlyOnBonusLevel(ShellGameData.CurrentStepIndex + 1);
        foreach (var shell in shells) shell.Reset(ShellGameData.TierSkin, isBonusStep);
    }

    private void PlayShellShakeAnimation()
    {
        foreach (var shell in shells) shell.PlayShakeAnimation();
    }

    private void MoveShellsOut(float seconds)
    {
        ShellGameAudioManager.PlayCardMoveSFX(0);
        foreach (var shell in shells) shell.MoveOut(seconds);
    }

    private void MoveShellsIn()
    {
        // Each card starts 0.05 seconds after the one before it, so the fourth starts at 0.15 and
        // is home at 0.4.
        for (int i = 0; i < shells.Length; i++)
        {
            ShellGameAudioManager.PlayCardMoveSFX(i * 0.05f);
            shells[i].MoveInWithDelay(i * 0.05f);
        }
        countdown?.Stop();
        countdown = Invoke(Prompt, PromptSeconds);
    }

    private void Prompt()
    {
        if (isIntroBubbleActive) return;
        stewardAnimator.SetTrigger("Hi");
        Say(LocalizationManager.ShellGameLetsChooseACard());
    }

    private void LockShells() => SetPickable(false);

    private void UnlockShells() => SetPickable(true);

    private void UnlockShellsOrQuitGame()
    {
        if (ShellGameData.IsLastStep) RequestShellGameQuitWithRewards.Raise();
        else UnlockShells();
    }

    private void SetPickable(bool isPickable)
    {
        // An opened card stays locked even when the others are unlocked, so a bomb that was paid
        // for can't be picked twice.
        foreach (var shell in shells) shell.IsInteractable = isPickable && !shell.IsOpened;
        leaveWithRewardsButton.IsInteractable = isPickable;
        leaveWithRewardsButton.Text = LocalizationManager.MiniGameLeaveAfter(ShellGameData.CurrentStepIndex);
        inventory.UpdateOutsideLock(!isPickable);
    }

    private void ExitShellGame()
    {
        canvas.IsActive = IsShellGameActive.Value = false;
        LockStateController.Unlock(this);
        ReturnFromShellGameAfterCompletion.Raise();
        ShellGameAnalytics.ShellGameEnd(ShellGameCurrentStep.Value);
    }
}
