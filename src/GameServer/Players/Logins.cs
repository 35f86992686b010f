using System.Net;
using System.Security.Cryptography;
using System.Text;
using Bistro.GameServer.Opponents;
using Bistro.Wire;

namespace Bistro.GameServer.Players;

/// <summary>What the server knows of the player as a person: his name, his accounts, and when he has played.</summary>
public sealed class ProfileRecord
{
    public string FullName { get; set; } = "";
    public string Image { get; set; } = "a:0";
    public string? FacebookId { get; set; }
    public string? AppleId { get; set; }

    /// <summary>A hash of the id of the device on which the player played last.</summary>
    public string? Device { get; set; }
    public long CreatedAt { get; set; }
    public long LastDay { get; set; }
    public int DaysReturned { get; set; }

    /// <summary>Whether the player has finished the main tutorial.</summary>
    public bool TutorialCompleted { get; set; } = true;

    /// <summary>Whether the player has asked to delete his saved game. It is deleted when he next logs in.</summary>
    public bool IsDeletionRequested { get; set; }

    /// <summary>Whether the game has got its first "init" reply since the login. Later replies only update the running game.</summary>
    public bool IsPlaying { get; set; }

    /// <summary>The id of the first "init" request since the login. If it comes again, its reply was lost.</summary>
    public string? StartRequest { get; set; }
}

/// <summary>Logs players in and creates new games: for guests by their device, for others by an account of an outside service.</summary>
internal sealed class Logins(PlayerStore store, GameWorld world, GameServerOptions options)
{
    /// <summary>
    /// How many new players may begin in an hour. Requests can't be limited by sender, as they may all come from this machine.
    /// </summary>
    private const int MostNewPlayersAnHour = 100;

    /// <summary>The beginning of a test account's token. There is no outside service here that could check a real one.</summary>
    private const string TestIdentity = TestAccount.TokenPrefix;

    /// <summary>The reward for a player's first login with a Facebook account.</summary>
    private static List<RewardDataObject> ConnectRewards => [new("energy", 50)];

    /// <summary>Whether this login has deleted the player's saved game, because he had asked for that. He then begins a new one.</summary>
    private bool hasDeleted;

    public static void Register(Rulebook rules)
    {
        rules.Get("apple-account/delete", 1, DeleteAccount);
        rules.OnInit += (_, init) => init.Config.Rewards = new() { FacebookLoginRewards = ConnectRewards };
    }

    public LoginResponse AsGuest(GuestLoginRequest request)
    {
        if (string.IsNullOrEmpty(request.DeviceId)) throw new RefusedException(400);
        return LogIn(LoginTypes.Guest, "guest", request.DeviceId, request);
    }

    public LoginResponse WithFacebook(FacebookLoginRequest request) =>
        LogIn(LoginTypes.SocialNetwork, "facebook", VerifiedAccount(request.AccessToken), request);

    public LoginResponse WithApple(AppleLoginRequest request) =>
        LogIn(LoginTypes.PlatformAccount, "apple", VerifiedAccount(request.IdentityToken), request);

    /// <summary>
    /// Lists the saved games that the player may choose from. His account's own game is in the list, wherever he has played it.
    /// </summary>
    public GamesHereDto GamesHere(GamesHereRequest request)
    {
        string? guest = store.FindByKey("guest", request.DeviceId ?? "");
        string? owner = request.AccessToken is { } token ? store.FindByKey("facebook", KeyOf(VerifiedAccount(token), request)) : null;
        var games = GamesOf(request);
        if (owner != null && !games.Exists(player => player.Id == owner)
            && world.Records.Sketch(owner) is { IsDeletionRequested: false } other) games.Add(other);
        return new(games.ConvertAll(player => new GameHere(player.Id, player.Looks.Name, player.Looks.Image,
            player.Looks.Level, player.Id == guest, player.Id == owner, player.HasAccount, player.Looks.Stars)));
    }

    /// <summary>Logs a developer in as this player.</summary>
    public LoginResponse Impersonate(string playerId)
    {
        var player = Load(playerId) ?? throw new RefusedException(404);
        return Reply(player, player.Profile.FacebookId != null ? LoginTypes.SocialNetwork : LoginTypes.Guest);
    }

    private static object DeleteAccount(Turn turn)
    {
        turn.Player.Profile.IsDeletionRequested = true;
        return new { };
    }

    private static string VerifiedAccount(string? token) =>
        token != null && token.Length > TestIdentity.Length && token.StartsWith(TestIdentity, StringComparison.Ordinal)
            ? token[TestIdentity.Length..]
            : throw new RefusedException(401);

    private LoginResponse LogIn(int type, string kind, string account, LoginRequest request)
    {
        if (request.World != null && request.World != world.Id) throw new RefusedException((int)HttpStatusCode.MisdirectedRequest);
        string? refreshed = Load(store.FindByKey("refresh", request.RefreshToken ?? ""))?.Id;
        string key = type == LoginTypes.Guest ? account : KeyOf(account, request);
        var player = GameToGoOnWith(request, Load(store.FindByKey(kind, key)), refreshed);
        bool isCreated = player == null;
        player ??= Create(request);
        store.AddKey(kind, key, player.Id);
        var turn = world.TurnOf(player.Id)!;
        if (type == LoginTypes.SocialNetwork && player.Profile.FacebookId == null) Connect(turn, account, isCreated);
        if (type == LoginTypes.PlatformAccount) player.Profile.AppleId = account;
        player.Profile.Device = FingerprintOf(request) ?? player.Profile.Device;
        player.Profile.IsPlaying = false;
        CountDay(turn);

        var reply = Reply(player, type);
        reply.IsPlayerCreated = isCreated;
        reply.HasOtherGames = !player.Profile.TutorialCompleted && GamesOf(request).Exists(game => game.Id != player.Id);
        if (refreshed != player.Id) reply.RefreshToken = NewKey("refresh", player.Id);
        world.Rules.OnLogin?.Invoke(turn, reply);
        return reply;
    }

    private PlayerRecord Create(LoginRequest request)
    {
        if (options.IsShared && world.Records.Sketches.Count(player => player.CreatedAt > world.Now - Millis.Hour) >= MostNewPlayersAnHour)
            throw new RefusedException((int)HttpStatusCode.TooManyRequests);
        return NewPlayers.Create(world, request.FullName, request.Language).Player;
    }

    private static string? FingerprintOf(LoginRequest request) => string.IsNullOrEmpty(request.DeviceId)
        ? null : Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(request.DeviceId)));

    private string KeyOf(string account, LoginRequest request) => options.IsShared ? $"{account} on {request.DeviceId}" : account;

    /// <summary>
    /// The saved game with which the player continues, or null for a new one. It is the one that he has chosen, or that belongs to his
    /// account or device. If it isn't clear which one he means, or if his game is missing here, the request is refused so that the client
    /// asks him.
    /// </summary>
    private PlayerRecord? GameToGoOnWith(LoginRequest request, PlayerRecord? own, string? refreshed)
    {
        // If the player has chosen a new game and the reply got lost, the new game exists already. Early versions didn't save StartRequest.
        if (request.GameId == GameHere.New) return own is { Profile: { StartRequest: null, DaysReturned: 0 } } ? own : null;
        if (own != null && (request.GameId == null || request.GameId == own.Id)) return own;
        var games = GamesOf(request);
        if (games.Find(player => player.Id == (request.GameId ?? refreshed)) is { } meant) return Load(meant.Id);
        bool hasPlayed = request.GameId != null || !string.IsNullOrEmpty(request.RefreshToken);
        return hasDeleted || (games.Count == 0 && !hasPlayed) ? null : throw new RefusedException((int)HttpStatusCode.Conflict);
    }

    /// <summary>
    /// The saved games that the player may choose from: the last one that was logged in, and those that were played on this device.
    /// </summary>
    private List<PlayerSketch> GamesOf(LoginRequest request)
    {
        string? device = FingerprintOf(request), guest = store.FindByKey("guest", request.DeviceId ?? "");
        string? refreshed = store.FindByKey("refresh", request.RefreshToken ?? "");
        return [.. world.Records.Sketches
            .Where(player => !player.IsDeletionRequested)
            .Where(player => options.IsOwn || player.Id == refreshed || player.Id == guest
                || (device != null && player.Device == device))
            .OrderByDescending(player => player.Id == refreshed)
            .ThenByDescending(player => player.Id == guest)
            .ThenByDescending(player => player.LastDay)
            .ThenByDescending(player => player.Looks.Stars)];
    }

    /// <summary>
    /// Connects the game with an account. The player takes the account's name and picture, unless another player has them. A new player
    /// then gets a number after his name and another picture.
    /// </summary>
    private static void Connect(Turn turn, string account, bool isNew)
    {
        var profile = turn.Player.Profile;
        profile.FacebookId = account;
        if (TestAccount.Find(account) is { } known)
        {
            // A player whose game has just been deleted doesn't count, as he may begin anew under his old name.
            var names = turn.Shared.Sketches.Where(player => !player.IsDeletionRequested).Select(player => player.Looks.Name).ToHashSet();
            if (!names.Contains(known.Name)) (profile.FullName, profile.Image) = (known.Name, $"f:{known.Id}");
            else if (isNew)
            {
                int number = 2;
                while (names.Contains(known.NameWith(number))) number++;
                (profile.FullName, profile.Image) = (known.NameWith(number), People.DrawImage(turn.Chance));
            }
        }
        Rewards.PendingRewards.Grant(turn, Trigger.WelcomeReward, ConnectRewards);
    }

    private static void CountDay(Turn turn)
    {
        var profile = turn.Player.Profile;
        long today = turn.Now / Millis.Day;
        if (today <= profile.LastDay) return;
        if (profile.LastDay != 0) profile.DaysReturned++;
        profile.LastDay = today;
        turn.Count(PlayerAction.LoginDay);
    }

    private PlayerRecord? Load(string? playerId)
    {
        if (playerId == null || world.Records.Find<PlayerRecord>(playerId) is not { } player) return null;
        if (!player.Profile.IsDeletionRequested) return player;
        Delete(player);
        return null;
    }

    private void Delete(PlayerRecord player)
    {
        hasDeleted = true;
        world.Rules.OnDelete?.Invoke(world.TurnOf(player.Id)!);
        world.Records.Remove<PlayerRecord>(player.Id);
        // This is saved at once, because the account's keys are deleted with the player, and the new player gets some of them in this
        // request.
        world.Records.Save();
    }

    private LoginResponse Reply(PlayerRecord player, int loginType) => new()
    {
        Token = NewLogin(player.Id),
        RefreshToken = "",
        Ret = player.Profile.DaysReturned,
        Player = new()
        {
            Id = player.Id,
            FullName = player.Profile.FullName,
            Image = player.Profile.Image,
            CountryCode = "",
            FbId = player.Profile.FacebookId ?? "",
            AppleId = player.Profile.AppleId ?? "",
            LoginType = loginType,
            TutorialCompleted = player.Profile.TutorialCompleted,
            Status = true,
            CreatedAt = player.Profile.CreatedAt,
        },
    };

    private string NewLogin(string playerId)
    {
        string token = RandomNumberGenerator.GetHexString(32);
        store.AddLogin(token, playerId, world.Now);
        return token;
    }

    private string NewKey(string kind, string playerId)
    {
        string secret = RandomNumberGenerator.GetHexString(32);
        store.AddKey(kind, secret, playerId);
        return secret;
    }
}
