using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Social;

public sealed class TeamAudioManager : Asset
{
    public AudioSourceHolder AudioSourceHolder = null!;

    [Asset("TeamButtonSfx")]
    public AudioClip ButtonSfx = null!;

    [Asset("TeamSelectSfx")]
    public AudioClip SelectSfx = null!;

    [Asset("TeamDonateSfx")]
    public AudioClip DonateSfx = null!;

    public void PlayButtonSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ButtonSfx, delay);

    public void PlaySelectSfx(float delay = 0) => AudioSourceHolder.PlaySFX(SelectSfx, delay);

    public void PlayDonateSfx(float delay = 0) => AudioSourceHolder.PlaySFX(DonateSfx, delay);
}
