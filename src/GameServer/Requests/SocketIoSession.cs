using System.Net.WebSockets;
using System.Threading.Channels;
using Bistro.GameServer.Social;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// A player's connection to the team chat, by Socket.IO version 4. The first digit of a packet belongs to the transport: 0 open, 1 close, 2
/// ping, 3 pong, 4 message. The next digit of a message belongs to Socket.IO: 0 connect, 1 disconnect, 2 event, 4 connection refused.
/// </summary>
internal sealed class SocketIoSession(IPacketLine line, Func<IChatGuest, IDisposable?> admit) : IChatGuest
{
    public const int PingInterval = 25_000, PingTimeout = 20_000, LongestPacket = 4096;

    /// <summary>How many packets may wait for a slow client. After that, it is disconnected and must read the whole chat again.</summary>
    private const int LongestBacklog = 2000;

    private readonly Channel<string> outbox = Channel.CreateBounded<string>(LongestBacklog);
    private IDisposable? seat;

    public string Id { get; } = NewId();

    public void Welcome() => Send($$"""40{"sid":"{{NewId()}}"}""");

    public void Push(string eventName, string json) => Send($"42[\"{eventName}\",{json}]");

    public void Close()
    {
        Send("41");
        outbox.Writer.TryComplete();
    }

    /// <summary>Runs the session until one side closes it, the client no longer answers, or the server stops.</summary>
    public async Task Run(CancellationToken stopping)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(stopping);
        end.CancelAfter(PingTimeout);
        Send("0" + WireJson.WriteAnswer(new { Sid = Id, Upgrades = (string[])[], PingInterval, PingTimeout, MaxPayload = LongestPacket }));
        using var pings = new Timer(_ => Send("2"), null, PingInterval, PingInterval);
        try
        {
            await Task.WhenAll(Write(end.Token), Read(end));
        }
        catch (Exception failure) when (failure is OperationCanceledException or WebSocketException)
        {
            // A broken connection is the usual end of a session.
        }
        catch (Exception failure)
        {
            Console.Error.WriteLine($"The team chat lost a listener: {failure}");
        }
    }

    private static string NewId() => Guid.NewGuid().ToString("N");

    private void Send(string packet)
    {
        if (!outbox.Writer.TryWrite(packet)) outbox.Writer.TryComplete();
    }

    private async Task Write(CancellationToken cancel)
    {
        await foreach (string packet in outbox.Reader.ReadAllAsync(cancel)) await line.Send(packet, cancel);
        await line.Close(cancel);
    }

    private async Task Read(CancellationTokenSource end)
    {
        try
        {
            while (await line.Receive(end.Token) is { } packet and not ("1" or "41"))
            {
                if (packet.StartsWith("40", StringComparison.Ordinal) && seat == null) Connect(packet[2..]);
                // All players wait while a stranger is looked up, so he can't ask again.
                if (seat == null) break;
                end.CancelAfter(PingInterval + PingTimeout);
            }
        }
        finally
        {
            seat?.Dispose();
            outbox.Writer.TryComplete();
        }
    }

    private void Connect(string request)
    {
        string space = request.StartsWith('/') ? request.Split(',')[0] : "/";
        if (space != "/") Send($$"""44{{space}},{"message":"Invalid namespace"}""");
        else if ((seat = admit(this)) == null) Send("""44{"message":"No member of a team"}""");
    }
}
