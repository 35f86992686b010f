using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Shop;
using Bistro.Game.Social;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Social;
using Bistro.Wire;

namespace Bistro.Tests.Social;

/// <summary>Tests what the game knows of its team when the connection is bad. The team belongs to another real player.</summary>
public sealed class TeamConnectionTests : IDisposable
{
    private readonly ClientGame game = new(new() { Level = 4, HasTeams = true, Events = [EventKind.TeamOffer] });
    private readonly TeamMate leader;

    public TeamConnectionTests()
    {
        leader = new(game.Server.Api, "leader", InProcessServer.ClientAuthToken);
        string teamId = leader.Found();
        game.StartInMainScene();
        game.Server.Act(turn => turn.Player.Team.HasJoinGift = true);
        game.Asset<StringVariable>("SelectedTeamId").Value = teamId;
        game.Raise("RequestTeamJoinRequest");
        game.Advance(0.5);
    }

    private TeamConfig Config => game.Asset<TeamConfig>();
    private TeamConfigReader Reader => game.Asset<TeamConfigReader>();
    private InProcessChat Chat => game.Server.Chat;
    private string PlayerId => game.Asset<StringVariable>("PlayerId").Value;
    private IEnumerable<string> Texts => Config.TeamChatMessages.Values.Select(message => message.MessageText).Where(text => text != "");

    public void Dispose() => game.Dispose();

    [Fact]
    public void ACutSocketIsBackWithinSecondsAndTheChatHasNoGapAndNoDouble()
    {
        Say("before");
        Chat.IsReachable = false;
        game.Advance(4);
        Say("meanwhile");
        Assert.Equal(["before"], Texts);

        // A new message overtakes the chat's slow reply.
        game.Server.Script = path => path is "team/chat" or "team"
            ? new(200, game.Server.Act(turn => WireJson.Write<object>(
                path == "team" ? Teams.Describe(turn) : new TeamChatResponse(true, [.. Teams.Of(turn)!.Messages]))))
            { DelaySeconds = 4 }
            : null;
        Chat.IsReachable = true;
        game.Advance(3.2);
        Say("after");
        game.Advance(5);
        Assert.Equal(["before", "meanwhile", "after"], Texts);

        game.Raise("ReconnectSocket");
        game.Raise("ReconnectSocket");
        game.Advance(7);
        Assert.Equal((1, true), (Chat.OpenSockets, game.IsOn("IsSocketConnected")));
    }

    /// <summary>
    /// The chat breaks down twice for a while. The error log must name the reason each time, but only once, so that
    /// a player can send it with his complaint.
    /// </summary>
    [Fact]
    public void OfEachTimeWithoutAChatOneFailureIsKept()
    {
        int thread = Environment.CurrentManagedThreadId;
        List<string> errors = [];
        Log.ErrorSink = line =>
        {
            if (Environment.CurrentManagedThreadId == thread) errors.Add(line);
        };
        try
        {
            for (int times = 1; times <= 2; times++)
            {
                Chat.IsReachable = false;
                game.Advance(10);
                Assert.Equal(times, errors.Count);
                Assert.Contains("The cable is pulled", errors[^1]);
                Chat.IsReachable = true;
                game.Advance(4);
            }
        }
        finally
        {
            Log.ErrorSink = null;
        }
    }

    [Fact]
    public void HelpThatComesInAStateAndOverTheSocketCountsOnce()
    {
        var energy = game.Asset<IntVariable>("PlayerEnergy");
        int before = energy.Value;
        game.Raise("RequestTeamAskEnergy");
        game.Advance(0.2);
        leader.Try($"team/help-energy/{PlayerId}");
        game.Advance(0.1);
        Assert.Equal(before + 6, energy.Value);

        Chat.Push("updateMessage", WireJson.Write(leader.Chat[^1]));
        game.Advance(4);
        Assert.Equal(before + 6, energy.Value);
        Assert.False(Config.IsAvailableEnergyRequest);

        game.Asset<LongVariable>("ServerTime").Value += TeamHelp.EnergyEvery;
        game.Advance(1.1);
        Assert.True(Config.IsAvailableEnergyRequest);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AKickedPlayerLearnsOfItWhetherHeListensOrNot(bool isListening)
    {
        Chat.IsReachable = isListening;
        game.Advance(0.1);
        leader.Try($"team/kick/{PlayerId}");
        Chat.IsReachable = true;
        game.Advance(4);

        Assert.Equal((false, 0, 0, ""), (Config.IsInTeam, Chat.OpenSockets, Config.TeamChatMessages.Count, Config.Team.Id));
        Assert.Equal(isListening ? 1 : 0, game.Reported("leave_team").Count(report => report.EndsWith("member_type=Member is_kicked=1")));
    }

    [Fact]
    public void WhoseRoleChangesWhileHeLooksSeesWhatHasBecomeOfTheOthers()
    {
        game.Tap("Button_ID_Popup_Team", 1);
        game.Server.Act(turn =>
        {
            var house = Teams.Of(turn)!;
            house.SetRole(house.Team.Find(PlayerId)!, TeamRole.Leader);
            house.SetRole(house.Team.Find(leader.Id)!, TeamRole.CoLeader);
        });
        game.Advance(1);
        Assert.Equal(("Leader", "CoLeader"), (Config.Team.GetPlayerRole(PlayerId), Config.Team.GetPlayerRole(leader.Id)));
    }

    [Fact]
    public void BrokenPayloadsAreSkippedAndKeysMayBeInAnyCase()
    {
        var heard = game.Hear("SocketMessageReceived", "SocketMessageReceivedUpdateMember");
        foreach (string name in new[] { "newMessage", "updateMessage", "deleteMessage", "updateMember", "reconnecting" })
            foreach (string payload in new[] { "", "{", "null", "[]", "{}", """{"messageId":7,"playerId":7}""" }) Chat.Push(name, payload);
        Chat.Push("newMessage", """{"MessageId":"m","PLAYERID":"gone","messageType":1,"MessageText":"loud","currentHelpers":null}""");
        game.Advance(0.1);

        Assert.Single(heard);
        Assert.Equal(("loud", "Chef", "a:0"),
            (Config.LastReceivedMessage!.MessageText, Config.LastReceivedMessage.PlayerName, Config.LastReceivedMessage.PlayerImage));
    }

    [Theory]
    [InlineData("RequestTeamChat")]
    [InlineData("RequestTeamConfig")]
    public void AMessageThatCannotBeReadDoesNotTakeTheOthersWithIt(string request)
    {
        foreach (string words in (string[])["before", "spoiled", "after"]) Say(words);
        game.Server.Tamper = static (_, body) => body.Replace("\"spoiled\"", "{}");
        game.Raise(request);
        game.Advance(0.5);
        Assert.Equal(["before", "after"], Texts);
    }

    [Fact]
    public void AReplyIsAboutWhatWasAskedAndIdsStayOnePartOfThePath()
    {
        game.Raise("RequestTeamLeave");
        game.Advance(0.5);
        Assert.Equal(0, Chat.OpenSockets);
        game.Server.Api.Faults = new() { Always = new() { DelaySeconds = 1 } };
        foreach (string teamId in new[] { "club4", "../leave", "club7" })
        {
            game.Asset<StringVariable>("SelectedTeamId").Value = teamId;
            Config.TeamIdsWithPendingApplication.Add(teamId);
            game.Raise("RequestTeamJoinRequest");
        }
        game.Advance(2);

        Assert.Equal(["club4"], Config.TeamIdsWithPendingApplication);
        Assert.Contains("team/..%2Fleave/join", game.Server.Requests);
    }

    [Fact]
    public void WhatAReplyLeavesOutIsKeptOrClearedByItsOwnRule()
    {
        var gift = game.Asset<ProductBonusGift>("TeamOfferBonusGift");
        long price = Config.TeamCreationPrice;
        Reader.ParseTeamConfig(new GetPlayerTeamConfigResponse
        {
            IsInTeam = true, TeamCreationPrice = 0,
            Team = new() { Id = "t", Members = [new("a", "A", 3, "", 5), new("b", "B", 3, "", 5), new("c", "C", 1, "", 9)] },
            Messages = [new() { MessageId = "1", MessageText = "old" }, null, new() { MessageId = "2", MessageText = "two" },
                new() { MessageId = "1", MessageText = "one" }],
        });

        Assert.Equal((price, "b", "Unknown"), (Config.TeamCreationPrice, Config.Team.Owner.Id, Config.Team.GetPlayerRole("c")));
        Assert.Equal([2, 3, 1], Config.Team.Members.Select(member => member.Rank));
        Assert.Equal(["one", "two"], Texts);
        Assert.Equal(1000, game.Asset<LeaderboardTeamDatabase>("LeaderboardTeamDatabaseSearch").LeaderboardTeamMap["t"].Rank);
        Assert.True(Config.TeamOffers.Count == 0 && gift.BonusRewards != null && Config.IsPlayerOwnEmote(4));

        Reader.ParseTeamConfig(new TeamInitDto { IsInTeam = true });
        Assert.True(gift.BonusRewards == null && Config.Team.Id == "t");
    }

    private void Say(string text)
    {
        leader.Try("team/chat/message", new RequestChatMessage(text));
        game.Advance(0.1);
    }
}
