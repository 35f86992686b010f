namespace Bistro.Game.LiveOps;

public sealed class AchievementsFeature : Feature
{
    protected override void Declare() => InMainScene<GameActionsTracker>();
}
