namespace Bistro.GameServer.Social;

/// <summary>The far end of a member's socket. It is called while the server is busy, so it must only pass on what it gets.</summary>
public interface IChatGuest
{
    /// <summary>Comes before the first push.</summary>
    void Welcome();

    void Push(string eventName, string json);

    /// <summary>The player is no member any more.</summary>
    void Close();
}

/// <summary>Who listens to which team's chat just now. Nothing of it is saved.</summary>
public sealed class ChatRooms
{
    private readonly Lock gate = new();
    private Seat[] seats = [];

    /// <summary>One listener of each team.</summary>
    public IEnumerable<string> Speakers => seats.DistinctBy(seat => seat.TeamId).Select(seat => seat.PlayerId);

    /// <summary>Dispose of the result to leave.</summary>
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
