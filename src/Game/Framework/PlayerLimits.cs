using Bistro.Engine;

namespace Bistro.Game.Framework;

/// How much energy the player can hold, as the server says.
public sealed class PlayerEnergyConfig : Asset
{
    public int MaxEnergy;
    public int Refill;

    /// The player level that unlocks extra energy; 0 means never.
    public int LevelToUnlock;
}

/// How many shields the player can hold, as the server says.
public sealed class PlayerShieldConfig : Asset
{
    public int MaxShield;

    /// The player level that unlocks the extra shield; 0 means never.
    public int LevelToUnlock;
}
