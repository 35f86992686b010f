/*
 * Each instance is one simulated player with a server API, a guest login and the clock that this
 * API reads, so a week passes by adding to a field. Run first times the ranking requests and a
 * flung list, then lets Play create a player for each seed and gathers the results. A player's
 * method sets the energy, spins until it's used up, and then moves the clock past the
 * competition's end to read the rank, or, for contests, counts the wins. After the login, requests
 * go through Ask, while Act reads or changes the server's state directly.
 */
using Bistro.Engine;
using Bistro.Game.Raids;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// <summary>
/// Measures what rankings cost the server and a list on the screen, and how far an ordinary player gets in each competition.
/// </summary>
public sealed class CompetitionBenchmark : TimeProvider, IDisposable
{
    /// <summary>
    /// How many simulated players a median is taken from. The arena gets fewer, because its week takes each of them thousands of spins.
    /// </summary>
    private const int Players = 41, ArenaPlayers = 3;

    /// <summary>The energy that an active player has for a day: 120 come by themselves, the rest are gifts and prizes.</summary>
    private const int EnergyADay = 600;
    /// <summary>
    /// Moves the clock, not the real time: 600 spins take one simulated hour, so even three days'
    /// energy is spent well within the tournament's day.
    /// </summary>
    private static readonly TimeSpan ASpin = TimeSpan.FromSeconds(6);

    private readonly GameApi api;
    private readonly LoginResponse login;
    /// <summary>
    /// Field initializers run before the constructor's body, so the API already finds this time
    /// when it's created with this object as its clock.
    /// </summary>
    private DateTimeOffset now = new(2030, 1, 1, 0, 30, 0, TimeSpan.Zero);

    private CompetitionBenchmark(Scenario scenario, int seed = 1)
    {
        // The seed is all that differs between the players of one sample.
        api = new(new() { ClientAuthToken = "", Clock = this, Seed = seed, Scenario = scenario });
        login = WireJson.Read<LoginResponse>(api.Answer(new("POST", "/api/v2/login/guest", """{"deviceId":"benchmark"}""")).Body);
    }

    private static Scenario OnArena => new() { Level = Restaurants.LevelCount + 1, IsOnArena = true, Events = [EventKind.ArenaSeason] };

    public static void Run()
    {
        using var player = new CompetitionBenchmark(OnArena with { HasWholeCalendar = true, HasFriends = true });
        foreach (string path in new[] { "leaderboard", "tournament/get", "arena/leaderboard" })
            Measure.Run($"server: \"{path}\" (at most 5 ms)", () => player.Ask("GET", 2, path));
        FlingRanking(WireJson.Read<ArenaGetV2Dto>(player.Ask("GET", 2, "arena/get")).ArenaRewards);

        Scenario tournament = new() { Level = 12, Events = [EventKind.Tournament] };
        PrintMedian("tournament: rank of 50 with a day's energy (mid-field)", tournament, one => one.PlayTournament(EnergyADay));
        PrintMedian("  with three days' (top three)", tournament, one => one.PlayTournament(3 * EnergyADay));
        PrintMedian("arena: rank of 100 with a week's energy (mid-field)", OnArena, one => one.PlayArena(7 * EnergyADay), ArenaPlayers);
        foreach (var (kind, type) in new[] { (EventKind.CoinRace, 1), (EventKind.ArenaOfPower, 2) })
        {
            int[] wins = Play(new() { Level = 12, Events = [kind] }, one => one.PlayContest(type));
            // A player is counted under each number up to his wins: one with three wins counts
            // under 1, 2 and 3. The five numbers therefore can't rise from left to right.
            Measure.Print($"{kind}: of {Players} with a full bar, win 1 to 5 matches",
                string.Join(' ', Enumerable.Range(1, 5).Select(count => wins.Count(won => won >= count))));
        }
    }

    public override DateTimeOffset GetUtcNow() => now;

    public void Dispose() => api.Dispose();

    /// <summary>
    /// Needs prizes with at least one entry at the top, whose rewards are used again for the
    /// remaining rows.
    /// </summary>
    private static void FlingRanking(EndRewards? prizes)
    {
        using var game = Bench.NewGame();
        // Every row gets a prize.
        prizes!.Top.Add(new(null, prizes.Top[0].Rewards));
        game.Assets.Get<TournamentConfig>().ParseTournamentEndRewards(prizes, isOld: false);
        var ranking = game.Assets.Get<LeaderboardDatabase>("TournamentLeaderboardDatabase");
        ranking.IsTournament = true;
        ranking.GenerateTestLeaderboard(100);
        var list = new RecyclableScrollRect { Size = new(560, 704), PrototypeCell = static () => new TournamentRowObject() };
        game.Scenes.Persistent.Children.Add(list);
        list.Initialize(ranking);
        Measure.Run("a frame of a flung ranking of 100 with prizes (at most 4 ms)", () =>
        {
            // Scrolls one row further in each frame, down the list and up again.
            list.Offset = Math.Abs(game.Time.FrameCount % 180 - 90) * RowLook.Size.Y;
            game.Frame(1 / 60.0);
        });
        // A list that made a cell for each entry would show 100 here.
        Measure.Print("  its rows (at most 12)", $"{list.GetCells().Count}");
    }

    private static void PrintMedian(string what, Scenario scenario, Func<CompetitionBenchmark, int> play, int players = Players)
    {
        int[] ranks = Play(scenario, play, players);
        // Leaves out a tenth at each end: of 41 sorted ranks it prints number 20, then 4 and 36,
        // counted from 0. Of 3 ranks nothing is left out, so it prints the middle, the lowest and
        // the highest.
        Measure.Print(what, $"{ranks[players / 2]}, most from {ranks[players / 10]} to {ranks[^(players / 10 + 1)]}");
    }

    /// <summary>
    /// The results are in ascending order, on which PrintMedian's indexes rely.
    /// </summary>
    private static int[] Play(Scenario scenario, Func<CompetitionBenchmark, int> play, int players = Players) =>
    [
        .. Enumerable.Range(1, players).Select(seed =>
        {
            using var player = new CompetitionBenchmark(scenario, seed);
            return play(player);
        }).Order(),
    ];

    private int PlayTournament(int energy)
    {
        Act(turn => turn.Player.Wallet.Energy = energy);
        while (Spin()) CollectPrizes();
        // The result is asked for as that of an old tournament, so the clock must first pass the
        // end.
        now += TimeSpan.FromDays(1);
        return WireJson.Read<OldTournamentResultResponse>(Ask("GET", 2, "tournament/old")).Player!.Rank;
    }

    private int PlayArena(int energy)
    {
        // Starts without coins, so that what gets built is paid from the play itself.
        Act(turn => (turn.Player.Wallet.Energy, turn.Player.Wallet.Coin) = (energy, 0));
        while (Spin()) CollectPrizes();
        // Repeats until a round brings no more crowns. The left side is read before the
        // assignment, so the old count is compared with the new one: -1 and 0 differ, 0 and 4
        // differ, 4 and 4 end the loop. The -1 makes sure of a first round.
        for (int crowns = -1; crowns != (crowns = Act(turn => turn.Player.Arena.Crowns));)
        {
            foreach (string item in RestaurantItems.Names) Ask("POST", 3, "arena/build", $$"""{"structure":"{{item}}"}""");
            if (WireJson.Read<ArenaGetV2Dto>(Ask("GET", 2, "arena/get")).AvailableRestaurants is [var next, ..])
                Ask("POST", 3, "arena/pick", WireJson.Write(new ArenaPickRequest(next)));
        }
        now += TimeSpan.FromDays(7);
        // The reply isn't used. The request gives the server an occasion to act at the new time
        // before the last result is read.
        Ask("GET", 2, "state");
        return Act(turn => turn.Player.Arena.LastResult!.Rank);
    }

    /// <summary>Plays contests until one is lost, at most five. Returns how many were won in a row.</summary>
    private int PlayContest(int gameType)
    {
        // Set once for the whole run, so later matches live on what is left and on the prizes
        // collected after each win.
        Act(turn => turn.Player.Wallet.Energy = 60);
        for (int won = 0; won < 5; won++)
        {
            Ask("POST", 1, $"pvp/{gameType}/start-mission", "null");
            // Running out of energy ends the run as a loss does, even if the match is still
            // undecided.
            while (Act(turn => turn.Player.Contest.Status) == PlayerContestStatus.Playing)
                if (!Spin()) return won;
            if (Act(turn => turn.Player.Contest.Status) != PlayerContestStatus.FinishedWinner) return won;
            CollectPrizes();
        }
        return 5;
    }

    /// <summary>Spins once and carries out the heist or attack that the spin may start. Returns false if no energy is left.</summary>
    private bool Spin()
    {
        if (Act(turn => turn.Player.Wallet.Energy) == 0) return false;
        now += ASpin;
        Ask("POST", 6, "spin", """{"bet":1}""");
        // Stops as soon as the heist is over; the limit of three boxes keeps a heist that doesn't
        // end from blocking the run.
        for (int box = 0; box < 3 && Act(turn => turn.Player.Raids.Heist != null); box++)
            Ask("POST", 5, "heist", WireJson.Write(new HeistRequestDto { PiggyIndex = box }));
        // Twelve shots go through the four items three times at most, in the order of their names.
        for (int shot = 0; shot < 12 && Act(turn => turn.Player.Raids.Sabotage != null); shot++)
            Ask("POST", 3, "sabotage", WireJson.Write(new SabotageBody { TargetStructure = RestaurantItems.Names[shot % 4] }));
        return true;
    }

    private void CollectPrizes()
    {
        var ids = Act(turn => turn.Player.Rewards.Pending.ConvertAll(bundle => bundle.Id!));
        if (ids.Count > 0)
            Ask("POST", 3, "pending-rewards/collect-many", WireJson.Write(new CollectManyPendingRewardsBody { RewardIds = ids }));
    }

    private T Act<T>(Func<Turn, T> action) => api.Act(login.Player!.Id!, action);

    /// <summary>
    /// Calls the API directly, without a network. Any status but 200 throws, so that a refused
    /// request can't pass unnoticed as a poor rank.
    /// </summary>
    private string Ask(string method, int version, string path, string body = "")
    {
        var reply = api.Answer(new(method, $"/api/v{version}/players/{login.Player!.Id}/{path}", body) { PlayerToken = login.Token });
        return reply.Status == 200 ? reply.Body : throw new InvalidOperationException($"{path} ended with {reply.Status}.");
    }
}
