/*
 * Sends the start, the steps and the end of the wheel to analytics, with mission progress, level
 * and token count. Each method passes the mission's index and limit to Remember before it sends.
 */
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class ZuvoWheelAnalytics() : MiniGameAnalytics("cocosWheel")
{
    public ZuvoWheelConfig ZuvoWheelConfig = null!;
    public IntVariable PlayerWheelToken = null!;

    private int Index => ZuvoWheelConfig.CurrentMissionIndex;
    private int Limit => ZuvoWheelConfig.Missions.Count;

    public void CocosWheelStarted()
    {
        Remember(Index, Limit);
        SendStarted(Index, Limit, ("wheel_level", ZuvoWheelConfig.CurrentLevel), PlayerWheelToken.Value);
    }

    public void CocosWheelStep()
    {
        var wheel = ZuvoWheelConfig;
        Remember(Index, Limit);
        // The lambda reads the values when SendStep calls it. A step reports SpinLevel, while
        // start and end report CurrentLevel, and the level-up flag goes out as 1 or 0.
        SendStep(() =>
        [
            GameName, Level, ("mission_limit", Limit), ("mission_index", Index), ("wheel_level", wheel.SpinLevel),
            ("is_level_up", wheel.GetLevelUpCondition() ? 1 : 0), ("result_index", wheel.ItemIndexToBeClaimed),
            ("progress", wheel.ProgressBarValue), ("token", PlayerWheelToken.Value), .. Pending(wheel.CurrentRewards), Session,
        ]);
    }

    public void CocosWheelEnd()
    {
        Remember(Index, Limit);
        SendEnd(Index, Limit, ("wheel_level", ZuvoWheelConfig.CurrentLevel), PlayerWheelToken.Value);
    }
}
