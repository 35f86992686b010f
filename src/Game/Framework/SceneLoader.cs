using Bistro.Engine;

namespace Bistro.Game.Framework;

/// Opens the scenes that a game goes through from its start to the slot machine.
public sealed class SceneLoader : Asset
{
    /// Starts the game anew, with everything it keeps on this device.
    public void LoadSplash() => Game.Scenes.Load("Splash");
}
