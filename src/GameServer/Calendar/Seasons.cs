namespace Bistro.GameServer.Calendar;

/// <summary>
/// Tells the game the season, which changes the look of the shop and some popups. There is none in scenarios without the whole calendar.
/// </summary>
public static class Seasons
{
    public static void Register(Rulebook rules) => rules.OnInit += (turn, init) =>
    {
        // The winter look has Christmas trees, which traditionally stay until 6 January.
        bool isWinter = DateTimeOffset.FromUnixTimeMilliseconds(turn.Now) is { Month: 12 } or { Month: 1, Day: <= 6 };
        if (turn.World.Scenario.HasWholeCalendar && isWinter)
            init.Config.RemoteConfig!.Season = "Winter";
    };
}
