using System.Globalization;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Raids;

public sealed class RaidRecord
{
    public HeistVictim? NextVictim { get; set; }

    /// <summary>The heist that the player has won with a spin and not finished yet. Null if there is none, as during an attack.</summary>
    public RunningHeist? Heist { get; set; }
    public RunningSabotage? Sabotage { get; set; }

    /// <summary>The raids of others on this player, the latest first.</summary>
    public List<NewsItem> News { get; set; } = [];
}

/// <summary>
/// What heists and attacks have in common. Each is paid in one sum at its end, so that contests see a single change of the wallet.
/// </summary>
public static class Raid
{
    private const int StrikesBackOneIn = 3;
    private const long EarliestStrikeBack = 5 * Millis.Minute, LatestStrikeBack = 30 * Millis.Minute;

    public static void Register(Rulebook rules)
    {
        rules.OnStart += EndBrokenOffAtStart;
        Heists.Register(rules);
        Sabotages.Register(rules);
        Visits.Register(rules);
        NewsFeed.Register(rules);
    }

    public static bool IsRunning(Turn turn) => turn.Player.Raids is not { Heist: null, Sabotage: null };

    /// <summary>
    /// Ends a raid that the player has left. He keeps what he has won. If he never began it, he gets what such a raid usually pays.
    /// </summary>
    public static void EndBrokenOff(Turn turn) => Prizes.AddCoins(turn, EndBoth(turn));

    /// <summary>Ends an unfinished raid when the game starts. Its coins come as a reward that says what they are for.</summary>
    private static void EndBrokenOffAtStart(Turn turn)
    {
        long coins = EndBoth(turn);
        if (coins == 0) return;
        PendingRewards.Grant(turn, Trigger.TechnicalIssue, new RewardDataObject("coin", coins));
    }

    private static long EndBoth(Turn turn) => Heists.End(turn) + Sabotages.End(turn);

    internal static void MayStrikeBack(Turn turn, string victimId)
    {
        if (!SimulatedPlayers.Include(victimId) || turn.Chance.Next(StrikesBackOneIn) != 0) return;
        long at = turn.Now + turn.Chance.NextInt64(EarliestStrikeBack, LatestStrikeBack);
        RivalRaids.PlanAnswer(turn, new(at, victimId, IsHeist: false));
    }

    internal static TReply Finish<TReply>(Turn turn, TReply reply) where TReply : RaidResultDto
    {
        turn.Rules.OnRaidReply?.Invoke(turn, reply);
        reply.State = States.Of(turn);
        return reply;
    }

    internal static Kitchen KitchenOf(Rival rival) => new()
    {
        Level = rival.RestaurantLevel,
        ActualLevel = rival.Level,
        Structures = new()
        {
            Building = Code(rival.Structures.Building), Farm = Code(rival.Structures.Farm),
            Statue = Code(rival.Structures.Statue), Vehicle = Code(rival.Structures.Vehicle),
        },
    };

    private static string Code(int item) => (item == 0 ? 0 : item / 10 * 100 + 20 + item % 10).ToString(CultureInfo.InvariantCulture);
}
