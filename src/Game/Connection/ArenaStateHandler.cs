using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>Writes what the server says about the player and the arena into the variables that all screens read.</summary>
public sealed class ArenaStateHandler : Asset
{
    public EnumVariableHolder CurrentArenaStatus = null!;
    public EnumVariable ArenaStatusUnknown = null!, ArenaStatusNotStarted = null!, ArenaStatusOnCurrentArena = null!;
    public EnumVariable ArenaStatusOnPastArena = null!, ArenaStatusOnCurrentArenaCompleted = null!;
    public BoolVariable ArenaCanPick = null!;
    public StringVariable OldArenaId = null!;
    public IntListVariable ArenaAvailableRestaurants = null!, ArenaCompletedRestaurants = null!;
    public IntVariable PlayerLeaderboardScoreArena = null!, PlayerLeaderboardRankArena = null!;
    public CountdownData CountdownDataGrandChef = null!;
    public PlayerMetaData PlayerMetaData = null!;

    /// <summary>Forgets whether the player is on an arena. Each state of the player tells it anew.</summary>
    public void Reset() => (CurrentArenaStatus.Value, ArenaCanPick.Value) = (ArenaStatusUnknown, false);

    public void ParseArenaConfig(ArenaGetV2Dto? arena)
    {
        if (arena == null) return;
        ArenaCanPick.Value = arena.CanPick;
        OldArenaId.Value = $"{arena.ArenaId}";
        if (ArenaStatus(arena.Status) is { } status) CurrentArenaStatus.Value = status;
        ArenaAvailableRestaurants.SetValue(arena.AvailableRestaurants ?? []);
        if (arena.Status is PlayerArenaStatus.OnCurrentArena or PlayerArenaStatus.Completed) TakeArenaRestaurant(arena);
        ArenaCompletedRestaurants.SetValue(arena.CompletedRestaurants ?? []);
        NoteCompletedRestaurant(ArenaAvailableRestaurants.Value, ArenaCompletedRestaurants.Value);
        CountdownDataGrandChef.SetEndTime(arena.NextSeason);
    }

    private EnumVariable? ArenaStatus(PlayerArenaStatus status) => status switch
    {
        PlayerArenaStatus.Unknown => ArenaStatusUnknown,
        PlayerArenaStatus.NotStarted => ArenaStatusNotStarted,
        PlayerArenaStatus.OnCurrentArena => ArenaStatusOnCurrentArena,
        PlayerArenaStatus.OnPastArena => ArenaStatusOnPastArena,
        PlayerArenaStatus.Completed => ArenaStatusOnCurrentArenaCompleted,
        _ => null,
    };

    /// <summary>Shows the arena's restaurant instead of the player's own.</summary>
    private void TakeArenaRestaurant(ArenaGetV2Dto arena)
    {
        if (arena.Restaurant != null) PlayerStateHandler.Write(arena.Restaurant, PlayerMetaData);
        PlayerMetaData.UpdatePlayerStarLevelSpecific();
        (PlayerLeaderboardScoreArena.Value, PlayerLeaderboardRankArena.Value) = (arena.Score, arena.Rank);
    }

    private void NoteCompletedRestaurant(List<int> available, List<int> completed)
    {
        int level = PlayerMetaData.Level;
        if (available.Count == 0 && (completed.Contains(level) || PlayerMetaData.IsRestaurantCompleted)) ArenaCanPick.Value = false;
        if (PlayerMetaData.IsRestaurantCompleted && !available.Contains(level) && !completed.Contains(level)) completed.Add(level);
    }
}
