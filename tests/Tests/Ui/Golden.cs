using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Bistro.Tests.Ui;

/// <summary>
/// Compares what the game draws with a picture that somebody has looked at and found good. It allows for small differences between
/// machines, such as at edges, and fails if any part of the screen looks different.
/// </summary>
public static class Golden
{
    private const int Block = 8;
    private const double LargestDifference = 10;

    public static void AssertLooksLike(this SKBitmap drawn, string name, [CallerFilePath] string testFile = "")
    {
        string file = Path.Combine(Path.GetDirectoryName(testFile)!, name + ".webp");
        string actual = Path.Combine(Path.GetTempPath(), name + ".webp");
        using var golden = File.Exists(file) ? SKBitmap.Decode(file) : new SKBitmap(1, 1);
        double difference = golden.Info.Size == drawn.Info.Size ? Difference(golden, drawn) : double.PositiveInfinity;
        if (difference <= LargestDifference) return;

        using var data = drawn.Encode(SKEncodedImageFormat.Webp, 100);
        File.WriteAllBytes(actual, data.ToArray());
        Assert.Fail($"{name} looks different (by {difference:0}, not {LargestDifference}). "
            + $"Look at {actual}; if it is right, copy it to {file}");
    }

    /// <summary>
    /// Compares the mean colours of the pictures block by block. Returns the largest difference that it finds, from 0 to 255.
    /// </summary>
    private static double Difference(SKBitmap a, SKBitmap b)
    {
        int largest = 0;
        for (int top = 0; top + Block <= a.Height; top += Block)
            for (int left = 0; left + Block <= a.Width; left += Block)
            {
                int red = 0, green = 0, blue = 0;
                for (int i = 0; i < Block * Block; i++)
                {
                    var (one, other) = (a.GetPixel(left + i % Block, top + i / Block), b.GetPixel(left + i % Block, top + i / Block));
                    red += one.Red - other.Red;
                    green += one.Green - other.Green;
                    blue += one.Blue - other.Blue;
                }
                largest = Math.Max(largest, Math.Max(Math.Abs(red), Math.Max(Math.Abs(green), Math.Abs(blue))));
            }
        return largest / (double)(Block * Block);
    }
}
