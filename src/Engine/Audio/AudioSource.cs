namespace Bistro.Engine;

/// <summary>Plays one sound at a time. It falls silent when its object is switched off.</summary>
public sealed class AudioSource : Component
{
    private Voice? voice;

    public AudioClip? Clip { get; set; }
    public bool Loop { get; set; }
    public bool Mute { get; set; }
    public float Volume { get; set; } = 1;

    /// <summary>The speed of the sound, which also changes its pitch: 2 is twice as fast and an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    /// <summary>How many seconds the sound fades when it is stopped, paused or resumed. Without this it would click.</summary>
    public float FadeSeconds { get; set; } = 0.008f;

    /// <summary>How long the clip still plays. For a loop, this is the time to the end of the present round.</summary>
    public double SecondsLeft => voice is { } current && current.Source == this ? current.SecondsLeft : 0;

    /// <summary>Whether the source plays, or waits for its delay. A paused source isn't playing.</summary>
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
