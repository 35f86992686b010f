using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>Plays the sounds of the wild game. Its reels sound like those of the main slot machine.</summary>
public sealed class WildAudioManager : Component
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CoinBagSFX = null!, CashMachineSFX = null!, WildShockWaveSFX = null!, FreeSpinPopSFX = null!, CoinCollectSFX = null!;
    public AudioClip CloudTransitionSFX = null!, SFX_SpinButton = null!, SFX_Spinning = null!, SFX_SlotStop = null!;

    public void PlayCoinBagSFX() => AudioSourceHolder.PlaySFX(CoinBagSFX);

    public void PlayCashMachineSFX() => AudioSourceHolder.PlaySFX(CashMachineSFX);

    public void PlayWildShockWaveSFX() => AudioSourceHolder.PlaySFX(WildShockWaveSFX);

    public void PlayFreeSpinPopSFX() => AudioSourceHolder.PlaySFX(FreeSpinPopSFX);

    public void PlayCoinCollectSFX() => AudioSourceHolder.PlaySFX(CoinCollectSFX);

    public void PlayPrizeRowSFX(int index) => AudioSourceHolder.PlaySFX(Game.Assets.Get<AudioClip>($"PrizeRowSFX{index}"));

    public void PlayCloudTransitionSFX() => AudioSourceHolder.PlaySFX(CloudTransitionSFX);

    [Hears("WildSpinStartEvent")]
    public void StartReelSounds()
    {
        AudioSourceHolder.PlaySFXVaried(SFX_SpinButton);
        AudioSourceHolder.PlaySFXContinuously(SFX_Spinning);
    }

    [Hears("WildColumnSpinEnd")]
    public void PlayReelStop() => AudioSourceHolder.PlaySFXVaried(SFX_SlotStop);

    [Hears("WildEachSpinEnd")]
    public void StopReelSounds() => AudioSourceHolder.StopSFXContinuous(SFX_Spinning);

    protected override void OnDestroy() => StopReelSounds();
}
