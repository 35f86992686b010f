/*
 * Pairs each sound of the tomb with a method that plays it through the shared AudioSourceHolder.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// <summary>The sounds of the treasure game.</summary>
public sealed class TreasureTombAudioManager : Asset
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ChestAppearSfx = null!, ChestOpeningSfx = null!, WhiteSmokeSfx = null!, GreenSmokeSfx = null!, SnakeSfx = null!;

    /// <summary>
    /// The optional delay keeps these methods from converting directly to an Action, which is why
    /// TreasureTombController wraps its calls in lambdas.
    /// </summary>
    public void PlayChestAppearSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ChestAppearSfx, delay);
    public void PlayChestOpeningSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ChestOpeningSfx, delay);
    public void PlayWhiteSmokeSfx(float delay = 0) => AudioSourceHolder.PlaySFX(WhiteSmokeSfx, delay);
    public void PlayGreenSmokeSfx(float delay = 0) => AudioSourceHolder.PlaySFX(GreenSmokeSfx, delay);
    public void PlaySnakeSfx(float delay = 0) => AudioSourceHolder.PlaySFX(SnakeSfx, delay);
}
