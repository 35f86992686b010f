using Bistro.GameServer.Players;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>The game server, which only this machine can reach unless its options say otherwise.</summary>
public sealed class LocalGameServer : IDisposable
{
    private readonly WebDoor? door;
    private readonly Timer chatClock, copyClock;
    private readonly PeriodicTimer logClock = new(TimeSpan.FromSeconds(1));

    private LocalGameServer(GameServerOptions options)
    {
        if (options.HasDoor) door = new(options, Task.Run(() => new GameApi(options)));
        Api = door?.Api ?? new(options);
        // So that the newest copy is of the save that is played, and not of one that was only looked at.
        if (Api.SaveRepair != null) Try(() => Api.KeepCopy());
        chatClock = new(_ => PushWhatIsDue(), null, TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(1));
        // A single player's takes a few milliseconds.
        var betweenCopies = TimeSpan.FromMinutes(options.IsOwn ? 1 : 10);
        copyClock = new(_ => Try(() => Api.KeepCopy()), null, TimeSpan.FromMinutes(1), betweenCopies);
        _ = KeepMovingLog();
    }

    public GameApi Api { get; }

    /// <summary>Where other programs reach it, without a slash at the end.</summary>
    public string BaseUrl => door?.Address ?? throw new InvalidOperationException("This server has no door");

    /// <summary>The client's secrets as they lie beside the copies of the save, the newest first.</summary>
    public static IEnumerable<string> SecretsCopies(string dataFolder) => SaveFolder.SecretsCopies(dataFolder);

    public static LocalGameServer Start(GameServerOptions options)
    {
        var server = new LocalGameServer(options);
        server.door?.Open();
        return server;
    }

    /// <summary>Runs the server alone until the program is asked to end.</summary>
    public static void Run(GameServerOptions options)
    {
        using var end = new ManualResetEventSlim();
        // Until the server has ended, so that a second request doesn't cut its last save short.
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

    /// <summary>The log may lie on the very disk that is full.</summary>
    private static void Tell(string news)
    {
        try
        {
            Console.WriteLine($"{DateTime.UtcNow:u} {news}");
        }
        catch (IOException)
        {
            // The players go on all the same.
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

    /// <summary>One time after the other, however slow the disk is.</summary>
    private async Task KeepMovingLog()
    {
        while (await logClock.WaitForNextTickAsync())
        {
            Try(Api.MoveLog);
            Try(Api.KeepFirstCopy);
        }
    }

    /// <summary>The next time it may succeed.</summary>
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

    /// <summary>Nothing to do without an open socket.</summary>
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
