using Bistro.Sounds;

// Writes every sound of the game as a WAV file into the folder that the first argument names.
foreach (var (name, loudness, make) in Effects.All)
    // They start a moment late, because ogg blurs what stands at the very beginning.
    Write(name, loudness, () => [new Sound(0).Add(make(), at: 0.003).HighPass(40).Trim().Fade(0.001, 0.04).Samples]);

// The slot's whirr is an effect that never ends, so it is made like music.
Write("SFX_Spinning", -27, () => [Effects.Spinning().Ears[0]]);

foreach (var (name, make) in Music.All) Write(name, Music.Loudness, () => make().Ears);

void Write(string name, double loudness, Func<double[][]> make)
{
    Instruments.Chance = new Random(1);
    Master.Write(Path.Combine(args[0], name + ".wav"), loudness, make());
}
