using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Analytics;

/// <summary>Reports which screens the player sees, when energy or coins run out, and a few other events.</summary>
public sealed class ScreenAnalytics : AnalyticsEvents
{
    public StateVariableHolder CurrentGameState = null!;
    public FloatVariable CurrentFPS = null!;
    public IntVariable PlayerEnergy = null!;
    public LongVariable PlayerCoin = null!;

    private (string, EventValue) FrameRate => ("fps_current", CurrentFPS.Value);

    [Hears("GameStateChanged")]
    public void ScreenViewed()
    {
        string screen = CurrentGameState.GetCurrentStateName();
        if (screen != "GameStateDefaultEmpty") Send("screen_view", () => [("name", screen), Level, FrameRate]);
    }

    public void AdScreenViewed() => Send("screen_view", () => [("name", "ad"), FrameRate]);

    public void MapVisit() => Send("screen_view", () => [("name", "map_visit"), FrameRate]);

    [Hears("OutOfEnergy")]
    public void OutOfEnergy()
    {
        Send("out_of_energy", () => [("energy", PlayerEnergy.Value)]);
        Attribute("out_of_energy");
    }

    public void OutOfCoins() => Send("not_enough_coins", () => [("coin", PlayerCoin.Value)]);

    [Hears("PushNotificationClicked")]
    public void PushNotificationClicked() => Send("notification_clicked");

    public void LocalPushNotificationClicked(string id) => Send("local_notification_clicked", () => [("id", id)]);

    /// <summary>Reports how many stars the player gave the game.</summary>
    public void RateGame(int point) => Send("rate", () => [("point", point)]);
}
