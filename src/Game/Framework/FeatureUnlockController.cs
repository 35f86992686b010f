using Bistro.Engine;
using Bistro.Game.Raids;

namespace Bistro.Game.Framework;

/// Says which features the player's level has opened. On an arena all of them are open.
public sealed class FeatureUnlockController : Asset
{
    public IntVariable PlayerLevel = null!;
    public EnumVariableHolder CurrentArenaStatus = null!;
    public EnumVariable ArenaStatusOnCurrentArena = null!;
    public BoolVariable IsFBLoggedIn = null!;
    public PlayerShieldConfig PlayerShieldConfig = null!;
    public PlayerEnergyConfig PlayerEnergyConfig = null!;
    public ArenaConfig ArenaConfig = null!;

    private int Level => PlayerLevel.Value;

    public bool IsOnArena() => CurrentArenaStatus.Value == ArenaStatusOnCurrentArena;
    public bool IsArenaActive() => ArenaConfig.IsActive;

    public bool IsRewardCalendarEnabled() => Level >= 2 || IsOnArena();
    public bool IsBetMultiplierEnabled() => Level >= 3 || IsOnArena();
    public bool IsCollectibleSkinsEnabled() => Level >= 3 || IsOnArena();
    public bool IsDailySpinEnabled() => Level >= 3 || IsOnArena();
    public bool IsFriendsWheelEnabled() => Level >= 4 || IsOnArena();
    public bool IsCollectibleCardsEnabled() => Level >= 4 || IsOnArena();
    public bool IsLiveEventEnabled() => Level >= 4 || IsOnArena();
    public bool IsWardrobeEnabled() => Level >= 5 || IsOnArena();
    public bool IsTournamentEnabled() => Level >= 10 || IsOnArena();

    public bool IsExtraShieldUnlocked() => IsReached(PlayerShieldConfig.LevelToUnlock) || IsOnArena();
    public bool IsExtraEnergyUnlocked() => IsReached(PlayerEnergyConfig.LevelToUnlock) || IsOnArena();

    public bool IsTopBarHamburgerMenuEnabled() => Level >= 2;
    public bool IsFacebookLoginButtonEnabled() => Level is >= 2 and <= 25 && !IsOnArena() && !IsFBLoggedIn.Value;

    /// No feature sells or spends diamonds yet.
    public bool IsDiamondEnabled() => false;

    private bool IsReached(int levelToUnlock) => levelToUnlock != 0 && Level >= levelToUnlock;
}
