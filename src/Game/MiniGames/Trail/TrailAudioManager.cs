using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// <summary>The sounds of the trail game.</summary>
public sealed class TrailAudioManager : Asset
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip BetMultiplierSFX = null!, SpinButtonSFX = null!, WheelSpinningSFX = null!;
    public AudioClip StepBounceSFX = null!, StepLeftSFX = null!, StepRightSFX = null!, StewardFastRunning = null!;

    public void PlayBetMultiplierSFX() => AudioSourceHolder.PlaySFX(BetMultiplierSFX);

    public void PlaySpinButtonSFX() => AudioSourceHolder.PlaySFX(SpinButtonSFX);

    public void PlayStepBounceSFX(float delay) => AudioSourceHolder.PlaySFX(StepBounceSFX, delay);

    public void PlayStepSFX(bool isLeft) => AudioSourceHolder.PlaySFX(isLeft ? StepLeftSFX : StepRightSFX);

    public void StartPlayingWheelSpin() => AudioSourceHolder.PlaySFXContinuously(WheelSpinningSFX);

    public void StopPlayingWheelSpin() => AudioSourceHolder.StopSFXContinuous(WheelSpinningSFX);

    public void StartPlayingStewardFastRunning() => AudioSourceHolder.PlaySFXContinuously(StewardFastRunning, 0.2f);

    public void StopPlayingStewardFastRunning() => AudioSourceHolder.StopSFXContinuous(StewardFastRunning);
}
