using Bistro.GameServer.Players;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>The game server with its network and its clocks. By default, only this machine can reach it.</summary>
public sealed class LocalGameServer : IDisposable
{
    private readonly WebDoor? door;
    private readonly Timer chatClock, copyClock;
    private readonly PeriodicTimer logClock = new(TimeSpan.FromSeconds(1));

    private LocalGameServer(GameServerOptions options)
    {
        if (options.HasDoor) door = new(options, Task.Run(() => new GameApi(options)));
        Api = door?.Api ?? new(options);
        // The newest copy must be of the save that is being played, not of one that was only looked at.
        if (Api.SaveRepair != null) Try(() => Api.KeepCopy());
        chatClock = new(_ => PushWhatIsDue(), null, TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(1));
        // The copy of a single player's save takes only a few milliseconds.
        var betweenCopies = TimeSpan.FromMinutes(options.IsOwn ? 1 : 10);
        copyClock = new(_ => Try(() => Api.KeepCopy()), null, TimeSpan.FromMinutes(1), betweenCopies);
        _ = KeepMovingLog();
    }

    public GameApi Api { get; }

    /// <summary>The address at which other programs reach the server, without a slash at its end.</summary>
    public string BaseUrl => door?.Address ?? throw new InvalidOperationException("This server has no door");

    /// <summary>The copies of the client's secrets, which lie beside those of the save, the newest first.</summary>
    public static IEnumerable<string> SecretsCopies(string dataFolder) => SaveFolder.SecretsCopies(dataFolder);

    public static LocalGameServer Start(GameServerOptions options)
    {
        var server = new LocalGameServer(options);
        server.door?.Open();
        return server;
    }

    /// <summary>Runs the server without the game, until the program is asked to end.</summary>
    public static void Run(GameServerOptions options)
    {
        using var end = new ManualResetEventSlim();
        // This lasts until the server has ended, so that a second Ctrl-C doesn't interrupt its last save.
        using var requests = new EndRequests(end.Set);
        using var server = Start(options);
        server.Api.SaveInTrouble = static trouble => Console.Error.WriteLine(trouble.Rest == SaveRest.Replaced
            ? "Another program has replaced the save. Please end the server: what was played is now only kept in the folder \"copies\"."
            : "For a day nothing that was played could be copied.");
        Tell($"The game server listens on {server.BaseUrl}");
        var hour = TimeSpan.FromHours(1);
        using var hours = new Timer(_ => Tell($"Players in the last hour: {server.Api.CountPlayers()}"), null, hour, hour);
        end.Wait();
    }

    /// <summary>Writes a line to the console. This may fail, because the console's output may go to a full disk.</summary>
    private static void Tell(string news)
    {
        try
        {
            Console.WriteLine($"{DateTime.UtcNow:u} {news}");
        }
        catch (IOException)
        {
            // The players can continue without this line.
        }
    }

    public async Task StopAsync()
    {
        await chatClock.DisposeAsync();
        logClock.Dispose();
        await copyClock.DisposeAsync();
        if (door != null) await door.Close();
        Try(() => Api.KeepCopy(isLast: true));
        Api.Dispose();
    }

    public void Dispose() => StopAsync().GetAwaiter().GetResult();

    /// <summary>Moves the log once a second. On a slow disk, the next move waits for the last one.</summary>
    private async Task KeepMovingLog()
    {
        while (await logClock.WaitForNextTickAsync())
        {
            Try(Api.MoveLog);
            Try(Api.KeepFirstCopy);
        }
    }

    /// <summary>Runs something that saves. A failure is only reported, as the next time may succeed.</summary>
    private static void Try(Action saving)
    {
        try
        {
            saving();
        }
        catch (Exception failure)
        {
            Console.Error.WriteLine($"The save couldn't be written: {failure.Message}");
        }
    }

    /// <summary>Updates the team chats. Does nothing if nobody is connected to one.</summary>
    private void PushWhatIsDue()
    {
        try
        {
            Api.PushWhatIsDue();
        }
        catch (Exception failure)
        {
            Console.Error.WriteLine($"The team chat couldn't catch up: {failure}");
        }
    }
}
