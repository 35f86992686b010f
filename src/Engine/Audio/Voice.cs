namespace Bistro.Engine;

/// <summary>One sound that is being played. While it fades out, it may outlive its source.</summary>
internal sealed class Voice
{
    private AudioClip clip = null!;
    private AudioSource source = null!;
    private SoundStream? stream;
    private volatile bool isReleased;
    private double position;
    private int delay;
    private float gain;

    /// <summary>The source that plays the sound. Null when the sound has ended or was stopped.</summary>
    public AudioSource? Source => isReleased ? null : source;

    /// <summary>How long the present round of the sound still takes. Infinite while music is being opened.</summary>
    public double SecondsLeft => stream == null ? (clip.Sound.Frames - position) / clip.Sound.Rate
        : stream.Frames == 0 ? double.PositiveInfinity : (stream.Frames - position) / Mixer.SampleRate;

    private float FadePerFrame => 1 / (source.FadeSeconds * Mixer.SampleRate);

    /// <summary>Starts a sound. The stream is for music that can be heard; null for an effect, or without a sound device.</summary>
    public void Begin(AudioSource newSource, AudioClip newClip, float delaySeconds, SoundStream? newStream)
    {
        source = newSource;
        clip = newClip;
        position = 0;
        stream = newStream;
        delay = (int)(delaySeconds * Mixer.SampleRate);
        // A loop may begin with a loud note, so it fades in. An effect keeps its sharp beginning.
        gain = newSource.Mute || newSource.Loop ? 0 : newSource.Volume;
        isReleased = false;
    }

    public void Release() => isReleased = true;

    /// <summary>Ends the sound for good, and closes its stream.</summary>
    public void End()
    {
        Release();
        stream?.Dispose();
        stream = null;
    }

    /// <summary>Adds the next part of the sound to the output. With isHeld, it fades and then pauses. False when it is over.</summary>
    public bool Mix(Span<float> output, bool isHeld)
    {
        bool isFading = isReleased || isHeld || source.IsPaused;
        float target = isFading || source.Mute ? 0 : source.Volume;
        if (isFading && (gain == 0 || delay > 0)) return !isReleased;
        int start = Wait(output.Length / 2);
        if (start == output.Length / 2) return !isReleased;
        // There was no sound device when the music began.
        if (stream == null && clip.OpenStream() is { } late) (stream, position) = (late, 0);
        if (stream != null) return MixStream(output[(start * 2)..], target);
        short[]? samples = clip.Samples;
        if (samples == null) return !isReleased;

        var sound = clip.Sound;
        double step = StepOf(sound);
        float fade = FadePerFrame;
        int right = sound.Channels - 1;
        for (int i = start * 2; i < output.Length; i += 2)
        {
            if (!Wrap(sound)) return false;
            int frame = (int)position;
            int next = frame + 1 < sound.Frames ? frame + 1 : source.Loop ? 0 : frame;
            float share = (float)(position - frame);
            int first = frame * sound.Channels, second = next * sound.Channels;
            gain += Math.Clamp(target - gain, -fade, fade);
            float scale = gain / short.MaxValue;
            output[i] += scale * (samples[first] + share * (samples[second] - samples[first]));
            output[i + 1] += scale * (samples[first + right] + share * (samples[second + right] - samples[first + right]));
            position += step;
        }
        return !isReleased || gain > 0;
    }

    /// <summary>
    /// Lets the sound go on for some samples without being heard. Music with an open stream stands still. False when the sound is over.
    /// </summary>
    public bool Skip(int frames)
    {
        if (isReleased) return false;
        if (source.IsPaused || stream != null) return true;
        frames -= Wait(frames);
        position += frames * StepOf(clip.Sound);
        return Wrap(clip.Sound);
    }

    /// <summary>Adds the next part of the music to the output. Music that can't be heard stands still, and fades in later.</summary>
    private bool MixStream(Span<float> output, float target)
    {
        if (position == 0 && gain == 0) gain = target;
        float fade = FadePerFrame;
        for (int i = 0; i < output.Length && (gain > 0 || target > 0) && stream!.TryNext(out float left, out float right); i += 2)
        {
            gain += Math.Clamp(target - gain, -fade, fade);
            output[i] += gain * left;
            output[i + 1] += gain * right;
            if (++position >= stream.Frames) position = 0;
        }
        return !stream!.IsBroken && (!isReleased || gain > 0);
    }

    private int Wait(int frames)
    {
        int waited = Math.Min(delay, frames);
        delay -= waited;
        return waited;
    }

    private double StepOf(AudioClip.Format sound) => Math.Max(0.01, source.Pitch) * sound.Rate / Mixer.SampleRate;

    /// <summary>Goes back to the start of a loop that has reached its end. False at the end of any other sound.</summary>
    private bool Wrap(AudioClip.Format sound)
    {
        if (position < sound.Frames) return true;
        if (!source.Loop || sound.Frames == 0) return false;
        position %= sound.Frames;
        return true;
    }
}
