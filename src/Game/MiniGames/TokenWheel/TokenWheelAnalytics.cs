/*
 * Reports the start, the steps and the end of the token wheel through MiniGameAnalytics, which
 * gets the name "zuvoWheel" for it. Each report first passes the mission index and the number of
 * missions to Remember.
 */
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class TokenWheelAnalytics() : MiniGameAnalytics("zuvoWheel")
{
    public TokenWheelConfig TokenWheelConfig = null!;
    public IntVariable PlayerWheelToken = null!;

    private int Index => TokenWheelConfig.CurrentMissionIndex;
    private int Limit => TokenWheelConfig.Missions.Count;

    public void TokenWheelStarted()
    {
        Remember(Index, Limit);
        SendStarted(Index, Limit, ("wheel_level", TokenWheelConfig.CurrentLevel), PlayerWheelToken.Value);
    }

    public void TokenWheelStep()
    {
        var wheel = TokenWheelConfig;
        Remember(Index, Limit);
        // The list is inside a lambda, so its values are read when SendStep runs it. The level
        // here is SpinLevel, whereas the start and the end report CurrentLevel.
        SendStep(() =>
        [
            GameName, Level, ("mission_limit", Limit), ("mission_index", Index), ("wheel_level", wheel.SpinLevel),
            ("is_level_up", wheel.GetLevelUpCondition() ? 1 : 0), ("result_index", wheel.ItemIndexToBeClaimed),
            ("progress", wheel.ProgressBarValue), ("token", PlayerWheelToken.Value), .. Pending(wheel.CurrentRewards), Session,
        ]);
    }

    public void TokenWheelEnd()
    {
        Remember(Index, Limit);
        SendEnd(Index, Limit, ("wheel_level", TokenWheelConfig.CurrentLevel), PlayerWheelToken.Value);
    }
}
