using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;

namespace Bistro.Game.Slot;

public sealed class CoinSlotAnalytics() : MiniGameAnalytics("coinSlot")
{
    public MagicalQuestConfig MagicalQuestConfig = null!;
    public LongVariable MagicalQuestBetValue = null!, SpinOutcomeCoinAmount = null!;

    private int Index => MagicalQuestConfig.CurrentMissionIndex;
    private int Limit => MagicalQuestConfig.Missions.Count;

    private (string Name, EventValue Value) MissionProgress =>
        ("progress", (float)MagicalQuestConfig.CurrentMissionAchievedAmount / Math.Max(1, MagicalQuestConfig.CurrentMissionTargetAmount));

    public void MagicalSlotStarted()
    {
        Remember(Index, Limit);
        SendStarted(Index, Limit, MissionProgress);
    }

    /// <summary>The spin that completes the last mission still reports that mission's prize.</summary>
    [Hears("CoinSlotSpinEndEvent")]
    public void MagicalSlotStep()
    {
        Remember(Index, Limit);
        SendStep(() =>
        [
            GameName, Level, Session, ("mission_index", Index), ("mission_limit", Limit), MissionProgress, ("token", 0),
            .. Pending(MagicalQuestConfig.GetRewardData(Math.Min(Index, Limit - 1), 0)),
            ("bet_multiplier", MagicalQuestBetValue.Value), ("coin_reward", SpinOutcomeCoinAmount.Value),
        ]);
    }

    public void MagicalSlotEnd()
    {
        Remember(Index, Limit);
        SendEnd(MagicalQuestConfig.IsLastMissionCompleted() ? Limit : Index, Limit, MissionProgress);
    }
}
