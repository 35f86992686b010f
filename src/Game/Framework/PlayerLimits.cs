using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Framework;

/// How much energy the player can hold, as the server says.
public sealed class PlayerEnergyConfig : Asset
{
    public int MaxEnergy;
    public int Refill;

    /// The player level that unlocks extra energy; 0 means never.
    public int LevelToUnlock;

    public void Set(EnergyConfig? energy) =>
        (MaxEnergy, Refill, LevelToUnlock) = energy == null ? (50, 5, 0) : (energy.MaxEnergy, energy.Refill, energy.Level);
}

/// How many shields the player can hold, as the server says.
public sealed class PlayerShieldConfig : Asset
{
    public int MaxShield;

    /// The player level that unlocks the extra shield; 0 means never.
    public int LevelToUnlock;

    public void Set(ShieldConfig? shield) => (MaxShield, LevelToUnlock) = shield == null ? (3, 0) : (shield.MaxShield, shield.Level);
}
