using System.Reflection;
using System.Runtime.CompilerServices;
using Bistro.Engine;
using Bistro.Game;
using NVorbis;

namespace Bistro.Tests.Framework;

/// <summary>Measures the sound files themselves, because no other test fails if one is missing or damaged.</summary>
public sealed class SoundFileTests
{
    private static readonly string[] Files = Directory.GetFiles(Folder(), "*.ogg");

    /// <summary>Sounds that are played in a loop, and therefore must be as loud at their end as at their beginning.</summary>
    private static readonly string[] Loops =
        ["SFX_Spinning", "FuseBurningSFX", "WorldReverseSpinSFX", "WheelSpinningSFX", "StewardFastRunning"];

    [Fact]
    public void EveryClipThatTheGameNamesHasAFileOfItsOwn()
    {
        const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;
        string[] names = [.. Files.Select(file => Path.GetFileNameWithoutExtension(file))];
        var named = typeof(BistroGame).Assembly.GetTypes().SelectMany(type => type.GetFields(Declared))
            .Where(field => field.FieldType == typeof(AudioClip))
            // A field that may be null is handed a clip by others, and needs no file of its name.
            .Where(field => new NullabilityInfoContext().Create(field).ReadState != NullabilityState.Nullable)
            .Select(field => field.GetCustomAttribute<AssetAttribute>()?.Name ?? field.Name);

        Assert.True(!named.Except(names).Any(),
            $"No file for {string.Join(", ", named.Except(names))}: give it a recipe in tools/Sounds/Effects, and run tools/Sounds/make");
        // On Windows and Macs, two names that differ only in case would be one file.
        Assert.Equal(names, names.Distinct(StringComparer.OrdinalIgnoreCase));
    }

    /// <summary>
    /// Every sound file must have 44,100 samples a second, because the game plays all of them at that
    /// rate. One with 48,000 would sound too low.
    /// </summary>
    [Fact]
    public void EverySoundHas44100SamplesASecond()
    {
        string[] files = Directory.GetFiles(Path.Combine(Folder(), ".."), "*.ogg", SearchOption.AllDirectories);
        Assert.Empty(files.Where(file => RateOf(file) != 44100).Select(file => $"{Path.GetFileName(file)}: save it as Ogg Vorbis, at 44100 Hz"));

        static int RateOf(string file)
        {
            try
            {
                using var reader = new VorbisReader(file);
                return reader.SampleRate;
            }
            catch (Exception exception) when (exception is ArgumentException or InvalidDataException)
            {
                return 0;
            }
        }
    }

    [Fact]
    public void NoEffectIsSilentOrClipsOrEndsInAClick()
    {
        Assert.Empty(Files.Select(Fault).OfType<string>());

        static string? Fault(string file)
        {
            string name = Path.GetFileNameWithoutExtension(file);
            float[] samples = Read(file).Samples;
            return samples.Max(Math.Abs) switch
            {
                < 0.05f => $"{name} can't be heard",
                > 0.71f => $"{name} is too loud: its peak may be 0.7 of the largest",
                _ => Loops.Contains(name) || Math.Abs(samples[^1]) <= 0.01 ? null : $"{name} ends in a click: fade its end out",
            };
        }
    }

    /// <summary>
    /// Lists groups of sounds from loud to quiet: what the player wins, what he touches, what turns and ticks, and music. No sound may be
    /// as loud as any sound of the group before.
    /// </summary>
    [Fact]
    public void OneOrderOfLoudnessHoldsForWhatIsHeardMost()
    {
        string[][] order =
        [
            ["WinHuge", "WinBig", "MetaLevelCompletedSFX"],
            ["WinSmall", "EnergyWin", "ShieldWin", "WheelWin", "ChestPrizeSFX"],
            ["SFX_SpinButton", "ButtonClick", "PopupOpen", "ChefHappy", "MetaUpgradeSFX"],
            ["SFX_Spinning", "SFX_SlotStop", "WheelTick", "CardMoveSFX", "StepSFX", .. Loops],
            ["../required/MusicSlotA", "../required/MusicRaid"],
        ];
        var levels = order.Select(names => names.Select(name => (Level: Loudness(Path.Combine(Folder(), name + ".ogg")), Name: name)).ToList()).ToList();
        foreach (var (louder, quieter) in levels.Zip(levels.Skip(1)))
        {
            var (least, most) = (louder.Min(), quieter.Max());
            Assert.True(most.Level < least.Level - 0.5, $"{most.Name} ({most.Level:0.0} dB) is too loud beside {least.Name} ({least.Level:0.0} dB)");
            Assert.All(quieter, sound => Assert.InRange(sound.Level, -30, 0));
        }
    }

    /// <summary>
    /// Returns how loud a sound seems to a listener, in decibels. The loudest fifth of a second counts, or the whole file if it is music or
    /// plays in a loop. As in the human ear, deep tones count less and bright ones more.
    /// </summary>
    private static double Loudness(string file)
    {
        var (samples, channels) = Read(file);
        string name = Path.GetFileNameWithoutExtension(file);
        int window = Loops.Contains(name) || name.StartsWith("Music") ? samples.Length / channels : 44100 / 5;
        double keptOfDeep = Math.Exp(-Math.Tau * 150 / 44100), keptOfDull = Math.Exp(-Math.Tau * 1500 / 44100);
        double deep = 0, dull = 0, sum = 0, loudest = 0;
        double[] force = new double[samples.Length / channels];
        for (int i = 0; i < force.Length; i++)
        {
            double sample = samples[i * channels];
            deep += (1 - keptOfDeep) * (sample - deep);
            dull += (1 - keptOfDull) * (sample - dull);
            force[i] = Math.Pow(sample - deep + 0.6 * (sample - dull), 2);
            sum += force[i] - (i >= window ? force[i - window] : 0);
            loudest = Math.Max(loudest, sum);
        }
        return 10 * Math.Log10(loudest / window);
    }

    private static (float[] Samples, int Channels) Read(string file)
    {
        using var reader = new VorbisReader(file);
        float[] samples = new float[reader.TotalSamples * reader.Channels];
        return (samples[..reader.ReadSamples(samples)], reader.Channels);
    }

    /// <summary>
    /// Finds the sounds among the source files. The build has a copy of that folder, but it still
    /// contains files that were renamed or removed.
    /// </summary>
    private static string Folder([CallerFilePath] string thisFile = "") =>
        Path.Combine(Path.GetDirectoryName(thisFile)!, "..", "..", "..", "content", "sounds");
}
