using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Bistro.Wire;

/// <summary>The one way in which client and server write and read their messages: camel-case keys, nothing written for null.</summary>
public static class WireJson
{
    /// <summary>For what a server answers and saves.</summary>
    public static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.General)
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
    };

    /// <summary>
    /// The same for requests, and for what the game keeps. .NET prepares each class at its first use, and whoever needs another one with
    /// the same options waits meanwhile: the picture would stand still until the large answers are prepared. Options that are equal count
    /// as the same, unless they have a resolver of their own.
    /// </summary>
    public static readonly JsonSerializerOptions OfGame = new(Options) { TypeInfoResolver = new DefaultJsonTypeInfoResolver() };

    public static string Write<T>(T message) => JsonSerializer.Serialize(message, OfGame);

    public static string WriteAnswer<T>(T answer) => JsonSerializer.Serialize(answer, Options);

    /// <summary>Fails with a JsonException when the text is not such a message, the text "null" included.</summary>
    public static T Read<T>(string json) => Read<T>(json, OfGame);

    public static T ReadAnswer<T>(string json) => Read<T>(json, Options);

    private static T Read<T>(string json, JsonSerializerOptions options) =>
        JsonSerializer.Deserialize<T>(json, options) ?? throw new JsonException("The message is null.");
}

/// <summary>For numbers in which -1 stands for "not given": a null from the server reads as -1 too.</summary>
internal sealed class MinusOneWhenNull : JsonConverter<int>
{
    public override bool HandleNull => true;

    public override int Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.Null ? -1 : reader.GetInt32();

    public override void Write(Utf8JsonWriter writer, int value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
}

/// <summary>For times and amounts that the server may send as null, which stands for 0.</summary>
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
