using System.Security.Cryptography;
using System.Text;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Players;
using Bistro.GameServer.Social;
using Bistro.Wire;
using Microsoft.Data.Sqlite;

namespace Bistro.GameServer;

/// <summary>
/// The game server without its network: takes a request, checks who asks, lets the rules decide, and saves what changed
/// together with the reply.
/// </summary>
public sealed class GameApi : IDisposable
{
    private readonly GameServerOptions options;
    private readonly PlayerStore store;
    private readonly Random chance;
    private readonly ChatRooms chatRooms = new();
    private readonly Lock oneAtATime = new(), keeping = new();
    private readonly HashSet<string> playersSeen = [];

    /// <summary>Its time goes on, whatever becomes of a request.</summary>
    private WorldRecord? saved;

    private DateTimeOffset lastComplaint;
    private bool hasEnded, hasToldReplaced, hasToldUncopied, isNewWorld;

    public GameApi(GameServerOptions options)
    {
        this.options = options;
        store = new(options.DataFolder, options.Clock.GetLocalNow());
        if (store.Repair is { Rest: SaveRest.Exchanged } other)
            Console.Error.WriteLine($"Another save was here, which is now the copy {other.Copy}");
        else if (store.Repair is { } repair) Console.Error.WriteLine($"The save was damaged and is mended. What is left: {repair}");
        isNewWorld = options.IsShared && store.Sketches.Count == 0;
        chance = new(options.Seed ?? Random.Shared.Next());
        Content = new(options.ContentFolder, options.DataFolder is { } folder ? Path.Combine(folder, "content.notes") : null);
    }

    public Faults Faults { get; set; } = new();

    public ContentFiles Content { get; }

    /// <summary>What was done about a save that was damaged, or whose place another one has taken. Null when all is as it was.</summary>
    public SaveRepair? SaveRepair => store.Repair;

    /// <summary>Nobody has a game here.</summary>
    public bool IsEmpty => store.Sketches.Count == 0;

    /// <summary>Another program has replaced the save, or it can't be copied. Each is told once, and on any thread.</summary>
    public Action<SaveRepair>? SaveInTrouble { get; set; }

    public ApiReply Answer(ApiRequest request)
    {
        lock (oneAtATime)
        {
            ObjectDisposedException.ThrowIf(hasEnded, this);
            return Faults.Apply(request, AnswerSoundly);
        }
    }

    /// <summary>Does something in a player's name that no request asks for, and saves it as a request would.</summary>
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

    /// <summary>Whether a player was given the token at a login, even if it has ended since. Many strangers may ask at once.</summary>
    public bool KnowsLogin(string? playerToken)
    {
        lock (oneAtATime) return store.HasLogin(playerToken ?? "");
    }

    /// <summary>
    /// From now on the guest gets what happens in the chat of the token's player, until the result is disposed of.
    /// Null, and nothing for him, when the token is no member's.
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

    /// <summary>Brings all teams with listeners up to the present, so that these get what the clock has brought without asking.</summary>
    public void PushWhatIsDue()
    {
        foreach (string playerId in chatRooms.Speakers) Act(playerId, static _ => { });
    }

    /// <summary>
    /// Brings into the save what its log has gathered. The requests go on meanwhile, and wait only for what they have added: without
    /// that, a busy server's log would never end.
    /// </summary>
    public void MoveLog()
    {
        lock (keeping)
        {
            store.MoveLog();
            lock (oneAtATime) store.MoveLog();
            if (SaveInTrouble == null || hasToldReplaced || !store.IsReplaced) return;
            hasToldReplaced = true;
            try
            {
                // The one that he is told of may have gone with the folder.
                store.KeepCopy(options.Clock.GetLocalNow(), isLast: false);
            }
            finally
            {
                SaveInTrouble(new(SaveRest.Replaced));
            }
        }
    }

    /// <summary>
    /// Keeps the save as it is now, to go back to if it should ever be damaged. No request waits for it. The last one is also made where the
    /// folder has just been deleted.
    /// </summary>
    public void KeepCopy(bool isLast = false)
    {
        var now = options.Clock.GetLocalNow();
        lock (keeping)
        {
            try
            {
                store.KeepCopy(now, isLast);
            }
            catch when (SaveInTrouble != null && !hasToldUncopied && store.IsLongWithoutCopy(now))
            {
                hasToldUncopied = true;
                SaveInTrouble(new(SaveRest.Uncopied));
                throw;
            }
        }
    }

    /// <summary>A host's archives hold only copies, so a shared world has its first as soon as it has a player.</summary>
    public void KeepFirstCopy()
    {
        if (!isNewWorld || store.Sketches.Count == 0) return;
        isNewWorld = false;
        KeepCopy();
    }

    /// <summary>How many have played since this was last asked.</summary>
    public int CountPlayers()
    {
        lock (oneAtATime)
        {
            int count = playersSeen.Count;
            playersSeen.Clear();
            return count;
        }
    }

    /// <summary>Whether this is a client of ours.</summary>
    public bool IsClient(string? authToken) => IsSame(authToken, options.ClientAuthToken);

    public void Dispose()
    {
        lock (keeping)
        {
            lock (oneAtATime)
            {
                store.Dispose();
                hasEnded = true;
            }
        }
    }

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

    /// <summary>Its records are read anew for every request: whatever one that fails has changed in them is forgotten.</summary>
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
        if (!IsClient(request.AuthToken)) TellOfWrongPassword();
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

    /// <summary>Whoever tries to guess it doesn't fill the log.</summary>
    private void TellOfWrongPassword()
    {
        var now = options.Clock.GetUtcNow();
        if (now - lastComplaint < TimeSpan.FromMinutes(1)) return;
        lastComplaint = now;
        Console.Error.WriteLine("A game was refused: its password, the ClientAuthToken in its settings.json, is not the server's");
    }

    private static void Check(string? token, string? expected)
    {
        if (expected == null || !IsSame(token, expected)) throw new RefusedException(401);
    }

    private static bool IsSame(string? token, string expected) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(token ?? ""), Encoding.UTF8.GetBytes(expected));

    private VersionCheckResponse CheckVersion(GameWorld world)
    {
        // A game keeps a folder for this id, also if its player doesn't log in this time.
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
