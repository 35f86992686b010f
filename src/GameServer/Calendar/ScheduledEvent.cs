using System.Text.Json.Serialization;

namespace Bistro.GameServer.Calendar;

/// <summary>
/// One run of an event. Round counts the earlier runs of its kind, so themes take turns by it.
/// Level is the player's when he joined: goals and prizes that go by it stay the same to the end.
/// </summary>
public sealed record ScheduledEvent(EventKind Kind, int Round, long StartsAt, long EndsAt, int Level)
{
    /// <summary>Never used for another run, also not by a world that began on another day.</summary>
    [JsonIgnore]
    public string Id => $"{Kind}-{StartsAt / Millis.Day}";

    /// <summary>The theme or kind whose turn it is.</summary>
    public T InTurn<T>(IReadOnlyList<T> themes) => themes[Round % themes.Count];
}

internal sealed record EventRules(Action<Turn, ScheduledEvent>? Started, Action<Turn, ScheduledEvent>? Ended);
