using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Connection;

/// <summary>Tests what happens to a request when the server, or the way to it, fails.</summary>
public class RequestTests
{
    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 3)]
    public void ARefusedRequestIsSentAgainUntilItSucceeds(int failures, int attempts)
    {
        using var game = new ClientGame();
        var asker = Ask(game);
        game.Server.Api.Faults.Next = _ => failures-- > 0 ? new Fault { Status = 503 } : null;

        asker.Ask("state", isSequential: true);
        game.Advance(5);

        Assert.Single(asker.Replies);
        Assert.Equal(attempts, game.Server.Requests.Count(path => path == "state"));
    }

    [Fact]
    public void TheThirdRefusalOpensTheTechnicalProblemScreen()
    {
        using var game = new ClientGame();
        var asker = Ask(game);
        game.Host.Scenes.Define(SceneNames.TechnicalProblem, () => new SceneObject());
        game.Server.Api.Faults.Always = new Fault { Status = 500 };

        asker.Ask("state", isSequential: true);
        game.Advance(5);

        Assert.Empty(asker.Replies);
        Assert.Equal(3, game.Server.Requests.Count(path => path == "state"));
        Assert.NotNull(game.Host.Scenes.Find(SceneNames.TechnicalProblem));
    }

    [Fact]
    public void LostRequestsWaitAndGoOutAgainInTheirOrder()
    {
        using var game = new ClientGame();
        var asker = Ask(game);
        game.Put(new WebVersionManager());
        var losses = game.Hear("FailedToSendLastRequest");

        game.Server.IsConnected = false;
        asker.Ask("state", isSequential: false);
        asker.Ask("init", isSequential: true, version: 5);
        game.Advance(4);
        Assert.Single(losses);

        game.Server.IsConnected = true;
        game.Server.Requests.Clear();
        game.Raise("ResendLastWebRequest");
        game.Advance(1);

        Assert.Equal(["init", "state"], game.Server.Requests);
        Assert.Equal(2, asker.Replies.Count);
    }

    [Fact]
    public void AReplyThatMakesNoSenseLocksNobodyOut()
    {
        using var game = new ClientGame();
        var asker = Ask(game);
        asker.LockStateController.Lock(asker, LockTypes.WebRequest, requestWaitingCircle: true);
        game.Server.Script = _ => new ApiReply(200, "[]");

        asker.AskForState();
        Assert.Throws<AggregateException>(() => game.Advance(0.5));
        Assert.False(asker.LockStateController.IsAnyObjectIdLocking());
    }

    [Fact]
    public void RequestsOfTheLastPlayerAreNotSentForTheNextOne()
    {
        using var game = new ClientGame();
        var asker = Ask(game);
        game.Put(new WebVersionManager());
        game.Server.IsConnected = false;
        asker.Ask("state", isSequential: true);
        game.Advance(4);

        game.Server.IsConnected = true;
        game.Server.Requests.Clear();
        asker.PlayerId.Value = "somebody else";
        game.Raise("ResendLastWebRequest");
        game.Advance(1);

        Assert.Empty(game.Server.Requests);
    }

    private static Asker Ask(ClientGame game)
    {
        game.LogIn();
        game.Server.Requests.Clear();
        return game.Put(new Asker());
    }

    private sealed class Asker : HttpClientBase
    {
        public List<ServerReply> Replies { get; } = [];

        public void AskForState() => SendGetRequest("state", 2, isSequential: true, reply => reply.Read<StateDto>());

        public void Ask(string path, bool isSequential, int version = 2) => SendGetRequest(path, version, isSequential, Replies.Add);
    }
}
