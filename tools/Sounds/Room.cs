namespace Bistro.Sounds;

/// <summary>
/// The echo of a room: parallel delays that feed back and lose their treble, then two short ones that blur the result.
/// Two rooms of different width, one for each ear, make it spacious.
/// </summary>
public sealed class Room(double liveliness, int width = 0)
{
    private readonly Delay[] echoes = Delays(width, 1103, 1193, 1277, 1361, 1429, 1499, 1567, 1621);
    private readonly Delay[] blurs = Delays(width, 547, 229);

    public double Next(double input)
    {
        double sum = 0.0;
        foreach (var echo in echoes)
        {
            echo.Dulled = 0.6 * echo.Oldest + 0.4 * echo.Dulled;
            sum += echo.Oldest;
            echo.Push(input + liveliness * echo.Dulled);
        }
        sum /= echoes.Length;
        foreach (var blur in blurs)
        {
            double old = blur.Oldest;
            blur.Push(sum + 0.5 * old);
            sum = old - 0.5 * sum;
        }
        return sum;
    }

    private static Delay[] Delays(int width, params int[] lengths) => [.. lengths.Select(length => new Delay(length + width))];

    private sealed class Delay(int length)
    {
        private readonly double[] samples = new double[length];
        private int position;

        public double Dulled;

        public double Oldest => samples[position];

        public void Push(double sample)
        {
            samples[position] = sample;
            position = (position + 1) % samples.Length;
        }
    }
}
