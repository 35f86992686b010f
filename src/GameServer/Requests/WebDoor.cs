using System.Net;
using System.Text;
using Bistro.Wire;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Bistro.GameServer;

/// <summary>The web server that receives requests from other programs and sends the answers.</summary>
internal sealed class WebDoor
{
    private const string ContentPath = "/content/", ChatPath = "/socket.io";
    private const string Json = "application/json", Drawing = "image/svg+xml";

    private readonly WebApplication web;
    private readonly GameServerOptions options;
    private readonly ChatDoor chat;

    private readonly Lock asking = new();
    private Task<ContentIndex>? index;

    /// <summary>Builds the web server while "reading" reads the save, as both take equally long.</summary>
    public WebDoor(GameServerOptions options, Task<GameApi> reading)
    {
        this.options = options;
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(kestrel =>
        {
            // On Windows, "localhost" takes two seconds if nobody listens at its newer address. Both addresses can only be used with a
            // fixed port.
            if (options.Port == 0 || !IPAddress.IsLoopback(options.Address)) kestrel.Listen(options.Address, options.Port);
            else kestrel.ListenLocalhost(options.Port);
            kestrel.Limits.MaxRequestBodySize = ApiRequest.LongestBody;
            kestrel.Limits.MaxRequestLineSize = ApiRequest.LongestPath;
        });
        builder.Services.AddSingleton<IHostLifetime, NoLifetime>();
        builder.Services.Configure<HostOptions>(host => host.ShutdownTimeout = TimeSpan.FromSeconds(1));
        if (options.IsShared) builder.Services.AddResponseCompression(packing => packing.MimeTypes = [Json, Drawing]);
        web = builder.Build();
        Api = reading.GetAwaiter().GetResult();
        chat = new(Api, web.Lifetime.ApplicationStopping);
        // Compression would only cost time if both are on the same machine.
        if (options.IsShared) web.UseResponseCompression();
        web.UseWebSockets();
        web.Run(AnswerOrTell);
    }

    public GameApi Api { get; }

    public string Address => web.Urls.First();

    public void Open() => web.Start();

    public async Task Close()
    {
        await web.StopAsync();
        await web.DisposeAsync();
    }

    internal static async Task<string> ReadBody(HttpRequest request)
    {
        using var reader = new StreamReader(request.Body, Encoding.UTF8);
        return await reader.ReadToEndAsync();
    }

    /// <summary>
    /// Answers a request, and writes into the log if the server can't. A broken connection or a malformed request is the caller's trouble,
    /// and isn't logged.
    /// </summary>
    private async Task AnswerOrTell(HttpContext http)
    {
        try
        {
            await Answer(http);
        }
        catch (Exception failure) when (failure is not (BadHttpRequestException or ConnectionResetException or OperationCanceledException))
        {
            Console.Error.WriteLine($"{http.Request.Method} {http.Request.Path} failed: {failure}");
            throw;
        }
    }

    private async Task Answer(HttpContext http)
    {
        string path = http.Features.Get<IHttpRequestFeature>()!.RawTarget;
        // Only a browser names an origin. Any web page could otherwise create players on a server without a password.
        if (http.Request.Headers.ContainsKey("Origin"))
            http.Response.StatusCode = 403;
        else if (path.StartsWith(ContentPath, StringComparison.Ordinal))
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

    private async Task SendContent(HttpResponse response, string address)
    {
        if (address == "index.json") await response.WriteAsJsonAsync(await ReadIndex(), WireJson.Options);
        else if (Api.Content.Find(address) is { } file)
        {
            if (file.EndsWith(".svg", StringComparison.Ordinal)) response.ContentType = Drawing;
            await response.SendFileAsync(file);
        }
        else response.StatusCode = 404;
    }

    /// <summary>
    /// Reads the index of the content. Requests that come meanwhile get the same one. It takes a while and needs no password, so a stranger
    /// who asks for it again and again would otherwise keep all processors busy.
    /// </summary>
    private Task<ContentIndex> ReadIndex()
    {
        lock (asking) return index is { IsCompleted: false } ? index : index = Task.Run(Api.Content.Index);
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

    /// <summary>Keeps the web server from reacting to Ctrl-C. It would otherwise stop by itself while the game runs on.</summary>
    private sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }
}
