using System.Text.Json.Nodes;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Connection;

/// <summary>Damages the server's replies in many ways. The game must play on each time.</summary>
public sealed class DamagedReplyTests : IDisposable
{
    private readonly ClientGame game = new();

    private PlayerWallet Wallet => game.Asset<PlayerWallet>();
    private int StatesAsked => game.Server.Requests.Count(path => path == "state");

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("state.restaurant", false, 1)]
    [InlineData("state.wallet.energy", false, 1)]
    [InlineData("state.wallet.coin", true, 1)]
    [InlineData("state.serverTime", true, 0)]
    public void AFirstStateThatLacksSomethingIsAskedForAgain(string key, bool isNull, int statesAsked)
    {
        game.Server.Tamper = (path, body) => path == "init" ? Damage(body, key, null, isRemoved: !isNull) : body;
        StartGame();

        Assert.Null(game.Host.Scenes.Find(SceneNames.Loading));
        Assert.IsNotType<PanelHandlerNoAddressable>(game.Top);
        Assert.Equal(statesAsked, StatesAsked);
        Assert.True(Wallet.PlayerEnergy.Value > 0 && Wallet.PlayerCoin.Value > 0 && game.Asset<IntVariable>("PlayerLevel").Value > 0);
    }

    /// <summary>
    /// Removes the optional parts of the first reply, in "player", in "config" or in both. A feature may then find only half of its data.
    /// </summary>
    [Theory]
    [InlineData("player")]
    [InlineData("config")]
    [InlineData("player", "config")]
    public void TheGameStartsWithOnlyTheRequiredPartsOfTheFirstReply(params string[] sections)
    {
        game.Server.Tamper = (path, body) => path == "init" ? sections.Aggregate(body, KeepRequired) : body;
        StartGame();

        Assert.Null(game.Host.Scenes.Find(SceneNames.Loading));
        Assert.Null(game.Host.Scenes.Find(SceneNames.TechnicalProblem));

        static string KeepRequired(string body, string section) => JsonNode.Parse(body)![section]!.AsObject()
            .Where(part => part.Key is not ("restaurant" or "chests" or "ads"))
            .Aggregate(body, (rest, part) => Damage(rest, $"{section}.{part.Key}", null, isRemoved: true));
    }

    [Fact]
    public void AServerThatKeepsLeavingABalanceOutIsAskedOnce()
    {
        game.LogIn();
        game.Put(new WebStateManager());
        game.Raise("RequestPlayerState");
        game.Advance(0.2);
        int energy = Wallet.PlayerEnergy.Value;
        game.Server.Tamper = (_, body) => Damage(body, "wallet.energy", null, isRemoved: true);
        game.Raise("RequestPlayerState");
        game.Advance(1);

        Assert.Equal((3, energy), (StatesAsked, Wallet.PlayerEnergy.Value));
    }

    [Fact]
    public void AfterASpinThatCannotBeReadTheWalletIsRight()
    {
        game.LogIn();
        game.Put(new WebStateManager());
        game.Asset<IntVariable>("BetMultiplier").Value = 1;
        WalletDto? afterSpin = null;
        game.Server.Tamper = (path, body) =>
        {
            if (path != "spin") return body;
            afterSpin = WireJson.Read<SpinPlayResponseV6>(body).State!.Wallet;
            return Damage(body, "code", "three coins");
        };
        game.Put(new WebSpinManager()).RequestSpin();
        Assert.Throws<AggregateException>(() => game.Advance(0.2));

        Assert.Equal((afterSpin!.Coin, afterSpin.Energy), (Wallet.PlayerCoin.Value, Wallet.PlayerEnergy.Value));
    }

    /// <summary>
    /// Sends an absurd number of shields. The game must still get to its next frame at once, even if the server has gone mad.
    /// </summary>
    [Fact]
    public void TwoBillionShieldsAreShownAtOnce()
    {
        StartGame();
        game.Server.Tamper = (_, body) => Damage(body, "wallet.shield", int.MaxValue);
        game.Raise("RequestPlayerState");
        game.Advance(4);
        Assert.StartsWith($"{int.MaxValue}/", ((Counter)game.Find("Shields")).Text);
    }

    [Fact]
    public void AContentIndexWithoutFilesCanBeTriedAgain()
    {
        game.Server.Script = path => path == "content/index.json" ? new ApiReply(200, """{"files":null}""") : null;
        StartGame();
        var popup = game.Host.Scenes.Persistent.GetAll<PanelHandlerNoAddressable>().Single();
        Assert.True(popup.IsVisible);

        game.Server.Script = _ => null;
        popup.RetryDownloadClicked();
        game.Advance(1);
        Assert.True(!popup.IsVisible && game.Asset<CoreSpriteData>("CurrentCoreSpriteData").MetaIndex > 0);
    }

    private static string Damage(string body, string path, JsonNode? value, bool isRemoved = false)
    {
        var root = JsonNode.Parse(body)!;
        string[] keys = path.Split('.');
        var parent = keys[..^1].Aggregate(root, (node, key) => node[key]!).AsObject();
        if (isRemoved) parent.Remove(keys[^1]);
        else parent[keys[^1]] = value;
        return root.ToJsonString();
    }

    private void StartGame()
    {
        BistroGame.Start(game.Host, game.Settings);
        game.Advance(1);
        game.Raise("GuestLoginConfirmed");
        game.Advance(3);
    }
}
