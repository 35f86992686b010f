using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>The sound before the main scene: a source for the buttons of the login, and one for the popups that they open.</summary>
public sealed class AudioManagerInit : Component
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public PlaySFXEvent PlaySFXEvent = null!;
    public BoolVariable IsAudioEnabled = null!;

    private readonly AudioSource source = new(), popupSource = new();

    protected override void Layout()
    {
        Object.Components.Add(source);
        Object.Components.Add(popupSource);
    }

    protected override void Start()
    {
        IsAudioEnabled.Value = Game.Preferences.Get("IsAudioEnabled", true);
        AudioSourceHolder.SetSources([source, popupSource]);
        PlaySFXEvent.Fired += PlaySFX;
    }

    protected override void OnDestroy() => PlaySFXEvent.Fired -= PlaySFX;

    /// <summary>As soon as the main scene is there, its manager answers instead.</summary>
    private void PlaySFX(AudioClip clip, bool canOverlap)
    {
        if (!IsAudioEnabled.Value || AudioSourceHolder.List[0] != source) return;
        source.Clip = clip;
        source.Play();
    }
}
