using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Framework;

/// <summary>How much energy the player can hold and how much he is given at a time, as the server says.</summary>
public sealed class PlayerEnergyConfig : Asset
{
    public int MaxEnergy;
    public int Refill;

    /// <summary>The player level that unlocks extra energy; 0 means never.</summary>
    public int LevelToUnlock;

    public void Set(EnergyConfig? energy) =>
        (MaxEnergy, Refill, LevelToUnlock) = energy == null ? (50, 5, 0) : (energy.MaxEnergy, energy.Refill, energy.Level);
}

/// <summary>How many shields the player can hold, as the server says.</summary>
public sealed class PlayerShieldConfig : Asset
{
    public int MaxShield;

    /// <summary>The player level that unlocks the extra shield; 0 means never.</summary>
    public int LevelToUnlock;

    public void Set(ShieldConfig? shield) => (MaxShield, LevelToUnlock) = shield == null ? (3, 0) : (shield.MaxShield, shield.Level);
}
