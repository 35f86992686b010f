using SkiaSharp;

namespace Bistro.Engine;

/// <summary>Mixes and multiplies colours, including their transparency.</summary>
public static class Colors
{
    public static SKColor Mix(SKColor from, SKColor to, float share) => new(
        Mix(from.Red, to.Red, share), Mix(from.Green, to.Green, share), Mix(from.Blue, to.Blue, share), Mix(from.Alpha, to.Alpha, share));

    /// <summary>Multiplies two colours: the result is how a surface of one colour looks in light of the other.</summary>
    public static SKColor Multiply(SKColor a, SKColor b) =>
        new((byte)(a.Red * b.Red / 255), (byte)(a.Green * b.Green / 255), (byte)(a.Blue * b.Blue / 255), (byte)(a.Alpha * b.Alpha / 255));

    private static byte Mix(byte from, byte to, float share) => (byte)Math.Clamp(from + (to - from) * share, 0, 255);
}
