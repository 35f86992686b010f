using Bistro.Game.Social;
using Bistro.GameServer.Social;

namespace Bistro.Tests;

/// <summary>
/// Passes the messages of the team's chat from the server to the game without a network. For the
/// chat, too, time passes by the game's clock.
/// </summary>
public sealed class InProcessChat(InProcessServer server, TimeProvider clock)
{
    private readonly List<Line> lines = [];
    private DateTimeOffset nextTick;

    /// <summary>
    /// Whether the chat can be reached. If not, its connections break and no new one succeeds, while all other requests still do.
    /// </summary>
    public bool IsReachable { get; set; } = true;

    public int OpenSockets => lines.Count;

    private bool IsUp => IsReachable && server.IsConnected;

    public IDisposable Open(Uri address, string token, IChatListener listener)
    {
        var line = new Line(this, listener);
        if (!IsUp) listener.Failed("The cable is pulled", isRefused: false);
        else if ((line.Seat = server.Api.Listen(token, line)) == null) listener.Failed("No member of a team", isRefused: true);
        else lines.Add(line);
        return line;
    }

    /// <summary>Sends the game an event that the server's rules would never send.</summary>
    public void Push(string eventName, string json) => lines.ForEach(line => line.Push(eventName, json));

    public void Tick()
    {
        while (!IsUp && lines.Count > 0) lines[0].Close();
        if (lines.Count == 0 || clock.GetUtcNow() < nextTick) return;
        nextTick = clock.GetUtcNow().AddSeconds(1);
        server.Api.PushWhatIsDue();
    }

    private sealed class Line(InProcessChat chat, IChatListener listener) : IChatGuest, IDisposable
    {
        public IDisposable? Seat { get; set; }

        public void Welcome() => listener.Connected("in-process");

        public void Push(string eventName, string json) => listener.Received(eventName, json);

        public void Close()
        {
            Dispose();
            listener.Disconnected();
        }

        public void Dispose()
        {
            Seat?.Dispose();
            chat.lines.Remove(this);
        }
    }
}
