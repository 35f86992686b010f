namespace Bistro.GameServer.Calendar;

/// <summary>
/// The time of year, for which shop and popups dress up. Like the events, it stays away from a scenario that names what runs.
/// </summary>
public static class Seasons
{
    public static void Register(Rulebook rules) => rules.OnInit += (turn, init) =>
    {
        // It brings decorated trees, which come down after Epiphany.
        bool isWinter = DateTimeOffset.FromUnixTimeMilliseconds(turn.Now) is { Month: 12 } or { Month: 1, Day: <= 6 };
        if (turn.World.Scenario.HasWholeCalendar && isWinter)
            init.Config.RemoteConfig!.Season = "Winter";
    };
}
