using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Social;
using Bistro.GameServer;
using Bistro.Tests.Platform;
using Bistro.Tests.Ui;
using Bistro.Wire;
using Kind = Bistro.Wire.TeamChatMessageType;

namespace Bistro.Tests.Social;

/// <summary>Tests the team's screen with a made-up team, in situations that come about only rarely in the server's own teams.</summary>
public sealed class TeamScreenTests : IDisposable
{
    private readonly ServicesGame game = new(new() { Level = 4 });
    private readonly GetPlayerTeamConfigResponse reply = new() { IsAvailable = true, IsInTeam = true, Messages = [] };
    private int messageCount;

    public TeamScreenTests()
    {
        game.Server.Chat.IsReachable = false;
        game.StartAsGuest();
        reply.JoinedAt = Now - 3_600_000;
        reply.Team = new()
        {
            Id = "t", Name = "Night Owls", Description = "We cook late and help fast.", Badge = 9, Population = 4, TotalStars = 640,
            Members =
            [
                new(game.PlayerId, "Me", TeamRole.Leader, "a:1", 70), new("co", "Olive", TeamRole.CoLeader, "a:4", 320),
                new("mate", "Basil", TeamRole.Member, "a:7", 200), new("new", "<b>Pip", TeamRole.Member, "a:9", 50),
            ],
        };
        game.Server.Script = path => path switch
        {
            "team" => new(200, WireJson.Write(reply)),
            "team/chat" => new(200, WireJson.Write(new TeamChatResponse(true, reply.Messages))),
            "team/t" => new(200, WireJson.Write(new GetTeamDataResponse(true, reply.Team))),
            _ => path.StartsWith("team", StringComparison.Ordinal) ? new ApiReply(200, """{"isSuccess":false}""") : null,
        };
    }

    private long Now => game.Asset<LongVariable>("ServerTime").Value;
    private TeamConfig Config => game.Asset<TeamConfig>();
    private RecyclableScrollRect Chat => (RecyclableScrollRect)game.Find("Chat");

    public void Dispose() => game.Dispose();

    [Fact]
    public void EveryKindOfMessageHasItsRowAndOnlyTheButtonsThatApply()
    {
        (MessageDto Message, float Height, string Shows, string Buttons)[] rows =
        [
            (Say("Hi!"), 90, "Hi!", ""),
            (Say("<size=90>big</size> 🍕", game.PlayerId), 90, "<size=90>big</size> 🍕", ""),
            (Say(new string('W', 400)), 300, "Basil", ""),
            (Message(Kind.EnergyRequest, m => m.CurrentFillAmount = 12), 150, "Basil|12/30", "Donate"),
            (Message(Kind.EnergyRequest, m => m.PlayerId = game.PlayerId), 150, "0/30", ""),
            (Message(Kind.CardRequest, m => m.CardName = "1_2"), 180, "Basil|Send", "Donate"),
            (Message(Kind.Emote, m => m.EmoteId = 2), 180, "Basil", ""),
            (Message(Kind.Emote, m => m.EmoteId = 99), 180, "Basil", ""),
            (Message(Kind.JoinRequest), 120, "Basil would like to join the team.", "Accept Reject"),
            (Message(Kind.Join), 50, "Basil joined the team!", ""),
            (Message(Kind.Leave), 50, "Basil left the team.", ""),
            (Message(Kind.TeamMissionStart, m => m.Promotion = new() { Id = "p", Rewards = [new("energy", 10)] }), 125, "Claim", "GetGift"),
            (Message(Kind.TeamMissionEnd), 125, "The team tournament is over. Well cooked!", ""),
            (Gift(), 180, "0 / 2", "Donate"),
            (Gift(claimedBy: game.PlayerId), 180, "You collected your gift.", ""),
            (Gift(claimedBy: ["co", "new"]), 180, "All gifts are gone.", ""),
            (Gift(seconds: 300), 180, "This gift has expired.", ""),
            (Message(Kind.TeamOfferPurchase), 10, "", ""),
            (Message((Kind)12), 10, "", ""),
        ];
        Open(rows.Select(row => row.Message));
        game.Asset<TeamTournamentConfig>().IsPlayerParticipating = true;
        foreach (var (index, (message, height, shows, buttons)) in rows.Index().Reverse())
        {
            Chat.ShowItem(index);
            game.Advance(0.05);
            var row = RowOf(message);
            string[] shown = [.. new[] { "Donate", "Accept", "Reject", "GetGift" }.Where(name => row.Object.Find(name)!.IsLive)];
            Assert.Equal((index, height, buttons), (index, row.PanelHeight, string.Join(' ', shown)));
            Assert.All(shows.Split('|'), words => Assert.Contains(words, row.Object.Words().DefaultIfEmpty("")));
        }
    }

    [Fact]
    public void AButtonSendsOnceAndAGreyOneSaysWhy()
    {
        MessageDto[] messages = [Message(Kind.EnergyRequest), Message(Kind.CardRequest, m => m.CardName = "1_2"), Gift(), Gift()];
        messages[3].CreatedAt = reply.JoinedAt - 1;
        Open(messages);
        game.Server.Requests.Clear();
        foreach (var message in messages.Concat(messages))
        {
            game.Tap(RowOf(message).Object.Find("Donate")!);
            game.Advance(0.1);
        }
        Assert.Equal(["team/help-energy/mate", "team-offers/claim"], game.Server.Requests);
    }

    [Fact]
    public void TheChatFollowsItsMessagesWithoutDisturbingWhoReadsOlderOnes()
    {
        Open(Enumerable.Range(0, 60).Select(i => Say($"line {i}")));
        var first = Say("first");
        Push(first);
        Push(first);
        Assert.Equal(61, game.Asset<TeamChatDatabase>().GetItemCount());
        Assert.True(RowOf(first).Object.CanvasPosition.Y is > 1000 and < 1150);

        Chat.ShowItem(30);
        game.Advance(0.1);
        var read = RowOf(reply.Messages![30]!);
        var place = read.Object.CanvasPosition;
        Push(Say("second"));
        Config.TeamChatMessages.Remove(Config.LastReceivedTeamMessageId = reply.Messages[0]!.MessageId!);
        game.Raise("SocketMessageReceivedDelete");
        Chat.RefreshCells();
        Assert.Equal((place, reply.Messages[30]!.MessageId), (read.Object.CanvasPosition, read.MessageId));

        var own = Say("mine", game.PlayerId);
        Push(own);
        Assert.True(RowOf(own).Object.CanvasPosition.Y is > 1000 and < 1150);
        Assert.Equal(0, Config.UnseenNotificationCount.Value);

        game.Choose("CloseButton");
        Config.Team.SetRole(game.PlayerId, TeamRole.Member);
        Push(Say("unseen"));
        Push(Message(Kind.JoinRequest));
        Assert.Equal(1, Config.UnseenNotificationCount.Value);
    }

    [Fact]
    public void TheActionsGoByBothRolesAndAnEditThatFailsLeavesNoTrace()
    {
        Open([]);
        game.Choose("TeamInfo");
        (int Role, string Member, string Actions)[] cases =
        [
            (TeamRole.Leader, "mate", "Promote Kick Visit AddFriend"), (TeamRole.Leader, "co", "Demote Visit AddFriend"),
            (TeamRole.CoLeader, "mate", "Kick Visit AddFriend"), (TeamRole.CoLeader, "co", "Visit AddFriend"),
            (TeamRole.Member, "mate", "Visit AddFriend"), (TeamRole.Leader, game.PlayerId, ""),
        ];
        foreach (var (role, member, actions) in cases)
        {
            Config.Team.SetRole(game.PlayerId, role);
            game.Tap(game.Find("Members").GetAll<TeamMemberRowObject>().Single(row => row.CurrentRowId == member));
            game.Advance(0.3);
            string[] all = ["Promote", "Demote", "Kick", "Visit", "AddFriend"];
            Assert.Equal(actions, string.Join(' ', all.Where(name => game.TryFind(name) != null)));
            game.Tap(new System.Numerics.Vector2(60, 300));
            game.Advance(0.3);
        }

        foreach (bool isSaved in new[] { false, true })
        {
            game.Choose("EditTeam");
            // The team's record is replaced while he edits it.
            game.Raise("RequestTeamConfig");
            foreach (string button in new[] { "ChooseBadge", "Badge5", "TypeMore" }) game.Choose(button);
            Assert.Equal(5, Config.Team.Badge);
            if (isSaved) game.Tap("SaveTeam");
            else game.PressKey(Key.Back);
            game.Advance(0.6);
            Assert.Equal((9, false), (Config.Team.Badge, Config.Team.IsOpen));
        }
        Assert.Single(game.Server.Requests, "team/edit");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoCantJoinFromTheListSeesWhatTheTeamAsksForAndAnApplicationIsReported(bool isAccepted)
    {
        var (team, script) = (reply.Team, game.Server.Script!);
        (reply.IsInTeam, reply.Team) = (false, null);
        game.Server.Script = path => path switch
        {
            "team/t" => new(200, WireJson.Write(new GetTeamDataResponse(true, team))),
            "team/t/join" when isAccepted => new(200, WireJson.Write(new TeamJoinLeaveResponse(true))),
            "team/search" => new(200, WireJson.Write(new List<TeamLeaderboardEntry> { new(640, "t", "Night Owls", 9, 4) })),
            _ => script(path),
        };
        Open([]);
        game.Choose("JoinFromRow");
        game.Advance(1);
        Assert.Contains("team/t/join", game.Server.Requests.Last(request => request.Contains("join")));
        if (isAccepted) Assert.Contains("team_id=t", game.Reported("apply_team").Single());
        else Assert.NotNull(game.TryFind("JoinTeam"));
    }

    private void Open(IEnumerable<MessageDto> messages)
    {
        reply.Messages!.AddRange(messages);
        game.Open("ID_Popup_Team");
    }

    private void Push(MessageDto message)
    {
        Config.TeamChatMessages[Config.LastReceivedTeamMessageId = message.MessageId!] =
            game.Asset<TeamConfigReader>().ParseMessage(message);
        game.Raise("SocketMessageReceivedNew");
        game.Advance(0.5);
    }

    private PanelTeamChatRow RowOf(MessageDto message) =>
        Chat.GetCells().Cast<PanelTeamChatRow>().Single(row => row.MessageId == message.MessageId);

    private MessageDto Say(string text, string sender = "mate") => Message(Kind.Chat, m => (m.MessageText, m.PlayerId) = (text, sender));

    private MessageDto Gift(int seconds = 86_400, params string[] claimedBy) => Message(Kind.TeamOfferPurchase, m => m.Data = new()
    {
        PtoId = m.MessageId!, GiftDurationSeconds = seconds, GiftQuota = 2, GiftRewards = [new("energy", 10)],
        ClaimedBy = [.. claimedBy.Select(id => new TeamOfferGiftClaimDto(id, ""))],
    });

    private MessageDto Message(Kind type, Action<MessageDto>? fill = null)
    {
        var message = new MessageDto { MessageId = $"m{messageCount++}", PlayerId = "mate", MessageType = type, CreatedAt = Now - 120_000 };
        fill?.Invoke(message);
        return message;
    }
}
