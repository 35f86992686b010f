/*
 * Maps the moments of the eagle game to their clips and plays them through one shared
 * AudioSourceHolder. It keeps no timing of its own: the sequences of EagleGameController decide
 * when each sound is due.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// <summary>The sounds of the eagle game.</summary>
public sealed class EagleGameAudioManager : Asset
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CupPlacement = null!, CupClick = null!, CupShuffle = null!, CupPrize = null!;
    public AudioClip EagleCall = null!, SnakeHiss = null!, WingFlap = null!;

    public void PlayCupPlacementSFX() => AudioSourceHolder.PlaySFX(CupPlacement);
    public void PlayCupClickSFX() => AudioSourceHolder.PlaySFX(CupClick);
    /// <summary>
    /// The delay lets the caller ask ahead of time: the controller calls this at 1.2 with 0.3, so
    /// the sound falls on 1.5, when the cups start to shake.
    /// </summary>
    public void PlayCupShuffleSfx(float delay) => AudioSourceHolder.PlaySFX(CupShuffle, delay);
    public void PlayPrizeSFX() => AudioSourceHolder.PlaySFX(CupPrize);
    public void PlayEagleSFX() => AudioSourceHolder.PlaySFX(EagleCall);
    public void PlaySnakeSFX() => AudioSourceHolder.PlaySFX(SnakeHiss);
    public void PlayWingFlapSfx() => AudioSourceHolder.PlaySFX(WingFlap);
}
