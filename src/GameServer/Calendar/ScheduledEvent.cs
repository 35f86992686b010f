using System.Text.Json.Serialization;

namespace Bistro.GameServer.Calendar;

/// <summary>
/// One run of an event for a player. Round is the number of earlier runs, by which themes take turns. Level is the player's level when he
/// joined, so that goals and rewards stay the same until the end.
/// </summary>
public sealed record ScheduledEvent(EventKind Kind, int Round, long StartsAt, long EndsAt, int Level)
{
    /// <summary>The id of this run. No other run ever has the same, not even in a world that began on another day.</summary>
    [JsonIgnore]
    public string Id => $"{Kind}-{StartsAt / Millis.Day}";

    /// <summary>The theme whose turn it is in this run.</summary>
    public T InTurn<T>(IReadOnlyList<T> themes) => themes[Round % themes.Count];
}

internal sealed record EventRules(Action<Turn, ScheduledEvent>? Started, Action<Turn, ScheduledEvent>? Ended);
