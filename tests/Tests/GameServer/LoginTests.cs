using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.GameServer;

public class LoginTests
{
    [Fact]
    public void AGuestComesBackToTheSameAccount()
    {
        using var player = new ServerPlayer();
        var first = player.Login;
        Assert.True(first.IsPlayerCreated);
        player.Clock.Now += TimeSpan.FromDays(2);

        var again = player.LogIn("login/guest", 2, new GuestLoginRequest
        {
            DeviceId = "device",
            RefreshToken = first.RefreshToken,
            FullName = "Changed",
        });
        Assert.Equal((first.Player!.Id, false, "", 1), (again.Player!.Id, again.IsPlayerCreated, again.RefreshToken, again.Ret));
        Assert.Equal(first.Player.FullName, again.Player.FullName);

        var other = player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "another" });
        Assert.NotEqual(first.Player.Id, other.Player!.Id);
        Assert.Equal(400, player.Before("login/guest", 2, "{}").Status);
    }

    [Fact]
    public void AGuestWhoConnectsAnAccountKeepsTheGame()
    {
        using var player = new ServerPlayer();
        string? guest = player.Login.RefreshToken;
        var connected = player.LogIn("login/facebook", 2, new FacebookLoginRequest { AccessToken = "test:ann", RefreshToken = guest });
        Assert.Equal((player.Login.Player!.Id, 1, "ann"), (connected.Player!.Id, connected.Player.LoginType, connected.Player.FbId));

        var elsewhere = player.LogIn("login/facebook", 2, new FacebookLoginRequest { AccessToken = "test:ann" });
        Assert.Equal(connected.Player.Id, elsewhere.Player!.Id);

        var somebody = player.LogIn(
            "login/apple", 3, new AppleLoginRequest { IdentityToken = "test:bob", RefreshToken = guest, GameId = GameHere.New });
        Assert.Equal((true, 2), (somebody.IsPlayerCreated, somebody.Player!.LoginType));
    }

    /// <summary>
    /// Somebody logs in with a new account where a guest has played before. The server may offer him the guest's game only on that guest's
    /// own device, or if the server runs inside the player's own program.
    /// </summary>
    [Theory]
    [InlineData("his", true, false, true)]
    [InlineData("his", false, false, true)]
    [InlineData("new", false, true, true)]
    [InlineData("new", false, false, false)]
    [InlineData("new", true, false, false)]
    [InlineData("", true, false, false)]
    public void OnlyHisDeviceAndHisOwnServerKnowWhoseGameItIs(string device, bool isShared, bool isOwn, bool isKnown)
    {
        using var api = new GameApi(new() { ClientAuthToken = "", IsShared = isShared, IsOwn = isOwn });
        string his = LogIn(api, "guest", new GuestLoginRequest { DeviceId = "his" });
        var here = Read<GamesHereDto>(api, 1, GamesHereRequest.Path, new GamesHereRequest { DeviceId = device, AccessToken = "test:ann" });
        Assert.Equal(isKnown ? [his] : [], here.Games.Select(game => game.GameId));
        // If he is offered a game, he gets neither that nor a new one before he has chosen.
        var unsaid = new FacebookLoginRequest { AccessToken = "test:ann", DeviceId = device };
        Assert.Equal(isKnown ? 409 : 200, api.Answer(new("POST", "/api/v2/login/facebook", WireJson.Write(unsaid))).Status);

        var second = new FacebookLoginRequest { AccessToken = "test:bob", DeviceId = device, GameId = GameHere.New };
        Assert.NotEqual(his, LogIn(api, "facebook", second));
        var third = new FacebookLoginRequest { AccessToken = "test:eve", DeviceId = device, GameId = his };
        Assert.Equal(isKnown, api.Answer(new("POST", "/api/v2/login/facebook", WireJson.Write(third))).Body.Contains(his));
    }

    /// <summary>
    /// Two brothers play as guests on the same device. Each must get the game whose id his program names. If the save doesn't have that
    /// game, the server refuses, and the player is asked which one he means.
    /// </summary>
    [Fact]
    public void AGuestGetsTheGameThatHeMeansOrIsAsked()
    {
        using var api = new GameApi(new() { ClientAuthToken = "", IsOwn = true });
        string brothers = LogIn(api, "guest", new GuestLoginRequest { DeviceId = "ours" });
        api.Act(brothers, static turn => turn.Player.Profile.StartRequest = "played");
        var his = new GuestLoginRequest { DeviceId = "ours", GameId = GameHere.New };
        Assert.NotEqual(brothers, LogIn(api, "guest", his));
        // The reply got lost, and the request comes again.
        string anew = LogIn(api, "guest", his);
        Assert.Equal(2, Read<GamesHereDto>(api, 1, GamesHereRequest.Path, new GamesHereRequest()).Games.Count);
        Assert.Equal(brothers, LogIn(api, "guest", new GuestLoginRequest { DeviceId = "ours", GameId = brothers }));
        Assert.Equal(anew, LogIn(api, "guest", new GuestLoginRequest { DeviceId = "ours", GameId = anew }));
        var gone = new GuestLoginRequest { DeviceId = "ours", GameId = "not in this save" };
        Assert.Equal(409, api.Answer(new("POST", "/api/v2/login/guest", WireJson.Write(gone))).Status);

        // Early versions didn't note that a game has begun. If it was played for days, it must count as begun.
        api.Act(anew, static turn => turn.Player.Profile.DaysReturned = 3);
        Assert.NotEqual(anew, LogIn(api, "guest", his));
    }

    /// <summary>
    /// Two brothers share a computer, and one of them deletes his game. His next login must not lead into his brother's game. Later only
    /// the save comes to a new computer, and there he must say which game is his.
    /// </summary>
    [Fact]
    public void NobodyIsTakenIntoAnothersGameUnasked()
    {
        var clock = new SteppedClock();
        using var api = new GameApi(new() { ClientAuthToken = "", IsOwn = true, Clock = clock });
        string brothers = LogIn(api, "facebook", new FacebookLoginRequest { AccessToken = "test:ann", DeviceId = "old" });
        var his = new GuestLoginRequest { DeviceId = "old", GameId = GameHere.New };
        string deleted = LogIn(api, "guest", his);
        api.Act(deleted, turn => turn.Player.Profile.IsDeletionRequested = true);
        his.GameId = null;
        // An id depends on the time. In the same millisecond he would get the old one again.
        clock.Now += TimeSpan.FromSeconds(1);
        string anew = LogIn(api, "guest", his);
        Assert.False(anew == brothers || anew == deleted);

        var elsewhere = new GuestLoginRequest { DeviceId = "new" };
        Assert.Equal(409, api.Answer(new("POST", "/api/v2/login/guest", WireJson.Write(elsewhere))).Status);
        elsewhere.GameId = anew;
        Assert.Equal(anew, LogIn(api, "guest", elsewhere));
    }

    [Fact]
    public void WhereSeveralPlayNobodyGetsIntoAnothersGameByChoosingTheSameMadeUpAccount()
    {
        using var api = new GameApi(new() { ClientAuthToken = "", IsShared = true });
        string?[] players = [.. new[] { "ann's", "bob's", "ann's" }.Select(
            device => LogIn(api, "facebook", new FacebookLoginRequest { AccessToken = "test:mara", DeviceId = device }))];
        Assert.Equal(players[0], players[2]);
        Assert.NotEqual(players[0], players[1]);
    }

    [Fact]
    public void FriendsWhoChooseTheSameMadeUpAccountAreToldApart()
    {
        var clock = new SteppedClock();
        using var api = new GameApi(new() { ClientAuthToken = "", IsShared = true, Clock = clock });
        var guest = LogIn("login/guest", new GuestLoginRequest { DeviceId = "eve's", FullName = "Eve" });
        var players = new[] { "ann's", "bob's", "eve's", "dan's" }.Select(device => LogIn("login/facebook", new FacebookLoginRequest
        {
            AccessToken = "test:mara", DeviceId = device, RefreshToken = device == "eve's" ? guest.RefreshToken : null,
        }).Player!).ToArray();
        Assert.Equal(["Mara Hill", "Mara2 Hill", "Eve", "Mara3 Hill"], players.Select(player => player.FullName));
        Assert.Single(players, player => player.Image == "f:mara");

        api.Act(players[0].Id!, turn => turn.Player.Profile.IsDeletionRequested = true);
        clock.Now += TimeSpan.FromSeconds(1);
        var anew = LogIn("login/facebook", new FacebookLoginRequest { AccessToken = "test:mara", DeviceId = "ann's" });
        Assert.Equal((true, "Mara Hill", "f:mara"), (anew.IsPlayerCreated, anew.Player!.FullName, anew.Player.Image));

        LoginResponse LogIn<T>(string path, T request) =>
            WireJson.Read<LoginResponse>(api.Answer(new("POST", $"/api/v2/{path}", WireJson.Write(request))).Body);
    }

    [Fact]
    public void WhoOpensOneGameAfterTheOtherIsStoppedAndFriendsPlayOn()
    {
        var clock = new SteppedClock();
        using var api = new GameApi(new() { ClientAuthToken = "", IsShared = true, Clock = clock });
        Assert.Equal(100, Enumerable.Range(0, 110).Count(device => LogIn($"{device}") == 200));
        Assert.Equal((200, 429), (LogIn("0"), LogIn("new")));
        clock.Now += TimeSpan.FromHours(1);
        Assert.Equal(200, LogIn("new"));

        int LogIn(string device) =>
            api.Answer(new("POST", "/api/v2/login/guest", WireJson.Write(new GuestLoginRequest { DeviceId = device }))).Status;
    }

    [Fact]
    public void ALoginThatNobodyUsesForAMonthHasEnded()
    {
        using var player = new ServerPlayer();
        var unused = player.Login;
        player.Login = player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "device" });
        foreach (int days in new[] { 20, 20 })
        {
            player.Clock.Now += TimeSpan.FromDays(days);
            Assert.Equal(200, player.Send("GET", "state", 2).Status);
        }
        player.Login = unused;
        Assert.Equal(401, player.Send("GET", "state", 2).Status);
    }

    /// <summary>
    /// The player asks for his account to be deleted, but can play on until he logs out. With his next login it is gone, and neither his
    /// old token nor his Apple account leads back to it.
    /// </summary>
    [Fact]
    public void ADeletedAccountIsGoneWithTheNextLogin()
    {
        using var player = new ServerPlayer(new() { Level = 12, HasTeams = true });
        var deleted = player.Login;
        player.LogIn("login/apple", 3, new AppleLoginRequest { IdentityToken = "test:bob", RefreshToken = deleted.RefreshToken });
        Assert.Equal(200, player.Send("GET", "apple-account/delete", 1).Status);
        Assert.Equal(200, player.Send("GET", "state", 2).Status);

        var next = player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "device", RefreshToken = deleted.RefreshToken });
        Assert.True(next.IsPlayerCreated);
        Assert.NotEqual(deleted.RefreshToken, next.RefreshToken);
        Assert.Equal(401, player.Send("GET", "state", 2).Status);
        Assert.True(player.LogIn("login/apple", 3, new AppleLoginRequest { IdentityToken = "test:bob" }).IsPlayerCreated);
    }

    [Fact]
    public void NobodyGetsInOnTheirWord()
    {
        using var player = new ServerPlayer();
        Assert.Equal(401, player.Before("login/facebook", 2, """{"accessToken":"ann","appleId":"ann"}""").Status);
        Assert.Equal(401, player.Before("login/apple", 3, """{"appleId":"bob"}""").Status);

        string path = $"/api/v1/login/impersonate/{player.Login.Player!.Id}";
        Assert.Equal(401, player.Api.Answer(new("GET", path) { AuthToken = ServerPlayer.AuthToken }).Status);
        Assert.Equal(200, player.Api.Answer(new("GET", path) { AuthToken = "developer" }).Status);
        using var closed = new GameApi(new() { ClientAuthToken = "x" });
        Assert.Equal(401, closed.Answer(new("GET", path)).Status);
    }

    private static string LogIn(GameApi api, string kind, LoginRequest request) =>
        Read<LoginResponse>(api, 2, $"login/{kind}", request).Player!.Id!;

    private static TReply Read<TReply>(GameApi api, int version, string path, object request) =>
        WireJson.Read<TReply>(api.Answer(new("POST", $"/api/v{version}/{path}", WireJson.Write(request))).Body);
}
