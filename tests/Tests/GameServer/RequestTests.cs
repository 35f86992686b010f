using Bistro.GameServer.Slot;
using Bistro.Wire;

namespace Bistro.Tests.GameServer;

public class RequestTests
{
    [Fact]
    public void OnlyTheRightCallerGetsIn()
    {
        using var player = new ServerPlayer();
        var somebody = player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "another device" });
        string own = $"/api/v2/players/{player.Login.Player!.Id}/state";

        Assert.Equal(401, player.Api.Answer(new("GET", own)).Status);
        Assert.Equal(401, player.Api.Answer(new("GET", own) { PlayerToken = "guess" }).Status);
        Assert.Equal(403, player.Api.Answer(new("GET", own) { PlayerToken = somebody.Token }).Status);
        Assert.Equal(401, player.Before("version-check", 1, "{}", token: "guess").Status);
        Assert.Equal(200, player.Before("version-check", 1, "{}").Status);
    }

    [Theory]
    [InlineData("POST", "spin", 6, "{\"bet\":", 400)]
    [InlineData("POST", "spin", 6, "", 400)]
    [InlineData("POST", "spin", 6, "{\"bet\":\"much\"}", 400)]
    [InlineData("POST", "spin", 5, "{\"bet\":1}", 404)]
    [InlineData("GET", "spin", 6, "", 404)]
    [InlineData("GET", "../state", 2, "", 404)]
    public void WhatNoClientSendsIsRefused(string method, string path, int version, string body, int status)
    {
        using var player = new ServerPlayer();
        Assert.Equal(status, player.Send(method, path, version, body).Status);
        Assert.Equal(50, player.State.Wallet!.Energy);
    }

    /// <summary>A request with an endless id must be refused, because the server saves the id together with the reply.</summary>
    [Fact]
    public void AnEndlessRequestIdIsRefused()
    {
        using var player = new ServerPlayer();
        Assert.Equal(200, player.Send("GET", "init", 5, requestId: $"{Guid.NewGuid()}").Status);
        Assert.Equal(400, player.Send("GET", "init", 5, requestId: new('x', 28_000)).Status);
    }

    [Fact]
    public void ARepeatedRequestCountsOnceAndGetsItsFirstAnswerWithThePresentState()
    {
        using var player = new ServerPlayer();
        var first = player.Post<SpinPlayResponseV6>("spin", 6, new RequestSpinData { Bet = 2 }, requestId: "a");
        player.Post<SpinPlayResponseV6>("spin", 6, new RequestSpinData { Bet = 3 }, requestId: "b");
        var between = player.State;

        var repeat = player.Post<SpinPlayResponseV6>("spin", 6, new RequestSpinData { Bet = 2 }, requestId: "a");

        Assert.Equal(first.Reels, repeat.Reels);
        Assert.Equal(first.Code, repeat.Code);
        Assert.Equal(WireJson.Write(between), WireJson.Write(repeat.State));
        Assert.Equal(WireJson.Write(between), WireJson.Write(player.State));
    }

    [Fact]
    public void PlayersLoginsAndRepliesOutliveTheServer()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        string spin;
        LoginResponse login;
        string state;
        using (var player = new ServerPlayer(dataFolder: folder))
        {
            spin = player.Send("POST", "spin", 6, """{"bet":1}""", "a").Body;
            (login, state) = (player.Login, WireJson.Write(player.State));
        }
        using (var restarted = new ServerPlayer(dataFolder: folder))
        {
            Assert.False(restarted.Login.IsPlayerCreated);
            restarted.Login = login;
            Assert.Equal(state, WireJson.Write(restarted.State));
            Assert.Equal(spin, restarted.Send("POST", "spin", 6, """{"bet":1}""", "a").Body);
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void InitCarriesWhatTheClientCannotDoWithout()
    {
        using var player = new ServerPlayer();
        player.Act(turn => turn.Player.Restaurant.Level = 3);
        var init = player.Get<InitV5Dto>("init", 5);
        Assert.Equal(11, init.Config.Restaurant.Prices.Statue.Count);
        Assert.Equal(player.Clock.Now.ToUnixTimeMilliseconds(), init.State.ServerTime);
        Assert.Equal([1, 2, 3], init.State.BetMultiplier!.AvailableBetMultipliers);
        Assert.Equal((1, 3), (init.Player.Chef!.CurrentChefId, init.Config.Chef!.Chefs.Count));
        Assert.Equal((Energy.Max, Energy.Refill, 3), (init.Player.Energy!.MaxEnergy, init.Player.Energy.Refill, init.Player.Shield!.MaxShield));
    }

    [Fact]
    public void FaultsBreakWhatTheySay()
    {
        using var player = new ServerPlayer();
        player.Act(turn => turn.Player.Restaurant.Level = 3);
        player.Api.Faults = new() { Maintenance = true, Always = new() { Path = "spin", Status = 503 } };
        Assert.True(WireJson.Read<VersionCheckResponse>(player.Before("version-check", 1, "{}").Body).UnderMaintenance);
        Assert.Equal(503, player.Send("POST", "spin", 6, """{"bet":1}""").Status);
        Assert.Equal(50, player.State.Wallet!.Energy);

        player.Api.Faults.Next = _ => new() { CutReply = true, DelaySeconds = 3, Path = "spin" };
        var lost = player.Send("POST", "spin", 6, """{"bet":2}""", "lost");
        Assert.Equal((true, 3), (lost.IsCut, lost.DelaySeconds));
        Assert.Equal(2, player.State.BetMultiplier!.LastBetMultiplier);

        player.Api.Faults = new() { Always = new() { NotJson = true } };
        Assert.StartsWith("<html>", player.Send("GET", "state", 2).Body);
    }
}
