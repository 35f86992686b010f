using Bistro.GameServer.Players;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Opponents;

/// <summary>What the player has done to one simulated rival. Only this player sees it, and after some hours, it is undone.</summary>
public sealed class RivalHarm
{
    public string Id { get; set; } = "";
    public long HealsAt { get; set; }
    public List<string> ItemsHit { get; set; } = [];
    public int ShieldsUsed { get; set; }
    public long CoinsTaken { get; set; }
}

/// <summary>The other players, real and simulated, as this player sees and harms them.</summary>
public static class Rivals
{
    private const long HealsAfter = 6 * Millis.Hour;
    private const int MostHarmed = 20, LevelsAway = 5;

    public static void Register(Rulebook rules) => rules.OnCatchUp += turn => turn.Player.Harms.RemoveAll(harm => harm.HealsAt <= turn.Now);

    /// <summary>Returns the player with this id, or null. A real one is as he last played, unless this request has changed him.</summary>
    public static Rival? Find(Turn turn, string id)
    {
        if (SimulatedPlayers.IndexOf(id) is { } index) return WithHarm(turn, new SimulatedPlayers(turn.World)[index]);
        if (id == turn.Player.Id) return Describe(turn);
        if (turn.Shared.Sketch(id) is not { Looks: var looks } other) return null;
        return looks with { Structures = looks.Structures.Copy(), IsSafe = RealRaids.IsSafe(other.RealRaids, turn.Today) };
    }

    /// <summary>
    /// Returns the present name and face of any player, as he can change them. One who is gone keeps those by which he was known. News,
    /// gifts and the like are saved with a name, but ask here each time that they are shown, so that nobody appears under an old one.
    /// </summary>
    public static PlayerInternal Identify(GameWorld world, string playerId, PlayerInternal? known = null)
    {
        if (SimulatedPlayers.IndexOf(playerId) is { } index) return new SimulatedPlayers(world).Identify(index);
        return world.Records.Sketch(playerId) is { Looks: var looks } ? new(looks.Name, looks.Image) : known ?? new();
    }

    /// <summary>Returns the other real players of this server, as they were when they last played.</summary>
    public static IEnumerable<PlayerSketch> RealOthers(Turn turn) =>
        turn.Shared.Sketches.Where(player => player.Id != turn.Player.Id && !player.IsDeletionRequested);

    /// <summary>
    /// Draws a simulated player near the player's level. His restaurant differs from the one that the player harmed last, the one that he
    /// attacks now, and that of his next heist.
    /// </summary>
    public static Rival DrawNear(Turn turn)
    {
        var people = new SimulatedPlayers(turn.World);
        var raids = turn.Player.Raids;
        int?[] seen = [LevelOf(turn.Player.Harms.LastOrDefault()?.Id), LevelOf(raids.Sabotage?.VictimId), LevelOf(raids.NextVictim?.Id)];
        while (true)
            if (people.DrawNear(turn.Level, LevelsAway, turn.Chance) is var index && !seen.Contains(people.LevelOf(index)))
                return WithHarm(turn, people[index]);

        int? LevelOf(string? id) => id != null && SimulatedPlayers.IndexOf(id) is { } index ? people.LevelOf(index) : null;
    }

    /// <summary>Returns a real player as others see him.</summary>
    public static Rival Describe(Turn turn) => Describe(turn.Player);

    internal static Rival Describe(PlayerRecord player)
    {
        int level = player.Restaurant.Level;
        return new()
        {
            Id = player.Id,
            Name = player.Profile.FullName,
            Image = player.Profile.Image,
            Country = People.HomeCountry,
            ChefId = player.Chefs.Current,
            // A damaged record may name a chef whom the player doesn't have. The game must open all the same.
            SkinId = player.Chefs.Owned.Find(chef => chef.Id == player.Chefs.Current)?.SelectedSkin ?? 0,
            Level = level,
            RestaurantLevel = player.Restaurant.IsOnArena ? player.Arena.Level : level,
            Stars = player.Wallet.Star,
            Crowns = player.Wallet.Crown,
            Coins = player.Wallet.Coin,
            Shields = player.Wallet.Shield,
            Structures = Restaurants.ItemsOf(player).Copy(),
        };
    }

    /// <summary>Hits an item of a rival or of the player himself with a rocket. False if a shield stops it and is used up.</summary>
    public static bool Hit(Turn turn, Rival rival, string item)
    {
        var real = turn.Of(rival.Id);
        if (real != null && real != turn) return RealRaids.Hit(real, item);
        bool isBlocked = Find(turn, rival.Id)!.Shields > 0;
        if (real != null)
        {
            if (isBlocked) real.Player.Wallet.Shield--;
            else Restaurants.Hit(real, item);
        }
        else if (isBlocked) HarmOf(turn, rival).ShieldsUsed++;
        else HarmOf(turn, rival).ItemsHit.Add(item);
        return !isBlocked;
    }

    /// <summary>Takes coins from a rival, but no more than he has. It doesn't give them to the player.</summary>
    public static void TakeCoins(Turn turn, Rival rival, long coins)
    {
        var real = turn.Of(rival.Id);
        coins = Math.Min(coins, Find(turn, rival.Id)!.Coins);
        if (real != null) real.Player.Wallet.Coin -= coins;
        else HarmOf(turn, rival).CoinsTaken += coins;
    }

    private static RivalHarm HarmOf(Turn turn, Rival rival)
    {
        var harms = turn.Player.Harms;
        var harm = harms.Find(harm => harm.Id == rival.Id) ?? new() { Id = rival.Id };
        harm.HealsAt = turn.Now + HealsAfter;
        harms.Remove(harm);
        harms.Add(harm);
        if (harms.Count > MostHarmed) harms.RemoveAt(0);
        return harm;
    }

    private static Rival WithHarm(Turn turn, Rival rival)
    {
        if (turn.Player.Harms.Find(harm => harm.Id == rival.Id) is not { } harm) return rival;
        foreach (string item in harm.ItemsHit) rival.Structures.Hit(item);
        return rival with { Coins = Math.Max(0, rival.Coins - harm.CoinsTaken), Shields = Math.Max(0, rival.Shields - harm.ShieldsUsed) };
    }
}
