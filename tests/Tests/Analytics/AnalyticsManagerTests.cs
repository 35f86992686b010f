using Bistro.Game.Connection;

namespace Bistro.Tests.Analytics;

public sealed class AnalyticsManagerTests
{
    [Theory]
    [InlineData("0 1 2 3", 3)]
    [InlineData("14 45", 14)]
    [InlineData("30 7 60", 60)]
    public void TheDayOnWhichAPlayerCameBackCountsOnce(string days, int latest)
    {
        using var game = new TestGame();
        var analytics = game.Asset<LoginAnalytics>("LoginAnalytics");
        foreach (string day in days.Split(' '))
        {
            analytics.PlayerRetentionCount.Value = int.Parse(day);
            analytics.PlayerLogin();
        }
        Assert.Equal(latest, game.Host.Preferences.Get("AppsflyerLatestRetentionKey", 0));
    }
}
