using System.Net;
using System.Security.Cryptography;
using System.Text;
using Bistro.GameServer.Opponents;
using Bistro.Wire;

namespace Bistro.GameServer.Players;

/// <summary>Who the player is, for the login reply.</summary>
public sealed class ProfileRecord
{
    public string FullName { get; set; } = "";
    public string Image { get; set; } = "a:0";
    public string? FacebookId { get; set; }
    public string? AppleId { get; set; }

    /// <summary>A fingerprint of the one on which he played last.</summary>
    public string? Device { get; set; }
    public long CreatedAt { get; set; }
    public long LastDay { get; set; }
    public int DaysReturned { get; set; }

    /// <summary>False while the player is in the scripted first play.</summary>
    public bool TutorialCompleted { get; set; } = true;

    /// <summary>The player asked to delete the account. He may play on until he logs in again: then it is gone.</summary>
    public bool IsDeletionRequested { get; set; }

    /// <summary>The game has had its first reply since the login. The next one only brings it up to date.</summary>
    public bool IsPlaying { get; set; }

    /// <summary>The id of the request for that reply. If the reply gets lost, the request comes again.</summary>
    public string? StartRequest { get; set; }
}

/// <summary>Opens accounts: a guest's by the device, the others by an account that somebody else vouches for.</summary>
internal sealed class Logins(PlayerStore store, GameWorld world, GameServerOptions options)
{
    /// <summary>
    /// Friends reach the server from this very machine, as do those who open one game after the other: only the hour tells them apart.
    /// </summary>
    private const int MostNewPlayersAnHour = 100;

    /// <summary>There is no outside service to ask here, and nobody but this machine can reach the server.</summary>
    private const string TestIdentity = TestAccount.TokenPrefix;

    /// <summary>What a player gets for connecting an account of the social network, once.</summary>
    private static List<RewardDataObject> ConnectRewards => [new("energy", 50)];

    /// <summary>This login has ended a game that was to be deleted, and its player begins anew.</summary>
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

    /// <summary>The account's own is among them, though this device may never have seen it.</summary>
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

    /// <summary>A developer looks at somebody's account.</summary>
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
    /// The one that he means, else the one that his account or device opens, or null for a new game. Who has neither, as after an older save
    /// was put back, has mostly played here before. Unless he was logged in just before, only he can say who he is. Who knows of a game that
    /// isn't here any more doesn't get a new one unasked.
    /// </summary>
    private PlayerRecord? GameToGoOnWith(LoginRequest request, PlayerRecord? own, string? refreshed)
    {
        // Whose choice comes again, as its reply got lost, has his new game already. Saves from early versions don't tell who has started.
        if (request.GameId == GameHere.New) return own is { Profile: { StartRequest: null, DaysReturned: 0 } } ? own : null;
        if (own != null && (request.GameId == null || request.GameId == own.Id)) return own;
        var games = GamesOf(request);
        if (games.Find(player => player.Id == (request.GameId ?? refreshed)) is { } meant) return Load(meant.Id);
        bool hasPlayed = request.GameId != null || !string.IsNullOrEmpty(request.RefreshToken);
        return hasDeleted || (games.Count == 0 && !hasPlayed) ? null : throw new RefusedException((int)HttpStatusCode.Conflict);
    }

    /// <summary>
    /// Who was logged in last, this device's guest, and whoever else played on it last: the device's id is a secret that proves it.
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
    /// The player takes the account's name and portrait. Where a friend has them already, he keeps what he was known by as a guest;
    /// who is new gets a number behind his first name, and a face of his own.
    /// </summary>
    private static void Connect(Turn turn, string account, bool isNew)
    {
        var profile = turn.Player.Profile;
        profile.FacebookId = account;
        if (TestAccount.Find(account) is { } known)
        {
            // Who has just been deleted may be this very friend, who begins anew under his old name.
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
        // At once, because the account's keys go with him, and the next player gets some of them in this very request.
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
