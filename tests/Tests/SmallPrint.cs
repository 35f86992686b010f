using System.Collections.Concurrent;
using System.Globalization;
using Bistro.Engine;

namespace Bistro.Tests;

/// <summary>
/// With the environment variable SMALL_PRINT=file, lists the texts that tests have seen at rest with letters too small even for a timer:
/// how large they are, what they say, and where they stand.
/// </summary>
internal static class SmallPrint
{
    private const float SmallestTimer = 18;

    private static readonly string? Target = Environment.GetEnvironmentVariable("SMALL_PRINT");
    private static readonly ConcurrentDictionary<string, float> Sizes = new();

    public static bool IsWanted => Target != null;

    public static void Note(Text text, float scale, string path)
    {
        float size = text.MeasureLetters() * scale;
        if (size is > 0 and < SmallestTimer - 0.1f) Sizes[$"{text.Value.ReplaceLineEndings(" ")}\t{path}"] = size;
    }

    public static void Save()
    {
        if (Target == null) return;
        lock (Sizes)
        {
            File.WriteAllLines(Target, Sizes.OrderBy(one => one.Value)
                .Select(one => string.Create(CultureInfo.InvariantCulture, $"{one.Value:0.0}\t{one.Key}")));
        }
    }
}
