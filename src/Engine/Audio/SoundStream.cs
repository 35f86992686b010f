using NVorbis;

namespace Bistro.Engine;

/// <summary>
/// A long sound, such as music, that is decoded while it plays again and again. So it takes little memory: a minute of decoded music would
/// take ten megabytes.
/// </summary>
internal sealed class SoundStream : IDisposable
{
    private readonly string path;
    private readonly float[] block = new float[4096];

    /// <summary>
    /// The readers for this round of the sound and the next. Each round has its own, as a reader that restarts leaves a beat out.
    /// </summary>
    private Task<VorbisReader?> round, nextRound;
    private int next, end;
    private long framesLeft;

    public SoundStream(string path)
    {
        this.path = path;
        round = nextRound = Open();
    }

    /// <summary>The length of a round, in samples for each ear. 0 while the file is being opened, or if it can't be read.</summary>
    public long Frames { get; private set; }

    /// <summary>Whether the file is damaged, so that nothing more can be played.</summary>
    public bool IsBroken { get; private set; }

    /// <summary>Reads the next sample for each ear. False while there is none.</summary>
    public bool TryNext(out float left, out float right)
    {
        (left, right) = (0, 0);
        if (next == end && !ReadBlock()) return false;
        int channels = round.Result!.Channels;
        (left, right) = (block[next], block[next + channels - 1]);
        next += channels;
        return true;
    }

    public void Dispose()
    {
        Close(round);
        if (nextRound != round) Close(nextRound);
    }

    private static void Close(Task<VorbisReader?> opening) => opening.ContinueWith(static open => open.Result?.Dispose());

    private bool ReadBlock()
    {
        (next, end) = (0, 0);
        if (IsBroken || (framesLeft == 0 && !BeginRound())) return false;
        try
        {
            // The last block of a file goes on behind its end.
            var reader = round.Result!;
            end = (int)Math.Min(reader.ReadSamples(block), framesLeft * reader.Channels);
            framesLeft -= end / reader.Channels;
        }
        catch (Exception exception)
        {
            Log.Error($"A sound broke off: {exception.Message}", "Audio");
        }
        // The next mix would only fail again.
        IsBroken = end == 0;
        return !IsBroken;
    }

    /// <summary>Begins the next round of the sound. False while the file is still being opened, or if it can't be read.</summary>
    private bool BeginRound()
    {
        if ((Frames == 0 && !nextRound.IsCompleted) || nextRound.Result is not { TotalSamples: > 0 } reader) return false;
        if (nextRound != round) Close(round);
        (round, nextRound) = (nextRound, Open());
        Frames = framesLeft = reader.TotalSamples;
        return true;
    }

    private Task<VorbisReader?> Open() => Task.Run(() => Open(path));

    private static VorbisReader? Open(string path)
    {
        try
        {
            return new VorbisReader(new MemoryStream(File.ReadAllBytes(path)));
        }
        catch (Exception exception)
        {
            Log.Error($"No sound {path}: {exception.Message}", "Audio");
            return null;
        }
    }
}
