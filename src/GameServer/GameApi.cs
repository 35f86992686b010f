using System.Security.Cryptography;
using System.Text;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Players;
using Bistro.GameServer.Social;
using Bistro.Wire;
using Microsoft.Data.Sqlite;

namespace Bistro.GameServer;

/// <summary>
/// The game server without its network. It takes a request, checks who sends it, lets the rules decide, and saves all changes together with
/// the reply.
/// </summary>
public sealed class GameApi : IDisposable
{
    private readonly GameServerOptions options;
    private readonly PlayerStore store;
    private readonly Random chance;
    private readonly ChatRooms chatRooms = new();
    private readonly Lock oneAtATime = new();
    private readonly HashSet<string> playersSeen = [];

    /// <summary>The world's record, with its clock. It stays valid even if a request fails.</summary>
    private WorldRecord? saved;

    public GameApi(GameServerOptions options)
    {
        this.options = options;
        store = new(options.DataFolder, options.Clock.GetLocalNow());
        if (store.Repair is { Rest: SaveRest.Exchanged } other)
            Console.Error.WriteLine($"Another save was here, which is now the copy {other.Copy}");
        else if (store.Repair is { } repair) Console.Error.WriteLine($"The save was damaged and is mended. What is left: {repair}");
        Keeper = new(store, options, oneAtATime);
        chance = new(options.Seed ?? Random.Shared.Next());
        Content = new(options.ContentFolder, options.DataFolder is { } folder ? Path.Combine(folder, "content.notes") : null);
    }

    public Faults Faults { get; set; } = new();

    public ContentFiles Content { get; }

    public SaveKeeper Keeper { get; }

    /// <summary>What was done about a save that was damaged or replaced by another one. Null if everything is as it was.</summary>
    public SaveRepair? SaveRepair => store.Repair;

    /// <summary>Whether no player has a saved game on this server.</summary>
    public bool IsEmpty => store.Sketches.Count == 0;

    public ApiReply Answer(ApiRequest request)
    {
        lock (oneAtATime)
        {
            ObjectDisposedException.ThrowIf(Keeper.HasEnded, this);
            return Faults.Apply(request, AnswerSoundly);
        }
    }

    /// <summary>Does something for a player without a request from him, and saves it like a request.</summary>
    public T Act<T>(string playerId, Func<Turn, T> action)
    {
        lock (oneAtATime)
        {
            return InTransaction(world => Saved(world, action(world.TurnOf(playerId) ?? throw new RefusedException(404))));
        }
    }

    public void Act(string playerId, Action<Turn> action) => Act(playerId, turn =>
    {
        action(turn);
        return turn;
    });

    /// <summary>Whether the save knows this login token, even if the token is no longer valid.</summary>
    public bool KnowsLogin(string? playerToken)
    {
        lock (oneAtATime) return store.HasLogin(playerToken ?? "");
    }

    /// <summary>
    /// Sends everything that happens in the player's team chat to "guest", until the result is disposed. Null if the token doesn't belong
    /// to a member of a team.
    /// </summary>
    public IDisposable? Listen(string? playerToken, IChatGuest guest)
    {
        lock (oneAtATime)
        {
            var player = InTransaction(world =>
                Saved(world, store.FindLogin(playerToken ?? "", world.Now) is { } id ? world.TurnOf(id)?.Player : null));
            return player?.Team.TeamId is { } teamId ? chatRooms.Enter(teamId, player.Id, guest) : null;
        }
    }

    /// <summary>
    /// Carries out what simulated team members have planned until now, in all teams whose chat somebody listens to. So he gets their
    /// messages in time.
    /// </summary>
    public void PushWhatIsDue()
    {
        foreach (string playerId in chatRooms.Speakers) Act(playerId, static _ => { });
    }

    /// <summary>Returns how many players have sent requests since the last call of this method.</summary>
    public int CountPlayers()
    {
        lock (oneAtATime)
        {
            int count = playersSeen.Count;
            playersSeen.Clear();
            return count;
        }
    }

    /// <summary>Whether the token proves that a request comes from a client of this game.</summary>
    public bool IsClient(string? authToken) => IsSame(authToken, options.ClientAuthToken);

    public void Dispose() => Keeper.Dispose();

    private ApiReply AnswerSoundly(ApiRequest request)
    {
        try
        {
            var path = ApiPath.Read(request.Path);
            if (request.Body.Length > ApiRequest.LongestBody) throw new RefusedException(413);
            if (request.RequestId?.Length > ApiRequest.LongestId) throw new RefusedException(400);
            return new(200, InTransaction(world => path.PlayerId == null
                ? Saved(world, WireJson.WriteAnswer(BeforeLogin(world, path, request)))
                : OfPlayer(world, path, request)));
        }
        catch (Exception failure)
        {
            return new(StatusOf(failure, request), "");
        }
    }

    private T InTransaction<T>(Func<GameWorld, T> work)
    {
        GameWorld world;
        T result;
        using (store.Begin())
        {
            world = PresentWorld();
            result = work(world);
            store.Commit();
        }
        world.Records.AfterSaving?.Invoke();
        return result;
    }

    private static T Saved<T>(GameWorld world, T result)
    {
        world.Records.Save();
        return result;
    }

    /// <summary>Creates the world for a request. Its records are read anew, so that changes of failed requests are forgotten.</summary>
    private GameWorld PresentWorld()
    {
        long machineTime = options.Clock.GetUtcNow().ToUnixTimeMilliseconds();
        var records = new SharedRecords(store);
        saved ??= records.Find<WorldRecord>("")
            ?? new WorldRecord(options.Seed ?? Random.Shared.Next(), WorldClock.StartingAt(machineTime));
        long now = records.Put("", saved).Clock.Advance(machineTime, options.Scenario.Days);
        records.Save();
        return new()
        {
            Id = saved.Id,
            Seed = saved.Seed,
            BeganAt = saved.Clock.BeganAt,
            Now = now,
            IsShared = options.IsShared,
            Chance = chance,
            Scenario = options.Scenario,
            Rules = options.Rules,
            Records = new(store),
            ChatRooms = chatRooms,
        };
    }

    private static int StatusOf(Exception failure, ApiRequest request)
    {
        const int fullDisk = 13, insufficientStorage = 507;
        if (failure is RefusedException refused) return refused.Status;
        Console.Error.WriteLine($"{request.Method} {request.Path} failed: {failure}");
        return failure is SqliteException { SqliteErrorCode: fullDisk } ? insufficientStorage : 500;
    }

    private object BeforeLogin(GameWorld world, ApiPath path, ApiRequest request)
    {
        var logins = new Logins(store, world, options);
        if (path.Parts is ["login", "impersonate", var playerId] && request.Method == "GET")
        {
            Check(request.AuthToken, options.ImpersonationAuthToken);
            return logins.Impersonate(playerId);
        }
        if (!IsClient(request.AuthToken))
            Console.Error.WriteLine("A game was refused: its password, the ClientAuthToken in its settings.json, is not the server's");
        Check(request.AuthToken, options.ClientAuthToken);
        return (request.Method, path.Version, string.Join('/', path.Parts)) switch
        {
            ("POST", 1, "version-check") => CheckVersion(world),
            ("POST", 1, GamesHereRequest.Path) => logins.GamesHere(request.Read<GamesHereRequest>()),
            ("POST", 2, "login/guest") => logins.AsGuest(request.Read<GuestLoginRequest>()),
            ("POST", 2, "login/facebook") => logins.WithFacebook(request.Read<FacebookLoginRequest>()),
            ("POST", 3, "login/apple") => logins.WithApple(request.Read<AppleLoginRequest>()),
            _ => throw new RefusedException(404),
        };
    }

    private static void Check(string? token, string? expected)
    {
        if (expected == null || !IsSame(token, expected)) throw new RefusedException(401);
    }

    private static bool IsSame(string? token, string expected) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(token ?? ""), Encoding.UTF8.GetBytes(expected));

    private VersionCheckResponse CheckVersion(GameWorld world)
    {
        // The game uses this id for the name of a folder, even if its player doesn't log in now.
        store.KeepWorld();
        return new()
        {
            MustUpdate = Faults.MustUpdate,
            CanUpdate = Faults.MustUpdate || Faults.CanUpdate,
            UnderMaintenance = Faults.Maintenance,
            MaxLevelByVersion = World.Restaurants.LevelCount,
            World = world.Id,
        };
    }

    private string OfPlayer(GameWorld world, ApiPath path, ApiRequest request)
    {
        string caller = store.FindLogin(request.PlayerToken ?? "", world.Now) ?? throw new RefusedException(401);
        if (caller != path.PlayerId) throw new RefusedException(403);
        playersSeen.Add(caller);

        var turn = world.TurnOf(caller)!;
        string? requestKey = request.RequestId == null ? null : $"{request.RequestId} {request.Method} {request.Path}";
        string? first = requestKey == null ? null : store.FindReply(caller, requestKey);
        bool isQuestion = options.Rules.IsQuestion(path, request);
        string reply = first == null ? Answer()
            : isQuestion ? RepeatedReplies.WithNewsOf(first, Answer())
            : RepeatedReplies.WithPresentState(first, turn);
        if (world.Records.Save() && requestKey != null)
            store.KeepReply(caller, requestKey, isQuestion ? RepeatedReplies.NewsAlone(reply) : reply, turn.Now);
        return reply;

        string Answer() => WireJson.WriteAnswer(options.Rules.Answer(path, request, turn));
    }
}
