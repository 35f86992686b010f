using NVorbis;

namespace Bistro.Engine;

/// <summary>
/// A long sound that is decoded while it plays, round after round. It takes little memory, however long it is: a minute of music
/// would be ten megabytes.
/// </summary>
internal sealed class SoundStream : IDisposable
{
    private readonly float[] block = new float[4096];
    private readonly Task<VorbisReader?> opening;
    private int next, end;

    public SoundStream(string path) => opening = Task.Run(() => Open(path));

    /// <summary>The length of a round. 0 while the file is being opened, and for one that can't be read.</summary>
    public long Frames => opening.IsCompleted ? opening.Result?.TotalSamples ?? 0 : 0;

    /// <summary>The file is damaged, and no more will come of it.</summary>
    public bool IsBroken { get; private set; }

    /// <summary>The next sample for each ear. False while there is none.</summary>
    public bool TryNext(out float left, out float right)
    {
        (left, right) = (0, 0);
        if (next == end && !ReadBlock()) return false;
        int channels = opening.Result!.Channels;
        (left, right) = (block[next], block[next + channels - 1]);
        next += channels;
        return true;
    }

    public void Dispose() => opening.ContinueWith(static open => open.Result?.Dispose());

    private bool ReadBlock()
    {
        (next, end) = (0, 0);
        if (IsBroken || !opening.IsCompleted || opening.Result is not { TotalSamples: > 0 } reader) return false;
        try
        {
            end = reader.ReadSamples(block);
            if (end > 0) return true;
            reader.SeekTo(0);
            end = reader.ReadSamples(block);
        }
        catch (Exception exception)
        {
            Log.Write($"A sound broke off: {exception.Message}", "Audio");
        }
        // The next mix would only fail again.
        IsBroken = end == 0;
        return !IsBroken;
    }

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
