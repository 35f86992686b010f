using Bistro.Engine;
using Bistro.Game.Raids;
using Bistro.Wire;

namespace Bistro.Game.Framework;

/// <summary>Says which features the player's level has opened. On the arena, after the last restaurant, all of them are open.</summary>
public sealed class FeatureUnlockController : Asset
{
    public const int RewardCalendarMinLevel = OpensAt.RewardCalendar, DailySpinPopupMinLevel = OpensAt.DailySpin;
    public const int BetMultiplierMinLevel = OpensAt.Bets, CollectibleOutfitsMinLevel = OpensAt.Chefs;
    public const int CollectibleCardsMinLevel = OpensAt.Cards, LiveEventMinLevel = OpensAt.LiveEvent;
    public const int TournamentMinLevel = OpensAt.Contests;

    // The levels of features that only the client keeps closed.
    public const int HamburgerMenuMinLevel = 2, WardrobeMinLevel = 5;
    public const int FacebookLoginPopupMinLevel = 2, FacebookLoginPopupMaxLevel = 25;
    public const bool IsDiamondFeatureEnabled = false;

    public IntVariable PlayerLevel = null!;
    public EnumVariableHolder CurrentArenaStatus = null!;
    public EnumVariable ArenaStatusOnCurrentArena = null!, ArenaStatusOnPastArena = null!, ArenaStatusOnCurrentArenaCompleted = null!;
    public BoolVariable IsFBLoggedIn = null!;
    public StringVariable FacebookId = null!;
    public PlayerShieldConfig PlayerShieldConfig = null!;
    public PlayerEnergyConfig PlayerEnergyConfig = null!;
    public ArenaConfig ArenaConfig = null!;

    private int Level => PlayerLevel.Value;

    /// <summary>Whether the player is on the current season's arena. He still is when he has built everything there.</summary>
    public bool IsOnArena() =>
        CurrentArenaStatus.Value == ArenaStatusOnCurrentArena || CurrentArenaStatus.Value == ArenaStatusOnCurrentArenaCompleted;

    /// <summary>Whether the player has finished all restaurants. He needn't have joined the current season's arena.</summary>
    public bool HasReachedArena() => IsOnArena() || CurrentArenaStatus.Value == ArenaStatusOnPastArena;

    public bool IsArenaActive() => ArenaConfig.IsActive;

    public bool IsRewardCalendarEnabled() => Level >= RewardCalendarMinLevel || IsOnArena();
    public bool IsBetMultiplierEnabled() => Level >= BetMultiplierMinLevel || IsOnArena();
    public bool IsCollectibleSkinsEnabled() => Level >= CollectibleOutfitsMinLevel || IsOnArena();
    public bool IsDailySpinEnabled() => Level >= DailySpinPopupMinLevel || IsOnArena();
    public bool IsCollectibleCardsEnabled() => Level >= CollectibleCardsMinLevel || IsOnArena();
    public bool IsLiveEventEnabled() => Level >= LiveEventMinLevel || IsOnArena();
    public bool IsWardrobeEnabled() => Level >= WardrobeMinLevel || IsOnArena();
    public bool IsTournamentEnabled() => Level >= TournamentMinLevel || IsOnArena();

    public bool IsExtraShieldUnlocked() => IsReached(PlayerShieldConfig.LevelToUnlock) || IsOnArena();
    public bool IsExtraEnergyUnlocked() => IsReached(PlayerEnergyConfig.LevelToUnlock) || IsOnArena();

    public bool IsTopBarHamburgerMenuEnabled() => Level >= HamburgerMenuMinLevel;

    /// <summary>Whether a Facebook login is offered. It isn't if the player ever had one, as only the first is rewarded.</summary>
    public bool IsFacebookLoginButtonEnabled() => Level is >= FacebookLoginPopupMinLevel and <= FacebookLoginPopupMaxLevel
        && !IsOnArena() && !IsFBLoggedIn.Value && FacebookId.Value == "";

    public bool IsDiamondEnabled() => IsDiamondFeatureEnabled;

    private bool IsReached(int levelToUnlock) => levelToUnlock != 0 && Level >= levelToUnlock;
}
