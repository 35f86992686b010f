using NVorbis;

namespace Bistro.Engine;

/// <summary>
/// A long sound that is decoded while it plays, round after round. It takes little memory, however long it is: a minute of music
/// would be ten megabytes.
/// </summary>
internal sealed class SoundStream : IDisposable
{
    private readonly string path;
    private readonly float[] block = new float[4096];

    /// <summary>
    /// Each round has a reader of its own: one that is led back to the start leaves the first beat out. The next is opened in good time.
    /// </summary>
    private Task<VorbisReader?> round, nextRound;
    private int next, end;
    private long framesLeft;

    public SoundStream(string path)
    {
        this.path = path;
        round = nextRound = Open();
    }

    /// <summary>The length of a round. 0 while the file is being opened, and for one that can't be read.</summary>
    public long Frames { get; private set; }

    /// <summary>The file is damaged, and no more will come of it.</summary>
    public bool IsBroken { get; private set; }

    /// <summary>The next sample for each ear. False while there is none.</summary>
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
            // Its last block goes on behind the end.
            var reader = round.Result!;
            end = (int)Math.Min(reader.ReadSamples(block), framesLeft * reader.Channels);
            framesLeft -= end / reader.Channels;
        }
        catch (Exception exception)
        {
            Log.Write($"A sound broke off: {exception.Message}", "Audio");
        }
        // The next mix would only fail again.
        IsBroken = end == 0;
        return !IsBroken;
    }

    /// <summary>The first may be late, the others had a whole round to get ready.</summary>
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
            Log.Write($"No sound {path}: {exception.Message}", "Audio");
            return null;
        }
    }
}
