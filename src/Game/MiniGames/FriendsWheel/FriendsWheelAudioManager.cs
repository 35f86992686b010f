/*
 * Plays the step, hit and coin sounds of the friends wheel through AudioSourceHolder. Each method
 * passes on its delay, which is zero if the caller gives none.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class FriendsWheelAudioManager : Asset
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip FriendsWheelStep = null!, FriendsWheelHit = null!, FriendsWheelCoins = null!;

    public void PlaySpinSfx(float delay = 0) => AudioSourceHolder.PlaySFX(FriendsWheelStep, delay);
    public void PlayPiggyHitSfx(float delay = 0) => AudioSourceHolder.PlaySFX(FriendsWheelHit, delay);
    public void PlayCoinIncrementSfx(float delay = 0) => AudioSourceHolder.PlaySFX(FriendsWheelCoins, delay);
}
