using System.Text.Json.Serialization;

namespace Bistro.GameServer.Calendar;

/// One run of an event. Round counts the earlier runs of its kind, so themes take turns by it.
/// Level is the player's when he joined: goals and prizes that go by it stay the same to the end.
public sealed record ScheduledEvent(EventKind Kind, int Round, long StartsAt, long EndsAt, int Level)
{
    /// Never used for another run, also not by a world that began on another day.
    [JsonIgnore]
    public string Id => $"{Kind}-{StartsAt / Millis.Day}";

    /// The theme or kind whose turn it is.
    public T InTurn<T>(IReadOnlyList<T> themes) => themes[Round % themes.Count];
}

internal sealed record EventRules(Action<Turn, ScheduledEvent>? Started, Action<Turn, ScheduledEvent>? Ended);
