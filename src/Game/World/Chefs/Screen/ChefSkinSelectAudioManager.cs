using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>The sounds of the chefs' page.</summary>
public sealed class ChefSkinSelectAudioManager : Asset
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ChefButtonSfx = null!, ChefSelectSfx = null!, EatFoodSFX = null!, ChefLevelUpSFX = null!;

    public void PlayButtonSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ChefButtonSfx, delay);

    public void PlaySelectSfx(float delay = 0) => AudioSourceHolder.PlaySFX(ChefSelectSfx, delay);

    public void PlayEatFoodSfx() => AudioSourceHolder.PlaySFX(EatFoodSFX);

    public void PlayLevelUpSfx() => AudioSourceHolder.PlaySFX(ChefLevelUpSFX);
}
