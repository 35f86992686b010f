namespace Bistro.Game.LiveOps;

public sealed class AfterSpinFeature : Feature
{
    protected override void Declare() => InMainScene<LiveEventStateMachine>();
}
