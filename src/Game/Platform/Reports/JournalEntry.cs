using System.Text.Json;
using Bistro.Game.Analytics;

namespace Bistro.Game.Platform;

/// <summary>One thing that an outside service was told. Parameters is null for an event without a list of them.</summary>
public sealed record JournalEntry(DateTimeOffset Time, string Service, string Name, (string Name, EventValue Value)[]? Parameters)
{
    /// <summary>The parameter that is left out of the file, because it proves a purchase to the store.</summary>
    private const string SecretParameter = "purchase_token";

    public EventValue this[string parameter] => Parameters!.First(candidate => candidate.Name == parameter).Value;

    public void WriteTo(Utf8JsonWriter json)
    {
        json.WriteStartObject();
        json.WriteString("time", Time);
        json.WriteString("service", Service);
        json.WriteString("name", Name);
        if (Parameters != null)
        {
            json.WriteStartArray("parameters");
            foreach (var (name, value) in Parameters)
            {
                json.WriteStartObject();
                json.WriteString("name", name);
                if (name != SecretParameter) value.WriteTo(json);
                json.WriteEndObject();
            }
            json.WriteEndArray();
        }
        json.WriteEndObject();
    }

    /// <summary>The entry as one line of text, such as "rate point=5".</summary>
    public override string ToString() => Name + string.Concat((Parameters ?? []).Select(
        parameter => $" {parameter.Name}={(parameter.Name == SecretParameter ? "…" : parameter.Value.ToString())}"));
}
