using Bistro.GameServer.Opponents;
using Bistro.Wire;

namespace Bistro.GameServer.Social;

/// <summary>
/// The teams that exist from the beginning. They are created when somebody first looks for a team, and are then stored like any other.
/// </summary>
public static class SimulatedTeams
{
    private static readonly int[] StarLimits = [0, 0, 50, 0, 100, 0, 250, 500];

    /// <summary>The names of the teams. The motto with the same index belongs to each.</summary>
    private static readonly string[] Names =
    [
        "Hot Potatoes", "The Whiskers", "Sunday Roast", "Dough Nuts", "Midnight Snack", "Pasta la Vista", "Golden Ladles",
        "Five Stars", "Soup Troop", "Taco Tuesday", "Rolling Pins", "Berry Good", "Wok This Way", "Salt & Pepper",
        "Grill Masters", "Chef's Table", "Lazy Ovens", "Mochi Club", "Big Cheese", "Second Helping", "Spice Route",
        "Tea for Fifty", "Iron Skillets", "Truffle Hunters", "Crumb Crew", "Egg Heads", "Noodle Knights", "Jam Session",
        "Lemon Squeezy", "Waffle Talk", "Flambé", "Royal Icing", "Picnic Party", "Cool Cucumbers", "Pie Rates", "Bean Counters",
        "Dumpling Gang", "Olive Branch", "Fire & Ice", "Grand Buffet",
    ];

    public static int Count => Names.Length;

    /// <summary>Into how many groups the simulated players are divided: one for each team, and one that is free to join others.</summary>
    private static int Hands => Names.Length + 1;

    public static void FoundOnce(GameWorld world)
    {
        if (world.Records.Find<TeamsFounded>("") != null) return;
        world.Records.Put("", new TeamsFounded(world.Now));
        for (int number = 0; number < Names.Length; number++) world.Records.Put(IdOf(number), Found(world, number));
    }

    public static string IdOf(int number) => $"club{number + 1}";

    /// <summary>Draws a simulated player who could join this team: he has no team, and about half as many stars as its leader.</summary>
    public static string DrawStranger(Clubhouse house, Random dice)
    {
        var people = new SimulatedPlayers(house.World);
        int stars = Math.Max(house.Team.RequiredStars, Clubhouse.StarsOf(house.World, house.Team.Leader!.Id) / 2);
        return Draw(Names.Length, SimulatedPlayers.Count - people.RankOf(stars) + 1, dice);
    }

    /// <summary>Draws a simulated player of this group ("hand"), from the index "first" on and not far beyond.</summary>
    private static string Draw(int hand, int first, Random dice)
    {
        const int reach = 150;
        int rounds = SimulatedPlayers.Count / Hands, from = Math.Min(first / Hands + 1, rounds - TeamLimits.MostMembers);
        return SimulatedPlayers.IdOf(dice.Next(from, Math.Min(from + reach, rounds)) * Hands + hand);
    }

    private static TeamRecord Found(GameWorld world, int number)
    {
        var dice = world.DiceFor("team", number);
        var team = new TeamRecord
        {
            Id = IdOf(number), Name = Names[number], Description = TeamTalk.Mottos[number], Badge = number * 7 % TeamLimits.BadgeCount,
            Country = number % 3 == 0 ? People.HomeCountry : People.Countries[dice.Next(People.Countries.Length)],
            IsOpen = number % 5 != 3, RequiredStars = StarLimits[number % StarLimits.Length],
        };
        var (people, names) = (new SimulatedPlayers(world), new HashSet<string>());
        int population = number % 7 == 6 ? TeamLimits.MostMembers : dice.Next(14, 47);
        int first = SimulatedPlayers.Count - people.RankOf(team.RequiredStars + 40) + 1;
        while (team.Members.Count < population)
        {
            string id = Draw(number, first, dice);
            int role = team.Members.Count switch { 0 => TeamRole.Leader, < 3 => TeamRole.CoLeader, _ => TeamRole.Member };
            if (names.Add(people.NameOf(SimulatedPlayers.IndexOf(id)!.Value))) team.Members.Add(new() { Id = id, Role = role });
        }
        return team;
    }

    private sealed record TeamsFounded(long At);
}
