using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>
/// The sound of the main scene: music that follows the screen and the spin's outcome, the noise of the turning reels, the pool of sources
/// for all effects, and the player's two switches for music and effects.
/// </summary>
public sealed partial class AudioManager : Component
{
    private const int EffectSources = 16;
    private const long ShortestGapMilliseconds = 125;

    public AudioSourceHolder AudioSourceHolder = null!;
    public PlaySFXEvent PlaySFXEvent = null!;
    public BoolVariable IsMusicEnabled = null!, IsAudioEnabled = null!;
    public AudioClip SFX_SpinButton = null!, SFX_Spinning = null!, SFX_SlotStop = null!;

    private readonly AudioSource sourceSpinLoop = new() { Loop = true };
    private readonly AudioSource[] sources = [.. Enumerable.Range(0, EffectSources).Select(static _ => new AudioSource())];
    private long lastPlayTime;
    private int stoppedReels;

    protected override void Layout()
    {
        Object.Components.Add(music);
        Object.Components.Add(sourceSpinLoop);
        foreach (var source in sources) Object.Components.Add(source);
    }

    protected override void Start()
    {
        ReadSwitches();
        AudioSourceHolder.SetSources(sources);
        PlaySFXEvent.Fired += PlaySFXResponse;
    }

    protected override void OnDestroy() => PlaySFXEvent.Fired -= PlaySFXResponse;

    public void UpdateSoundOnStart()
    {
        ReadSwitches();
        PlayMusic_BackgroundCoreMeta();
        RefreshAudioSettings();
    }

    /// <summary>Applies the player's switches for music and effects after he has changed one.</summary>
    [Hears("RefreshAudioSettings")]
    public void RefreshAudioSettings()
    {
        UpdateMusic();
        UpdateSFX();
        Game.Mixer.IsOff = !IsMusicEnabled.Value && !IsAudioEnabled.Value;
    }

    /// <summary>Plays the clip on the first idle source. If all sources are busy, the clip isn't played.</summary>
    public void PlaySFX(AudioClip clip, float pitch = 1)
    {
        if (AudioSourceHolder.Play(clip, 0, isLooping: false, pitch) != null) Log.Write($"Played clip manager: {clip.Name}", "Audio");
    }

    /// <summary>
    /// Plays the clip, unless another one was played this way in the last 125 ms. For crowds of sounds, like landing coins.
    /// </summary>
    public void PlaySFXNoOverlap(AudioClip clip)
    {
        long now = (long)(Game.Time.Now * 1000);
        if (now - lastPlayTime < ShortestGapMilliseconds) return;
        lastPlayTime = now;
        PlaySFX(clip);
    }

    [Hears("SpinStartEvent")]
    public void PlaySFX_SpinButton()
    {
        stoppedReels = 0;
        PlaySFX(SFX_SpinButton, AudioSourceHolder.Vary(1));
    }

    /// <summary>Plays the sound of a reel that stops. Each reel sounds a little higher than the one before.</summary>
    [Hears("ColumnSpinEnd")]
    public void PlaySFX_SlotStop() => PlaySFX(SFX_SlotStop, AudioSourceHolder.Vary(1 + stoppedReels++ / 8f));

    [Hears("SpinStartEvent")]
    public void PlaySFX_Spinning()
    {
        sourceSpinLoop.Clip = SFX_Spinning;
        sourceSpinLoop.Play();
    }

    public void StopSFX_Spinning() => sourceSpinLoop.Stop();

    private void PlaySFXResponse(AudioClip clip, bool canOverlap)
    {
        if (canOverlap) PlaySFX(clip);
        else PlaySFXNoOverlap(clip);
    }

    private void ReadSwitches()
    {
        IsMusicEnabled.Value = Game.Preferences.Get("IsMusicEnabled", true);
        IsAudioEnabled.Value = Game.Preferences.Get("IsAudioEnabled", true);
    }

    private void UpdateSFX()
    {
        foreach (var source in sources) source.Mute = !IsAudioEnabled.Value;
        sourceSpinLoop.Mute = !IsAudioEnabled.Value;
    }
}
