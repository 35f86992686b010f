namespace Bistro.Game.Framework;

/// The curtain, and what happens behind it.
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
