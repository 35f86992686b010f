using System.Globalization;
using System.Text.Json;

namespace Bistro.Game.Analytics;

/// <summary>
/// The value of a parameter of an event. The service knows three kinds: text, integer and number. A flag is sent as 1 or 0.
/// </summary>
public readonly record struct EventValue
{
    private enum Kinds : byte { Text, Integer, Number }

    private readonly Kinds kind;
    private readonly string? text;
    private readonly long integer;
    private readonly double number;

    private EventValue(Kinds kind, string? text = null, long integer = 0, double number = 0) =>
        (this.kind, this.text, this.integer, this.number) = (kind, text, integer, number);

    public static implicit operator EventValue(string? text) => new(Kinds.Text, SentNames.Of(text));
    public static implicit operator EventValue(long integer) => new(Kinds.Integer, integer: integer);
    public static implicit operator EventValue(bool flag) => flag ? 1 : 0;
    public static implicit operator EventValue(double number) => new(Kinds.Number, number: number);

    /// <summary>Writes the value as a property that is named after its kind.</summary>
    public void WriteTo(Utf8JsonWriter json)
    {
        switch (kind)
        {
            case Kinds.Text: json.WriteString("text", text); break;
            case Kinds.Integer: json.WriteNumber("integer", integer); break;
            case Kinds.Number when double.IsFinite(number): json.WriteNumber("number", number); break;
            default: json.WriteNull("number"); break;
        }
    }

    public override string ToString() => kind switch
    {
        Kinds.Text => text ?? "",
        Kinds.Integer => integer.ToString(CultureInfo.InvariantCulture),
        _ => number.ToString(CultureInfo.InvariantCulture),
    };
}
