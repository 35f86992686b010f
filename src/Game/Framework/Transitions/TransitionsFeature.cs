namespace Bistro.Game.Framework;

/// <summary>The curtain, and what happens behind it.</summary>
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
