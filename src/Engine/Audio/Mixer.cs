namespace Bistro.Engine;

/// <summary>
/// Mixes all sounds of a game. The window's sound device asks for the mix on its own thread. Without a device nothing is heard, but each
/// sound still takes its time.
/// </summary>
public sealed class Mixer
{
    public const int SampleRate = 44100;

    /// <summary>The loudest level that the mix leaves unchanged. Louder samples are pressed together below 1.</summary>
    private const float LimiterStart = 0.8f;

    private readonly Lock voicesLock = new();
    private readonly List<Voice> voices = [];
    private readonly Stack<Voice> spare = new();
    private readonly Queue<AudioClip> undecoded = new();
    private Task decoding = Task.CompletedTask;
    private double skipped;

    /// <summary>Whether there is an open sound device. Set by the window.</summary>
    public bool HasDevice { get; set; }

    /// <summary>
    /// Called with true when the game needs no sound device, as it is in the background or the player has switched off all sound, and with
    /// false when it needs one again. A new handler is called at once with the present state, as the window may be minimised already.
    /// </summary>
    public Action<bool>? SilenceChanged
    {
        get;
        set
        {
            field = value;
            TellSilence();
        }
    }

    /// <summary>Whether the player has switched off all sound.</summary>
    public bool IsOff
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            TellSilence();
        }
    }

    internal bool IsHeld
    {
        get;
        set
        {
            field = value;
            TellSilence();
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

    /// <summary>Puts a sound on the list of those to decode. They are decoded one by one, so that the game starts no slower.</summary>
    internal void DecodeAhead(AudioClip clip) => undecoded.Enqueue(clip);

    internal void Update(float seconds)
    {
        if (!HasDevice) PassInSilence(seconds);
        else if (decoding.IsCompleted && undecoded.TryDequeue(out var clip)) decoding = clip.DecodeAhead();
    }

    private void TellSilence() => SilenceChanged?.Invoke(IsHeld || IsOff);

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
