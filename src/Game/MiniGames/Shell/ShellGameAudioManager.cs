using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// The sounds of the shell game.
public sealed class ShellGameAudioManager : Asset
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CardMoveSFX = null!, CardFlipSFX = null!, CardTouchSFX = null!, WalkingSFX = null!, FireballSFX = null!;
    public AudioClip CardPlacementCoinRewardSFX = null!, CardPlacementEnergyRewardSFX = null!, CardPlacementBombRewardSFX = null!;
    public AudioClip WorldReverseSpinSFX = null!, GameStartAndBonusSFX = null!, JackpotCardSwingSFX = null!, PiggyCheerSFX = null!;

    public void PlayGameStartAndBonusSFX() => AudioSourceHolder.PlaySFX(GameStartAndBonusSFX);
    public void PlayWalkingSFX() => AudioSourceHolder.PlaySFX(WalkingSFX);
    public void PlayFireballSFX() => AudioSourceHolder.PlaySFX(FireballSFX);
    public void PlayCardMoveSFX(float delay) => AudioSourceHolder.PlaySFX(CardMoveSFX, delay);
    public void PlayCardTouchSFX() => AudioSourceHolder.PlaySFX(CardTouchSFX);
    public void PlayCardFlipSFX(float delay) => AudioSourceHolder.PlaySFX(CardFlipSFX, delay);
    public void PlayJackpotCardSwingSFX() => AudioSourceHolder.PlaySFX(JackpotCardSwingSFX);
    public void PlayPiggyCheerSFX() => AudioSourceHolder.PlaySFX(PiggyCheerSFX);
    public void PlayWorldReverseSFX() => AudioSourceHolder.PlaySFXContinuously(WorldReverseSpinSFX);
    public void StopWorldReverseSFX() => AudioSourceHolder.StopSFXContinuous(WorldReverseSpinSFX);

    public void PlayCardPlacementSFX(string? rewardName, float delay) => AudioSourceHolder.PlaySFX(
        rewardName switch { "bomb" => CardPlacementBombRewardSFX, "coin" => CardPlacementCoinRewardSFX, _ => CardPlacementEnergyRewardSFX },
        delay);
}
