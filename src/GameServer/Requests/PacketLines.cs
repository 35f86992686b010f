using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Bistro.GameServer;

/// <summary>Sends and receives the packets of a SocketIoSession.</summary>
internal interface IPacketLine
{
    Task Send(string packet, CancellationToken cancel);

    /// <summary>Waits for the next packet. Null if the client has closed the connection or has sent too large a packet.</summary>
    Task<string?> Receive(CancellationToken cancel);

    Task Close(CancellationToken cancel);
}

internal sealed class WebSocketLine(WebSocket socket) : IPacketLine
{
    private readonly byte[] buffer = new byte[SocketIoSession.LongestPacket];

    public Task Send(string packet, CancellationToken cancel) =>
        socket.SendAsync(Encoding.UTF8.GetBytes(packet), WebSocketMessageType.Text, endOfMessage: true, cancel);

    public async Task<string?> Receive(CancellationToken cancel)
    {
        for (int length = 0; length < buffer.Length;)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(length), cancel);
            if (part.MessageType == WebSocketMessageType.Close) return null;
            length += part.Count;
            if (part.EndOfMessage) return Encoding.UTF8.GetString(buffer, 0, length);
        }
        return null;
    }

    public Task Close(CancellationToken cancel) => socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, cancel);
}

/// <summary>Transports packets by plain requests: the client fetches packets with GET and sends its own with POST.</summary>
internal sealed class PollingLine : IPacketLine
{
    private const char Separator = '\u001e';
    private const int MostWaiting = 100;

    private readonly Channel<string> outgoing = Channel.CreateBounded<string>(MostWaiting);
    private readonly Channel<string?> incoming = Channel.CreateBounded<string?>(MostWaiting);

    public Task Send(string packet, CancellationToken cancel) => outgoing.Writer.WriteAsync(packet, cancel).AsTask();

    public Task<string?> Receive(CancellationToken cancel) => incoming.Reader.ReadAsync(cancel).AsTask();

    public Task Close(CancellationToken cancel)
    {
        outgoing.Writer.TryComplete();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Waits until there are packets for the client, and returns them all. After the connection was closed, returns a packet that says so.
    /// </summary>
    public async Task<string> Fetch(CancellationToken cancel)
    {
        List<string> packets = [];
        while (packets.Count == 0 && await outgoing.Reader.WaitToReadAsync(cancel))
            while (outgoing.Reader.TryRead(out string? packet)) packets.Add(packet);
        return packets.Count == 0 ? "1" : string.Join(Separator, packets);
    }

    public void Bring(string packets)
    {
        if (packets.Length > SocketIoSession.LongestPacket) incoming.Writer.TryWrite(null);
        else foreach (string packet in packets.Split(Separator)) incoming.Writer.TryWrite(packet);
    }
}
