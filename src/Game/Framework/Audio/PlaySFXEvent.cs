using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>
/// Asks the audio manager for a sound, for those who hold no assets of their own. Components play theirs on AudioSourceHolder.
/// </summary>
public sealed class PlaySFXEvent : Asset
{
    public event Action<AudioClip, bool>? Fired;

    /// <summary>A clip that can't overlap is dropped when another such clip has just begun.</summary>
    public void Fire(AudioClip clip, bool canOverlap = true) => Fired?.Invoke(clip, canOverlap);
}
