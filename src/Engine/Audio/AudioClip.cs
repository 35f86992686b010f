using System.Collections.Concurrent;
using NVorbis;

namespace Bistro.Engine;

/// <summary>
/// A sound of the game. An effect is the file content/sounds/Name.ogg, which is decoded on another thread and stays in memory. Music comes
/// from other files, and is decoded while it plays.
/// </summary>
public sealed class AudioClip : Asset
{
    private static readonly Format Nothing = new(1, Mixer.SampleRate, 0);

    /// <summary>The formats of the program's own sounds, by path. They are kept, as opening a file takes a millisecond or two.</summary>
    private static readonly ConcurrentDictionary<string, Format?> OwnFormats = new();

    private string? path;
    private Format? format;
    private Task? decoding;
    private volatile short[]? samples;

    /// <summary>Creates a clip of music from any Ogg Vorbis file that has the mixer's sample rate.</summary>
    public static AudioClip FromFile(string path) => new() { path = path, Name = Path.GetFileNameWithoutExtension(path) };

    /// <summary>How long the sound takes. 0 if its file is missing or damaged.</summary>
    public float Seconds => (float)Sound.Frames / Sound.Rate;

    internal Format Sound => format ??= ReadFormat() ?? Nothing;

    /// <summary>The decoded sound, with the samples of the channels in turn. Null while it is being decoded.</summary>
    internal short[]? Samples
    {
        get
        {
            if (samples == null) decoding ??= Task.Run(Decode);
            return samples;
        }
    }

    /// <summary>Lets the sound be decoded before it is first heard, as an effect that comes late is worse than none.</summary>
    protected internal override void OnLoaded() => Game.Mixer.DecodeAhead(this);

    /// <summary>Opens music for playing. Null for an effect, which has its Samples.</summary>
    internal SoundStream? OpenStream() => path == null ? null : new SoundStream(path);

    /// <summary>Decodes the sound as soon as no picture is waited for. The task ends when the sound is decoded.</summary>
    internal Task DecodeAhead()
    {
        var ending = new TaskCompletionSource();
        Game.Pictures.Loader.Ahead(() =>
        {
            decoding ??= ending.Task;
            if (decoding == ending.Task) Decode();
            ending.SetResult();
        });
        return ending.Task;
    }

    private void Decode()
    {
        short[]? decoded = Read(SamplesOf);
        format = decoded == null ? Nothing : Sound;
        samples = decoded ?? [];
    }

    private string OwnPath => Path.Combine(Game.Options.ContentFolder, "sounds", Name + ".ogg");

    private Format? ReadFormat() => path == null ? OwnFormats.GetOrAdd(OwnPath, _ => Read(FormatOf)) : Read(FormatOf);

    private static Format FormatOf(VorbisReader reader) => new(reader.Channels, reader.SampleRate, (int)reader.TotalSamples);

    private static short[] SamplesOf(VorbisReader reader)
    {
        short[] decoded = new short[reader.TotalSamples * reader.Channels];
        float[] part = new float[8192 * reader.Channels];
        int done = 0;
        while (reader.ReadSamples(part) is > 0 and var count)
        {
            for (int i = 0; i < count && done < decoded.Length; i++)
                decoded[done++] = (short)(Math.Clamp(part[i], -1, 1) * short.MaxValue);
        }
        return decoded;
    }

    private T? Read<T>(Func<VorbisReader, T> read) where T : class
    {
        try
        {
            using var reader = new VorbisReader(path ?? OwnPath);
            return read(reader);
        }
        catch (Exception exception)
        {
            Log.Error($"No sound {Name}: {exception.Message}", "Audio");
            return null;
        }
    }

    internal sealed record Format(int Channels, int Rate, int Frames);
}
