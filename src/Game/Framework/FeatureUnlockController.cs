using Bistro.Engine;
using Bistro.Game.Raids;
using Bistro.Wire;

namespace Bistro.Game.Framework;

/// <summary>Says which features the player's level has opened. On an arena all of them are open.</summary>
public sealed class FeatureUnlockController : Asset
{
    public const int RewardCalendarMinLevel = OpensAt.RewardCalendar, DailySpinPopupMinLevel = OpensAt.DailySpin;
    public const int BetMultiplierMinLevel = OpensAt.Bets, CollectibleOutfitsMinLevel = OpensAt.Chefs;
    public const int CollectibleCardsMinLevel = OpensAt.Cards, LiveEventMinLevel = OpensAt.LiveEvent;
    public const int TournamentMinLevel = OpensAt.Contests;

    // What only the client closes.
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

    /// <summary>Who has built all that the season has keeps his place there to its end.</summary>
    public bool IsOnArena() =>
        CurrentArenaStatus.Value == ArenaStatusOnCurrentArena || CurrentArenaStatus.Value == ArenaStatusOnCurrentArenaCompleted;

    /// <summary>He has left the levels behind, even if he hasn't joined this season yet.</summary>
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

    /// <summary>A guest may have connected an account before. Only the first brings anything.</summary>
    public bool IsFacebookLoginButtonEnabled() => Level is >= FacebookLoginPopupMinLevel and <= FacebookLoginPopupMaxLevel
        && !IsOnArena() && !IsFBLoggedIn.Value && FacebookId.Value == "";

    public bool IsDiamondEnabled() => IsDiamondFeatureEnabled;

    private bool IsReached(int levelToUnlock) => levelToUnlock != 0 && Level >= levelToUnlock;
}
