using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Tests.Connection;

public sealed class ArenaStateTests
{
    [Fact]
    public void TheArenasRestaurantStandsInForThePlayersOwnUntilAStateLacksIt()
    {
        using var game = new TestGame();
        var handler = game.Asset<PlayerStateHandler>();
        var (arena, level) = (handler.ArenaStateHandler, game.Asset<IntVariable>("PlayerLevel"));
        var heard = game.Hear("RequestGrandChefArenaPlayerOldResult");
        var finished = new StructuresDto { Building = 52, Farm = 52, Statue = 52, Vehicle = 52 };

        handler.Apply(new StateDto
        {
            Restaurant = new() { Level = 6 }, PendingRewards = [new() { RewardTrigger = 9 }, new() { RewardTrigger = 9 }],
            Arena = new()
            {
                Status = PlayerArenaStatus.OnCurrentArena, CanPick = true, Restaurant = new() { Level = 4, Structures = finished },
                CompletedRestaurants = [1],
            },
        });
        Assert.Equal((4, 6, false, 1), (level.Value, handler.PlayerLevelActualWhenOnArena.Value, arena.ArenaCanPick.Value, heard.Count));
        Assert.Equal([1, 4], arena.ArenaCompletedRestaurants.Value);

        handler.Apply(new StateDto { Restaurant = new() { Level = 6 } });
        Assert.Equal((6, arena.ArenaStatusUnknown), (level.Value, arena.CurrentArenaStatus.Value));
    }
}
