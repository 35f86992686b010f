/*
 * Reports the start, the spins and the end of the coin slot game, with the mission index as the
 * level reached and the number of missions as the limit. Each report first passes both to Remember
 * and then sends values read from CoinSlotConfig.
 */
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;

namespace Bistro.Game.Slot;

public sealed class CoinSlotAnalytics() : MiniGameAnalytics("coinSlot")
{
    public CoinSlotConfig CoinSlotConfig = null!;
    public LongVariable CoinSlotBetValue = null!, SpinOutcomeCoinAmount = null!;

    private int Index => CoinSlotConfig.CurrentMissionIndex;
    private int Limit => CoinSlotConfig.Missions.Count;

    /// <summary>
    /// The cast keeps the fraction: 30 of 120 gives 0.25, not 0. A target of 0 is divided as 1, so
    /// the result stays a finite number.
    /// </summary>
    private (string Name, EventValue Value) MissionProgress =>
        ("progress", (float)CoinSlotConfig.CurrentMissionAchievedAmount / Math.Max(1, CoinSlotConfig.CurrentMissionTargetAmount));

    public void CoinSlotStarted()
    {
        Remember(Index, Limit);
        SendStarted(Index, Limit, MissionProgress);
    }

    /// <summary>Reports a spin of the coin slot. The spin that completes the last mission still reports that mission's reward.</summary>
    [Hears("CoinSlotSpinEndEvent")]
    public void CoinSlotStep()
    {
        Remember(Index, Limit);
        // With 5 missions, an index of 5 is past the end, so Math.Min picks mission 4 for the
        // reward.
        SendStep(() =>
        [
            GameName, Level, Session, ("mission_index", Index), ("mission_limit", Limit), MissionProgress, ("token", 0),
            .. Pending(CoinSlotConfig.GetRewardData(Math.Min(Index, Limit - 1), 0)),
            ("bet_multiplier", CoinSlotBetValue.Value), ("coin_reward", SpinOutcomeCoinAmount.Value),
        ]);
    }

    public void CoinSlotEnd()
    {
        Remember(Index, Limit);
        // Once the last mission is completed, the limit itself is sent as the level, whatever the
        // index says.
        SendEnd(CoinSlotConfig.IsLastMissionCompleted() ? Limit : Index, Limit, MissionProgress);
    }
}
