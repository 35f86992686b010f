/*
 * Holds the timelines of the eagle game, with times in seconds from the start of each sequence.
 * The opening rides down to the current step and leads to the display of the cups, directly or by
 * way of the rules. The display ends by unlocking the taps. After a pick, ResponseEagleGameStep
 * starts the snake, reward or ending sequence, and the reward sequence leads back to the display.
 * The steps read Current when they run, and after a success that is already the next step.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>Plays the opening, the shuffling, and the three results of a pick.</summary>
public sealed partial class EagleGameController
{
    private const float FlightSeconds = 0.75f;

    /// <summary>Shows what is under the cups and shuffles them. If the player left the game at a snake, he sees the snake again.</summary>
    [Hears("OnClosedEagleGameInfo")]
    public void PlayCupDisplayRewardsAndShakeAnimation()
    {
        if (EagleGameConfig.CurrentStepResult.IsSnake)
        {
            // Pick(0) switches cup 0 off again, so the other cups are the ones left to choose from
            // once the player has paid.
            ForEachCup((cup, _) => cup.IsInteractable = true);
            // This asks for the step once more instead of playing the snake directly, so that the
            // answer takes the usual way through ResponseEagleGameStep.
            Pick(0);
            return;
        }
        // The order matters only for this display. What a picked cup reveals comes from
        // CurrentStepResult.ChoiceReward, not from its place in this list.
        Current.Choices.Shuffle(Game.Random);
        ForEachCup((cup, _) => cup.PlayCupOpenAnimation());
        // The times follow the lengths of the cups' animations. Opening takes 0.25, so the rewards
        // appear at 0.2835; closing takes 0.15 from 0.75, so they vanish at 0.9, when they are
        // covered. The cups meet in the middle at 1.425 + 0.075 = 1.5, the shake lasts until
        // 1.875, and the cups are back in their places at 1.9125 + 0.15 = 2.0625, before taps are
        // allowed at 2.25.
        NewSequence()
            .Call(0.2835, () => ForEachCup((cup, i) => cup.ShowRewards(Current.Choices[i])))
            .Call(0.75, () => ForEachCup((cup, _) => cup.PlayCupCloseAnimation()))
            .Call(0.9, () => ForEachCup((cup, _) => cup.HideRewards()))
            .Call(1.2, eagle.PlayRollAnimation)
            .Call(1.2, () => EagleGameAudioManager.PlayCupShuffleSfx(0.3f))
            .Call(1.35, eagle.PlayParticleAnimation)
            .Call(1.425, () => ForEachCup((cup, _) => cup.MoveTo(cup.Position with { X = 0 }, 0.075f).Ease(Ease.Linear)))
            .Call(1.5, ShakeAsOne)
            .Call(1.9125, SpreadCups)
            .Call(2.25, () =>
            {
                ForEachCup((cup, _) => cup.IsInteractable = true);
                IsEagleGameAnimationPlaying = false;
            });
    }

    /// <summary>Plays the opening of the eagle game: shows the jackpot on the summit, then moves the screen to the first ledge.</summary>
    private void PlayInitialSequence()
    {
        // This must be read before the next line sets it, or the rules would never open by
        // themselves.
        bool knowsRules = Game.Preferences.GetProtected(InfoShownKey, false);
        Game.Preferences.SetProtected(InfoShownKey, true);
        Game.Preferences.Save();
        // A second call after a failed request finds the storeys in place and returns at once, so
        // only the position is set anew.
        climb.Build(EagleGameConfig.Steps.Count, DesignConfigEagleGame.GetCurrentDesignConfig(), EagleGameConfig.Jackpot);
        climb.Position = EagleGameClimb.ViewOf(EagleGameConfig.Steps.Count);
        StartRoutine(RideDown(knowsRules));
    }

    /// <summary>Shows the jackpot, and moves the screen down to the first ledge. If knowsRules is false, the rules appear then.</summary>
    private IEnumerator<Wait> RideDown(bool knowsRules)
    {
        // The ride's clock must not start while the transition into the scene still runs.
        yield return Wait.Until(() => TransitionStateMachine.Current == null);
        // The screen moves from 1.2 to 2.7 and the clouds are gone by 2.55. The eagle enters at
        // 2.325 and lands at 3.075, before the cups drop at 3.55. They take 0.5 to fall, hence the
        // sound at 4.05. With new players the sequence stops at the rules, and
        // OnClosedEagleGameInfo continues it.
        var ride = NewSequence();
        clouds.Pass(ride, at: 1.2, seconds: 1.5f);
        ride.Insert(0, climb.JackpotPlatform.ScaleTo(1, 1).Ease(Ease.InQuart))
            .Insert(1.2, climb.MoveTo(EagleGameClimb.ViewOf(Current.Index), 1.5f).Ease(Ease.OutSine))
            .Call(2.325, () =>
            {
                (eagle.IsActive, eagle.Position) = (true, YUp.World(-10, 10));
                FlyToPerch();
            })
            .Call(3.55, PlayCupCreateAnimation)
            .Call(4.05, EagleGameAudioManager.PlayCupPlacementSFX)
            .Call(4.25, knowsRules ? PlayCupDisplayRewardsAndShakeAnimation : ShowEagleGameInfoPopup.Raise);
    }

    /// <summary>
    /// The taps stay locked at the end: only GoOnAfterSnake unlocks them, once the offer is paid.
    /// </summary>
    private void PlaySnakeSequence() => NewSequence()
        .Call(0.25, () => Picked.ShowRewards(EagleGameConfig.CurrentStepResult.ChoiceReward))
        .Call(0.3, EagleGameAudioManager.PlaySnakeSFX)
        .Call(0.3, eagle.PlayFearAnimation)
        .Call(1.875, () => PopupOpener.Open(ID_Popup_EagleGameFailOffer));

    /// <summary>
    /// FlyUp at 1.125 waits 0.75 before the eagle leaves, so it sets off at 1.875 together with
    /// ClimbUp, and both arrive at 2.625. The new cups must not come before that.
    /// </summary>
    private void PlayRewardSequence() => NewSequence()
        .Call(0.1875, ShowPrize)
        .Call(0.225, eagle.PlayOkayAnimation)
        .Call(0.75, PlayCupRewardFlyParticleAnimation)
        .Call(1.125, FlyUp)
        .Call(1.5, EagleGameAudioManager.PlayEagleSFX)
        .Call(1.875, ClimbUp)
        .Call(1.875, miniGameProgressBarController.ProgressBarStepEagleGame)
        .Call(3, PlayCupCreateAnimation)
        .Call(3.375, EagleGameAudioManager.PlayCupPlacementSFX)
        .Call(3.75, PlayCupDisplayRewardsAndShakeAnimation)
        .Call(4.125, () => currentTopPrizeHolder.Show(Current.MaxReward));

    /// <summary>
    /// Here Current.Index equals the step count, so the same flight ends at the summit's storey. No
    /// cups follow, and the taps stay locked until the game quits.
    /// </summary>
    private void PlayEndingSequence() => NewSequence()
        .Call(0.25, ShowPrize)
        .Call(0.75, PlayCupRewardFlyParticleAnimation)
        .Call(1.5, FlyUp)
        .Call(1.875, EagleGameAudioManager.PlayEagleSFX)
        .Call(2.25, ClimbUp)
        .Call(3.375, climb.EnableConfetti)
        .Call(5.25, RequestEagleGameQuit.Raise);

    private void ShowPrize()
    {
        EagleGameAudioManager.PlayPrizeSFX();
        Picked.ShowRewards(EagleGameConfig.CurrentStepResult.ChoiceReward);
        Picked.PlayRewardParticleAnimation();
    }

    private void PlayCupRewardFlyParticleAnimation()
    {
        var prize = Picked.WorldRewardHolder;
        NewSequence()
            .Insert(0, prize.MoveToCanvas(inventory.Object.CanvasPosition, 0.375f).Ease(Ease.InQuad))
            .Insert(0, prize.ScaleTo(0.5f, 0.375f).Ease(Ease.InQuad))
            .Call(0.375, Picked.HideRewards)
            .Call(0.375, inventory.PlayBounceAnimation)
            .Call(1.035, inventory.UpdateCount);
    }

    private void FlyUp()
    {
        eagle.PlayFlyAnimation();
        EagleGameAudioManager.PlayWingFlapSfx();
        Invoke(FlyToPerch, FlightSeconds);
    }

    private void FlyToPerch() =>
        eagle.MoveTo(EagleGameClimb.PerchOf(Current.Index), FlightSeconds).Ease(Ease.InQuad).OnComplete(eagle.PlayFlyOutAnimation);

    private void ClimbUp() => climb.MoveTo(EagleGameClimb.ViewOf(Current.Index), FlightSeconds).Ease(Ease.InQuad);

    private void PlayCupCreateAnimation()
    {
        // All cups are reset, not just those of the new step: after a step with five cups, a step
        // with three would otherwise leave two old ones active.
        foreach (var cup in cups) cup.Reset();
        ForEachCup((cup, i) =>
        {
            cup.Position = PlaceOfCup(i);
            cup.PlayCupInAnimation();
        });
    }

    private void ShakeAsOne()
    {
        ForEachCup((cup, _) => cup.IsActive = false);
        shakeCup.Position = EagleGameClimb.CupRowOf(Current.Index);
        shakeCup.PlayCupShakeAnimation();
    }

    private void SpreadCups()
    {
        shakeCup.Reset();
        ForEachCup((cup, i) =>
        {
            cup.PlayCupStopAnimation();
            cup.MoveTo(PlaceOfCup(i), 0.15f).Ease(Ease.OutBack);
        });
    }

    /// <summary>The place of a cup. Five cups are closer together, so that they fit on the screen.</summary>
    private Vector2 PlaceOfCup(int index)
    {
        // The row is centred on the middle of the screen: two cups stand at -0.8 and 0.8, three at
        // -1, 0 and 1, five from -1.8 to 1.8 in steps of 0.9. Dividing by 2f keeps the half that
        // an even count needs.
        float gap = Current.ChoiceCount switch { 2 => 1.6f, 5 => 0.9f, _ => 1 };
        return EagleGameClimb.CupRowOf(Current.Index) + YUp.World(gap * (index - (Current.ChoiceCount - 1) / 2f), 0);
    }

    private void ForEachCup(Action<EagleGameCup, int> act)
    {
        for (int i = 0; i < Current.ChoiceCount; i++) act(cups[i], i);
    }
}
