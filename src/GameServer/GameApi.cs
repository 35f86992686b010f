using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Bistro.GameServer.Players;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Slot;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer;

/// The game server without its network: takes a request, checks who asks, lets the rules decide, and saves the player
/// together with the reply.
public sealed class GameApi : IDisposable
{
    private readonly GameServerOptions options;
    private readonly PlayerStore store;
    private readonly Logins logins;
    private readonly Random chance;
    private readonly PlayerRoutes routes = new();
    private readonly Lock oneAtATime = new();

    public GameApi(GameServerOptions options)
    {
        this.options = options;
        store = new(options.DataFolder);
        chance = new(options.Seed ?? Random.Shared.Next());
        logins = new(store, chance);
        Content = new(options.ContentFolder);
        OfferAll();
    }

    public Faults Faults { get; set; } = new();

    public ContentFiles Content { get; }

    /// Every feature that answers requests of a logged-in player.
    private void OfferAll()
    {
        States.Offer(routes);
        Inits.Offer(routes);
        Spins.Offer(routes);
        Restaurants.Offer(routes);
        Chefs.Offer(routes);
        RedeemCodes.Offer(routes);
        routes.Get("apple-account/delete", 1, Logins.DeleteAccount);

        // Push messages and install attribution have no service behind them here.
        routes.Post("register-fcm", 1, _ => new { });
        routes.Post("register-appsflyer", 1, _ => new { });
        routes.Post("appsflyer-conversion-data", 1, _ => new { });
    }

    public ApiReply Answer(ApiRequest request)
    {
        lock (oneAtATime)
            return Faults.Apply(request, AnswerSoundly);
    }

    public void Dispose()
    {
        lock (oneAtATime) store.Dispose();
    }

    private ApiReply AnswerSoundly(ApiRequest request)
    {
        store.Begin();
        try
        {
            var path = ApiPath.Read(request.Path);
            if (request.Body.Length > ApiRequest.LongestBody) throw new RefusedException(413);
            string reply = path.PlayerId == null ? WireJson.Write(BeforeLogin(path, request)) : OfPlayer(path, path.PlayerId, request);
            store.Commit();
            return new(200, reply);
        }
        catch (Exception failure)
        {
            store.Rollback();
            return new(StatusOf(failure, request), "");
        }
    }

    private static int StatusOf(Exception failure, ApiRequest request)
    {
        if (failure is RefusedException refused) return refused.Status;
        Console.Error.WriteLine($"{request.Method} {request.Path} failed: {failure}");
        return 500;
    }

    private object BeforeLogin(ApiPath path, ApiRequest request)
    {
        long now = Now;
        if (path.Parts is ["login", "impersonate", var playerId] && request.Method == "GET")
        {
            Check(request.AuthToken, options.ImpersonationAuthToken);
            return logins.Impersonate(playerId);
        }
        Check(request.AuthToken, options.ClientAuthToken);
        return (request.Method, path.Version, string.Join('/', path.Parts)) switch
        {
            ("POST", 1, "version-check") => CheckVersion(),
            ("POST", 2, "login/guest") => logins.AsGuest(request.Read<GuestLoginRequest>(), now),
            ("POST", 2, "login/facebook") => logins.WithFacebook(request.Read<FacebookLoginRequest>(), now),
            ("POST", 3, "login/apple") => logins.WithApple(request.Read<AppleLoginRequest>(), now),
            _ => throw new RefusedException(404),
        };
    }

    private static void Check(string? token, string? expected)
    {
        if (expected == null
            || !CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(token ?? ""), Encoding.UTF8.GetBytes(expected)))
            throw new RefusedException(401);
    }

    private VersionCheckResponse CheckVersion() => new()
    {
        MustUpdate = Faults.MustUpdate,
        CanUpdate = Faults.MustUpdate,
        UnderMaintenance = Faults.Maintenance,
        MaxLevelByVersion = Content.LevelCount,
    };

    private string OfPlayer(ApiPath path, string playerId, ApiRequest request)
    {
        string caller = store.FindByKey("login", request.PlayerToken ?? "") ?? throw new RefusedException(401);
        if (caller != playerId) throw new RefusedException(403);

        var player = WireJson.Read<PlayerRecord>(store.FindRecord(playerId)!);
        var turn = new Turn(player, Now, chance, Content.LevelCount);
        Energy.CatchUp(turn);
        if (request.RequestId != null && store.FindReply(playerId, request.RequestId) is { } earlier)
            return WithPresentState(earlier, turn);

        string before = WireJson.Write(player);
        string reply = WireJson.Write(routes.Answer(path, request, turn));
        string after = WireJson.Write(player);
        if (after != before)
        {
            store.Save(playerId, after);
            if (request.RequestId != null) store.KeepReply(playerId, request.RequestId, reply, turn.Now);
        }
        return reply;
    }

    /// A repeated request gets its first answer, but what the player owns may have changed since.
    private static string WithPresentState(string reply, Turn turn)
    {
        var json = JsonNode.Parse(reply)!.AsObject();
        if (json.ContainsKey("state")) json["state"] = JsonSerializer.SerializeToNode(States.Of(turn), WireJson.Options);
        return json.ToJsonString();
    }

    private long Now => options.Clock.GetUtcNow().ToUnixTimeMilliseconds();
}
