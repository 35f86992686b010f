using System.Text.Json.Serialization;

namespace Bistro.GameServer.Calendar;

/// <summary>
/// One run of an event that the player has joined. Round is the number of earlier runs, by which themes take turns. Level is the player's
/// level when he joined, so that goals and rewards stay the same until the end.
/// </summary>
public sealed record ScheduledEvent(EventKind Kind, int Round, long StartsAt, long EndsAt, int Level)
{
    /// <summary>The id of this run of the event. No two runs have the same id, not even in worlds that began on different days.</summary>
    [JsonIgnore]
    public string Id => $"{Kind}-{StartsAt / Millis.Day}";

    /// <summary>Returns the theme of this run from the event's list of themes, which take turns from run to run.</summary>
    public T InTurn<T>(IReadOnlyList<T> themes) => themes[Round % themes.Count];
}

internal sealed record EventRules(Action<Turn, ScheduledEvent>? Started, Action<Turn, ScheduledEvent>? Ended);
