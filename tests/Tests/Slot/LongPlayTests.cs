using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Slot;

/// <summary>
/// Spins again and again while the connection fails in every possible way. In the end, the game and the
/// server must agree on what the player owns.
/// </summary>
public sealed class LongPlayTests : IDisposable
{
    /// <summary>
    /// How many spins the test plays. In a thousand of them, each kind of failure happens some twenty times. The CI run asks for more.
    /// </summary>
    private static readonly int Spins = int.Parse(Environment.GetEnvironmentVariable("LONG_PLAY_SPINS") ?? "1000");

    private readonly ClientGame game = new();
    private readonly Random luck = new(7);
    private bool isLineDown;
    private int spinsAsked;

    private Vector2 SpinButton => game.Find("SpinButton").CanvasPosition;

    [Fact]
    public void SpinsOnABadLineLeaveTheWalletTrue()
    {
        game.LogIn();
        game.Put(new WebVersionManager());
        game.Put(new WebSpinManager());
        game.Put(new SlotScreen());
        game.Put(new Bistro.Game.Ui.PanelHandlerTopBar());
        game.Asset<StateVariableHolder>("CurrentGameState").Value = game.Asset<EnumVariable>("GameStateCore");
        game.Asset<BoolVariable>("IsAutoSpinUnlocked").Value = true;
        game.Asset<IntVariable>("BetMultiplier").Value = 1;
        new GameEventListener(game.Asset<GameEvent>("FailedToSendLastRequest"), () => isLineDown = true).Enable();
        foreach (string outcome in (string[])["Wild", "Heist", "Sabotage", "MegaSabotage"])
            new GameEventListener(game.Asset<GameEvent>($"SpinResult{outcome}.ResultEvent"), SkipSideScreen).Enable();
        game.Server.Api.Faults.Next = request => request.Path.EndsWith("/spin") ? NextFault() : null;

        for (int step = 0; spinsAsked < Spins; step++)
        {
            Assert.True(step < 100 * (spinsAsked + 1), "The slot machine waits for something that never comes");
            PlayOn();
        }
        game.Server.Api.Faults.Next = null;
        if (game.IsOn("IsAutoSpinEnabled")) game.Tap(SpinButton);
        for (int i = 0; i < 5; i++) TryAgain();

        var wallet = StateOnServer().Wallet!;
        Assert.Equal((wallet.Coin, wallet.Energy, wallet.Shield),
            (game.Asset<LongVariable>("PlayerCoin").Value, game.Amount("PlayerEnergy"), game.Amount("PlayerShield")));
        Assert.False(game.IsOn("IsSlotSpinning"));
        Assert.False(game.IsLocked);
    }

    public void Dispose() => game.Dispose();

    private void PlayOn()
    {
        if (isLineDown) TryAgain();
        if (game.IsOn("IsAutoSpinEnabled") || game.IsOn("IsSlotSpinning"))
        {
            game.Advance(0.5);
            return;
        }
        if (game.Amount("PlayerEnergy") < 1)
        {
            // He waits for new energy.
            game.Calendar.Advance(TimeSpan.FromHours(12));
            game.Asset<PlayerStateHandler>().Apply(StateOnServer());
        }
        game.Press(SpinButton);
        game.Advance(1);
        game.Release(SpinButton);
    }

    /// <summary>
    /// Goes on after a wild game or raid without playing it, because only the slot machine's screen is there. Nothing gets lost: the server
    /// has already paid for the wild game, and a raid that is left alone pays nothing.
    /// </summary>
    private void SkipSideScreen()
    {
        game.Raise("ProgressionEndWildOutcome");
        game.Raise("LiveEventStateMachineLiveOpsProgressionCompleted");
    }

    /// <summary>Does what a player does when the game says that the connection is down: he waits a moment and tries again.</summary>
    private void TryAgain()
    {
        isLineDown = false;
        game.Advance(3);
        game.Raise("ResendLastWebRequest");
    }

    private Fault? NextFault()
    {
        spinsAsked++;
        return luck.Next(100) switch
        {
            < 2 => new Fault { Status = 503 },
            < 4 => new Fault { CutReply = true },
            < 6 => new Fault { NotJson = true },
            < 8 => new Fault { DelaySeconds = 8 + luck.Next(8) },
            < 50 => new Fault { DelaySeconds = luck.NextDouble() },
            _ => null,
        };
    }

    private StateDto StateOnServer()
    {
        string path = $"/api/v2/players/{game.Asset<StringVariable>("PlayerId").Value}/state";
        var reply = game.Server.Api.Answer(new ApiRequest("GET", path, "") { PlayerToken = game.Asset<StringVariable>("Jwt").Value });
        return WireJson.Read<StateDto>(reply.Body);
    }
}
