using System.Globalization;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Raids;

public sealed class RaidRecord
{
    public HeistVictim? NextVictim { get; set; }

    /// <summary>The raid that a spin has begun and that isn't paid yet. At most one of the two is set.</summary>
    public RunningHeist? Heist { get; set; }
    public RunningSabotage? Sabotage { get; set; }

    /// <summary>The latest first.</summary>
    public List<NewsItem> News { get; set; } = [];
}

/// <summary>
/// What heists and attacks have in common. A raid is paid in one sum when it ends, so that contests see one change of the wallet.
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
    /// The player has gone on without finishing his raid: he keeps what he had won. One that he never began pays what it usually would.
    /// </summary>
    public static void EndBrokenOff(Turn turn) => Prizes.AddCoins(turn, EndBoth(turn));

    /// <summary>The raid is gone, so the game says where the coins come from as it hands them over.</summary>
    private static void EndBrokenOffAtStart(Turn turn)
    {
        long coins = EndBoth(turn);
        if (coins == 0) return;
        PendingRewards.Grant(turn, Trigger.TechnicalIssue, new RewardDataObject("coin", coins));
    }

    private static long EndBoth(Turn turn) => Heists.End(turn) + Sabotages.End(turn);

    internal static void MayStrikeBack(Turn turn, string victimId)
    {
        if (SimulatedPlayers.IndexOf(victimId) == null || turn.Chance.Next(StrikesBackOneIn) != 0) return;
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
