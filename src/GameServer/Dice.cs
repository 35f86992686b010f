namespace Bistro.GameServer;

/// <summary>
/// Random numbers that needn't be saved: the same seed, purpose and numbers always give the same results, on every machine. It is a Random,
/// so rules can use it instead of one.
/// </summary>
public sealed class Dice : Random
{
    private const ulong Step = 0x9E3779B97F4A7C15;

    private ulong state;

    public Dice(int seed, string purpose, params ReadOnlySpan<long> numbers)
    {
        state = Mix((ulong)seed);
        foreach (char letter in purpose) state = Mix(state + Step + letter);
        foreach (long number in numbers) state = Mix(state + Step + (ulong)number);
    }

    public override double NextDouble() => (Throw() >> 11) / (double)(1UL << 53);

    public override float NextSingle() => (Throw() >> 40) / (float)(1 << 24);

    public override int Next() => Next(int.MaxValue);

    public override int Next(int maxValue) => (int)NextInt64(maxValue);

    public override int Next(int minValue, int maxValue) => (int)NextInt64(minValue, maxValue);

    public override long NextInt64() => NextInt64(long.MaxValue);

    public override long NextInt64(long maxValue) => NextInt64(0, maxValue);

    public override long NextInt64(long minValue, long maxValue) =>
        minValue + (long)Math.BigMul(Throw(), (ulong)(maxValue - minValue), out _);

    public override void NextBytes(byte[] buffer) => NextBytes(buffer.AsSpan());

    public override void NextBytes(Span<byte> buffer)
    {
        foreach (ref byte value in buffer) value = (byte)Throw();
    }

    private ulong Throw() => Mix(state += Step);

    /// <summary>Mixes the bits of a number. If one bit of it changes, about half of the result's bits do.</summary>
    private static ulong Mix(ulong bits)
    {
        bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
        return bits ^ (bits >> 31);
    }
}
