using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class DailySpinAnalytics : AnalyticsEvents
{
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerEnergy = null!;

    /// <summary>Tells the wallet's last change, so it must follow the collection at once.</summary>
    public void DailySpin() => Send("daily_spin", () =>
    [
        ("coin_reward", PlayerCoin.Value - PlayerCoin.PreviousValue), ("coin", PlayerCoin.Value),
        ("energy_reward", PlayerEnergy.Value - PlayerEnergy.PreviousValue), ("energy", PlayerEnergy.Value),
    ]);
}
