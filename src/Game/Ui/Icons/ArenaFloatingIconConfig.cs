using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>The config of the arena's icon, which is shown while the player is on an arena.</summary>
public sealed class ArenaFloatingIconConfig : Config
{
    public FeatureUnlockController FeatureUnlockController = null!;

    public override bool GetAvailability() => FeatureUnlockController.IsOnArena();
}
