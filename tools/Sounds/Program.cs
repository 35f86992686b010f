using Bistro.Sounds;

// Writes sounds as WAV files into the folder that the first argument names: those of the features named after it, or all.
// Says of each how loud it has become, the loudest first.
var features = typeof(Effects).Assembly.GetTypes()
    .Where(type => type.IsSubclassOf(typeof(Effects)) && IsWanted(type.Name[..^nameof(Effects).Length]))
    .Select(type => (Effects)Activator.CreateInstance(type)!).ToList();

// They start a moment late, because ogg blurs what stands at the very beginning.
var wanted = features.SelectMany(feature => feature.All).Select(effect => (effect.Name, effect.Loudness, false,
        (Func<double[][]>)(() => [new Sound(0).Add(effect.Make(), at: 0.003).HighPass(40).Trim().Fade(0.001, 0.04).Samples])))
    .Concat(features.SelectMany(feature => feature.Endless).Select(effect => (effect.Name, effect.Loudness, true,
        (Func<double[][]>)(() => [effect.Make().Ears[0]]))))
    .Concat(Music.All.Where(piece => IsWanted("Music") || IsWanted(piece.Name)).Select(piece => (piece.Name, Level.Band, true,
        (Func<double[][]>)(() => piece.Make().Ears))));

foreach (var (name, loudness) in wanted.Select(Write).OrderByDescending(sound => sound.Loudness))
    Console.WriteLine($"{loudness,6:f1}  {name}");

bool IsWanted(string name) => args.Length == 1 || args.Skip(1).Contains(name);

(string Name, double Loudness) Write((string Name, double Loudness, bool IsEndless, Func<double[][]> Make) sound)
{
    Instruments.Chance = new Random(1);
    return (sound.Name, Master.Write(Path.Combine(args[0], sound.Name + ".wav"), sound.Loudness, sound.IsEndless, sound.Make()));
}
