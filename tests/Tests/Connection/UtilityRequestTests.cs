using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Tests.Connection;

/// <summary>Tests the requests that the game sends in the background.</summary>
public sealed class UtilityRequestTests : IDisposable
{
    private readonly ClientGame game = new();
    private readonly List<string> redeemed;

    public UtilityRequestTests()
    {
        game.Show(new PopupLayer());
        game.Put(new WebUtilsManager());
        redeemed = game.Hear("ResponseRedeemCode");
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void ThePushTokenIsSentOnceThePlayerIsLoggedIn()
    {
        game.Asset<StringVariable>("FcmToken").Value = "token";
        game.Asset<BoolVariable>("IsPushNotificationTokenReceived").Value = true;
        game.Advance(2);
        Assert.Empty(game.Server.Requests);

        game.LogIn();
        game.Advance(1.5);
        Assert.Equal(["login/guest", "register-fcm"], game.Server.Requests);
    }

    [Fact]
    public void TheInstallationIsNamedAfterEachFirstReply()
    {
        game.LogIn();
        for (int day = 0; day < 2; day++)
        {
            game.Raise("ResponseInitialConfig");
            game.Advance(6);
        }
        Assert.Equal(["login/guest", "register-appsflyer", "register-appsflyer"], game.Server.Requests);
    }

    /// <summary>
    /// The game asks only our own server for products and prices, since no other has a stand-in for the real store. It recognises our
    /// server by the world that it names, also at a friend's address.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void OnlyOurServerIsAskedForTheStore(bool isOurs)
    {
        if (!isOurs) game.Server.Tamper = static (path, body) => path == "version-check" ? body.Replace("\"world\"", "\"none\"") : body;
        Game.BistroGame.Start(game.Host, game.Settings with { ApiBaseUrl = "https://play.example.org" });
        game.Advance(0.5);
        game.Tap("GuestButton");
        game.Advance(8);
        Assert.Contains("init", game.Server.Requests);
        Assert.Equal(isOurs, game.Server.Requests.Exists(path => path.Contains("products")));
        Assert.Equal(isOurs, game.IsOn("IsPurchasingInitialized"));
    }

    [Fact]
    public void ALostRequestWaitsThroughARestartForItsPlayersLogin()
    {
        game.LogIn();
        game.Server.IsConnected = false;
        game.Put(new WebUtilsManager()).SendGetRequest("redeem-code/BONAPPETIT", 1, isSequential: false, _ => { });
        game.Advance(1);

        game.Server.IsConnected = true;
        game.Server.Requests.Clear();
        game.Asset<SceneLoader>().LoadSplash();
        game.Advance(1);
        game.Raise("StartGuestAutoLogin");
        game.Advance(1);

        Assert.Single(game.Server.Requests, "redeem-code/BONAPPETIT");
    }

    [Theory]
    [InlineData("BONAPPETIT", "redeem-code/BONAPPETIT", 1)]
    [InlineData("no/such code", "redeem-code/no%2Fsuch%20code", 0)]
    [InlineData("..", null, 0)]
    public void ACodeFromALinkIsRedeemedAfterTheGreetings(string code, string? path, int times)
    {
        game.LogIn();
        game.Asset<StringVariable>("RedeemCode").Value = code;
        game.Raise("RequestRedeemCode");
        game.Advance(3);
        Assert.Equal(["login/guest"], game.Server.Requests);

        game.Raise("PopupPriorityQueueManagerEnded");
        game.Advance(2);
        Assert.Equal(path, game.Server.Requests.Skip(1).SingleOrDefault());
        Assert.Equal(times, redeemed.Count);
    }
}
