namespace Bistro.Game.Framework;

/// <summary>Adds the curtain to the main scene, and the components that load the next screen behind it.</summary>
public sealed class TransitionsFeature : Feature
{
    protected override void Declare()
    {
        InMainScene(() => new TransitionAnimationController());
        InMainScene(() => new MiniGameSplashAnimationController());
        InMainScene<TransitionContent>();
        InMainScene<AdditiveSceneLoader>();
    }
}
