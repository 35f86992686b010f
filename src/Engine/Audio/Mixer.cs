namespace Bistro.Engine;

/// <summary>
/// Mixes all sounds of a game. The window's sound device asks for the mix on its own thread;
/// without a device the sounds pass in silence, each in its time.
/// </summary>
public sealed class Mixer
{
    public const int SampleRate = 44100;

    /// <summary>Up to this level the mix stays as it is; what is louder is bent below 1.</summary>
    private const float LimiterStart = 0.8f;

    private readonly Lock voicesLock = new();
    private readonly List<Voice> voices = [];
    private readonly Stack<Voice> spare = new();
    private readonly Queue<AudioClip> undecoded = new();
    private Task decoding = Task.CompletedTask;
    private double skipped;

    /// <summary>Set by the window when its sound device runs.</summary>
    public bool HasDevice { get; set; }

    /// <summary>
    /// Told when the game goes into the background, where nobody wants the mix, and when it comes back. And at once how it is now: the
    /// player may have minimised the window before there was a sound device.
    /// </summary>
    public Action<bool>? HeldChanged
    {
        get;
        set
        {
            field = value;
            value?.Invoke(IsHeld);
        }
    }

    internal bool IsHeld
    {
        get;
        set
        {
            field = value;
            HeldChanged?.Invoke(value);
        }
    }

    /// <summary>Fills the output with the next part of the mix: left, right, left, ...</summary>
    public void Mix(Span<float> output)
    {
        output.Clear();
        lock (voicesLock)
        {
            for (int i = voices.Count - 1; i >= 0; i--)
                if (!voices[i].Mix(output, IsHeld)) End(i);
        }
        Limit(output);
    }

    internal Voice Start(AudioSource source, AudioClip clip, float delaySeconds)
    {
        lock (voicesLock)
        {
            var voice = spare.Count > 0 ? spare.Pop() : new Voice();
            voice.Begin(source, clip, delaySeconds, HasDevice ? clip.OpenStream() : null);
            voices.Add(voice);
            return voice;
        }
    }

    /// <summary>One clip after the other, and pictures first: all at once would keep the cores from starting the game.</summary>
    internal void DecodeAhead(AudioClip clip) => undecoded.Enqueue(clip);

    internal void Update(float seconds)
    {
        if (!HasDevice) PassInSilence(seconds);
        else if (decoding.IsCompleted && undecoded.TryDequeue(out var clip)) decoding = clip.DecodeAhead();
    }

    private void PassInSilence(float seconds)
    {
        undecoded.Clear();
        if (voices.Count == 0) return;
        skipped += seconds * SampleRate;
        int frames = (int)skipped;
        skipped -= frames;
        lock (voicesLock)
        {
            for (int i = voices.Count - 1; i >= 0; i--)
                if (!voices[i].Skip(frames)) End(i);
        }
    }

    private void End(int index)
    {
        voices[index].End();
        spare.Push(voices[index]);
        voices.RemoveAt(index);
    }

    private static void Limit(Span<float> output)
    {
        foreach (ref float sample in output)
        {
            float level = Math.Abs(sample);
            if (level <= LimiterStart) continue;
            const float room = 1 - LimiterStart;
            sample = MathF.CopySign(LimiterStart + room * MathF.Tanh((level - LimiterStart) / room), sample);
        }
    }
}
