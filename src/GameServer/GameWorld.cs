using Bistro.GameServer.Players;

namespace Bistro.GameServer;

/// <summary>
/// The world at the moment of one request. Nothing in it runs by itself: events and simulated players follow from the seed and the clock.
/// </summary>
public sealed class GameWorld
{
    private readonly Dictionary<string, Turn> turns = [];

    public string Id { get; init; } = "";
    public int Seed { get; init; }

    /// <summary>The midnight at which the world's first day began.</summary>
    public long BeganAt { get; init; }

    public long Now { get; init; }
    public Random Chance { get; init; } = Random.Shared;
    public Scenario Scenario { get; init; } = new();

    /// <summary>Whether several people play here, who may compare what they have built.</summary>
    public bool IsShared { get; init; }

    public Rulebook Rules { get; init; } = Rulebook.OfTheGame;
    public SharedRecords Records { get; init; } = new();

    public Social.ChatRooms ChatRooms { get; init; } = new();

    public int DayOf(long time) => (int)Math.Floor((time - BeganAt) / (double)Millis.Day);

    public long StartOf(int day) => BeganAt + day * Millis.Day;

    /// <summary>Random numbers that are always the same for this purpose and these numbers.</summary>
    public Dice DiceFor(string purpose, params ReadOnlySpan<long> numbers) => new(Seed, purpose, numbers);

    /// <summary>The Turn of a real player, who is brought up to date. Null if there is no player with this id.</summary>
    public Turn? TurnOf(string playerId)
    {
        if (turns.TryGetValue(playerId, out var turn)) return turn;
        if (Records.Find<PlayerRecord>(playerId) is not { } player) return null;
        turns[playerId] = turn = new(player, this);
        turn.CatchUp();
        return turn;
    }
}
