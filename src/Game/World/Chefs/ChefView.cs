using Bistro.Engine;

namespace Bistro.Game.World;

/// <summary>A chef in an outfit, fitted into his box. He just stands and breathes, unless an Animator on this object leads him.</summary>
public sealed class ChefView : Skeleton
{
    private const string StartingAnimationName = "Loop", BaseOutfit = "BaseOutfit";

    private ChefFigure? figure;

    public Animator? Animator => Get<Animator>();

    /// <summary>With an animator, for triggers such as "Happy".</summary>
    public static ChefView Animated() => new() { Components = { new Animator() } };

    public void Show(int skinId) => Show(ChefSkinConfig.ChefOf(skinId), skinId);

    /// <summary>Once he is in a scene. An unknown chef is the corgi, and an outfit that he hasn't got is his first.</summary>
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
