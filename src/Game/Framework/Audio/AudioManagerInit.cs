using Bistro.Engine;

namespace Bistro.Game.Framework;

/// The sound before the main scene: one source is enough for the buttons of the login.
public sealed class AudioManagerInit : Component
{
    public AudioSourceHolder AudioSourceHolder = null!;
    public BoolVariable IsAudioEnabled = null!;

    private readonly AudioSource source = new();

    protected override void Layout() => Object.Components.Add(source);

    protected override void Start()
    {
        IsAudioEnabled.Value = Game.Preferences.Get("IsAudioEnabled", true);
        AudioSourceHolder.SetSources([source]);
    }
}
