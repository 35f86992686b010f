using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Plays the button sounds of the login screens, before the main scene has its AudioManager.</summary>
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

    /// <summary>
    /// Plays the clip, unless the main scene's AudioManager has taken over. Here, every clip ends the one before, whatever canOverlap says.
    /// </summary>
    private void PlaySFX(AudioClip clip, bool canOverlap)
    {
        if (!IsAudioEnabled.Value || AudioSourceHolder.List[0] != source) return;
        source.Clip = clip;
        source.Play();
    }
}
