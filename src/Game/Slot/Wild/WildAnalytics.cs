using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>Reports the start and the end of every wild game to analytics, except in the tutorial.</summary>
public sealed class WildAnalytics : AnalyticsEvents
{
    public SpinAnalytics SpinAnalytics = null!;
    public BoolVariable IsTutorialActive = null!;
    public IntVariable BetMultiplier = null!, WildFoodCounter = null!, PlayerEnergy = null!;
    public LongVariable WildCoinReward = null!, PlayerCoin = null!;

    [Hears("TriggerCoreToWildTransition")]
    public void WildStart()
    {
        if (!IsTutorialActive.Value) Send("wild_started", () => [Level]);
    }

    [Hears("WildPhaseEnd")]
    public void WildEnd()
    {
        if (IsTutorialActive.Value) return;
        Send("wild_end", () =>
        [
            ("bet_multiplier", BetMultiplier.Value), ("collect_food", WildFoodCounter.Value), ("coin_reward", WildCoinReward.Value),
            ("previous_coin", PlayerCoin.PreviousValue), ("coin", PlayerCoin.Value), ("energy", PlayerEnergy.Value),
            Level, SpinAnalytics.CoinBooster,
        ]);
    }
}
