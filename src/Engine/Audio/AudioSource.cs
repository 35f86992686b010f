namespace Bistro.Engine;

/// <summary>Plays one sound at a time. It falls silent when its object is switched off.</summary>
public sealed class AudioSource : Component
{
    private Voice? voice;

    public AudioClip? Clip { get; set; }
    public bool Loop { get; set; }
    public bool Mute { get; set; }
    public float Volume { get; set; } = 1;

    /// <summary>Speed and height of the sound: 2 is an octave up.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>How long the sound takes to come and go where it doesn't begin or end by itself. Long enough that nothing clicks.</summary>
    public float FadeSeconds { get; set; } = 0.008f;

    /// <summary>To the end of the clip, for a loop to the end of this round.</summary>
    public double SecondsLeft => voice is { } current && current.Source == this ? current.SecondsLeft : 0;

    /// <summary>Also true while the source waits for its delay, so that nobody else takes it. A paused source isn't playing.</summary>
    public bool IsPlaying => voice is { } current && current.Source == this && !IsPaused;

    public bool IsPaused { get; private set; }

    /// <summary>Plays the clip from its beginning.</summary>
    public void Play(float delaySeconds = 0)
    {
        Stop();
        if (Clip != null && IsLive) voice = Game.Mixer.Start(this, Clip, delaySeconds);
    }

    public void Pause() => IsPaused = true;

    public void Resume() => IsPaused = false;

    public void Stop()
    {
        if (voice?.Source == this) voice.Release();
        voice = null;
        IsPaused = false;
    }

    protected override void OnDisable() => Stop();
}
