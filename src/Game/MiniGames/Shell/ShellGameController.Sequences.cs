using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// The opening, and the way from one step to the next.
public sealed partial class ShellGameController
{
    private const float JackpotFlight = 0.3f, WorldSpin = 0.5625f;
    private const float WalkStart = 1.5f, WalkSeconds = 0.75f, FireballStart = 1.875f;

    /// The jackpot flies to the last step, then the world turns back to the first.
    private void PlayOpening()
    {
        const float arrival = JackpotFlight + 2.4f + WorldSpin;
        ring.ShowLastSteps(ShellGameData);
        cards.IsActive = false;
        NewSequence()
            .Call(0.7, ShowJackpotCard)
            .Call(JackpotFlight + 1.2, SwingJackpotCard)
            .Insert(JackpotFlight + 1.5, ring.FirstNode.ScaleTo(1.5f, 0.2f).Ease(Ease.OutQuad))
            .Insert(JackpotFlight + 1.7, ring.FirstNode.ScaleTo(1, 0.2f).Ease(Ease.InBack))
            .Call(JackpotFlight + 2.4, () =>
            {
                jackpotCard.IsActive = false;
                ShellGameAudioManager.PlayWorldReverseSFX();
                ring.SpinBack(WorldSpin);
            })
            .Call(arrival, Arrive)
            .Call(arrival + 0.95, Greet);
    }

    private void ShowJackpotCard()
    {
        (jackpotCard.IsActive, jackpotCard.Scale, jackpotCard.ShownLayers) = (true, Vector2.Zero, $"face {ShellGameData.TierSkin}");
        jackpotReward.SetRewards(Bundles.Of(null, ShellGameData.Jackpot));
        jackpotCard.ScaleTo(1, 0.225f).Ease(Ease.OutBack);
        ShellGameAudioManager.PlayCardTouchSFX();
    }

    private void SwingJackpotCard()
    {
        var from = jackpotCard.CanvasPosition;
        jackpotCard.CurveTo(from + YUp.World(-1, 2.5f), from + YUp.World(-1, 5), ring.FirstNode.CanvasPosition, JackpotFlight);
        jackpotCard.ScaleTo(0, JackpotFlight);
        jackpotCard.RotateTo(180, JackpotFlight);
        ShellGameAudioManager.PlayJackpotCardSwingSFX();
    }

    private void Arrive()
    {
        ShellGameAudioManager.StopWorldReverseSFX();
        ShellGameAudioManager.PlayGameStartAndBonusSFX();
        (steward.IsActive, cards.IsActive, steward.Position) = (true, true, StewardHome + YUp.World(0, 3));
        steward.MoveTo(StewardHome, 0.1f).Ease(Ease.InQuad).OnComplete(runningSmoke.Restart);
        ShowNextBigPrize(after: ShellGameCurrentStep.Value);
        ring.ResetNodeValues();
        MoveShellsIn();
        UnlockShells();
    }

    private void Greet()
    {
        if (hasPicked) return;
        isIntroBubbleActive = true;
        stewardAnimator.SetTrigger("Hi");
        Say(LocalizationManager.ShellGameIntro());
    }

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
            sequence.Call(0, () => confetti.IsActive = true).Call(2, RequestShellGameQuitWithRewards.Raise);
            return;
        }
        int answered = ShellGameCurrentStep.Value;
        sequence.Call(WalkStart, () => Walk(answered))
            .Call(WalkStart + WalkSeconds, () => stewardAnimator.SetTrigger("RunStop"))
            .Call(3, () => ShowComingPrize(answered));
        if (ShellGameData.IsCurrentlyOnBonusLevel(answered + 1)) AddBonusDeal(sequence, answered + 1);
        else sequence.Call(2.25, () => ContinueToNextStep(0.125f)).Call(2.55, ResetShells)
            .Call(2.6, MoveShellsIn).Call(3.851, UnlockShells);
    }

    private void Walk(int answered)
    {
        ring.MarkPassed(answered - 1);
        ring.Advance(WalkSeconds);
        runningSmoke.Restart();
        stewardAnimator.SetTrigger("MoveHi");
        ShellGameAudioManager.PlayWalkingSFX();
        dialogBubble.PopOut();
        ShowNextBigPrize(answered);
    }

    private void ShowComingPrize(int answered)
    {
        topPrize.Show(ShellGameData.CurrentTopReward);
        topPrize.Caption.TintTo(SkiaSharp.SKColors.Yellow, 0.075f).Loop(6, LoopKind.Yoyo);
        topPrizeSparkles.Restart();
        ring.ShowAhead(answered);
    }

    private void ContinueToNextStep(float slideSeconds)
    {
        ShellGameData.CurrentStepIndex = ShellGameCurrentStep.Value;
        ShellGameAudioManager.PlayCardMoveSFX(0);
        foreach (var shell in shells) shell.MoveOut(slideSeconds);
        progressBar.ProgressBarStepShellGame();
    }

    /// One card slides in; a fireball turns it into the four of the bonus step.
    private void AddBonusDeal(Sequence sequence, int bonusStep) => sequence
        .Call(FireballStart, () => ContinueToNextStep(0.1875f))
        .Call(FireballStart + 0.2625, () =>
        {
            (fireballCard.IsActive, fireballCard.ShownLayers) = (true, $"blue {ShellGameData.TierSkin}");
            fireballCard.Position = ShellObject.Middle + YUp.World(5, 0);
            fireballCard.MoveTo(ShellObject.Middle, 0.1875f).Ease(Ease.InCirc);
        })
        .Call(FireballStart + 0.6, () =>
        {
            ResetShells();
            (fireball.IsActive, fireball.Position) = (true, nextBigPrize.Position);
            fireball.MoveTo(ShellObject.Middle, 0.75f).Ease(Ease.InQuad);
            ShowNextBigPrize(bonusStep);
        })
        .Call(FireballStart + 0.675, ShellGameAudioManager.PlayFireballSFX)
        .Call(FireballStart + 1.35, () =>
        {
            (fireball.IsActive, fireballCard.ShownLayers) = (false, $"purple {ShellGameData.TierSkin}");
            fireballSparkles.Restart();
            Say(LocalizationManager.ShellGameBonusRound());
        })
        .Call(FireballStart + 1.65, () =>
        {
            fireballCard.IsActive = false;
            MoveShellsIn();
        })
        .Call(FireballStart + 3.201, UnlockShells);

    private void ShowNextBigPrize(int after)
    {
        int step = ShellGameData.GetNextBonusLevel(after);
        (nextBigPrize.IsActive, nextBigPrizeText.Value) = (step != -1, $"{step}");
    }

    private void Say(string words, float delay = 0)
    {
        dialogBubble.Text = words;
        dialogBubble.PopIn().Delay(delay);
    }
}
