using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>
/// Asks the audio manager to play a sound. It serves code that holds no assets; components play their sounds on AudioSourceHolder.
/// </summary>
public sealed class PlaySFXEvent : Asset
{
    public event Action<AudioClip, bool>? Fired;

    /// <summary>Asks for the clip. With canOverlap false, the clip is dropped if another such clip has just begun.</summary>
    public void Fire(AudioClip clip, bool canOverlap = true) => Fired?.Invoke(clip, canOverlap);
}
