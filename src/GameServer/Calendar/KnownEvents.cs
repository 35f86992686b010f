using System.Text.Json;
using System.Text.Json.Serialization;

namespace Bistro.GameServer.Calendar;

/// <summary>Leaves out events of newer versions when a save is read. Otherwise the save would seem to be damaged.</summary>
internal sealed class KnownEvents : JsonConverter<List<ScheduledEvent>>
{
    public override List<ScheduledEvent> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
    [
        .. JsonSerializer.Deserialize<List<JsonElement>>(ref reader, options)!
            .Where(static joined => joined.GetProperty("kind").ValueKind != JsonValueKind.String
                || Enum.TryParse(joined.GetProperty("kind").GetString(), out EventKind _))
            .Select(joined => joined.Deserialize<ScheduledEvent>(options)!),
    ];

    public override void Write(Utf8JsonWriter writer, List<ScheduledEvent> events, JsonSerializerOptions options) =>
        JsonSerializer.Serialize(writer, events, options);
}
