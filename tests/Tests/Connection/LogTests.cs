using System.Collections.Concurrent;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;
using Bistro.GameServer;

namespace Bistro.Tests.Connection;

/// <summary>
/// Tests the log. Runs alone, because the whole program has only one log, and writing it takes memory that other tests count.
/// </summary>
[CollectionDefinition("Alone", DisableParallelization = true)]
[Collection("Alone")]
public sealed class LogTests
{
    [Fact]
    public void NoSecretIsEverLogged()
    {
        var lines = new ConcurrentQueue<string>();
        Log.Sink = lines.Enqueue;
        using var game = new ClientGame();
        BistroGame.Start(game.Host, game.Settings);
        game.Advance(0.5);
        game.Tap("GuestButton");
        game.Advance(5);
        game.Server.Api.Faults.Always = new Fault { Status = 401 };
        game.Tap("SpinButton");
        game.Advance(6);
        Log.Sink = null;

        string log = string.Join('\n', lines);
        Assert.Contains("login/guest", log, StringComparison.Ordinal);
        Assert.DoesNotContain(game.Asset<StringVariable>("Jwt").Value, log, StringComparison.Ordinal);
        Assert.DoesNotContain(game.Host.Secrets.Get("RefreshTokenKey"), log, StringComparison.Ordinal);
        Assert.DoesNotContain(game.Host.Secrets.Get("DeviceId"), log, StringComparison.Ordinal);
    }

    [Fact]
    public void APrivateEventIsRaisedWithoutALine()
    {
        var lines = new ConcurrentQueue<string>();
        Log.Sink = lines.Enqueue;
        new GameEvent().Raise();
        Log.Sink = null;
        Assert.Empty(lines);
    }
}
