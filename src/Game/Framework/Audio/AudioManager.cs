using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>
/// The sound of the main scene: music that follows the screen and the spin's outcome, the whirr of the reels,
/// the pool of sources for all effects, and the player's two switches.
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

    /// <summary>The player changed a switch.</summary>
    [Hears("RefreshAudioSettings")]
    public void RefreshAudioSettings()
    {
        UpdateMusic();
        UpdateSFX();
    }

    /// <summary>Plays the clip on the first idle source. When all are busy nobody will miss it.</summary>
    public void PlaySFX(AudioClip clip, float pitch = 1)
    {
        if (AudioSourceHolder.Play(clip, 0, isLooping: false, pitch) != null) Log.Write($"Played clip manager: {clip.Name}", "Audio");
    }

    /// <summary>For sounds that come in crowds, such as landing coins: of those that come together only the first is played.</summary>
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

    /// <summary>Each reel a little higher than the one before.</summary>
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
