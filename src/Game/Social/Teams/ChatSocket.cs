using System.Buffers;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>Hears what happens on a connection to the team chat. The calls can come from any thread.</summary>
public interface IChatListener
{
    void Connected(string socketId);

    void Disconnected();

    /// <summary>The connection has failed. With isRefused, the server has answered, but doesn't take the player for a member.</summary>
    void Failed(string error, bool isRefused);

    void Received(string eventName, string json);
}

/// <summary>Starts to connect to the team chat. Disposing of the result closes the connection without waiting.</summary>
public delegate IDisposable OpenChatSocket(Uri address, string token, IChatListener listener);

/// <summary>
/// One Socket.IO connection over a WebSocket. It only listens, and never connects again by itself. The first digit of a packet is for the
/// transport: 0 open, 1 close, 2 ping, 3 pong, 4 message. The next digit of a message is for Socket.IO: 0 connect, 1 disconnect, 2 event, 4
/// connection refused. Other digits don't matter to a client that only listens.
/// </summary>
public sealed class ChatSocket : IDisposable
{
    /// <summary>The sizes of a packet and of the parts in which it is read, in bytes. Packets of a team chat have a few thousand.</summary>
    private const int LongestPacket = 1 << 20, SmallestPart = 4096;

    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(5);

    private readonly CancellationTokenSource end = new();

    /// <summary>True once the server has let the player into the chat. A connection that ends before that has failed.</summary>
    private bool isInChat;

    public static IDisposable Open(Uri address, string token, IChatListener listener)
    {
        var chat = new ChatSocket();
        Task.Run(() => chat.Run(address, token, listener));
        return chat;
    }

    public void Dispose() => end.Cancel();

    /// <summary>The address of the server's socket. It keeps the path that the server's own address may have.</summary>
    private static Uri DoorOf(Uri server) => new UriBuilder(server)
    {
        Scheme = server.Scheme == Uri.UriSchemeHttps ? Uri.UriSchemeWss : Uri.UriSchemeWs,
        Path = $"{server.AbsolutePath.TrimEnd('/')}/socket.io/",
        Query = "EIO=4&transport=websocket",
    }.Uri;

    /// <summary>
    /// Waits for the next packet and returns its text, which is empty when the server closes the connection. Fails on a packet that is too
    /// long, before it fills the memory.
    /// </summary>
    private static async Task<string> Receive(ClientWebSocket socket, CancellationToken cancel)
    {
        var packet = new ArrayBufferWriter<byte>();
        while (true)
        {
            var part = await socket.ReceiveAsync(packet.GetMemory(SmallestPart), cancel);
            packet.Advance(part.Count);
            if (packet.WrittenCount > LongestPacket) throw new InvalidDataException("A packet is longer than it should be");
            if (part.EndOfMessage) return Encoding.UTF8.GetString(packet.WrittenSpan);
        }
    }

    private static ValueTask Send(ClientWebSocket socket, ReadOnlyMemory<byte> packet, CancellationToken cancel) =>
        socket.SendAsync(packet, WebSocketMessageType.Text, endOfMessage: true, cancel);

    private async Task Run(Uri address, string token, IChatListener listener)
    {
        try
        {
            using var connector = new HttpMessageInvoker(ServerConnection.NewServerHandler());
            using var socket = new ClientWebSocket();
            socket.Options.SetRequestHeader(TeamChatEvents.TokenHeader, token);
            end.CancelAfter(ConnectTimeout);
            await socket.ConnectAsync(DoorOf(address), connector, end.Token);
            await Listen(socket, listener);
        }
        catch (Exception) when (isInChat)
        {
            // Most connections end like this, by breaking.
            listener.Disconnected();
        }
        catch (Exception failure)
        {
            string reason = end.IsCancellationRequested ? "The server doesn't answer" : failure.GetBaseException().Message;
            listener.Failed(reason, isRefused: false);
        }
    }

    private async Task Listen(ClientWebSocket socket, IChatListener listener)
    {
        for (var longestSilence = ConnectTimeout; ; end.CancelAfter(longestSilence))
        {
            switch (await Receive(socket, end.Token))
            {
                case ['0', .. var terms]:
                    longestSilence = LongestSilence(JsonElement.Parse(terms));
                    await Send(socket, "40"u8.ToArray(), end.Token);
                    break;
                case "2":
                    await Send(socket, "3"u8.ToArray(), end.Token);
                    break;
                case ['4', '0', .. var answer]:
                    listener.Connected(JsonElement.Parse(answer).GetProperty("sid").GetString()!);
                    isInChat = true;
                    break;
                case ['4', '2', .. var push]:
                    // If the server wants an answer, a number stands before the parts.
                    var parts = JsonElement.Parse(push[push.IndexOf('[')..]);
                    listener.Received(parts[0].GetString()!, parts.GetArrayLength() > 1 ? parts[1].GetRawText() : "");
                    break;
                case ['4', '4', .. var reason]:
                    listener.Failed(reason, isRefused: true);
                    return;
                case "" or "1" or "41":
                    throw new IOException("The server has closed the connection");
            }
        }
    }

    /// <summary>The longest time between two pings, as the server has announced it. After that, the connection counts as dead.</summary>
    private static TimeSpan LongestSilence(JsonElement terms) =>
        TimeSpan.FromMilliseconds(terms.GetProperty("pingInterval").GetInt32() + terms.GetProperty("pingTimeout").GetInt32());
}
