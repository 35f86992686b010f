using Bistro.Wire;

namespace Bistro.GameServer.Rewards;

/// <summary>
/// The gifts for new players and new levels. They include chests and piñatas, so that players know these without buying one.
/// </summary>
public static class Gifts
{
    public static void Register(Rulebook rules)
    {
        rules.OnNewPlayer += Welcome;
        rules.OnLevelUp += (turn, prize) => prize.Add(ChestForLevel(turn.Level));
    }

    private static void Welcome(Turn turn)
    {
        if (!turn.World.Scenario.HasWelcomeGift) return;
        PendingRewards.Grant(turn, Trigger.WelcomeReward,
            new("chest", ChestTypes.Pinata), new("chest", ChestTypes.Common), new("energy", 25), Prizes.Coins(turn, spins: 5));
    }

    private static RewardDataObject ChestForLevel(int level) => new("chest", level switch
    {
        _ when level % 10 == 0 => ChestTypes.Magical,
        _ when level % 5 == 0 => ChestTypes.Deluxe,
        _ when level % 9 == 0 => ChestTypes.GoldenPinata,
        _ when level % 3 == 0 => ChestTypes.Pinata,
        _ => ChestTypes.Common,
    });
}
