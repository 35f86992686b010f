/*
 * Plays the sounds of the token wheel: each clip has an Asset name and a method that hands it to
 * the one AudioSourceHolder, which must be set before the first sound.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// <summary>The sounds of the token wheel.</summary>
public sealed class TokenWheelAudioManager : Asset
{
    public AudioSourceHolder AudioSourceHolder = null!;
    [Asset("TokenWheelItemStartSfx")] public AudioClip ItemStartSfx = null!;
    [Asset("TokenWheelSpinButtonSfx")] public AudioClip SpinButtonSfx = null!;
    [Asset("TokenWheelSpinSfx")] public AudioClip WheelSpinSfx = null!;
    /// <summary>
    /// An ordinary prize and the grand prize use this clip; the jackpot has JackpotWinSfx instead.
    /// </summary>
    [Asset("TokenWheelPrizeSfx")] public AudioClip PrizeSfx = null!;
    [Asset("TokenWheelLightningSfx")] public AudioClip LightningSfx = null!;
    /// <summary>
    /// Several moves share this clip: the prize flying off, the wheel sinking and rising, and the
    /// change of the jackpot's prize.
    /// </summary>
    [Asset("TokenWheelSlideSfx")] public AudioClip SlideSfx = null!;
    [Asset("TokenWheelProgressBarSfx")] public AudioClip ProgressBarSfx = null!;
    [Asset("TokenWheelJackpotTokenSfx")] public AudioClip JackpotTokenSfx = null!;
    [Asset("TokenWheelJackpotUpgradeSfx")] public AudioClip JackpotUpgradeSfx = null!;
    [Asset("TokenWheelJackpotWinSfx")] public AudioClip JackpotWinSfx = null!;

    /// <summary>
    /// Because of the optional delay, these methods don't convert directly to an Action, so callers
    /// that need one wrap the call in a lambda.
    /// </summary>
    public void PlayItemStartSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ItemStartSfx, delay);
    public void PlaySpinButtonSfx(float delay = 0) => AudioSourceHolder.PlaySFX(SpinButtonSfx, delay);
    public void PlayWheelSpinSfx(float delay = 0) => AudioSourceHolder.PlaySFX(WheelSpinSfx, delay);
    public void PlayPrizeSfx(float delay = 0) => AudioSourceHolder.PlaySFX(PrizeSfx, delay);
    public void PlayLightningSfx(float delay = 0) => AudioSourceHolder.PlaySFX(LightningSfx, delay);
    public void PlaySlideSfx(float delay = 0) => AudioSourceHolder.PlaySFX(SlideSfx, delay);
    public void PlayProgressBarSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ProgressBarSfx, delay);
    public void PlayJackpotTokenSfx(float delay = 0) => AudioSourceHolder.PlaySFX(JackpotTokenSfx, delay);
    public void PlayJackpotUpgradeSfx(float delay = 0) => AudioSourceHolder.PlaySFX(JackpotUpgradeSfx, delay);
    public void PlayJackpotWinSfx(float delay = 0) => AudioSourceHolder.PlaySFX(JackpotWinSfx, delay);
}
