using Bistro.GameServer;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Players;
using Bistro.GameServer.Raids;
using Bistro.GameServer.Slot;
using Bistro.GameServer.World;
using Bistro.Tests.GameServer;
using Bistro.Tests.Social;
using Bistro.Wire;

namespace Bistro.Tests.Raids;

/// <summary>
/// Counts the stars that a player loses to others in the long run. He repairs everything at each visit, and leaves with all his shields
/// unless a test takes some away.
/// </summary>
public class MonthOfRaidsTests
{
    private const int Players = 40, Month = 30, MonthsEach = 3;

    [Theory, InlineData(1), InlineData(3), InlineData(10)]
    public void RivalsTakeAStarEveryNowAndThenHoweverOftenHeComes_AndNobodyCanTellTheDay(int startsADay)
    {
        List<int> losses = [], pauses = [];
        for (int number = 0; number < Players; number++)
        {
            var (player, days) = (NewPlayer(number), new List<int>());
            for (int start = 0; start < MonthsEach * Month * startsADay; start++)
            {
                int lost = Visit(player, start / startsADay, hour: 8 + start % startsADay * 14.0 / startsADay);
                days.AddRange(Enumerable.Repeat(start / startsADay, lost));
            }
            losses.AddRange(Enumerable.Range(0, MonthsEach).Select(month => days.Count(day => day / Month == month)));
            pauses.AddRange(days.Zip(days.Skip(1), (day, next) => next - day));
        }
        Assert.InRange(losses.Average(), 3.5, 8.5);
        Assert.InRange(losses.Count(stars => stars == 0), 0, losses.Count / 50);
        Assert.All(pauses.CountBy(days => days), pause => Assert.InRange(pause.Value, 1, pauses.Count * 2 / 5));
    }

    /// <summary>
    /// Twenty players keep no shield, others one, and so on up to four. After two months, each group must have lost fewer stars than the
    /// one before. If as many attackers came as it takes to break all shields, a further shield would be worth nothing.
    /// </summary>
    [Theory, InlineData(1), InlineData(3), InlineData(12)]
    public void EachShieldMoreSavesStars(int startsADay)
    {
        int[] lost = [.. Enumerable.Range(0, 5).Select(shields => Enumerable.Range(0, 20).Sum(number => LostInTwoMonths(number, shields)))];
        Assert.Equal(lost.Distinct().OrderDescending(), lost);

        int LostInTwoMonths(int number, int shields)
        {
            var player = NewPlayer(number);
            return Enumerable.Range(0, 2 * Month * startsADay).Sum(start =>
                Visit(player, start / startsADay, 8 + start % startsADay * 14.0 / startsADay, turn => turn.Player.Wallet.Shield = shields));
        }
    }

    /// <summary>
    /// A player who comes back after more than a week must find his restaurant whole, no matter how few shields he had left. Nobody may
    /// attack him in the following half hour, either.
    /// </summary>
    [Fact]
    public void WhoComesBackAfterMoreThanAWeekFindsHisRestaurantWhole()
    {
        for (int number = 0; number < 400; number++)
        {
            var player = NewPlayer(number);
            int played = 1 + number % 12, back = played + 7 + number % 60;
            for (int day = 0; day < played; day++) Visit(player, day, hour: 18);
            Assert.Equal(0, Visit(player, back, hour: 18, LeaveShields) + Visit(player, back, hour: 18.5, LeaveShields));

            void LeaveShields(Turn turn) => turn.Player.Wallet.Shield = number % 4;
        }
    }

    /// <summary>
    /// A friend breaks all of a player's shields each night. Simulated rivals must not profit from that: they may take as many stars from
    /// him as from a player without such a friend, and no more.
    /// </summary>
    [Fact]
    public void AFriendWhoBreaksAllShieldsEachNightBringsSimulatedRivalsNoStar()
    {
        for (int number = 0; number < Players; number++)
        {
            var (alone, befriended) = (NewPlayer(number), NewPlayer(number));
            for (int day = 0; day < Month; day++)
                Assert.Equal(Visit(alone, day, hour: 18), Visit(befriended, day, hour: 18, BreakShields));
        }

        static void BreakShields(Turn victim)
        {
            victim.Rules.OnStart!(victim);
            while (victim.Player.Wallet.Shield > 0) Assert.False(RealRaids.Hit(victim, "farm"));
        }
    }

    /// <summary>
    /// Four friends on one server attack each other as often as they can, and break the shields first. All must go on losing stars, but
    /// nobody more than two between two visits, and three on one day.
    /// </summary>
    [Fact]
    public void FriendsOnOneServerGoOnRaidingEachOther_AndLeaveEachMostOfHisRestaurant()
    {
        const int Days = 5;
        using var host = new ServerPlayer(new() { Level = 20 });
        List<TeamMate> friends = [.. Enumerable.Range(0, 4).Select(number => new TeamMate(host.Api, $"friend {number}"))];
        foreach (var friend in friends) host.Api.Act(friend.Id, turn => turn.Player.Restaurant.Structures = Whole);
        var (sinceStart, onDay, all) = (new Dictionary<TeamMate, int>(), new Dictionary<(TeamMate, int), int>(), 0);
        for (int start = 0; start < Days * 4; start++, host.Clock.Now += TimeSpan.FromHours(6))
        {
            int today = host.Act(turn => turn.Today);
            foreach (var friend in friends)
            {
                host.Api.Act(friend.Id, turn =>
                {
                    (turn.Player.Wallet.Shield, turn.Player.Restaurant.Structures) = (3, Whole);
                    turn.Rules.OnStart!(turn);
                });
                sinceStart[friend] = 0;
                for (int attack = 0; attack < 9; attack++) Attack(friend, friends[(friends.IndexOf(friend) + 1 + attack % 3) % 4], today);
            }
        }
        Assert.True(all >= friends.Count * Days * 2, $"{all} stars in {Days} days");

        void Attack(TeamMate raider, TeamMate victim, int today)
        {
            int lost = victim.Act(Stars);
            bool isOffered = raider.Act(turn => Rivals.Find(turn, victim.Id)!.CanBeAttacked);
            // Attacks also a victim who is no longer offered, as the raider may have taken aim before.
            host.Api.Act(raider.Id, turn =>
            {
                Sabotages.Begin(turn, bet: 1, shots: 1);
                turn.Player.Raids.Sabotage!.VictimId = victim.Id;
                Sabotages.ShowTarget(turn);
                Sabotages.Shoot(turn, new() { TargetStructure = turn.Player.Raids.Sabotage!.Shown.ItemsToHit()[0] });
            });
            lost -= victim.Act(Stars);
            Assert.True(isOffered || lost == 0);
            sinceStart[victim] = sinceStart.GetValueOrDefault(victim) + lost;
            onDay[(victim, today)] = onDay.GetValueOrDefault((victim, today)) + lost;
            all += lost;
            Assert.InRange(sinceStart[victim], 0, 2);
            Assert.InRange(onDay[(victim, today)], 0, 3);
        }

        static int Stars(Turn turn) => turn.Player.Restaurant.Structures.CountStars();
    }

    private static StructuresDto Whole => new() { Building = 32, Farm = 32, Statue = 32, Vehicle = 32 };

    private static PlayerRecord NewPlayer(int number) => new()
    {
        Id = $"player {number}", Profile = { TutorialCompleted = true }, Restaurant = { Level = 10 },
    };

    /// <summary>
    /// Lets the player visit his restaurant, in which everything was whole when he left. Returns how many stars
    /// simulated rivals have taken since his last visit.
    /// </summary>
    private static int Visit(PlayerRecord player, int day, double hour, Action<Turn>? before = null)
    {
        var turn = new Turn(player, new GameWorld { Seed = 1, Now = (long)((day + hour / 24) * Millis.Day) });
        Shields.Win(turn, Shields.Max);
        player.Restaurant.Structures = Whole;
        before?.Invoke(turn);
        turn.Rules.OnQuietMoment!(turn);
        return Whole.CountStars() - player.Restaurant.Structures.CountStars();
    }
}
