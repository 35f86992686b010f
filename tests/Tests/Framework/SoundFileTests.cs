using System.Reflection;
using System.Runtime.CompilerServices;
using Bistro.Engine;
using Bistro.Game;
using NVorbis;

namespace Bistro.Tests.Framework;

/// <summary>A sound that is missing or spoilt fails nothing in play, so the files are measured.</summary>
public sealed class SoundFileTests
{
    private static readonly string[] Files = Directory.GetFiles(Folder());

    /// <summary>These are played in a loop, and end as loud as they begin.</summary>
    private static readonly string[] Loops = ["SFX_Spinning"];

    [Fact]
    public void EveryClipThatTheGameNamesHasAFileOfItsOwn()
    {
        const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;
        string[] names = [.. Files.Select(file => Path.GetFileNameWithoutExtension(file))];
        var named = typeof(BistroGame).Assembly.GetTypes().SelectMany(type => type.GetFields(Declared))
            .Where(field => field.FieldType == typeof(AudioClip))
            // One that may be null is handed its clip.
            .Where(field => new NullabilityInfoContext().Create(field).ReadState != NullabilityState.Nullable)
            .Select(field => field.GetCustomAttribute<AssetAttribute>()?.Name ?? field.Name);

        Assert.Empty(named.Except(names));
        // Most desktops keep one file for two names that differ in case only.
        Assert.Equal(names, names.Distinct(StringComparer.OrdinalIgnoreCase));
    }

    [Fact]
    public void NoEffectIsSilentOrClipsOrEndsInAClick()
    {
        Assert.All(Files, file =>
        {
            using var reader = new VorbisReader(file);
            float[] samples = new float[reader.TotalSamples * reader.Channels];
            int count = reader.ReadSamples(samples);

            Assert.InRange(samples.Max(Math.Abs), 0.05, 0.71);
            if (!Loops.Contains(Path.GetFileNameWithoutExtension(file))) Assert.InRange(Math.Abs(samples[count - 1]), 0, 0.01);
        });
    }

    /// <summary>The sources' own folder: the build's copy of it keeps files that were renamed or removed.</summary>
    private static string Folder([CallerFilePath] string thisFile = "") =>
        Path.Combine(Path.GetDirectoryName(thisFile)!, "..", "..", "..", "content", "sounds");
}
