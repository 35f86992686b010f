/*
 * Plays the animations after a spin, as timed sequences that read the result from TokenWheelConfig
 * and IndexToBeClaimed. HandleRewardAnimation serves ordinary and grand prizes,
 * HandleRewardAnimationJackpot the jackpot, and both start with FlyPrize, which lights the slice
 * and sends the prize to the counter or the bag. After a grand prize, PlayUpgradeAnimation
 * replaces the wheel. Outside a jackpot win, either a jackpot token is then collected or, on a
 * wheel without a jackpot, a coin flies to the mission bar. The config must hold the new state and
 * the previous indices before a handler is called.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>Plays what comes after a spin of the token wheel, such as the won prize. It ends with SetAfterProgressBarUpdate.</summary>
public sealed partial class TokenWheelController
{
    private const float RewardSliceFadeInDuration = 0.25f, RewardScaleDuration = 0.45f, RewardFlyDuration = 0.35f;
    private const float RewardInitialSetDuration = 0.15f, WheelToBarDuration = 0.3f, TopToDownDuration = 0.6f, DownToTopDuration = 0.6f;
    private const float RewardBigScale = 0.5f, RewardSmallScale = 0.12f, RewardInitialScale = 0.2f, JackpotRewardInitialScale = 0.3f;
    private const float CoinWheelScale = 1, CoinBarScale = 0.6f;

    /// <summary>The seconds after a spin at which the prize flies away, and at which its picture is back in its place.</summary>
    private const float LeavesAt = RewardSliceFadeInDuration + RewardScaleDuration, ReturnsAt = LeavesAt + RewardFlyDuration + 0.25f;

    private Vector2 RewardTokenPosition => tokenIcon.CanvasPosition;

    /// <summary>
    /// The setter of JackpotLevelIndex moves the old value to PreviousJackpotLevelIndex: going from
    /// 1 to 2 gives true here, but setting 2 once more leaves 2 and 2, hence false. Setting the
    /// position twice after a spin would therefore hide the rise.
    /// </summary>
    private bool HasJackpotLevelMoved => TokenWheelConfig.JackpotLevelIndex != TokenWheelConfig.PreviousJackpotLevelIndex;

    private void HandleRewardAnimation()
    {
        var slice = wheelSlices[IndexToBeClaimed];
        TokenWheelConfig.IsLevelUp = slice.IsGrandPrize;
        // The prize leaves at 0.25 + 0.45 = 0.7 s and arrives at 1.05 s. At 0.7 + 0.35 + 0.25 =
        // 1.3 s its picture is back in the slice with scale 0, and grows to 0.2 again.
        var sequence = FlyPrize(slice.RewardHolder, RewardBigScale, () => TokenWheelAudioManager.PlayPrizeSfx())
            .Call(ReturnsAt, () => PutBack(slice.RewardHolder, TokenWheelSlice.RewardInitialPosition))
            .Insert(ReturnsAt, slice.RewardHolder.ScaleTo(RewardInitialScale, RewardInitialSetDuration).Ease(Ease.InBounce));
        // The upgrade brings its own jackpot token or coin, so the steps below must not run as
        // well.
        if (slice.IsGrandPrize)
        {
            sequence.AppendCall(PlayUpgradeAnimation);
            return;
        }
        if (TokenWheelConfig.HasJackpot) sequence.Call(LeavesAt, () => CollectJackpotToken(SwapJackpotIfMoved));
        sequence.Append(LightHub().Delay(0.25f)).AppendCall(() =>
        {
            // Without a jackpot the coin goes to the mission bar. With one, a new jackpot level is
            // announced first; if the level is the same, nothing is left to show.
            if (!TokenWheelConfig.HasJackpot) MoveCoinToBar();
            else if (HasJackpotLevelMoved) ShowJackpotUpgradeText();
            else SetAfterProgressBarUpdate();
        });

        void SwapJackpotIfMoved()
        {
            if (HasJackpotLevelMoved) PostJackpotTokenCollection();
        }
    }

    private void HandleRewardAnimationJackpot()
    {
        // The confetti is switched off first, so that switching it on at 0.25 s is a real change
        // even if an earlier jackpot left it on.
        TokenWheelConfig.IsLevelUp = confetti.IsActive = false;
        FlyPrize(jackpotRewardHolder, 1.5f * RewardBigScale, () => TokenWheelAudioManager.PlayJackpotWinSfx())
            .Call(RewardSliceFadeInDuration, () => confetti.IsActive = true)
            .Insert(RewardSliceFadeInDuration,
                jackpotRewardHolder.MoveToCanvas(wheel.CanvasPosition, RewardScaleDuration).Ease(Ease.OutBack))
            .Call(ReturnsAt, () =>
            {
                // PutBack sets the scale to 0, so the change to the new prize right after it can't
                // be seen.
                PutBack(jackpotRewardHolder, Vector2.Zero);
                RenewJackpotReward();
            })
            .Insert(ReturnsAt, jackpotRewardHolder.ScaleTo(JackpotRewardInitialScale, RewardInitialSetDuration).Ease(Ease.InBounce))
            .Append(LightHub())
            .AppendCall(() =>
            {
                jackpotArea.SetActiveTokenCount(TokenWheelConfig.JackpotPoints, TokenWheelConfig.CurrentJackpotLevel.PointGoal);
                jackpotArea.ResetTokenLevel(SetAfterProgressBarUpdate);
            });
    }

    /// <summary>Shows the won prize: its slice lights up, and the prize flies to the counter or into the bag.</summary>
    private Sequence FlyPrize(WorldRewardHolder view, float bigScale, Action playSound)
    {
        var slice = wheelSlices[IndexToBeClaimed];
        return NewSequence()
            .Insert(0, slice.FadeBackground(RewardSliceFadeInDuration))
            .Call(RewardSliceFadeInDuration, () =>
            {
                playSound();
                slice.ExplosionParticle.Restart();
                chef.Animator!.SetTrigger("Happy");
                view.Layer = Layers.Flights;
            })
            .Insert(RewardSliceFadeInDuration, view.ScaleTo(bigScale, RewardScaleDuration).Ease(Ease.OutBack))
            .Insert(LeavesAt, TokenWheelConfig.ClaimedReward == Token ? FlyToCounter(view) : FlyToBag(view))
            .Call(LeavesAt, () =>
            {
                TokenWheelAudioManager.PlaySlideSfx();
                slice.ShowGraySlice(RewardFlyDuration);
            })
            .Insert(LeavesAt, view.ScaleTo(RewardSmallScale, RewardFlyDuration).Ease(Ease.OutBack));
    }

    private Tween FlyToCounter(SceneObject view) =>
        view.MoveToCanvas(RewardTokenPosition, RewardFlyDuration).OnComplete(SetTokenCountTextWithParticle);

    private Tween FlyToBag(SceneObject view)
    {
        var prize = new RewardDataObject(TokenWheelConfig.ClaimedReward ?? "", TokenWheelConfig.ClaimedRewardAmount);
        // These positions are read when the sequence is built, not when the prize leaves, so the
        // wheel and the bag have to stay in place until then.
        Vector2 from = wheel.CanvasPosition, to = inventory.Object.CanvasPosition;
        return view.CurveTo(from + new Vector2(-160, -220), to + new Vector2(-30, -420), to, RewardFlyDuration).Ease(Ease.InQuad)
            .OnComplete(() =>
            {
                inventory.PlayBounceAnimation();
                Invoke(() => AddToBag(prize), 0.66f);
            });
    }

    private void AddToBag(RewardDataObject prize)
    {
        RewardData.Id = $"{++rewardId}";
        RewardData.ContainedRewards.Add(prize);
        inventory.UpdateCountWithText();
    }

    /// <summary>
    /// The view has scale 0 after this, so the caller has to scale it up again.
    /// </summary>
    private static void PutBack(SceneObject view, Vector2 home) =>
        (view.Scale, view.Position, view.Layer) = (Vector2.Zero, home, Layers.Pages);

    private Tween LightHub() => lightedCoinSpriteRenderer.Animate(0.25f, share => lightedCoinSpriteRenderer.Alpha = share);

    /// <summary>Replaces the wheel by that of the next level: lightning strikes, and the wheel sinks and comes up as a new one.</summary>
    private void PlayUpgradeAnimation()
    {
        LockStateController.Lock(this, LockTypes.Animation);
        TokenWheelAudioManager.PlayLightningSfx();
        lightningAnimator.SetTrigger("Lightning-Single");
        NewSequence()
            .Call(0.25, () => Array.ForEach(wheelSlices, slice => slice.HideReward(0.25f, RewardInitialScale)))
            .Call(0.5, () => tokenObject.IsActive = false)
            .Call(0.75, () => TokenWheelAudioManager.PlaySlideSfx())
            .Append(baseTransform.MoveTo(WheelDownPosition, TopToDownDuration).Ease(Ease.OutBack))
            .AppendCall(() =>
            {
                // The turn back to slice 0 and the new pictures come at the lowest point, between
                // sinking and rising. Earlier or later, the player would see the wheel change in
                // its normal place.
                wheel.ShowSlice(0);
                SetSliceSprites();
                TokenWheelAudioManager.PlaySlideSfx();
            })
            .Append(baseTransform.MoveTo(WheelTopPosition, DownToTopDuration).Ease(Ease.OutBack))
            .AppendCall(FlashFrame)
            .Append(LightHub().Delay(1.25f))
            .AppendCall(AnnounceUpgrade);
    }

    private void FlashFrame()
    {
        // Two Yoyo loops of 0.5 s go up and back, so the ring ends as it began. The new prizes are
        // set at 0.5 s, when the ring is brightest.
        lightedFrameSpriteRenderer.FadeTo(1, 0.5f).Loop(2, LoopKind.Yoyo);
        lightedFrameSpriteRenderer.ScaleTo(1.1f, 0.5f).Loop(2, LoopKind.Yoyo);
        Invoke(() => SetCurrentRewards(isInitial: false), 0.5f);
    }

    private void AnnounceUpgrade()
    {
        // With 3 levels, a PreviousLevel of 2 announces better rewards, and a PreviousLevel of 3
        // announces the last wheel.
        bool hasRisen = TokenWheelConfig.PreviousLevel < TokenWheelConfig.Levels.Count;
        rewardUpgradeText.Value = hasRisen ? LocalizationManager.TokenWheelRewardsUpgraded() : LocalizationManager.TokenWheelLastWheel();
        // Nothing waits for this notice: the coin or the jackpot token starts at the same time.
        ShowNotice(upgradeNotificationTransform);
        if (!TokenWheelConfig.HasJackpot) MoveCoinToBar();
        else
        {
            CollectJackpotToken(() =>
            {
                if (HasJackpotLevelMoved) PostJackpotTokenCollection().AppendCall(ShowJackpotUpgradeText);
                else SetAfterProgressBarUpdate();
            });
        }
    }

    private void CollectJackpotToken(Action done) =>
        jackpotArea.CollectToken(TokenWheelConfig.JackpotPoints, TokenWheelConfig.CurrentJackpotLevel.PointGoal, done);

    /// <summary>Replaces the picture of the jackpot's prize by that of its new level, when the jackpot has risen.</summary>
    private Sequence PostJackpotTokenCollection()
    {
        TokenWheelAudioManager.PlaySlideSfx();
        // The prize is replaced while its scale is 0, between shrinking and growing. The sequence
        // is returned so that a caller can append the announcement.
        return NewSequence()
            .Append(jackpotRewardHolder.ScaleTo(0, RewardFlyDuration).Ease(Ease.OutBack))
            .AppendCall(RenewJackpotReward)
            .Append(jackpotRewardHolder.ScaleTo(JackpotRewardInitialScale, RewardInitialSetDuration).Ease(Ease.InBounce));
    }

    private void RenewJackpotReward()
    {
        ShowPrize(jackpotRewardHolder, TokenWheelConfig.CurrentJackpotLevel.Reward);
        TokenWheelAudioManager.PlaySlideSfx();
    }

    private void ShowJackpotUpgradeText()
    {
        var config = TokenWheelConfig;
        bool isUpgrade = config.JackpotLevelIndex - 1 < config.Jackpots[config.JackpotIndex].JackpotLevels.Count;
        jackpotUpgradeText.Value = isUpgrade ? LocalizationManager.TokenWheelJackpotUpgrade() : LocalizationManager.TokenWheelJackpotMax();
        // Here the next step does wait for the notice, which takes 0.5 + 0.75 + 0.25 = 1.5 s.
        ShowNotice(jackpotUpgradeTransform).AppendCall(SetAfterProgressBarUpdate);
    }

    private Sequence ShowNotice(SceneObject notice)
    {
        (notice.IsActive, notice.Scale) = (true, Vector2.Zero);
        return NewSequence()
            .Append(notice.ScaleTo(1, 0.5f).Ease(Ease.OutBack))
            .Append(notice.ScaleTo(0, 0.25f).Delay(0.75f))
            .AppendCall(() => notice.IsActive = false);
    }

    private void MoveCoinToBar()
    {
        tokenObject.IsActive = false;
        // After the last mission the bar has nothing more to fill, so no coin flies. With 3
        // missions, going from index 2 to 3 still sends the coin, as this spin completed a
        // mission; staying at 3 skips it.
        if (TokenWheelConfig is { HasSpinCompletedMission: false, AreAllMissionsDone: true })
        {
            SetAfterProgressBarUpdate();
            return;
        }
        (coinObject.IsActive, coinObject.Position, coinObject.Scale) = (true, CoinInitialPosition, new Vector2(CoinWheelScale));
        NewSequence()
            .Insert(0, coinObject.MoveTo(CoinBarPosition, WheelToBarDuration).Ease(Ease.InQuad))
            .Insert(0, coinObject.ScaleTo(CoinBarScale, WheelToBarDuration).Ease(Ease.OutBounce))
            .AppendCall(() =>
            {
                coinObject.IsActive = false;
                // From here on the progress bar has to carry the round to its end, as this method
                // does nothing more after the flight.
                progressBar.CheckForChangeInProgress();
            });
    }
}
