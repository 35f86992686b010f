using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// <summary>The sounds of the shell game.</summary>
public sealed class ShellGameAudioManager : Asset
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CardMoveSFX = null!, CardFlipSFX = null!, CardTouchSFX = null!, WalkingSFX = null!, FireballSFX = null!;
    public AudioClip CardPlacementCoinRewardSFX = null!, CardPlacementEnergyRewardSFX = null!, CardPlacementBombRewardSFX = null!;
    public AudioClip WorldReverseSpinSFX = null!, GameStartAndBonusSFX = null!, JackpotCardSwingSFX = null!, PiggyCheerSFX = null!;
    public AudioClip RankFanfareSFX = null!;

    public void PlayGameStartAndBonusSFX() => AudioSourceHolder.PlaySFX(GameStartAndBonusSFX);
    public void PlayJackpotWonSFX() => AudioSourceHolder.PlaySFX(RankFanfareSFX);
    public void PlayWalkingSFX() => AudioSourceHolder.PlaySFX(WalkingSFX);
    public void PlayFireballSFX() => AudioSourceHolder.PlaySFX(FireballSFX);
    public void PlayCardMoveSFX(float delay) => AudioSourceHolder.PlaySFX(CardMoveSFX, delay);
    public void PlayCardTouchSFX() => AudioSourceHolder.PlaySFX(CardTouchSFX);
    public void PlayCardFlipSFX(float delay) => AudioSourceHolder.PlaySFX(CardFlipSFX, delay);
    public void PlayJackpotCardSwingSFX() => AudioSourceHolder.PlaySFX(JackpotCardSwingSFX);
    public void PlayPiggyCheerSFX() => AudioSourceHolder.PlaySFX(PiggyCheerSFX);
    public void PlayWorldReverseSFX() => AudioSourceHolder.PlaySFXContinuously(WorldReverseSpinSFX);
    public void StopWorldReverseSFX() => AudioSourceHolder.StopSFXContinuous(WorldReverseSpinSFX);
    public void PlayCardPlacementCoinRewardSFX(float delay) => AudioSourceHolder.PlaySFX(CardPlacementCoinRewardSFX, delay);
    public void PlayCardPlacementEnergyRewardSFX(float delay) => AudioSourceHolder.PlaySFX(CardPlacementEnergyRewardSFX, delay);
    public void PlayCardPlacementBombRewardSFX(float delay) => AudioSourceHolder.PlaySFX(CardPlacementBombRewardSFX, delay);
}
