using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Cards;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.Tests.GameServer;

public class OpponentTests
{
    private static SimulatedPlayers OnDay(int day, int seed = 1) => new(new GameWorld { Seed = seed, Now = day * Millis.Day });

    [Theory]
    [InlineData(0)]
    [InlineData(30)]
    [InlineData(5000)]
    public void EveryLevelIsPeopledAndNobodyOvertakesOrFallsBack(int day)
    {
        var (people, later) = (OnDay(day), OnDay(day + 1));
        int[] all = [.. Enumerable.Range(0, SimulatedPlayers.Count)];
        int[] stars = [.. all.Select(people.StarsOf)];
        Assert.Equal(Enumerable.Range(1, Restaurants.LevelCount), all.Select(people.LevelOf).Distinct());
        Assert.Equal(stars.Order(), stars);
        Assert.DoesNotContain(all, index => later.StarsOf(index) < stars[index] || later.LevelOf(index) < people.LevelOf(index));
        Assert.True(later.StarsOf(all[^1]) > stars[^1]);
        Assert.DoesNotContain(all, index => people.LevelOf(index) is > 1 and < OpensAt.Cards and var level
            && stars[index] > TutorialRules.EndStars + (level - 1) * Restaurants.StarsPerLevel);

        Rival[] germans = [.. all.Select(index => people[index]).Where(rival => rival.Country == "DE").Reverse()];
        foreach (int mine in new[] { 0, 250, germans[7].Stars, stars[^1] })
        {
            Assert.Equal(1 + stars.Count(theirs => theirs > mine), people.RankOf(mine));
            Assert.Equal(1 + germans.Count(rival => rival.Stars > mine), people.RankOf(mine, "DE"));
        }
        Assert.DoesNotContain(germans, rival => !RestaurantItems.Names.Any(rival.Structures.CanBeHit));
        Assert.DoesNotContain(germans, rival => rival.Structures.CountStars() > rival.Stars);
        foreach (int level in new[] { 1, 12, 80, 81 })
            Assert.Equal(Math.Min(level, Restaurants.LevelCount), people.LevelOf(people.DrawNear(level, 0, new Random(level))));
    }

    [Fact]
    public void WhoFillsEveryAlbumOnTheArenaKeepsUpWithTheBest()
    {
        const int Best = SimulatedPlayers.Count - 1, Later = 1000 + CardCatalogue.SeasonDays;
        int ofAlbum = CardCatalogue.Albums[0].Decks.SelectMany(deck => deck.Cards).Sum(card => card.Star);
        Assert.InRange(OnDay(Later).StarsOf(Best) - OnDay(1000).StarsOf(Best), 1, ofAlbum);
    }

    [Fact]
    public void AnIdIsTheSamePersonInOneWorldAndNobodyHasASecondId()
    {
        static string Faces(SimulatedPlayers people) => string.Concat(people.Best(50).Select(rival => rival.Name + rival.Image));
        Assert.Equal(Faces(OnDay(0)), Faces(OnDay(400)));
        Assert.NotEqual(Faces(OnDay(0)), Faces(OnDay(0, seed: 2)));

        Assert.Equal(17, SimulatedPlayers.IndexOf(OnDay(0)[17].Id));
        foreach (string id in new[] { "", "cook_", "cook_017", "cook_-1", "cook_20000", "cook_1 " })
            Assert.Null(SimulatedPlayers.IndexOf(id));
    }

    [Fact]
    public void ABeginnersVictimsStandOnManyLevelsAndNeverTwiceRunningOnTheSame()
    {
        using var player = new ServerPlayer(new() { Level = 2 });
        int[] levels = [.. Enumerable.Range(0, 300).Select(_ => player.Act(turn =>
        {
            var rival = Rivals.DrawNear(turn);
            Rivals.TakeCoins(turn, rival, 1);
            return rival.Level;
        }))];
        Assert.All(levels.CountBy(level => level), level => Assert.InRange(level.Value, 20, 75));
        Assert.DoesNotContain(levels.Zip(levels.Skip(1)), pair => pair.First == pair.Second);
    }

    [Fact]
    public void HarmToASimulatedRivalShowsUntilItHeals()
    {
        using var player = new ServerPlayer(new() { Level = 12 });
        var rival = player.Act(turn => Enumerable.Repeat(turn, 200).Select(_ => Rivals.DrawNear(turn))
            .First(rival => rival is { Shields: 1, Structures.Farm: 22 }));
        Rival Look() => player.Act(turn => Rivals.Find(turn, rival.Id)!);

        var shots = Enumerable.Range(0, 5).Select(_ => (player.Act(turn => Rivals.Hit(turn, rival, "farm")), Look().Structures.Farm));
        Assert.Equal([(false, 22), (true, 21), (true, 11), (true, 10), (true, 10)], shots.ToList());
        player.Act(turn => Rivals.TakeCoins(turn, rival, 1000));
        Assert.Equal((rival.Coins - 1000, 0), (Look().Coins, Look().Shields));

        player.Clock.Now += TimeSpan.FromHours(7);
        Assert.Equal((rival.Coins, 1, RestaurantItems.Intact), (Look().Coins, Look().Shields, Look().Structures.Farm % 10));
        Assert.Empty(player.Act(turn => turn.Player.Harms));
    }

    [Fact]
    public void HarmToARealRivalIsHisOwn()
    {
        using var player = new ServerPlayer();
        string other = player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "other" }).Player!.Id!;
        player.Act(turn => Rivals.TakeCoins(turn, Rivals.Find(turn, other)!, long.MaxValue));
        Assert.Equal(0, player.Api.Act(other, turn => turn.Player.Wallet.Coin));
        Assert.Null(player.Act(turn => Rivals.Find(turn, "nobody")));
    }

    [Fact]
    public void OneJumpBringsTheSameRaidsAsManySteps()
    {
        var stepped = Raids(steps: 1380, TimeSpan.FromMinutes(1));
        Assert.Equal(stepped, Raids(steps: 1, TimeSpan.FromHours(23)));
        Assert.InRange(stepped.Count, 2, 11);
        Assert.Single(stepped, raid => raid.RivalId == "cook_7");

        var afterAYear = Raids(steps: 1, TimeSpan.FromDays(365));
        Assert.InRange(afterAYear.Count, 2, 9);
        Assert.InRange(afterAYear[^1].At - afterAYear[0].At, 1, Millis.Day);
        Assert.Empty(Raids(steps: 1, TimeSpan.FromHours(30), turn => turn.Player.Profile.TutorialCompleted = false));
    }

    [Fact]
    public void NoNightBringsMoreThanThreeRaids()
    {
        var raids = Raids(steps: 400, TimeSpan.FromHours(12)).FindAll(raid => raid.RivalId != "cook_7");
        Assert.All(raids.Zip(raids.Skip(3)), pair => Assert.True(pair.Second.At - pair.First.At > 9 * Millis.Hour));
    }

    [Fact]
    public void ShieldsBringNoMoreAttackers()
    {
        Assert.Equal(InTwoMonthsWith(shields: 1), InTwoMonthsWith(shields: 4));

        static List<RivalRaid> InTwoMonthsWith(int shields) =>
            Raids(steps: 60, TimeSpan.FromDays(1), turn => turn.Player.Wallet.Shield = shields);
    }

    [Fact]
    public void ARoomStaysTheSameAndItsScoresGrowToTheirEnd()
    {
        using var player = new ServerPlayer(new() { Level = 12 });
        var run = player.Act(turn => new ScheduledEvent(EventKind.Tournament, 0, turn.EndOfDay - Millis.Day, turn.EndOfDay, turn.Level));
        var room = player.Act(turn => new Room(turn, run, rivalCount: 49, usualScore: 1000));
        Assert.Equal(49, room.Members.DistinctBy(member => member.Index).Count());
        var crowd = player.Act(turn => new Room(turn, run, rivalCount: 400, usualScore: 1000).Standings(turn));
        Assert.Distinct(crowd.Select(row => row.Rival.Name));
        foreach (var member in room.Members)
        {
            long[] scores = [.. Enumerable.Range(-1, 27).Select(hour => member.ScoreAt(run.StartsAt + hour * Millis.Hour))];
            Assert.Equal(scores.Order(), scores);
            Assert.Equal((0, member.FinalScore), (scores[1], scores[^1]));
        }
        Assert.InRange(room.RankOf(1000, run.EndsAt), 24, 27);
        Assert.InRange(room.RankOf(3000, run.EndsAt), 1, 3);
        Assert.Equal(1, room.RankOf(room.Members.Max(member => member.FinalScore), run.EndsAt));

        player.Clock.Now += TimeSpan.FromDays(9);
        player.Act(Restaurants.LevelUp);
        Assert.Equal(room.Members, player.Act(turn => new Room(turn, run, 49, 1000)).Members);
        var finalScores = room.Members.Select(member => member.FinalScore).OrderDescending();
        Assert.Equal(finalScores, player.Act(room.Standings).Select(row => row.Score));
    }

    private static List<RivalRaid> Raids(int steps, TimeSpan step, Action<Turn>? prepare = null)
    {
        var raids = new List<RivalRaid>();
        var rulebook = new Rulebook([RivalRaids.Register]) { OnRaided = (_, raid) => raids.Add(raid) };
        using var player = new ServerPlayer(new() { Level = 12 }, rules: rulebook);
        player.Act(turn => RivalRaids.Plan(turn, new(turn.Now + Millis.Hour, "cook_7", IsHeist: false)));
        if (prepare != null) player.Act(prepare);
        for (int i = 0; i <= steps; i++, player.Clock.Now += step)
        {
            if (step.TotalDays > 30) player.LogInAgain();
            player.Send("GET", "state", 2);
        }
        return raids;
    }
}
