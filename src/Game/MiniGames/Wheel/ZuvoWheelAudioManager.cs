using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// The sounds of the token wheel.
public sealed class ZuvoWheelAudioManager : Asset
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ZuvoItemStartSfx = null!, ZuvoSpinButtonSfx = null!, ZuvoWheelSpinSfx = null!, ZuvoPrizeSfx = null!;
    public AudioClip ZuvoLightningSfx = null!, ZuvoSlideSfx = null!, ZuvoProgressBarSfx = null!;
    public AudioClip ZuvoJackpotTokenSfx = null!, ZuvoJackpotUpgradeSfx = null!, ZuvoJackpotWinSfx = null!;

    public void PlayItemStartSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ZuvoItemStartSfx, delay);
    public void PlaySpinButtonSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ZuvoSpinButtonSfx, delay);
    public void PlayWheelSpinSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ZuvoWheelSpinSfx, delay);
    public void PlayPrizeSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ZuvoPrizeSfx, delay);
    public void PlayLightningSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ZuvoLightningSfx, delay);
    public void PlaySlideSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ZuvoSlideSfx, delay);
    public void PlayProgressBarSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ZuvoProgressBarSfx, delay);
    public void PlayJackpotTokenSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ZuvoJackpotTokenSfx, delay);
    public void PlayJackpotUpgradeSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ZuvoJackpotUpgradeSfx, delay);
    public void PlayJackpotWinSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ZuvoJackpotWinSfx, delay);
}
