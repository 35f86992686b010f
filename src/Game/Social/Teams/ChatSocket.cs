using Bistro.Wire;
using SocketIOClient;
using SocketIOClient.Transport;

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

/// <summary>One Socket.IO connection over a WebSocket. It only listens, and never connects again by itself.</summary>
public sealed class ChatSocket : IDisposable
{
    private static readonly TimeSpan ConnectTimeout = TimeSpan.FromSeconds(5);

    private readonly TaskCompletionSource closed = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public static IDisposable Open(Uri address, string token, IChatListener listener)
    {
        var socket = new ChatSocket();
        Task.Run(() => socket.Run(address, token, listener));
        return socket;
    }

    public void Dispose() => closed.TrySetResult();

    private static void Subscribe(SocketIO client, IChatListener listener)
    {
        client.OnConnected += (_, _) => listener.Connected(client.Id);
        client.OnDisconnected += (_, _) => listener.Disconnected();
        client.OnError += (_, error) => listener.Failed(error, isRefused: true);
        client.OnAny((name, payload) => listener.Received(name, payload.Count == 0 ? "" : payload.GetValue().GetRawText()));
    }

    private async Task Run(Uri address, string token, IChatListener listener)
    {
        try
        {
            using var client = new SocketIO(address, new SocketIOOptions
            {
                Reconnection = false,
                Transport = TransportProtocol.WebSocket,
                ConnectionTimeout = ConnectTimeout,
                ExtraHeaders = new() { [TeamChatEvents.TokenHeader] = token },
            });
            Subscribe(client, listener);
            // An attempt is left to end by itself: the client can't be disposed of in the middle of one.
            await client.ConnectAsync().WaitAsync(2 * ConnectTimeout);
            await closed.Task;
            await client.DisconnectAsync().WaitAsync(ConnectTimeout);
        }
        catch (Exception exception)
        {
            listener.Failed(exception.Message, isRefused: false);
        }
    }
}
