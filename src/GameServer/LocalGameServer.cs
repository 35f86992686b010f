using System.Net;
using System.Text;
using Bistro.GameServer.Players;
using Bistro.Wire;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Bistro.GameServer;

/// <summary>The game server, which only this machine can reach unless its options say otherwise.</summary>
public sealed class LocalGameServer : IDisposable
{
    private const string ContentPath = "/content/", ChatPath = "/socket.io";
    private const string Json = "application/json", Drawing = "image/svg+xml";

    private readonly WebApplication web;
    private readonly GameServerOptions options;
    private readonly ChatDoor chat;
    private readonly Timer chatClock, copyClock;
    private readonly PeriodicTimer logClock = new(TimeSpan.FromSeconds(1));

    private LocalGameServer(GameServerOptions options)
    {
        this.options = options;
        // Reading the save takes as long as building the web server.
        var api = Task.Run(() => new GameApi(options));
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            // "localhost" is tried by its newer address first, and on Windows that takes two seconds when nobody is there. But only a
            // chosen port can be the same at both.
            if (options.Port == 0 || !IPAddress.IsLoopback(options.Address)) kestrel.Listen(options.Address, options.Port);
            else kestrel.ListenLocalhost(options.Port);
            kestrel.Limits.MaxRequestBodySize = ApiRequest.LongestBody;
            kestrel.Limits.MaxRequestLineSize = ApiRequest.LongestPath;
        });
        builder.Services.AddSingleton<IHostLifetime, NoLifetime>();
        builder.Services.Configure<HostOptions>(host => host.ShutdownTimeout = TimeSpan.FromSeconds(1));
        if (options.IsShared) builder.Services.AddResponseCompression(packing => packing.MimeTypes = [Json, Drawing]);
        web = builder.Build();
        Api = api.GetAwaiter().GetResult();
        chat = new(Api, web.Lifetime.ApplicationStopping);
        // Within one program it would only cost time.
        if (options.IsShared) web.UseResponseCompression();
        web.UseWebSockets();
        web.Run(Answer);
        chatClock = new(_ => PushWhatIsDue(), null, TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(1));
        copyClock = new(_ => Try(Api.KeepCopy), null, TimeSpan.FromMinutes(1), TimeSpan.FromMinutes(10));
        _ = KeepMovingLog();
    }

    public GameApi Api { get; }

    /// <summary>Without a slash at the end.</summary>
    public string BaseUrl => web.Urls.First();

    /// <summary>The client's secrets as they lie beside the copies of the save, the newest first.</summary>
    public static IEnumerable<string> SecretsCopies(string dataFolder) => SaveFolder.SecretsCopies(dataFolder);

    public static LocalGameServer Start(GameServerOptions options)
    {
        var server = new LocalGameServer(options);
        server.web.Start();
        return server;
    }

    /// <summary>Runs the server alone until the program is asked to end.</summary>
    public static void Run(GameServerOptions options)
    {
        using var end = new ManualResetEventSlim();
        // Until the server has ended, so that a second request doesn't cut its last save short.
        using var requests = new EndRequests(end.Set);
        using var server = Start(options);
        server.Api.SaveReplaced = static () => Console.Error.WriteLine(
            "Another program has replaced the save. Please end the server: what is played now is only kept in the folder \"copies\".");
        Tell($"The game server listens on {server.BaseUrl}");
        var hour = TimeSpan.FromHours(1);
        using var hours = new Timer(_ => Tell($"Players in the last hour: {server.Api.CountPlayers()}"), null, hour, hour);
        end.Wait();
    }

    private static void Tell(string news) => Console.WriteLine($"{DateTime.UtcNow:u} {news}");

    public async Task StopAsync()
    {
        await chatClock.DisposeAsync();
        logClock.Dispose();
        await copyClock.DisposeAsync();
        await web.StopAsync();
        await web.DisposeAsync();
        Try(Api.KeepCopy);
        Api.Dispose();
    }

    public void Dispose() => StopAsync().GetAwaiter().GetResult();

    private async Task Answer(HttpContext http)
    {
        options.BeforeAnswer?.Invoke();
        string path = http.Features.Get<IHttpRequestFeature>()!.RawTarget;
        if (path.StartsWith(ContentPath, StringComparison.Ordinal))
            await SendContent(http.Response, Uri.UnescapeDataString(path[ContentPath.Length..].Split('?')[0]));
        else if (http.Request.Path.StartsWithSegments(ChatPath))
            await chat.Answer(http);
        else if (path == "/faults" && http.Request.Method == "PUT" && options.FaultsOverHttp)
            await TakeFaults(http);
        else
            await Send(http, Api.Answer(new(http.Request.Method, path, await ReadBody(http.Request))
            {
                AuthToken = http.Request.Headers["auth-token"],
                PlayerToken = http.Request.Headers["X-JWT-Token"],
                RequestId = http.Request.Headers["X-Request-Id"],
            }));
    }

    private async Task TakeFaults(HttpContext http)
    {
        if (Api.IsClient(http.Request.Headers["auth-token"])) Api.Faults = WireJson.Read<Faults>(await ReadBody(http.Request));
        else http.Response.StatusCode = 401;
    }

    /// <summary>One time after the other, however slow the disk is.</summary>
    private async Task KeepMovingLog()
    {
        while (await logClock.WaitForNextTickAsync()) Try(Api.MoveLog);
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

    private async Task SendContent(HttpResponse response, string address)
    {
        if (address == "index.json") await response.WriteAsJsonAsync(Api.Content.Index(), WireJson.Options);
        else if (Api.Content.Find(address) is { } file)
        {
            if (file.EndsWith(".svg", StringComparison.Ordinal)) response.ContentType = Drawing;
            await response.SendFileAsync(file);
        }
        else response.StatusCode = 404;
    }

    internal static async Task<string> ReadBody(HttpRequest request)
    {
        using var reader = new StreamReader(request.Body, Encoding.UTF8);
        return await reader.ReadToEndAsync();
    }

    private static async Task Send(HttpContext http, ApiReply reply)
    {
        if (reply.DelaySeconds > 0) await Task.Delay(TimeSpan.FromSeconds(reply.DelaySeconds), http.RequestAborted);
        byte[] bytes = Encoding.UTF8.GetBytes(reply.Body);
        http.Response.StatusCode = reply.Status;
        http.Response.ContentType = $"{Json}; charset=utf-8";
        http.Response.ContentLength = bytes.Length;
        await http.Response.Body.WriteAsync(reply.IsCut ? bytes.AsMemory(0, bytes.Length / 2) : bytes);
        if (reply.IsCut)
        {
            await http.Response.Body.FlushAsync();
            http.Abort();
        }
    }

    /// <summary>Leaves Ctrl-C to the program around it. The usual lifetime would end the server and let the game go on.</summary>
    private sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }
}
