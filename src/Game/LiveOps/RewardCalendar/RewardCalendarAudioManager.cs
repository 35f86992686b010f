/*
 * Gives the calendar popup one method for each of its sounds, which plays the matching clip as an
 * effect through the shared AudioSourceHolder, so the animations need to know neither the clips
 * nor the holder.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.LiveOps;

/// <summary>The sounds of the gift calendar.</summary>
public sealed class RewardCalendarAudioManager : Asset
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip SparklePopSFX = null!, PrizeSFX = null!, StarParticleSFX = null!, ConfettiSFX = null!, MagicPrizeSFX = null!;

    public void PlaySparklePopSFX() => AudioSourceHolder.PlaySFX(SparklePopSFX);
    public void PlayPrizeSFX() => AudioSourceHolder.PlaySFX(PrizeSFX);
    public void PlayStarParticleSFX() => AudioSourceHolder.PlaySFX(StarParticleSFX);
    public void PlayConfettiSFX() => AudioSourceHolder.PlaySFX(ConfettiSFX);
    public void PlayMagicPrizeSFX() => AudioSourceHolder.PlaySFX(MagicPrizeSFX);
}
