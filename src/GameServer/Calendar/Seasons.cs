namespace Bistro.GameServer.Calendar;

/// <summary>
/// The time of year, for which shop and popups dress up. Like the events, it stays away from a scenario that names what runs.
/// </summary>
public static class Seasons
{
    public static void Offer(Rulebook rules) => rules.OnInit += (turn, init) =>
    {
        if (turn.World.Scenario.HasWholeCalendar && DateTimeOffset.FromUnixTimeMilliseconds(turn.Now).Month is 12 or 1 or 2)
            init.Config.RemoteConfig!.Season = "Winter";
    };
}
