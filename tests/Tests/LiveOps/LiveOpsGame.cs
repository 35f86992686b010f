using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.Tests.Ui;

namespace Bistro.Tests.LiveOps;

/// <summary>Starts the whole game at its slot machine, with the given events running.</summary>
public sealed class LiveOpsGame : ClientGame
{
    public LiveOpsGame(params EventKind[] events) : this(new Scenario { Level = 5, Events = events })
    {
    }

    /// <summary>Starts the game. "prepare" can change the player on the server before the game gets its first reply.</summary>
    public LiveOpsGame(Scenario scenario, Action<Turn>? prepare = null, string? dataFolder = null) : base(scenario, dataFolder)
    {
        Server.Script = path =>
        {
            if (path == "init" && prepare != null) Server.Act(prepare);
            return null;
        };
        StartInMainScene();
    }

    public string[] WordsOn(string name) => [.. Find(name).Words()];

    /// <summary>
    /// Moves the clock to a moment shortly before the given time of the server, and lets the game ask the server, so that it notices.
    /// </summary>
    public void SkipTo(long serverTime, double secondsBefore)
    {
        Calendar.Advance(TimeSpan.FromMilliseconds(serverTime - Server.Act(turn => turn.Now)) - TimeSpan.FromSeconds(secondsBefore));
        Raise("RequestPlayerState");
        Advance(0.1);
    }
}
