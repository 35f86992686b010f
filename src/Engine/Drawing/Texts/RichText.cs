using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>A piece of text in one look, or a small picture between the letters.</summary>
internal readonly record struct TextPiece(
    string Text, SKColor? Color, bool IsBold, float Scale, string? Sprite = null, string? Link = null);

/// <summary>The look that a style tag gives to the words inside it.</summary>
public sealed record NamedStyle(SKColor? Color = null, float Scale = 1, bool IsBold = false);

/// <summary>
/// Reads the tags that texts may carry: color, b, size, style, link and sprite.
/// Whatever else stands in angle brackets is shown as it is.
/// </summary>
internal readonly struct RichText(float fontSize, IReadOnlyDictionary<string, NamedStyle>? styles)
{
    public List<TextPiece> Parse(string text, bool isBold)
    {
        var pieces = new List<TextPiece>();
        var plain = new StringBuilder();
        var look = new TextPiece("", null, isBold, 1);
        var outer = new Stack<(string Tag, TextPiece Look)>();

        for (int i = 0; i < text.Length; i++)
        {
            int end = text[i] == '<' ? text.IndexOf('>', i) : -1;
            if (end < 0 || Apply(text[(i + 1)..end], look, outer) is not { } next)
            {
                plain.Append(text[i]);
                continue;
            }
            Flush();
            if (next.Sprite != null) pieces.Add(next);
            else look = next;
            i = end;
        }
        Flush();
        return pieces;

        void Flush()
        {
            if (plain.Length > 0) pieces.Add(look with { Text = plain.ToString() });
            plain.Clear();
        }
    }

    /// <summary>The look after this tag. Null if the tag is unknown, so that it is shown as text.</summary>
    private TextPiece? Apply(string tag, TextPiece look, Stack<(string Tag, TextPiece Look)> outer)
    {
        if (tag.StartsWith('/'))
        {
            if (outer.Count == 0 || outer.Peek().Tag != tag[1..]) return null;
            return outer.Pop().Look;
        }
        int equals = tag.IndexOf('=');
        string name = equals < 0 ? tag : tag[..equals], value = equals < 0 ? "" : tag[(equals + 1)..].Trim('"');
        TextPiece? next = name switch
        {
            "b" => look with { IsBold = true },
            "color" when SKColor.TryParse(value, out var color) => look with { Color = color },
            "size" when value.EndsWith('%') && float.TryParse(value[..^1], CultureInfo.InvariantCulture, out float percent) =>
                look with { Scale = percent / 100 },
            "size" when float.TryParse(value, CultureInfo.InvariantCulture, out float units) && units > 0 =>
                look with { Scale = units / fontSize },
            "style" when styles?.GetValueOrDefault(value) is { } style =>
                look with { Color = style.Color ?? look.Color, Scale = look.Scale * style.Scale, IsBold = look.IsBold || style.IsBold },
            "link" => look with { Link = value },
            "sprite name" => look with { Sprite = value },
            _ => null,
        };
        if (next is { Sprite: null }) outer.Push((name, look));
        return next;
    }
}
