using Bistro.GameServer.Opponents;
using Bistro.Wire;

namespace Bistro.GameServer.Social;

/// <summary>
/// The teams that a world begins with. They are founded when somebody first looks for one, and are ordinary records from then on.
/// </summary>
public static class SimulatedTeams
{
    private static readonly int[] StarLimits = [0, 0, 50, 0, 100, 0, 250, 500];

    private static readonly (string Name, string Line)[] Signs =
    [
        ("Hot Potatoes", "Friendly, busy, and never too proud to ask for energy."),
        ("The Whiskers", "We whisk, we spin, we share our spare cards."),
        ("Sunday Roast", "No rules and no hurry. Drop in when you can."),
        ("Dough Nuts", "A little mad about baking. New cooks welcome!"),
        ("Midnight Snack", "For everybody who spins when the others sleep."),
        ("Pasta la Vista", "Help first, then ask. That's all."),
        ("Golden Ladles", "Daily players only. We go for every tournament."),
        ("Five Stars", "Long-serving chefs with albums to finish."),
        ("Soup Troop", "A warm bowl and a warm welcome."),
        ("Taco Tuesday", "Every day is Tuesday here."),
        ("Rolling Pins", "We flatten the competition, politely."),
        ("Berry Good", "Sweet people, fresh cards."),
        ("Wok This Way", "Quick hands and high heat."),
        ("Salt & Pepper", "Opposites that go well together."),
        ("Grill Masters", "Bring your own tongs. Tournaments are a must."),
        ("Chef's Table", "A small circle of serious cooks."),
        ("Lazy Ovens", "Slow cooking is the best cooking."),
        ("Mochi Club", "Soft on the outside, soft on the inside."),
        ("Big Cheese", "We get better with age."),
        ("Second Helping", "Ask as often as you like. Somebody always has more."),
        ("Spice Route", "Cooks from all over the world, awake at all hours."),
        ("Tea for Fifty", "Come for the chat, stay for the energy."),
        ("Iron Skillets", "Heavy hitters. Keep your shields up."),
        ("Truffle Hunters", "We dig up the rarest cards."),
        ("Crumb Crew", "Small bets, big hearts."),
        ("Egg Heads", "We count our spins before they hatch."),
        ("Noodle Knights", "One for all, and all for lunch."),
        ("Jam Session", "Relaxed players who stick together."),
        ("Lemon Squeezy", "Easy to join, hard to leave."),
        ("Waffle Talk", "Lots of talk, and syrup on top."),
        ("Flambé", "We like to finish first, and with a flourish."),
        ("Royal Icing", "The top of the cake is ours."),
        ("Picnic Party", "Pack a basket and sit down with us."),
        ("Cool Cucumbers", "No drama, just dinner."),
        ("Pie Rates", "We raid by day and bake by night."),
        ("Bean Counters", "Every coin has a job to do."),
        ("Dumpling Gang", "Well filled and close together."),
        ("Olive Branch", "Peaceful builders who help each other out."),
        ("Fire & Ice", "Chili for starters, sorbet for dessert."),
        ("Grand Buffet", "A bit of everything, and plenty of it."),
    ];

    public static int Count => Signs.Length;

    /// <summary>The simulated players are dealt out in turn: one to each team, and one who stays free to join a team later.</summary>
    private static int Hands => Signs.Length + 1;

    public static void FoundOnce(GameWorld world)
    {
        if (world.Records.Find<TeamsFounded>("") != null) return;
        world.Records.Put("", new TeamsFounded(world.Now));
        for (int number = 0; number < Signs.Length; number++) world.Records.Put(IdOf(number), Found(world, number));
    }

    public static string IdOf(int number) => $"club{number + 1}";

    /// <summary>Somebody without a team who has about as many stars as this one's leader.</summary>
    public static string DrawStranger(Clubhouse house, Random dice)
    {
        var people = new SimulatedPlayers(house.World);
        int stars = Math.Max(house.Team.RequiredStars, Clubhouse.StarsOf(house.World, house.Team.Leader!.Id) / 2);
        return Draw(Signs.Length, SimulatedPlayers.Count - people.RankOf(stars) + 1, dice);
    }

    /// <summary>One of the hand, from that index on and not too far beyond.</summary>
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
            Id = IdOf(number), Name = Signs[number].Name, Description = Signs[number].Line, Badge = number * 7 % TeamLimits.BadgeCount,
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
