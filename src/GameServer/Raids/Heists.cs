using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Raids;

/// <summary>The victim of the player's next heist, and the coins to find there. The game shows both long before the heist.</summary>
public sealed record HeistVictim(string Id, long Coins, int DrawnOnLevel);

public sealed class RunningHeist
{
    public string VictimId { get; set; } = "";
    public int Bet { get; set; }
    public long SpunAt { get; set; }

    /// <summary>The coins in each of the three cases.</summary>
    public long[] Cases { get; set; } = [];
    public List<int> Opened { get; set; } = [];

    /// <summary>The coins that the player gets if the heist ends now.</summary>
    public long Won { get; set; }
}

/// <summary>
/// The rules of heists. The player opens two of three cases, of which one is empty. The other two contain all the coins that the game has
/// shown for this victim.
/// </summary>
public static class Heists
{
    private const int CaseCount = 3, Attempts = 2;

    /// <summary>The coins in all cases of a heist together, as the number of spins that win as much.</summary>
    private const double LeastLoot = 3, MostLoot = 9;

    public static void Register(Rulebook rules)
    {
        rules.Post<HeistRequestDto>("heist", 5, Open);
        rules.OnInit += (turn, init) =>
        {
            if (turn.Player.Raids.NextVictim?.DrawnOnLevel != turn.Level) DrawNextVictim(turn);
            init.Player.HeistTarget = DescribeNextVictim(turn);
        };
    }

    /// <summary>Begins the heist that the player has won with a spin, and returns what the game shows of it.</summary>
    public static Heist Begin(Turn turn, int bet)
    {
        var victim = turn.Player.Raids.NextVictim ?? DrawNextVictim(turn);
        long smaller = victim.Coins / 100 * turn.Chance.Next(5, 11) * 5;
        long[] cases = [0, smaller, victim.Coins - smaller];
        turn.Chance.Shuffle(cases);
        turn.Player.Raids.Heist = new() { VictimId = victim.Id, Bet = bet, SpunAt = turn.Now, Cases = cases };
        return new() { Target = DescribeNextVictim(turn) };
    }

    public static HeistResultV3Dto Open(Turn turn, HeistRequestDto request)
    {
        int index = request.PiggyIndex;
        if (turn.Player.Raids.Heist is not { } heist || index is < 0 or >= CaseCount || heist.Opened.Contains(index))
            return new() { PiggyIndex = index, State = States.Of(turn) };

        heist.Opened.Add(index);
        bool isLast = heist.Opened.Count == Attempts;
        long found = heist.Cases[index], stolen = Stolen(heist);
        long bonus = isLast ? heist.Cases.Sum() * RaidWin.BoostOf(turn, Chefs.Monkey, heist.SpunAt) / 100 : 0;
        var win = RaidWin.Of(turn, stolen, bonus, heist.Bet, heist.SpunAt);
        heist.Won = win.Total;
        if (isLast)
        {
            End(turn);
            DrawNextVictim(turn);
        }
        return Raid.Finish(turn, new HeistResultV3Dto
        {
            IsSuccess = true,
            PiggyIndex = index,
            HeistAttempt = heist.Opened.Count,
            HeistOutcome = found,
            Rewards = found > 0 ? [new("coin", found)] : [],
            TotalRewards = [new("coin", stolen)],
            IsPerfectHeist = IsPerfect(heist),
            BaseHeistReward = win.Base,
            BonusHeistReward = win.Bonus,
            MultipliedHeistReward = win.Multiplied,
            Boosters = win.Boosters,
            FinalTotalHeistReward = win.Total,
            NextTarget = isLast ? DescribeNextVictim(turn) : null,
        });
    }

    /// <summary>Ends the running heist and pays its coins. If no case was opened, it only returns what heists pay on average.</summary>
    internal static long End(Turn turn)
    {
        var heist = turn.Player.Raids.Heist;
        turn.Player.Raids.Heist = null;
        if (heist is not { Opened.Count: > 0 }) return heist == null ? 0 : heist.Bet * heist.Cases.Sum() * 2 / 3;
        turn.Player.Raids.NextVictim = null;
        Rivals.TakeCoins(turn, Rivals.Find(turn, heist.VictimId)!, Stolen(heist));
        Prizes.AddCoins(turn, heist.Won);
        turn.Count(PlayerAction.Heist, heist.Bet);
        if (RaidWin.BoostOf(turn, Chefs.Monkey, heist.SpunAt) > 0) turn.Count(PlayerAction.HeistWithBoost, heist.Bet);
        turn.Count(IsPerfect(heist) ? PlayerAction.PerfectHeist : PlayerAction.RegularHeist, heist.Bet);
        if (heist.Won > 0) turn.Count(PlayerAction.WinCoinsInHeist, heist.Won);
        Raid.MayStrikeBack(turn, heist.VictimId);
        return 0;
    }

    private static long Stolen(RunningHeist heist) => heist.Opened.Sum(index => heist.Cases[index]);

    private static bool IsPerfect(RunningHeist heist) => Stolen(heist) == heist.Cases.Sum();

    /// <summary>Draws how many coins the cases of a heist on this level contain together.</summary>
    internal static long DrawLoot(int level, Random chance) =>
        Prizes.Coins(level, double.Lerp(LeastLoot, MostLoot, chance.NextDouble())).Value;

    private static HeistVictim DrawNextVictim(Turn turn)
    {
        long loot = DrawLoot(turn.Level, turn.Chance);
        return turn.Player.Raids.NextVictim = new(Rivals.DrawNear(turn).Id, loot, turn.Level);
    }

    private static HeistTargetResponseDto DescribeNextVictim(Turn turn)
    {
        var victim = turn.Player.Raids.NextVictim!;
        var rival = Rivals.Find(turn, victim.Id)!;
        return new()
        {
            Id = rival.Id, Name = rival.Name, Image = rival.Image, HeistAmount = victim.Coins, Coins = Math.Max(rival.Coins, victim.Coins),
            Kitchen = Raid.KitchenOf(rival), Safes = new bool[CaseCount],
        };
    }
}
