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

        var somebody = player.LogIn("login/apple", 3, new AppleLoginRequest { IdentityToken = "test:bob", RefreshToken = guest });
        Assert.Equal((true, 2), (somebody.IsPlayerCreated, somebody.Player!.LoginType));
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
}
