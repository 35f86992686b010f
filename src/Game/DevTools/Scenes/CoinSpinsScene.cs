/*
 * Sets up the coin slot with a made-up config, answers its spins by a responder, and starts the
 * entry transition by a button.
 */
using Bistro.Engine;
using Bistro.Game.Slot;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

public sealed class CoinSpinsScene : FeatureScene
{
    protected override SceneObject[] Compose()
    {
        Canned(new TestManagerCoinSlot());
        Answer("OnSceneLoadingCompletedForTransition", "ResponseConfigCoinSlot");
        return [Controls.Button("Play", WhenFree(Raises("StartEntryTransition")))];
    }

    protected override void MakeUp()
    {
        var mission = new CoinSlotMissionDto(Type: 0, PointGoal: 20, [MadeUp.CreateEnergyReward(25)]);
        // The config goes through the manager's own parser instead of being written into variables
        // here. Each place in AllMissions gets the same mission, with a goal of 20 points.
        Features.Of(Game).InMainScene<WebCoinSlotManager>().ParseCoinSlotConfig(new()
        {
            IsActive = true, EventEndsAt = MockPlayerData.Tomorrow, Bets = [1000, 5000, 25_000],
            BonusOutcomes = [.. CoinSlotRules.WheelValues],
            Mission = mission, AllMissions = [.. Enumerable.Repeat(mission, CoinSlotRules.Missions)],
        });
    }
}
