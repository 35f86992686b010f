using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.MiniGames;

/// <summary>
/// The three relics of the treasure game. The first brings coins, the second energy and the third chests. Each pays three times: after 2
/// finds, 3 more and 4 more.
/// </summary>
internal static class TreasureRelics
{
    public const int Count = 3;

    private static readonly string[] Names = ["collectible_001", "collectible_002", "collectible_003"];
    private static readonly int[] Goals = [2, 3, 4], Chests = [ChestTypes.Common, ChestTypes.Deluxe, ChestTypes.Magical];

    public static bool IsRelic(RewardDataObject content) => Names.Contains(content.Name);

    public static List<CollectibleDto> Describe(int level) => [.. Enumerable.Range(0, Count).Select(relic =>
        new CollectibleDto(relic + 1, [.. Goals.Select((goal, milestone) => new PearlMissionDto(goal, Prize(relic, milestone, level)))]))];

    public static List<PlayerCollectibleDto> Progress(Turn turn) => [.. Enumerable.Range(0, Count).Select(relic => Progress(turn, relic))];

    /// <summary>A random relic that the player hasn't completed. Null if he has completed all.</summary>
    public static RewardDataObject? DrawUnfinished(Turn turn)
    {
        int[] open = [.. Enumerable.Range(0, Count).Where(relic => !IsFinished(turn, relic))];
        return open.Length == 0 ? null : new(Names[open[turn.Chance.Next(open.Length)]], 1);
    }

    /// <summary>Adds a relic that the player has found. False if he has completed this relic in the meantime.</summary>
    public static bool TryCollect(Turn turn, RewardDataObject content, int level)
    {
        int relic = Array.IndexOf(Names, content.Name);
        if (IsFinished(turn, relic)) return false;
        var (_, milestone, points) = Progress(turn, relic);
        turn.Player.PearlGame.Relics[relic]++;
        if (points + 1 == Goals[milestone]) PendingRewards.Grant(turn, Trigger.TreasureTombStep, Prize(relic, milestone, level));
        return true;
    }

    private static bool IsFinished(Turn turn, int relic) => turn.Player.PearlGame.Relics[relic] >= Goals.Sum();

    /// <summary>The player's progress with a relic. After the last milestone, he stays at its goal.</summary>
    private static PlayerCollectibleDto Progress(Turn turn, int relic)
    {
        int points = turn.Player.PearlGame.Relics[relic], milestone = 0;
        while (milestone < Goals.Length - 1 && points >= Goals[milestone]) points -= Goals[milestone++];
        return new(relic + 1, milestone, points);
    }

    private static RewardDataObject Prize(int relic, int milestone, int level) => relic switch
    {
        0 => Prizes.Coins(level, 6 << milestone),
        1 => new("energy", 5 << milestone),
        _ => new("chest", Chests[milestone]),
    };
}
