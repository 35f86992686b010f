namespace Bistro.GameServer.Calendar;

/// <summary>Tells the game which season it is, such as winter. This changes the look of the shop and of some popups.</summary>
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
