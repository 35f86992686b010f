using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;

namespace Bistro.Game.Slot;

/// <summary>The end of the wild game. It shows how big the win is, adds the bonus of a coin craze, and leads back.</summary>
public sealed partial class WildOutcome : Component
{
    public const float DimSeconds = 0.3f;

    private const float CoinCrazeSeconds = 2;

    public LocalizationManager LocalizationManager = null!;
    public BoosterConfig BoosterConfigCoinCraze = null!;
    public LongVariable WildCoinReward = null!, FinalWildCoinReward = null!;
    public GameEvent WildPhaseEnd = null!, TriggerReturnFromWildTransition = null!;

    private Sequence? scrambleSequence;
    private bool hasPhaseEnded, isLeaving;

    public required WildAudioManager WildAudioManager { get; init; }

    /// <summary>Shows what the wild game has won. The row of the pay table that was reached decides how grand this looks.</summary>
    public void Play(int row)
    {
        (winSkeletal.Animation, winTitle.Value) = row switch
        {
            < 2 => ("Big", LocalizationManager.WildBigWin()),
            < 4 => ("Mega", LocalizationManager.WildMegaWin()),
            _ => ("Epic", LocalizationManager.WildEpicWin()),
        };
        wildCoinAnimation.Rate = 12 + 4 * row;
        backdrop.IsActive = true;
        backdrop.DimTo(190, DimSeconds);
        WildAudioManager.PlayWildShockWaveSFX();
        // The first digits soon stand still, so that there is time to read the number.
        finalPrizeAmount.UpdateTextFieldWithIncrementalScrambleEffect(0, WildCoinReward.Value, 2).Ease(Ease.OutQuart);

        float boostSeconds = BoosterConfigCoinCraze.CurrentStatus ? CoinCrazeSeconds : 0;
        scrambleSequence = NewSequence()
            .Insert(0, winSkeletal.ScaleTo(1, 1).Ease(Ease.OutQuad))
            .Call(1, () => buttonContinue.IsInteractable = true)
            .Call(boostSeconds + 3.6, EndPhase)
            .Call(boostSeconds + 4, Leave);
        if (BoosterConfigCoinCraze.CurrentStatus) AddCoinCraze(scrambleSequence);
    }

    /// <summary>Shows the final amount at once and leaves the wild game, if the player doesn't want to wait.</summary>
    public void CompleteOutcomeAnimation()
    {
        scrambleSequence?.Kill();
        finalPrizeAmount.KillTweens();
        finalPrizeAmount.Value = (BoosterConfigCoinCraze.CurrentStatus ? FinalWildCoinReward : WildCoinReward).Value.ToPrice();
        coinCrazeIcon.IsActive = false;
        EndPhase();
        Leave();
    }

    private void AddCoinCraze(Sequence sequence) => sequence
        .Call(2, () => coinCrazeIcon.IsActive = true)
        .Insert(2, coinCrazeIcon.MoveTo(YUp.World(0, -1.8f), 0.5f).Ease(Ease.OutCubic))
        .Insert(2.5, coinCrazeIcon.ShakeScale(0.25f, 0.5f))
        .Insert(3, coinCrazeIcon.FadeTo(0.75f, 0.5f))
        .Call(3, () => coinCrazeIcon.MoveToCanvas(finalPrizeAmount.CanvasPosition, 0.5f).Ease(Ease.InQuad))
        .Call(3.5, () =>
        {
            (coinCrazeIcon.IsActive, coinCrazeIcon.Scale) = (false, Vector2.One);
            WildAudioManager.PlayCoinCollectSFX();
            finalPrizeAmount.UpdateTextFieldWithIncrementalScrambleEffect(WildCoinReward.Value, FinalWildCoinReward.Value, 0.5f);
        });

    private void EndPhase()
    {
        if (hasPhaseEnded) return;
        hasPhaseEnded = true;
        WildPhaseEnd.Raise();
    }

    private void Leave()
    {
        if (isLeaving) return;
        isLeaving = true;
        WildAudioManager.PlayCloudTransitionSFX();
        TriggerReturnFromWildTransition.Raise();
    }
}
