using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class DailySpinAnalytics : AnalyticsEvents
{
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerEnergy = null!;

    /// <summary>Reports a spin. Call this right after its prize was collected, as it reports the last change of coins and energy.</summary>
    public void DailySpin() => Send("daily_spin", () =>
    [
        ("coin_reward", PlayerCoin.Value - PlayerCoin.PreviousValue), ("coin", PlayerCoin.Value),
        ("energy_reward", PlayerEnergy.Value - PlayerEnergy.PreviousValue), ("energy", PlayerEnergy.Value),
    ]);
}
