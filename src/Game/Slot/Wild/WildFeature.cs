using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>The wild game: five free spins on a machine of their own, which the player wins with three dishes on the main one.</summary>
public sealed class WildFeature : Feature
{
    public WildAnalytics WildAnalytics = null!;

    protected override void Declare()
    {
        InMainScene<WildGameEntrance>();
        MiniGame<SlotWildController>(TransitionType.GoingFromCoreToWildGame)
            .StartsOn("TriggerCoreToWildTransition")
            .ConfirmedBy("AddressableSetOperationCompleted", "MinigameSceneInitializationCompleted")
            .ReturnsOn("TriggerReturnFromWildTransition");
    }
}
