using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Players;

/// <summary>Creates new players. They begin with the defaults of PlayerRecord, or on the level that the scenario names.</summary>
internal static class NewPlayers
{
    private const int HeadStartEnergy = 200, HeadStartSpinsOfCoins = 100;

    /// <summary>The name of a new guest, by the English name of his device's language. In other languages it is "Guest".</summary>
    private static readonly Dictionary<string, string> GuestNames = new()
    {
        ["French"] = "Invité", ["German"] = "Gast", ["Italian"] = "Ospite", ["Polish"] = "Gość", ["Portuguese"] = "Visitante",
        ["Romanian"] = "Oaspete", ["Spanish"] = "Invitado", ["Turkish"] = "Misafir",
    };

    public static Turn Create(GameWorld world, string? name, string? language)
    {
        var player = new PlayerRecord { Id = FreeId(world) };
        name = PlayerText.Fitted(name, ProfileLimits.LongestName);
        player.Profile.FullName = name == ""
            ? $"{GuestNames.GetValueOrDefault(language ?? "", "Guest")}{world.Chance.Next(1000, 10000)}" : name;
        player.Profile.CreatedAt = world.Now;
        world.Records.Put(player.Id, player);

        var turn = new Turn(player, world);
        if (world.Scenario.Level > 0) GiveHeadStart(player, Math.Min(world.Scenario.Level, Restaurants.LevelCount));
        world.Rules.OnNewPlayer?.Invoke(turn);
        return world.TurnOf(player.Id)!;
    }

    /// <summary>
    /// Draws the id of a new player. It follows from the world's seed and time, so that tests always get the same player.
    /// </summary>
    private static string FreeId(GameWorld world)
    {
        var dice = world.DiceFor("player id", world.Now);
        while (true)
        {
            string id = $"{dice.NextInt64():x16}{dice.NextInt64():x16}";
            if (world.Records.Find<PlayerRecord>(id) == null) return id;
        }
    }

    private static void GiveHeadStart(PlayerRecord player, int level)
    {
        player.Profile.TutorialCompleted = true;
        player.Restaurant.Level = level;
        player.Wallet.Star = Restaurants.StarsPerLevel * (level - 1);
        player.Wallet.Coin = Restaurants.CoinsPerSpin(level) * HeadStartSpinsOfCoins;
        player.Wallet.Energy = HeadStartEnergy;
    }
}
