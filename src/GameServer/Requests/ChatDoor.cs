using System.Collections.Concurrent;
using Bistro.Wire;
using Microsoft.AspNetCore.Http;

namespace Bistro.GameServer;

/// <summary>Connects clients with the team chat by Socket.IO. The game uses a WebSocket; other clients may use plain requests.</summary>
internal sealed class ChatDoor(GameApi api, CancellationToken stopping)
{
    private readonly ConcurrentDictionary<string, PollingLine> pollers = [];

    public Task Answer(HttpContext http)
    {
        var query = http.Request.Query;
        if (query["EIO"] != "4") return Refuse(http);
        if (http.WebSockets.IsWebSocketRequest) return query.ContainsKey("sid") ? Refuse(http) : Talk(http);
        if (query["transport"] != "polling") return Refuse(http);
        if (!query.ContainsKey("sid"))
        {
            if (http.Request.Method != "GET") return Refuse(http);
            return api.KnowsLogin(TokenOf(http)) ? Poll(http, Open(http)) : TurnAway(http);
        }
        return pollers.TryGetValue(query["sid"].ToString(), out var line) ? Poll(http, line) : Refuse(http);
    }

    private static Task Refuse(HttpContext http)
    {
        http.Response.StatusCode = 400;
        return Task.CompletedTask;
    }

    /// <summary>
    /// Refuses a stranger in Socket.IO's own words. A session for him would outlast his request, and many strangers would fill the memory.
    /// </summary>
    private static Task TurnAway(HttpContext http)
    {
        http.Response.StatusCode = 403;
        return http.Response.WriteAsync("""{"code":4,"message":"Forbidden"}""");
    }

    private static string? TokenOf(HttpContext http) => http.Request.Headers[TeamChatEvents.TokenHeader];

    private static async Task Poll(HttpContext http, PollingLine line)
    {
        http.Response.ContentType = "text/plain; charset=utf-8";
        bool isPost = http.Request.Method == "POST";
        if (isPost) line.Bring(await WebDoor.ReadBody(http.Request));
        await http.Response.WriteAsync(isPost ? "ok" : await line.Fetch(http.RequestAborted));
    }

    private async Task Talk(HttpContext http)
    {
        using var socket = await http.WebSockets.AcceptWebSocketAsync();
        await NewSession(http, new WebSocketLine(socket)).Run(stopping);
    }

    private PollingLine Open(HttpContext http)
    {
        var line = new PollingLine();
        _ = Keep(NewSession(http, line), line);
        return line;
    }

    /// <summary>Runs a session. Its connection is kept a little longer, so that the client can fetch the last packets.</summary>
    private async Task Keep(SocketIoSession session, PollingLine line)
    {
        pollers[session.Id] = line;
        try
        {
            await session.Run(stopping);
        }
        finally
        {
            await line.Close(stopping);
            await Task.Delay(SocketIoSession.PingTimeout, stopping).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            pollers.TryRemove(session.Id, out _);
        }
    }

    private SocketIoSession NewSession(HttpContext http, IPacketLine line)
    {
        string? token = TokenOf(http);
        return new(line, guest => api.Listen(token, guest));
    }
}
