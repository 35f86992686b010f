using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

internal static class PartSounds
{
    /// <summary>Plays the sound with this name. An empty name plays nothing.</summary>
    public static void PlaySound(this SceneObject part, string clip)
    {
        if (clip == "") return;
        var assets = part.Game.Assets;
        assets.Get<PlaySFXEvent>(nameof(PlaySFXEvent)).Fire(assets.Get<AudioClip>(clip));
    }
}
