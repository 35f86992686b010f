using Bistro.Engine;

namespace Bistro.Game.World;

/// <summary>Shows a chef in an outfit, fitted into this object's size. He only stands and breathes unless there is an Animator.</summary>
public sealed class ChefView : Skeleton
{
    private const string StartingAnimationName = "Loop", BaseOutfit = "BaseOutfit";

    private ChefFigure? figure;

    public Animator? Animator => Get<Animator>();

    /// <summary>Creates a chef who reacts to triggers such as "Happy".</summary>
    public static ChefView Animated() => new() { Components = { new Animator() } };

    public void Show(int skinId) => Show(ChefSkinConfig.ChefOf(skinId), skinId);

    /// <summary>Shows this chef in this outfit. An unknown chef appears as the corgi, an unknown outfit as the chef's first.</summary>
    public void Show(int chefId, int skinId)
    {
        if (ChefFigure.Of(chefId) is var wanted && wanted != figure) Become(wanted);
        string? outfit = Game.Assets.Get<ChefSkinConfig>().Skins.GetValueOrDefault(skinId)?.SkinName;
        Skin = outfit != null && Data.Skins.ContainsKey(outfit) ? outfit : BaseOutfit;
    }

    private void Become(ChefFigure wanted)
    {
        (figure, Skin) = (wanted, BaseOutfit);
        Data = Game.Assets.Get<SkeletonData>(wanted.SkeletonName);
        if (Animator is { } animator) animator.Controller = wanted.Controller;
        else Animation = StartingAnimationName;
    }
}
