namespace Bistro.GameServer.Social;

/// <summary>The connection to a member who listens to the chat. Its methods must return quickly, as the server waits for them.</summary>
public interface IChatGuest
{
    /// <summary>Tells the member that he is connected to the chat. Called once, before the first Push.</summary>
    void Welcome();

    void Push(string eventName, string json);

    /// <summary>Ends the connection, because the player has left the team.</summary>
    void Close();
}

/// <summary>The players who listen to the chat of their team at this moment. Nothing of this is saved.</summary>
public sealed class ChatRooms
{
    private readonly Lock gate = new();
    private Seat[] seats = [];

    /// <summary>The ids of some players who listen to their team's chat: one player for each team.</summary>
    public IEnumerable<string> Speakers => seats.DistinctBy(seat => seat.TeamId).Select(seat => seat.PlayerId);

    /// <summary>Adds a listener to a team's chat. Disposing of the result removes him.</summary>
    public IDisposable Enter(string teamId, string playerId, IChatGuest guest)
    {
        var seat = new Seat(this, teamId, playerId, guest);
        guest.Welcome();
        lock (gate) seats = [.. seats, seat];
        return seat;
    }

    public bool HasListeners(string teamId) => Array.Exists(seats, seat => seat.TeamId == teamId);

    public void Push(string teamId, string eventName, string json)
    {
        foreach (var seat in seats)
            if (seat.TeamId == teamId) seat.Guest.Push(eventName, json);
    }

    public void ShowOut(string playerId)
    {
        foreach (var seat in Array.FindAll(seats, seat => seat.PlayerId == playerId))
        {
            seat.Dispose();
            seat.Guest.Close();
        }
    }

    private sealed record Seat(ChatRooms Rooms, string TeamId, string PlayerId, IChatGuest Guest) : IDisposable
    {
        public void Dispose()
        {
            lock (Rooms.gate) Rooms.seats = Array.FindAll(Rooms.seats, seat => !ReferenceEquals(seat, this));
        }
    }
}
