/*
 * Runs the timed animations of the shell game scene: the opening, the flight of a won prize into
 * the inventory, and the change from an answered step to the next. The rest of the controller
 * starts them and supplies helpers such as ResetShells and MoveShellsIn, which the sequences call
 * at fixed seconds. CurrentStepIndex moves on in the middle of a change of step, in
 * ContinueToNextStep, so calls that need the new index must come later. A change of step ends by
 * unlocking the cards or, after the last step, by asking to quit with the rewards.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.MiniGames;

/// <summary>Plays the opening of the shell game, and the way from one step to the next.</summary>
public sealed partial class ShellGameController
{
    private const float JackpotCardMoveOutDuration = 0.3f, InitialWorldRotationDuration = 0.5625f;
    private const float WalkStart = 1.5f, WalkSeconds = 0.75f, FireballStart = 1.875f;

    /// <summary>Plays the opening: the jackpot's card flies to the last step, and then the ring of steps turns back to the first.</summary>
    private void SetNodeValuesForBeginningFullSpin()
    {
        // This is 0.3 + 2.4 + 0.5625 = 3.2625 seconds, when the turn that began at 2.7 ends.
        // Arrive must not run sooner, because it shows the steps that SpinBack has hidden.
        const float arrival = JackpotCardMoveOutDuration + 2.4f + InitialWorldRotationDuration;
        // This hands the ring the data that ResetNodeValues and ShowAhead read later. It also
        // writes the last step on FirstNode, where the card will land.
        ring.ShowLastSteps(ShellGameData);
        cards.IsActive = false;
        NewSequence()
            .Call(0.7, ShowJackpotCard)
            .Call(JackpotCardMoveOutDuration + 1.2, SwingJackpotCard)
            .Insert(JackpotCardMoveOutDuration + 1.5, ring.FirstNode.ScaleTo(1.5f, 0.2f).Ease(Ease.OutQuad))
            .Insert(JackpotCardMoveOutDuration + 1.7, ring.FirstNode.ScaleTo(1, 0.2f).Ease(Ease.InBack))
            .Call(JackpotCardMoveOutDuration + 2.4, () =>
            {
                jackpotCardHolder.IsActive = false;
                ShellGameAudioManager.PlayWorldReverseSFX();
                ring.SpinBack(InitialWorldRotationDuration);
            })
            .Call(arrival, Arrive)
            .Call(arrival + 0.95, Greet);
    }

    private void ShowJackpotCard()
    {
        (jackpotCardHolder.IsActive, jackpotCardHolder.Scale) = (true, Vector2.Zero);
        jackpotCardHolder.ShownLayers = $"face {ShellGameData.TierSkin}";
        jackpotRewardHolder.SetRewards(Bundles.Of(null, ShellGameData.Jackpot));
        jackpotCardHolder.ScaleTo(1, 0.225f).Ease(Ease.OutBack);
        ShellGameAudioManager.PlayCardTouchSFX();
    }

    /// <summary>Celebrates the won jackpot: the steward holds up its card, and confetti falls.</summary>
    private void CelebrateJackpot()
    {
        confetti.IsActive = true;
        (jackpotCardHolder.Position, jackpotCardHolder.Rotation) = (StewardHome + new Vector2(0, 150), 0);
        // ShowJackpotCard sets only the layers, reward and scale. The opening has left the card
        // turned by 180 degrees at the ring, so its place and rotation are set above.
        ShowJackpotCard();
        ShellGameAudioManager.PlayJackpotWonSFX();
    }

    private void SwingJackpotCard()
    {
        // A node's own Position is relative to the ring's turning holder, so both ends of the
        // flight are read as canvas positions.
        var (from, goal) = (jackpotCardHolder.CanvasPosition, ring.FirstNode.CanvasPosition);
        jackpotCardHolder.CurveTo(from + YUp.World(-1, 2.5f), from + YUp.World(-1, 5), goal, JackpotCardMoveOutDuration);
        jackpotCardHolder.ScaleTo(0, JackpotCardMoveOutDuration);
        jackpotCardHolder.RotateTo(180, JackpotCardMoveOutDuration);
        ShellGameAudioManager.PlayJackpotCardSwingSFX();
    }

    private void Arrive()
    {
        ShellGameAudioManager.StopWorldReverseSFX();
        ShellGameAudioManager.PlayGameStartAndBonusSFX();
        steward.IsActive = true;
        cards.IsActive = true;
        steward.Position = StewardHome + YUp.World(0, 3);
        steward.MoveTo(StewardHome, 0.1f).Ease(Ease.InQuad).OnComplete(stewardRunningSmokeParticle.Restart);
        // The current step itself is left out: on step 5, with bonus steps 5 and 10, this shows
        // 10.
        ShowNextBigPrize(after: ShellGameCurrentStep.Value);
        ring.ResetNodeValues();
        // MoveShellsIn starts the countdown to the prompt, so it must run before ClickedIndex,
        // which stops that countdown.
        MoveShellsIn();
        // If the player left the game at a bomb, he gets its offer again.
        if (ShellGameIsBomb.Value) ClickedIndex(0);
        else UnlockShells();
    }

    private void Greet()
    {
        // Arrive may have picked for a player who came back at a bomb, and a quick player can pick
        // in the 0.95 seconds before this call.
        if (hasPicked) return;
        isIntroBubbleActive = true;
        stewardAnimator.SetTrigger("Hi");
        Say(LocalizationManager.ShellGameIntro());
    }

    /// <summary>
    /// Starts 2 seconds after the answer, when the picked card has shown its prize since 0.925. The
    /// holder ends up shrunken and away from its card, until ShellObject.Reset puts it back.
    /// </summary>
    private void PlayRewardParticleAnimation()
    {
        var prize = Picked.WorldRewardHolder;
        NewSequence()
            .Insert(0, prize.MoveToCanvas(inventory.Object.CanvasPosition, 0.5f).Ease(Ease.InQuad))
            .Insert(0, prize.ScaleTo(0.5f, 0.5f).Ease(Ease.InQuad))
            .Call(0.5, () => prize.IsActive = false)
            .Call(0.5, inventory.PlayBounceAnimation)
            .Call(1.16, inventory.UpdateCount);
    }

    private void ContinueToNextStepAnimation()
    {
        var sequence = NewSequence();
        if (ShellGameData.IsLastStep)
        {
            // The index is not advanced here. After 2 seconds UnlockShellsOrQuitGame finds
            // IsLastStep set and asks to quit.
            sequence.Call(0, CelebrateJackpot).Call(2, UnlockShellsOrQuitGame);
            return;
        }
        // The number of the answered step, counted from 1, is also the next step's index, counted
        // from 0. After step 4 it is 4, and step 5 is tested for a bonus.
        int answered = ShellGameCurrentStep.Value;
        sequence.Call(WalkStart, () => Walk(answered))
            .Call(WalkStart + WalkSeconds, () => stewardAnimator.SetTrigger("RunStop"))
            .Call(3, () => ShowComingPrize(answered));
        // ResetShells kills running tweens and reads the new index, so it waits until
        // ContinueToNextStep has advanced that index and the slide out has ended, at 2.25 + 0.125
        // = 2.375 seconds.
        if (ShellGameData.IsCurrentlyOnBonusLevel(answered + 1)) AddBonusDeal(sequence, answered + 1);
        else sequence.Call(2.25, () => ContinueToNextStep(0.125f)).Call(2.55, ResetShells)
            .Call(2.6, MoveShellsIn).Call(3.851, UnlockShellsOrQuitGame);
    }

    private void Walk(int answered)
    {
        ring.MarkPassed(answered - 1);
        ring.Advance(WalkSeconds);
        stewardRunningSmokeParticle.Restart();
        stewardAnimator.SetTrigger("MoveHi");
        ShellGameAudioManager.PlayWalkingSFX();
        dialogBubbleHolder.PopOut();
        ShowNextBigPrize(answered);
    }

    private void ShowComingPrize(int answered)
    {
        currentTopPrizeHolder.Show(ShellGameData.CurrentTopReward);
        currentTopPrizeHolder.Caption.TintTo(SkiaSharp.SKColors.Yellow, 0.075f).Loop(6, LoopKind.Yoyo);
        topPrizeParticleSystem.Restart();
        // This rewrites eleven of the fifteen plates, so it waits for the walk to end at 2.25
        // seconds. After step 5, plate 0 changes from step 1 to step 16, or is hidden if the game
        // is shorter.
        ring.ShowAhead(answered);
    }

    private void ContinueToNextStep(float slideSeconds)
    {
        ShellGameData.CurrentStepIndex = ShellGameCurrentStep.Value;
        MoveShellsOut(slideSeconds);
        progressBar.ProgressBarStepShellGame();
    }

    /// <summary>Adds the dealing of a bonus step's cards to the sequence: one card slides in, and a fireball turns it into four.</summary>
    private void AddBonusDeal(Sequence sequence, int bonusStep) => sequence
        .Call(FireballStart, () => ContinueToNextStep(0.1875f))
        .Call(FireballStart + 0.2625, () =>
        {
            (fireballCardHolder.IsActive, fireballCardHolder.ShownLayers) = (true, $"blue {ShellGameData.TierSkin}");
            fireballCardHolder.Position = ShellObject.Middle + YUp.World(5, 0);
            fireballCardHolder.MoveTo(ShellObject.Middle, 0.1875f).Ease(Ease.InCirc);
        })
        .Call(FireballStart + 0.6, () =>
        {
            // The index already points at the bonus step, so Reset stacks the closed cards in the
            // middle, from where MoveShellsIn deals them.
            ResetShells();
            (fireball.IsActive, fireball.Position) = (true, nextBigPrizeHolder.Position);
            fireball.MoveTo(ShellObject.Middle, 0.75f).Ease(Ease.InQuad);
            ShowNextBigPrize(bonusStep);
        })
        .Call(FireballStart + 0.675, ShellGameAudioManager.PlayFireballSFX)
        .Call(FireballStart + 1.35, () =>
        {
            (fireball.IsActive, fireballCardHolder.ShownLayers) = (false, $"purple {ShellGameData.TierSkin}");
            fireballCardSparkle.Restart();
            Say(LocalizationManager.ShellGameBonusRound());
        })
        .Call(FireballStart + 1.65, () =>
        {
            fireballCardHolder.IsActive = false;
            MoveShellsIn();
        })
        .Call(FireballStart + 3.201, UnlockShellsOrQuitGame);

    private void ShowNextBigPrize(int after)
    {
        // The result -1 hides the holder, so the "-1" written as its text is not shown.
        int step = ShellGameData.GetNextBonusLevel(after);
        (nextBigPrizeHolder.IsActive, nextBigPrizeText.Value) = (step != -1, $"{step}");
    }

    private void Say(string words, float delay = 0)
    {
        // Only the pop-in waits for the delay. The words change at once, even in a bubble that is
        // still open.
        dialogBubbleHolder.Text = words;
        dialogBubbleHolder.PopIn().Delay(delay);
    }
}
