using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.Tests.Ui;

namespace Bistro.Tests.LiveOps;

/// <summary>The whole game at its slot machine, with the named events running.</summary>
public sealed class LiveOpsGame : ClientGame
{
    public LiveOpsGame(params EventKind[] events) : this(new Scenario { Level = 5, Events = events })
    {
    }

    /// <summary>"prepare" changes the player between the login and the first reply.</summary>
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

    /// <summary>Moves the server's clock to so many seconds before that time, and lets the game learn of it.</summary>
    public void SkipTo(long serverTime, double secondsBefore)
    {
        Calendar.Advance(TimeSpan.FromMilliseconds(serverTime - Server.Act(turn => turn.Now)) - TimeSpan.FromSeconds(secondsBefore));
        Raise("RequestPlayerState");
        Advance(0.1);
    }
}
