using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.GameServer;

namespace Bistro.Tests.Connection;

/// <summary>Tests what somebody in the middle of the game notices of a bad connection, or of another player who logs in.</summary>
public sealed class TroubleWhilePlayingTests
{
    private static readonly Fault None = new();

    /// <summary>
    /// The reply to a spin gets lost, once or several times. The server must still count one spin. The player is told only if the
    /// connection stays broken, and then tries again.
    /// </summary>
    [Theory, InlineData(1), InlineData(3), InlineData(4)]
    public void ASpinWhoseReplyWasLostCountsOnce(int losses)
    {
        Assert.Equal(WalletAfterSpin(None), WalletAfterSpin(new Fault { CutReply = true }, losses));
        Assert.Equal(WalletAfterSpin(None), WalletAfterSpin(new Fault { NotJson = true }, losses));
    }

    [Theory]
    [InlineData(10, "state", SceneNames.Main)]
    [InlineData(61, "login/guest", SceneNames.Initialization)]
    public void WhoComesBackGetsTheNewestState(int minutesAway, string? request, string scene)
    {
        using var game = Play();
        game.Host.SetInBackground(true);
        game.Server.Requests.Clear();
        game.Host.SetInBackground(false, minutesAway * 60);
        game.Advance(0.3);

        Assert.Equal(request, game.Server.Requests.FirstOrDefault(path => path != "version-check"));
        Assert.Equal(scene, game.Host.Scenes.Active?.Name);
    }

    [Fact]
    public void TheNextPlayerFindsNothingOfTheLastOne()
    {
        using var game = Play();
        string first = game.Asset<StringVariable>("PlayerId").Value;
        game.Server.IsConnected = false;
        Spin(game);
        game.Advance(2);

        game.Server.IsConnected = true;
        foreach (string secret in new[] { "DeviceId", "RefreshTokenKey" }) game.Host.Secrets.Set(secret, "");
        game.Asset<DeviceGuest>().Forget();
        game.Asset<SceneLoader>().LoadSplash();
        game.Advance(0.5);
        game.Server.Requests.Clear();
        game.Tap("GuestButton");
        game.Advance(6);

        Assert.NotEqual(first, game.Asset<StringVariable>("PlayerId").Value);
        Assert.DoesNotContain("spin", game.Server.Requests);
        Assert.Equal(20_000, game.Asset<LongVariable>("PlayerCoin").Value);
    }

    /// <summary>
    /// The game was left open for weeks, so the login has expired. The game logs in again by itself,
    /// without a question, and the slot machine spins.
    /// </summary>
    [Fact]
    public void WhoseLoginHasEndedIsLoggedInAgain()
    {
        using var game = Play();
        string player = game.Asset<StringVariable>("PlayerId").Value;
        game.Calendar.Advance(TimeSpan.FromDays(40));
        Spin(game);
        game.Advance(8);
        while (game.Top is { } greeting)
        {
            greeting.HidePanel();
            game.Advance(1);
        }
        Spin(game);
        game.Advance(5);
        Assert.Equal((player, 49), (game.Asset<StringVariable>("PlayerId").Value, game.Energy));
    }

    [Fact]
    public void EnergyThatComesWithTimeNeedsNoTap()
    {
        using var game = Play();
        var energy = game.Asset<IntVariable>("PlayerEnergy");
        Spin(game);
        game.Advance(5);
        Assert.Equal(49, energy.Value);

        game.Calendar.Advance(TimeSpan.FromHours(1));
        game.Host.Frame(3600);
        game.Advance(3);
        Assert.Equal(50, energy.Value);
    }

    /// <summary>
    /// The server fails to send the events of a new day. The game goes on with the old ones, asks
    /// again a minute later and gets the new ones.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void ANewDayThatTheServerRefusesOrGarblesIsAskedForAgain(bool isRefused)
    {
        using var game = Play();
        game.ForgivesFailures = true;
        var refreshes = game.Hear("ResponseInitialConfig");
        if (isRefused) game.Server.Api.Faults.Always = new() { Path = "init", Status = 500 };
        else game.Server.Tamper = (path, body) => path == "init" ? body[..100] : body;
        game.Raise("DayEnded");
        game.Advance(10);
        Assert.Equal((SceneNames.Main, false), (game.Host.Scenes.Active?.Name, game.IsLocked));

        game.Server.Api.Faults.Always = null;
        game.Server.Tamper = (_, body) => body;
        game.Advance(62);
        Assert.Single(refreshes);
    }

    private static (long, int) WalletAfterSpin(Fault fault, int losses = 0)
    {
        using var game = Play();
        int left = losses;
        game.Server.Api.Faults.Next = request => request.Path.EndsWith("spin") && left-- > 0 ? fault : null;
        Spin(game);
        game.Advance(4.5);
        Assert.Equal(losses > 3, game.Top is PanelHandlerNoInternet);
        if (losses > 3) game.Tap("Answer");
        game.Advance(8);
        Assert.True(left < 0);
        return (game.Asset<LongVariable>("PlayerCoin").Value, game.Asset<IntVariable>("PlayerEnergy").Value);
    }

    private static ClientGame Play()
    {
        var game = new ClientGame();
        BistroGame.Start(game.Host, game.Settings);
        game.Advance(0.5);
        game.Tap("GuestButton");
        game.Advance(5);
        return game;
    }

    private static void Spin(ClientGame game) => game.Tap("SpinButton");
}
