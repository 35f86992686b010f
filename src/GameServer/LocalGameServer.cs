using Bistro.GameServer.Players;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>The game server, which only this machine can reach unless its options say otherwise.</summary>
public sealed class LocalGameServer : IDisposable
{
    private readonly WebDoor? door;
    private readonly CancellationTokenSource end = new();
    private readonly Task clocks;

    private LocalGameServer(GameServerOptions options)
    {
        if (options.HasDoor) door = new(options, Task.Run(() => new GameApi(options)));
        Api = door?.Api ?? new(options);
        // So that the newest copy is of the save that is played, and not of one that was only looked at.
        if (Api.SaveRepair != null) Try(() => Api.KeepCopy());
        TimeSpan second = TimeSpan.FromSeconds(1), minute = TimeSpan.FromMinutes(1);
        // A single player's copy takes a few milliseconds.
        var betweenCopies = options.IsOwn ? minute : 10 * minute;
        clocks = Task.WhenAll(
            Repeat(PushWhatIsDue, second, second), Repeat(MoveLog, second, second), Repeat(() => Try(() => Api.KeepCopy()), minute, betweenCopies));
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
        await end.CancelAsync();
        await clocks;
        if (door != null) await door.Close();
        Try(() => Api.KeepCopy(isLast: true));
        Api.Dispose();
    }

    public void Dispose() => StopAsync().GetAwaiter().GetResult();

    /// <summary>Does the work again and again until the server ends, and never twice at the same time, however slow the disk is.</summary>
    private async Task Repeat(Action work, TimeSpan first, TimeSpan between)
    {
        for (var pause = first; ; pause = between)
        {
            await Task.Delay(pause, end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            if (end.IsCancellationRequested) return;
            work();
        }
    }

    private void MoveLog()
    {
        Try(Api.MoveLog);
        Try(Api.KeepFirstCopy);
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
