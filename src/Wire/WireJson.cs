using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Bistro.Wire;

/// <summary>The one way in which client and server write and read their messages: camel-case keys, nothing written for null.</summary>
public static class WireJson
{
    /// <summary>The options with which the server writes its replies and its save.</summary>
    public static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.General)
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
    };

    /// <summary>
    /// The same options, for requests and for what the client stores. .NET prepares each class at its first use, and meanwhile all others
    /// with the same options wait: the picture would stand still until the server's large replies are prepared. A resolver of their own
    /// keeps these apart.
    /// </summary>
    public static readonly JsonSerializerOptions OfGame = new(Options) { TypeInfoResolver = new DefaultJsonTypeInfoResolver() };

    public static string Write<T>(T message) => JsonSerializer.Serialize(message, OfGame);

    public static string WriteAnswer<T>(T answer) => JsonSerializer.Serialize(answer, Options);

    /// <summary>Reads a message. Throws a JsonException if the text isn't such a message, or is "null".</summary>
    public static T Read<T>(string json) => Read<T>(json, OfGame);

    public static T ReadAnswer<T>(string json) => Read<T>(json, Options);

    private static T Read<T>(string json, JsonSerializerOptions options) =>
        JsonSerializer.Deserialize<T>(json, options) ?? throw new JsonException("The message is null.");
}

/// <summary>Reads null as -1, for numbers in which -1 means "not given".</summary>
internal sealed class MinusOneWhenNull : JsonConverter<int>
{
    public override bool HandleNull => true;

    public override int Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.Null ? -1 : reader.GetInt32();

    public override void Write(Utf8JsonWriter writer, int value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
}

/// <summary>Reads null as 0, for times and amounts that the server may send as null.</summary>
internal class ZeroWhenNull : JsonConverter<long>
{
    public override bool HandleNull => true;

    protected virtual long ForNull => 0;

    public override long Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.Null ? ForNull : reader.GetInt64();

    public override void Write(Utf8JsonWriter writer, long value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
}

internal sealed class LongMinusOneWhenNull : ZeroWhenNull
{
    protected override long ForNull => -1;
}
