using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Raids;

public sealed class RunningSabotage
{
    /// <summary>The id of the rival whom the game offers as a random victim of the attack.</summary>
    public string OfferedId { get; set; } = "";
    public string VictimId { get; set; } = "";
    public int Bet { get; set; }
    public long SpunAt { get; set; }
    public int Shots { get; set; }
    public int ShotsFired { get; set; }

    /// <summary>The victim's items as the player sees them. A real player's restaurant may have changed since.</summary>
    public StructuresDto Shown { get; set; } = new();

    /// <summary>How many more rockets the ultra attack booster fires after the player's own.</summary>
    public int ExtraRockets { get; set; }

    /// <summary>What the rockets have brought so far for a bet of 1, and what the player gets if the attack ends now.</summary>
    public long Coins { get; set; }
    public long Won { get; set; }
}

/// <summary>
/// The rules for attacks with rockets on other players' restaurants. A rocket that a shield stops still pays a little. Until the first
/// rocket is fired, the player may choose an enemy or a friend as the victim instead.
/// </summary>
public static class Sabotages
{
    private const double SpinsForHit = 2, SpinsForBlocked = 0.8, UsualSpins = 1.6;

    public static void Register(Rulebook rules)
    {
        rules.Post<SabotageBody>("sabotage", 3, Shoot);
        rules.Get("revenges", 2, ListEnemies);
        rules.Get("sabotage/{playerId}", 1, ChangeVictim);
    }

    /// <summary>Begins the attack that a spin has won. The ultra attack works only if the player has a single shot.</summary>
    public static SabotageTargetDto Begin(Turn turn, int bet, int shots)
    {
        var victim = DrawVictim(turn);
        turn.Player.Raids.Sabotage = new()
        {
            OfferedId = victim.Id, VictimId = victim.Id, Bet = bet, SpunAt = turn.Now, Shots = shots,
            ExtraRockets = shots == 1 ? Boosters.UltraAttackHits(turn) - 1 : 0,
        };
        return ShowTarget(turn);
    }

    public static SabotageTargetDto ShowTarget(Turn turn)
    {
        var attack = turn.Player.Raids.Sabotage!;
        var rival = Rivals.Find(turn, attack.VictimId) ?? DrawVictim(turn);
        (attack.VictimId, attack.Shown) = (rival.Id, rival.Structures);
        return new()
        {
            Id = rival.Id, Name = rival.Name, Image = rival.Image, Kitchen = Raid.KitchenOf(rival), Hits = 1 + attack.ExtraRockets,
        };
    }

    /// <summary>Fires a rocket. If that isn't allowed, the reply is a blocked shot without coins, as it has no word for errors.</summary>
    public static SabotageResultDto Shoot(Turn turn, SabotageBody request)
    {
        string item = request.TargetStructure;
        if (turn.Player.Raids.Sabotage is not { } attack || !attack.Shown.ItemsToHit().Contains(item))
            return new() { IsBlocked = true, ResultArray = [SabotageResultDto.Shield], State = States.Of(turn) };

        string[] others = [.. attack.Shown.ItemsToHit().Where(other => other != item)];
        turn.Chance.Shuffle(others);
        List<string> results = [Fire(turn, attack, item), .. others.Take(attack.ExtraRockets).Select(other => Fire(turn, attack, other))];
        bool isBlocked = results[0] == SabotageResultDto.Shield;
        attack.ShotsFired++;
        if (attack.ExtraRockets > 0) Boosters.UseUltraAttack(turn);
        Count(turn, attack, isBlocked);

        long bonus = attack.Coins * RaidWin.BoostOf(turn, Chefs.Eagle, attack.SpunAt) / 100;
        var win = RaidWin.Of(turn, attack.Coins, bonus, attack.Bet, attack.SpunAt);
        attack.Won = win.Total;
        if (attack.ShotsFired == attack.Shots || attack.Shown.ItemsToHit().Length == 0) End(turn);
        return Raid.Finish(turn, new SabotageResultDto
        {
            IsBlocked = isBlocked,
            BaseSabotageReward = win.Base,
            BonusSabotageReward = win.Bonus,
            TotalSabotageReward = win.Base + win.Bonus,
            MultipliedSabotageReward = win.Multiplied,
            Boosters = win.Boosters,
            FinalTotalSabotageReward = win.Total,
            ResultArray = results,
        });
    }

    /// <summary>How many coins a rocket that hits brings now, with all boosts.</summary>
    internal static long CoinsForHit(Turn turn, int bet)
    {
        long coins = Prizes.Coins(turn, SpinsForHit).Value;
        return RaidWin.Of(turn, coins, coins * RaidWin.BoostOf(turn, Chefs.Eagle, turn.Now) / 100, bet, turn.Now).Total;
    }

    /// <summary>
    /// Ends the running attack and pays its coins. If no rocket was fired, this only returns what attacks pay on average.
    /// </summary>
    internal static long End(Turn turn)
    {
        var attack = turn.Player.Raids.Sabotage;
        turn.Player.Raids.Sabotage = null;
        if (attack is not { ShotsFired: > 0 }) return attack == null ? 0 : attack.Bet * attack.Shots * Prizes.Coins(turn, UsualSpins).Value;
        Prizes.AddCoins(turn, attack.Won);
        turn.Count(PlayerAction.WinCoinsInSabotage, attack.Won);
        Raid.MayStrikeBack(turn, attack.VictimId);
        return 0;
    }

    private static string Fire(Turn turn, RunningSabotage attack, string item)
    {
        var victim = Rivals.Find(turn, attack.VictimId);
        bool isThere = victim is { IsSafe: false } && victim.Structures.ItemsToHit().Contains(item);
        bool isHit = isThere && Rivals.Hit(turn, victim!, item);
        if (isHit) attack.Shown.Hit(item);
        attack.Coins += Prizes.Coins(turn, isHit ? SpinsForHit : SpinsForBlocked).Value;
        if (isThere && turn.Of(attack.VictimId) is { } real)
            NewsFeed.Add(real, Rivals.Describe(turn), isHit ? NewsItemType.Sabotage : NewsItemType.SabotageShield, turn.Now);
        return isHit ? item : SabotageResultDto.Shield;
    }

    private static void Count(Turn turn, RunningSabotage attack, bool isBlocked)
    {
        turn.Count(PlayerAction.Sabotage, attack.Bet);
        if (RaidWin.BoostOf(turn, Chefs.Eagle, attack.SpunAt) > 0) turn.Count(PlayerAction.SabotageWithBoost, attack.Bet);
        turn.Count(isBlocked ? PlayerAction.SabotageBlocked : PlayerAction.SabotageHit, attack.Bet);
    }

    /// <summary>Lists the rivals whom the player can attack instead of the present victim.</summary>
    private static RevengeResponseDto ListEnemies(Turn turn)
    {
        var attack = turn.Player.Raids.Sabotage;
        var random = attack == null || attack.OfferedId == attack.VictimId ? DrawVictim(turn) : Rivals.Find(turn, attack.OfferedId)!;
        attack?.OfferedId = random.Id;
        return new()
        {
            Random = Row(random),
            Enemies = [.. NewsFeed.EnemyIds(turn).Select(id => Rivals.Find(turn, id)).OfType<Rival>().Select(Row)],
        };
    }

    private static RevengeResponse ChangeVictim(Turn turn, string playerId)
    {
        if (turn.Player.Raids.Sabotage is not { } attack) return new();
        bool isKnown = playerId == attack.OfferedId || NewsFeed.EnemyIds(turn).Contains(playerId) || turn.Rules.AreFriends(turn, playerId);
        if (attack.ShotsFired == 0 && isKnown && Rivals.Find(turn, playerId) is { } rival && rival.CanBeAttacked)
            attack.VictimId = playerId;
        return new() { Target = ShowTarget(turn) };
    }

    /// <summary>Draws a rival with something to attack. Only a few have nothing left, because the player has just attacked them.</summary>
    private static Rival DrawVictim(Turn turn)
    {
        while (true)
            if (Rivals.DrawNear(turn) is var rival && rival.CanBeAttacked) return rival;
    }

    private static RevengeTargetDto Row(Rival rival) =>
        new() { Id = rival.Id, Name = rival.Name, Image = rival.Image, Star = rival.Stars, CanDoSabotage = rival.CanBeAttacked };
}
