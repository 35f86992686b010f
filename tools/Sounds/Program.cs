using Bistro.Sounds;

// Writes sounds as WAV files into the folder that the first argument names: those of the features named after it, or all.
var features = typeof(Effects).Assembly.GetTypes()
    .Where(type => type.IsSubclassOf(typeof(Effects)) && IsWanted(type.Name[..^nameof(Effects).Length]));
foreach (var (name, loudness, make) in features.SelectMany(type => ((Effects)Activator.CreateInstance(type)!).All))
    // They start a moment late, because ogg blurs what stands at the very beginning.
    Write(name, loudness, () => [new Sound(0).Add(make(), at: 0.003).HighPass(40).Trim().Fade(0.001, 0.04).Samples]);

// The slot's whirr is an effect that never ends, so it is made like music.
if (IsWanted("Slot")) Write("SFX_Spinning", -27, () => [SlotEffects.Spinning().Ears[0]]);

foreach (var (name, make) in Music.All)
    if (IsWanted("Music") || IsWanted(name)) Write(name, Music.Loudness, () => make().Ears);

bool IsWanted(string name) => args.Length == 1 || args.Skip(1).Contains(name);

void Write(string name, double loudness, Func<double[][]> make)
{
    Instruments.Chance = new Random(1);
    Master.Write(Path.Combine(args[0], name + ".wav"), loudness, make());
}
