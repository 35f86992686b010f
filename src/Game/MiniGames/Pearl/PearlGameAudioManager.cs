/*
 * Plays the pearl game's sounds through one AudioSourceHolder, at moments that PearlGameController
 * picks; the shell's pop takes a delay because it is ordered at the tap but heard later.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// <summary>The sounds of the pearl game.</summary>
public sealed class PearlGameAudioManager : Asset
{
    public AudioSourceHolder AudioSourceHolder = null!;
    /// <summary>
    /// The asset's name differs from the field's, so it is given here.
    /// </summary>
    [Asset("PearlPrizeSfx")] public AudioClip PrizeSfx = null!;
    public AudioClip TridentShellPopSfx = null!, PearlWinSfx = null!, TridentWinSfx = null!;

    public void PlayShellPopWithTridentSfx(float delay) => AudioSourceHolder.PlaySFX(TridentShellPopSfx, delay);
    public void PlayPrizeSfx() => AudioSourceHolder.PlaySFX(PrizeSfx);
    public void PlayPearlFoundSfx() => AudioSourceHolder.PlaySFX(PearlWinSfx);
    public void PlayTridentSfx() => AudioSourceHolder.PlaySFX(TridentWinSfx);
}
