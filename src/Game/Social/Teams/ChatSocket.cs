using System.Buffers;
using System.Net.WebSockets;
using System.Text;
using System.Text.Json;
using Bistro.Game.Connection;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>Hears one connection to the team chat, on any thread.</summary>
public interface IChatListener
{
    void Connected(string socketId);

    void Disconnected();

    /// <summary>Refused: the server is there, and doesn't take the player for a member.</summary>
    void Failed(string error, bool isRefused);

    void Received(string eventName, string json);
}

/// <summary>Starts to connect. Disposing of the result closes the connection, without waiting.</summary>
public delegate IDisposable OpenChatSocket(Uri address, string token, IChatListener listener);

/// <summary>
/// One Socket.IO connection over a WebSocket. It only listens, and never connects again by itself.
/// A packet's first digit is the transport's: 0 open, 1 close, 2 ping, 3 pong, 4 message. A message's next digit is Socket.IO's own:
/// 0 connect, 1 disconnect, 2 event, 4 connection refused. No other is for who only listens.
/// </summary>
public sealed class ChatSocket : IDisposable
{
    /// <summary>In bytes. The longest message of a team has some thousands.</summary>
    private const int LongestPacket = 1 << 20, SmallestPart = 4096;

    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(5);

    private readonly CancellationTokenSource end = new();

    public static IDisposable Open(Uri address, string token, IChatListener listener)
    {
        var chat = new ChatSocket();
        Task.Run(() => chat.Run(address, token, listener));
        return chat;
    }

    public void Dispose() => end.Cancel();

    /// <summary>Behind the server's own path, if it has one.</summary>
    private static Uri DoorOf(Uri server) => new UriBuilder(server)
    {
        Scheme = server.Scheme == Uri.UriSchemeHttps ? Uri.UriSchemeWss : Uri.UriSchemeWs,
        Path = $"{server.AbsolutePath.TrimEnd('/')}/socket.io/",
        Query = "EIO=4&transport=websocket",
    }.Uri;

    /// <summary>Empty when the server closes the connection. A packet that is too long ends it, before it fills the memory.</summary>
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
        bool isOpen = false;
        try
        {
            using var connector = new HttpMessageInvoker(ServerConnection.NewServerHandler());
            using var socket = new ClientWebSocket();
            socket.Options.SetRequestHeader(TeamChatEvents.TokenHeader, token);
            end.CancelAfter(ConnectTimeout);
            await socket.ConnectAsync(DoorOf(address), connector, end.Token);
            isOpen = true;
            await Listen(socket, listener);
        }
        catch (Exception) when (isOpen)
        {
            // A line that breaks is the usual end.
            listener.Disconnected();
        }
        catch (Exception failure)
        {
            listener.Failed(failure.GetBaseException().Message, isRefused: false);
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
                    break;
                case ['4', '2', .. var push]:
                    // Before its parts stands a number, if the server would like an answer.
                    var parts = JsonElement.Parse(push[push.IndexOf('[')..]);
                    listener.Received(parts[0].GetString()!, parts.GetArrayLength() > 1 ? parts[1].GetRawText() : "");
                    break;
                case ['4', '4', .. var reason]:
                    listener.Failed(reason, isRefused: true);
                    return;
                case "" or "1" or "41":
                    listener.Disconnected();
                    return;
            }
        }
    }

    /// <summary>The server says how often it sends a ping. A line that brings none is dead, which nothing else may tell for minutes.</summary>
    private static TimeSpan LongestSilence(JsonElement terms) =>
        TimeSpan.FromMilliseconds(terms.GetProperty("pingInterval").GetInt32() + terms.GetProperty("pingTimeout").GetInt32());
}
