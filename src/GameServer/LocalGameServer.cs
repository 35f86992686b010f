using Bistro.GameServer.Players;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>The game server with its network and its timers. By default, only this machine can reach it.</summary>
public sealed class LocalGameServer : IDisposable
{
    private readonly WebDoor? door;
    private readonly CancellationTokenSource end = new();
    private readonly Task clocks;

    private LocalGameServer(GameServerOptions options)
    {
        if (options.HasDoor) door = new(options, Task.Run(() => new GameApi(options)));
        Api = door?.Api ?? new(options);
        // The newest copy must be of the save that is being played, not of one that was only looked at.
        if (Api.SaveRepair != null) Try(() => Api.Keeper.KeepCopy());
        TimeSpan second = TimeSpan.FromSeconds(1), minute = TimeSpan.FromMinutes(1);
        // The copy of a single player's save takes only a few milliseconds.
        var betweenCopies = options.IsOwn ? minute : 10 * minute;
        clocks = Task.WhenAll(
            Repeat(PushWhatIsDue, second, second),
            Repeat(MoveLog, second, second),
            Repeat(() => Try(() => Api.Keeper.KeepCopy()), minute, betweenCopies));
    }

    public GameApi Api { get; }

    /// <summary>The address at which other programs reach the server, without a slash at its end.</summary>
    public string BaseUrl => door?.Address ?? throw new InvalidOperationException("This server has no door");

    /// <summary>The copies of the client's secrets, which lie beside those of the save, the newest first.</summary>
    public static IEnumerable<string> SecretsCopies(string dataFolder) => SaveCopies.OfSecrets(dataFolder);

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
        server.Api.Keeper.SaveInTrouble = static trouble => Console.Error.WriteLine(trouble.Rest == SaveRest.Replaced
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
        await end.CancelAsync();
        await clocks;
        if (door != null) await door.Close();
        Try(() => Api.Keeper.KeepCopy(isLast: true));
        Api.Dispose();
    }

    public void Dispose() => StopAsync().GetAwaiter().GetResult();

    /// <summary>Repeats the work until the server ends. On a slow disk, the next time waits for the last one.</summary>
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
        Try(Api.Keeper.MoveLog);
        Try(Api.Keeper.KeepFirstCopy);
    }

    /// <summary>Runs a method that writes to the disk. A failure is only reported, because the next attempt may succeed.</summary>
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
