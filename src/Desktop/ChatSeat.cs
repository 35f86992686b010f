using Bistro.Engine;
using Bistro.Game.Social;
using Bistro.GameServer;
using Bistro.GameServer.Social;

namespace Bistro.Desktop;

/// <summary>Connects the player to the team chat of the server within this program, without a socket.</summary>
internal sealed class ChatSeat(IChatListener listener) : IChatGuest, IDisposable
{
    private readonly Lock gate = new();
    private IDisposable? seat;
    private bool isLeft;

    /// <summary>Connects in the background, as a socket does. The listener is told when the connection is there.</summary>
    public static IDisposable Take(GameApi api, string token, IChatListener listener)
    {
        var taken = new ChatSeat(listener);
        Task.Run(() => taken.Enter(api, token));
        return taken;
    }

    public void Welcome() => listener.Connected(Guid.NewGuid().ToString("N"));

    public void Push(string eventName, string json) => listener.Received(eventName, json);

    public void Close() => listener.Disconnected();

    public void Dispose()
    {
        lock (gate)
        {
            isLeft = true;
            seat?.Dispose();
        }
    }

    private void Enter(GameApi api, string token)
    {
        BackgroundWork.GiveWay();
        try
        {
            var entered = api.Listen(token, this);
            if (entered == null) listener.Failed("No member of a team", isRefused: true);
            lock (gate)
            {
                seat = entered;
                if (isLeft) seat?.Dispose();
            }
        }
        catch (Exception failure)
        {
            listener.Failed(failure.Message, isRefused: false);
        }
    }
}
