using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Cards;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Social;
using Bistro.Tests.GameServer;
using Bistro.Wire;
using static Bistro.Wire.TeamChatMessageType;

namespace Bistro.Tests.Social;

/// <summary>One of several real players on a server. He notes what the team's chat sends to him.</summary>
internal sealed class TeamMate(GameApi api, string device, string authToken = ServerPlayer.AuthToken) : IChatGuest
{
    public LoginResponse Login { get; } = WireJson.Read<LoginResponse>(api.Answer(
        new("POST", "/api/v2/login/guest", WireJson.Write(new GuestLoginRequest { DeviceId = device })) { AuthToken = authToken }).Body);

    public string Id => Login.Player!.Id!;
    public List<(string Event, MessageDto Message)> Pushes { get; } = [];
    public bool IsShownOut { get; private set; }

    public GetPlayerTeamConfigResponse Config => Ask<GetPlayerTeamConfigResponse>("team");
    public List<MessageDto> Chat => [.. Config.Messages!.OfType<MessageDto>()];

    public T Ask<T>(string path, object? body = null, string? requestId = null)
    {
        var reply = api.Answer(new(body == null ? "GET" : "POST", $"/api/v1/players/{Id}/{path}", WireJson.Write(body))
        {
            PlayerToken = Login.Token, RequestId = requestId,
        });
        Assert.Equal(200, reply.Status);
        return WireJson.Read<T>(reply.Body);
    }

    public bool Try(string path, object? body = null, string? requestId = null) => Ask<TeamActionResponse>(path, body, requestId).IsSuccess;

    public string Found(bool isOpen = true)
    {
        Act(turn => turn.Player.Wallet.Coin = Teams.PriceFor(turn));
        return Ask<TeamChangeResponse>("team/create", new RequestTeamCreate("Testers", "", 5, isOpen, 0)).Team!.Team!.Id;
    }

    public T Act<T>(Func<Turn, T> action) => api.Act(Id, action);

    public List<RewardData> Pending(Trigger trigger) =>
        Act(turn => turn.Player.Rewards.Pending.FindAll(bundle => bundle.RewardTrigger == (int)trigger));

    public bool Listen() => api.Listen(Login.Token, this) != null;

    public void Welcome() => IsShownOut = false;

    public void Push(string eventName, string json) => Pushes.Add((eventName, WireJson.Read<MessageDto>(json)));

    public void Close() => IsShownOut = true;
}

public sealed class TeamRuleTests : IDisposable
{
    private readonly ServerPlayer server = new(new() { Level = 5, HasTeams = true, Events = [EventKind.TeamTournament] });
    private readonly TeamMate ann, bob, cid;

    public TeamRuleTests() => (ann, bob, cid) = (new(server.Api, "ann"), new(server.Api, "bob"), new(server.Api, "cid"));

    public void Dispose() => server.Dispose();

    [Fact]
    public void TheWorldHasFortyTeamsOfAllKindsAndOnlyThoseWithAPlaceTakeThePlayer()
    {
        var rows = ann.Ask<List<TeamLeaderboardEntry>>("team/search?q=");
        var teams = rows.ConvertAll(row => ann.Ask<GetTeamDataResponse>($"team/{row.Id}").Team!);

        Assert.Equal(40, teams.Count);
        Assert.Distinct(teams.SelectMany(team => team.Members!).Select(member => member.Id));
        Assert.All(teams, team => Assert.Distinct(team.Members!.Select(member => member.Name)));
        Assert.All(teams, team =>
            Assert.True(team.Name!.Length <= TeamLimits.LongestName && team.Members!.TrueForAll(m => m.Star >= team.RequiredStars)));
        Assert.Equal("Salt & Pepper", ann.Ask<List<TeamLeaderboardEntry>>("team/search?q=t%20%26%20p").Single().Name);
        bob.Found();
        bob.Act(turn => Teams.Of(turn)!.Team.Name = "İzmir Café");
        Assert.All(["izmir", "ızmir", "CAFE", "r caf"], text =>
            Assert.Equal("İzmir Café", ann.Ask<List<TeamLeaderboardEntry>>($"team/search?q={Uri.EscapeDataString(text)}").Single().Name));
        Assert.False(ann.Try($"team/{teams.Find(team => team is { Population: 50, RequiredStars: 0 })!.Id}/join"));
        Assert.False(ann.Try($"team/{teams.Find(team => team is { Population: < 50, RequiredStars: 500 })!.Id}/join"));
        Assert.False(ann.Try("team/nowhere/join"));

        Assert.True(ann.Try($"team/{rows[0].Id}/join"));
        Assert.False(ann.Try($"team/{rows[1].Id}/join"));
        Assert.True(ann.Try("team/leave") && ann.Try($"team/{rows[1].Id}/join"));
        Assert.Single(ann.Pending(Trigger.TeamJoin));
        var mate = ann.Config.Team!.Members!.First(member => member.Id != ann.Id);
        Assert.Equal(ann.Act(turn => Rivals.Find(turn, mate.Id)!.Name), mate.Name);
    }

    [Fact]
    public void AfterTwoWeeksWithoutItsLeaderTheTeamBelongsToARealMemberWhoPlays()
    {
        string id = ann.Found();
        foreach (var mate in new[] { bob, cid }) Assert.True(mate.Try($"team/{id}/join"));
        foreach (int days in (int[])[0, 13, 1])
        {
            server.Clock.Now += TimeSpan.FromDays(days);
            foreach (var mate in days == 0 ? [ann, bob, cid] : new[] { cid }) mate.Act(turn => turn.Player.Absence.LastDay = turn.Today);
            var roles = bob.Config.Team!.Members!.ToDictionary(member => member.Id, member => member.Role);
            Assert.Equal(days == 1 ? (TeamRole.CoLeader, 0, TeamRole.Leader) : (TeamRole.Leader, 0, 0), (roles[ann.Id], roles[bob.Id], roles[cid.Id]));
        }
        Assert.True(cid.Ask<PromoteDemoteKickResponse>($"team/kick/{bob.Id}").IsSuccess);
        Assert.Equal([true, false], new[] { bob.Config.WasRemoved, bob.Config.WasRemoved });
    }

    [Fact]
    public void HisOwnTeamIsInBothRankingsWhereverItWasFounded()
    {
        string id = ann.Found();
        ann.Act(turn => Teams.Of(turn)!.Team.Country = People.Countries[^1]);
        var rankings = ann.Ask<FullTeamsLeaderboardResponse>("team/leaderboard");
        Assert.All([rankings.CountryLeaderboard, rankings.GlobalLeaderboard], list => Assert.Contains(list!, team => team.Id == id));
    }

    [Fact]
    public void TeamsOpenAtLevelSeven()
    {
        using var early = new ServerPlayer(new() { Level = 6, HasTeams = true, HasWholeCalendar = true });
        var player = new TeamMate(early.Api, "early");
        player.Ask<List<TeamLeaderboardEntry>>("team/search?q=");
        Assert.False(player.Config.IsAvailable || player.Try("team/club1/join"));
    }

    [Theory]
    [InlineData("ab", 0, 0, 0, 0)]
    [InlineData("sixteen letters!", 0, 0, 0, 0)]
    [InlineData("Fine", 81, 0, 0, 0)]
    [InlineData("Fine", 0, 93, 0, 0)]
    [InlineData("Fine", 0, 0, 9999, 0)]
    [InlineData("Fine", 0, 0, 0, 1)]
    public void AFoundingThatBreaksALimitCostsNothing(string name, int descriptionLength, int badge, int stars, int coinsShort)
    {
        long coins = ann.Act(turn => turn.Player.Wallet.Coin = Teams.PriceFor(turn) - coinsShort);
        Assert.False(ann.Try("team/create", new RequestTeamCreate(name, new('x', descriptionLength), badge, true, stars)));
        Assert.Equal(coins, ann.Act(turn => turn.Player.Wallet.Coin));
    }

    [Fact]
    public void RequestsThatComeAgainCountOnce()
    {
        long price = ann.Act(turn => turn.Player.Wallet.Coin = 2 * Teams.PriceFor(turn)) / 2;
        Twice(ann, "team/create", new RequestTeamCreate("Testers", "", 0, true, 0));
        bob.Try($"team/{ann.Config.Team!.Id}/join");
        ann.Try("team/request-energy");
        ann.Listen();
        Twice(bob, "team/chat/message", new RequestChatMessage("<b>two\nlines"));
        Twice(bob, $"team/help-energy/{ann.Id}", null);

        Assert.Equal(price, ann.Act(turn => turn.Player.Wallet.Coin));
        Assert.Equal(["newMessage", "updateMessage"], ann.Pushes.Select(push => push.Event));
        Assert.Equal(("<b>two\nlines", 6), (ann.Pushes[0].Message.MessageText, ann.Pushes[1].Message.CurrentFillAmount));

        static void Twice(TeamMate player, string path, object? body) =>
            Assert.True(player.Try(path, body, "id") && player.Try(path, body, "id"));
    }

    [Fact]
    public void OnlyTheRightRoleDecidesAndOnlyMembersHearOfIt()
    {
        string team = ann.Found(isOpen: false);
        Assert.True(bob.Try($"team/{team}/join") && cid.Try($"team/{team}/join"));
        Assert.Equal([team], bob.Config.JoinRequests!);
        Assert.False(bob.Listen() || bob.Try($"team/accept-join-request/{bob.Id}")
            || bob.Try("team/chat/message", new RequestChatMessage("Hi")));

        Assert.True(ann.Try($"team/accept-join-request/{bob.Id}") && bob.Listen());
        Assert.False(bob.Try($"team/accept-join-request/{cid.Id}") || bob.Try($"team/kick/{ann.Id}") || bob.Try($"team/promote/{bob.Id}"));
        Assert.True(ann.Try($"team/promote/{bob.Id}") && bob.Try($"team/accept-join-request/{cid.Id}") && cid.Listen());
        Assert.False(bob.Try("team/edit", new RequestTeamEdit("Mine", 1, true, 0)) || bob.Try($"team/kick/{ann.Id}")
            || ann.Try($"team/kick/{bob.Id}"));

        Assert.True(bob.Try($"team/kick/{cid.Id}") && cid.IsShownOut);
        Assert.True(ann.Listen() && ann.Try("team/leave") && ann.IsShownOut);
        Assert.Equal((Leave, cid.Id), (cid.Pushes.Single().Message.MessageType, cid.Pushes[0].Message.PlayerId));
        Assert.Empty(ann.Pushes);
        Assert.Equal(TeamRole.Leader, bob.Config.Team!.Members!.Single().Role);

        Assert.True(cid.Try($"team/{team}/join") && bob.Try("team/leave"));
        Assert.False(cid.Try($"team/{team}"));
        Assert.Empty(cid.Config.JoinRequests!);
    }

    [Fact]
    public void AnApplicationGoesWithItsAccount()
    {
        string team = ann.Found(isOpen: false);
        Assert.True(bob.Try($"team/{team}/join"));
        bob.Ask<object>("apple-account/delete");
        Pass(minutes: 1);
        _ = new TeamMate(server.Api, "bob");

        Assert.DoesNotContain(ann.Chat, message => message.MessageType == JoinRequest && message.PlayerId == bob.Id);
        Assert.False(ann.Try($"team/accept-join-request/{bob.Id}"));
    }

    [Fact]
    public void NothingIsPushedOfWorkThatIsNotSaved()
    {
        ann.Found();
        ann.Listen();
        Assert.Throws<IOException>(() => ann.Act<int>(turn =>
        {
            Teams.Of(turn)!.Post(Chat, ann.Id);
            throw new IOException();
        }));
        Assert.False(ann.Try("team/chat/message", new RequestChatMessage(new('x', 401)))
            || ann.Try("team/chat/message", new RequestChatMessage("\u200B\n\u3164"))
            || ann.Try("team/chat/emote", new RequestEmote(5)));
        Assert.Empty(ann.Pushes);
    }

    [Fact]
    public void ACardChangesHandsOnceAndOnlyWhenItIsSpare()
    {
        string team = ann.Found();
        var card = CardCatalogue.Decks[0].Cards[0];
        foreach (var mate in new[] { bob, cid }) mate.Try($"team/{team}/join");
        bob.Act(turn => turn.Player.Cards.Copies[card.Id.Name] = 1);
        cid.Act(turn => turn.Player.Cards.Copies[card.Id.Name] = 3);

        Assert.False(bob.Try($"team/request-card/{card.Id.Name}") || ann.Try("team/request-card/joker"));
        Assert.True(ann.Try($"team/request-card/{card.Id.Name}"));
        Assert.False(ann.Try($"team/request-card/{card.Id.Name}") || bob.Try($"team/help-card/{ann.Id}"));
        Assert.True(cid.Try($"team/help-card/{ann.Id}"));
        Assert.False(cid.Try($"team/help-card/{ann.Id}"));

        Assert.Equal(2, cid.Act(turn => CardCollections.CopiesOf(turn, card.Id)));
        Assert.Equal(card.Id.RewardValue, ann.Pending(Trigger.TeamCardHelp).Single().GetRewardAmount("card"));
        Assert.Equal(cid.Id, ann.Config.News!.Single().PlayerId);
        Assert.Empty(ann.Config.News!);
    }

    [Fact]
    public void MatesFillARequestWithinMinutesAndTheNextWaitsFourHoursAlsoInAnotherTeam()
    {
        ann.Try("team/club1/join");
        int energy = ann.Act(turn => turn.Player.Wallet.Energy);
        Assert.True(ann.Try("team/request-energy"));
        Assert.False(ann.Try($"team/help-energy/{ann.Id}"));

        Pass(minutes: 5);
        Assert.Equal(energy + 30, ann.Act(turn => turn.Player.Wallet.Energy));
        Assert.DoesNotContain(ann.Chat, message => message.MessageType == EnergyRequest && message.PlayerId == ann.Id);
        Assert.True(ann.Try("team/leave") && ann.Try("team/club2/join"));
        Assert.False(ann.Try("team/request-energy"));
        Pass(minutes: 235);
        Assert.True(ann.Try("team/request-energy"));
    }

    [Fact]
    public void AGiftIsForMatesWhoWereThereOnceEachWhileItLasts()
    {
        string team = ann.Found();
        bob.Try($"team/{team}/join");
        var (first, second) = (Buy(), Buy());
        Pass(minutes: 0.1);
        cid.Try($"team/{team}/join");

        Assert.False(ann.Try("team-offers/claim", first) || cid.Try("team-offers/claim", first));
        Assert.True(bob.Try("team-offers/claim", first));
        Assert.False(bob.Try("team-offers/claim", first));
        Pass(minutes: 3 * 24 * 60);
        Assert.False(bob.Try("team-offers/claim", second));
        Assert.Single(bob.Pending(Trigger.TeamOfferGift));

        RequestTeamOfferClaim Buy() => ann.Act(turn =>
        {
            TeamOffers.LeaveGift(Teams.Of(turn)!, ann.Id);
            return new RequestTeamOfferClaim(Teams.Of(turn)!.Messages[^1].Data!.PtoId);
        });
    }

    /// <summary>
    /// A player writes to a team of simulated mates. Whatever he writes, the next hour brings no word of theirs, which could hurt him, and a
    /// smile only if he has greeted them.
    /// </summary>
    [Theory]
    [InlineData(true, "Hi", "Good morning everyone!", "Guten Morgen zusammen", "Salut à tous !", "¡Hola a todos!", "Buna dimineata", "günaydın 👋")]
    [InlineData(false, "My dog died this morning.", "hello?", "hi :(", "good bye cruel world", "Hallo, ihr Idioten", "Ich hab gewonnen!")]
    public void MatesSmileAtAGreetingAndAreSilentAfterAnythingElse(bool isGreeting, params string[] messages)
    {
        ann.Found();
        Pass(minutes: 24 * 60);
        foreach (string message in messages)
        {
            long begin = ann.Act(turn => turn.Now);
            Assert.True(ann.Try("team/chat/message", new RequestChatMessage(message)));
            Pass(minutes: 59);
            var answers = ann.Chat.FindAll(answer => answer.CreatedAt > begin && answer.MessageType is not (Join or Leave));
            Assert.Equal(isGreeting ? [TeamChat.SmileEmote] : [], answers.Select(answer => answer.EmoteId));
            Pass(minutes: 2);
        }
    }

    /// <summary>
    /// A player writes every evening, and says good night an hour later. Next morning nothing stands below his words that could be taken for
    /// an answer. By the evening his mates have talked again, as the chat must not die, and have begun with more than a smile.
    /// </summary>
    [Fact]
    public void MatesAreSilentForANightBelowAPlayersWords_AndTalkAgainByTheEvening()
    {
        Assert.True(ann.Try("team/club1/join"));
        for (int evening = 0; evening < 14; evening++)
        {
            Assert.True(ann.Try("team/chat/message", new RequestChatMessage("My dog died this morning.")));
            Pass(minutes: 61);
            Assert.True(ann.Try("team/chat/message", new RequestChatMessage("Good night")));
            long begin = ann.Act(turn => turn.Now);
            Pass(minutes: 13 * 60);
            Assert.Empty(Answers());
            Pass(minutes: 10 * 60 - 1);
            Assert.InRange(Answers().Count, 5, 50);
            Assert.Equal(Chat, Answers()[0].MessageType);

            List<MessageDto> Answers() => ann.Chat.FindAll(answer =>
                answer.CreatedAt > begin && answer.MessageType is Chat or Emote && answer.PlayerId != ann.Id);
        }
    }

    /// <summary>Mates say that they understand a hello. So they also answer one on the morning after other words, and two at once.</summary>
    [Fact]
    public void MatesSmileAtEachGreetingOfTheNextMorning()
    {
        Assert.True(ann.Try("team/club1/join") && ann.Try("team/chat/message", new RequestChatMessage("What a day")));
        Pass(minutes: 9 * 60);
        Assert.All(["Good morning", "Hello!"], greeting => Assert.True(ann.Try("team/chat/message", new RequestChatMessage(greeting))));
        Pass(minutes: 1);
        var answers = ann.Chat.SkipWhile(message => message.MessageText != "Good morning").Where(message => message.MessageType == Emote);
        Assert.Equal([TeamChat.SmileEmote, TeamChat.SmileEmote], answers.Select(answer => answer.EmoteId));
    }

    /// <summary>
    /// One player joins a team, another founds one, to which strangers come, and a friend follows him two days later. Each is told once that
    /// his mates are invented, before he can write. On a server for friends, they also say how to tell them from friends.
    /// </summary>
    [Theory]
    [InlineData(false, "Introduction")]
    [InlineData(true, "IntroductionAmongFriends")]
    public void MatesTellEachPlayerOnceThatTheyAreInvented(bool isShared, string words)
    {
        const string Sorrow = "My dog died this morning.";
        using var host = new ServerPlayer(new() { Level = 7, HasTeams = true }, isShared: isShared);
        var (joiner, founder, friend) = (new TeamMate(host.Api, "joiner"), new TeamMate(host.Api, "founder"), new TeamMate(host.Api, "friend"));
        Assert.True(joiner.Try("team/club1/join"));
        string team = founder.Found();
        host.Clock.Now += TimeSpan.FromMinutes(15);
        Assert.All([joiner, founder], player => Assert.True(player.Try("team/chat/message", new RequestChatMessage(Sorrow))));
        host.Clock.Now += TimeSpan.FromDays(2);
        Assert.True(friend.Try($"team/{team}/join") && friend.Try("team/chat/message", new RequestChatMessage(Sorrow)));

        Assert.Equal([words, Sorrow], SorrowsAndIntroductions(joiner));
        Assert.Equal([words, Sorrow, words, Sorrow], SorrowsAndIntroductions(founder));

        static IEnumerable<string> SorrowsAndIntroductions(TeamMate player) => player.Chat
            .Select(message => message.TextKey ?? message.MessageText ?? "").Where(text => text == Sorrow || text.StartsWith("Introduction"));
    }

    /// <summary>
    /// A player writes all day and all night, for three days. What her simulated mates would have written in that time waits, but mustn't
    /// come all at once when she falls silent.
    /// </summary>
    [Fact]
    public void AfterALongTalkMatesWriteOneByOne()
    {
        ann.Found();
        for (int message = 0; message < 3 * 48; message++, Pass(minutes: 30))
            Assert.True(ann.Try("team/chat/message", new RequestChatMessage("My dog died this morning.")));
        int[] perHour = [.. Enumerable.Range(0, 24).Select(_ =>
        {
            long begin = ann.Act(turn => turn.Now);
            Pass(minutes: 60);
            return ann.Chat.Count(message => message.CreatedAt > begin);
        })];
        Assert.InRange(perHour.Max(), 1, 30);
    }

    [Fact]
    public void NoMateSaysWhatAnotherHasSaidThatDay()
    {
        Assert.True(ann.Try("team/club1/join"));
        server.Clock.Now += TimeSpan.FromDays(2);
        var chat = ann.Chat.FindAll(message => message.MessageType == Chat);
        var today = chat.FindAll(message => message.CreatedAt > server.Clock.Now.AddDays(-1).ToUnixTimeMilliseconds());
        Assert.NotEmpty(today);
        Assert.Distinct(today.Select(message => message.MessageText));
    }

    [Fact]
    public void AFriendWhoChangesHisNameHasItInTheWholeChat()
    {
        Assert.True(bob.Try($"team/{ann.Found()}/join") && bob.Try("team/chat/message", new RequestChatMessage("Hi")));
        bob.Ask<object>("info/update", new UpdatePlayerProfilePictureRequest { FullName = "Robert", Image = 7 });
        Assert.Equal(["Robert a:7"],
            ann.Chat.FindAll(message => message.PlayerId == bob.Id).Select(message => $"{message.Player!.Name} {message.Player.Image}").Distinct());
    }

    /// <summary>
    /// Two friends join a third one's team, in which simulated mates have talked. These fall silent, and leave each friend his part of what
    /// the others buy, though he comes only every third day. They talk again when the friends have stopped playing.
    /// </summary>
    [Fact]
    public void MatesLeaveFriendsTheirChatAndAGiftEach()
    {
        string team = ann.Found();
        Pass(minutes: 24 * 60);
        Assert.True(ann.Config.Team!.Population > 10 && SaidSince(0) > 10);
        Assert.True(bob.Try($"team/{team}/join") && cid.Try($"team/{team}/join"));
        long since = ann.Act(turn => turn.Now);
        for (int treat = 0; treat < 6; treat++)
        {
            foreach (var friend in new[] { ann, bob, cid }) friend.Act(turn => turn.Player.Absence.LastDay = turn.Today);
            Assert.True(ann.Try("team/chat/message", new RequestChatMessage("Hi")));
            var gift = new RequestTeamOfferClaim(ann.Act(turn =>
            {
                TeamOffers.LeaveGift(Teams.Of(turn)!, ann.Id);
                return Teams.Of(turn)!.Messages[^1].Data!.PtoId;
            }));
            Pass(minutes: 2.5 * 24 * 60);
            Assert.True(bob.Try("team-offers/claim", gift) && cid.Try("team-offers/claim", gift));
        }
        Assert.Equal(0, SaidSince(since));
        Pass(minutes: 14 * 24 * 60);
        Assert.True(SaidSince(since) > 0);

        int SaidSince(long time) => ann.Chat.Count(message =>
            message.CreatedAt > time && message.MessageType is Chat or Emote && SimulatedPlayers.Include(message.PlayerId!));
    }

    [Fact]
    public void TheJokesOfOlderVersionsAreGoneFromTheChat()
    {
        const string Mate = "cook_7";
        var chat = new TeamChatRecord
        {
            Messages =
            [
                new() { MessageType = Chat, PlayerId = Mate, MessageText = "Hello, kitchen!" },
                new() { MessageType = Chat, PlayerId = "player", MessageText = "My dog died this morning." },
                new() { MessageType = Chat, PlayerId = Mate, MessageText = "Cheers to that.", CreatedAt = 20 * Millis.Second },
                new() { MessageType = Emote, PlayerId = Mate, EmoteId = TeamChat.SmileEmote, CreatedAt = Millis.Minute },
                new() { MessageType = Chat, PlayerId = Mate, MessageText = "My chef eats more than I do.", CreatedAt = Millis.Hour },
            ],
        };
        Assert.Equal(["SmallTalk_01", null, "SmallTalk_12"],
            WireJson.Read<TeamChatRecord>(WireJson.Write(chat)).Messages.Select(message => message.TextKey));
    }

    [Fact]
    public void ClosedTeamsAnswerAndStrangersComeToThePlayersOwn()
    {
        ann.Found(isOpen: false);
        foreach (string closed in new[] { "club4", "club9", "club34" }) Assert.True(bob.Try($"team/{closed}/join"));
        Assert.False(bob.Config.IsInTeam);

        Pass(minutes: 30);
        Assert.True(bob.Config is { IsInTeam: true, JoinRequests: [] });
        Assert.Single(bob.Act(turn => Teams.All(turn).FindAll(team => team.Find(bob.Id) != null)));
        string applicant = ann.Chat.First(message => message.MessageType == JoinRequest).PlayerId!;
        Assert.True(ann.Try($"team/accept-join-request/{applicant}"));
        Assert.Equal(2, ann.Config.Team!.Population);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoSendsAStrangerAwayMeetsNoOtherForTheEvening(bool isOpen)
    {
        ann.Found(isOpen);
        int sentAway = 0;
        for (int minute = 0; minute < 3 * 60; minute++, Pass(minutes: 1))
        {
            foreach (var application in ann.Chat.FindAll(message => message.MessageType == JoinRequest))
                if (ann.Try($"team/reject-join-request/{application.PlayerId}")) sentAway++;
            foreach (var member in ann.Config.Team!.Members!.FindAll(member => member.Id != ann.Id))
                if (ann.Try($"team/kick/{member.Id}")) sentAway++;
        }
        Assert.Equal(1, sentAway);
    }

    [Fact]
    public void AfterAMonthAwayTheChatIsFreshInOrderAndWithoutOldRequests()
    {
        Assert.True(ann.Try("team/club1/join") && bob.Try("team/club1/join") && ann.Try("team/request-energy")
            && bob.Try("team/request-energy"));
        Pass(minutes: 30 * 24 * 60);
        var chat = ann.Chat;
        long now = ann.Act(turn => turn.Now);

        Assert.InRange(chat.Count, 60, Clubhouse.MessagesKept);
        Assert.Equal(chat.OrderBy(message => message.CreatedAt), chat);
        Assert.NotNull(chat[^1].Promotion);
        Assert.Distinct(chat.Select(message => message.MessageId));
        Assert.All(chat.FindAll(message => message.CurrentHelpers != null),
            request => Assert.True(now - request.CreatedAt <= TeamHelp.CardEvery));
        Assert.Equal(5, bob.Config.News!.Count);
    }

    [Fact]
    public void ALivelyChatLeavesWhatMatesCanStillAnswerOrTakeUntilItsTimeIsOver()
    {
        string team = ann.Found();
        bob.Try($"team/{team}/join");
        string gift = ann.Act(turn =>
        {
            TeamOffers.LeaveGift(Teams.Of(turn)!, ann.Id);
            return Teams.Of(turn)!.Messages[^1].Data!.PtoId;
        });
        Assert.True(ann.Try("team/request-energy"));
        string prize = ann.Chat.Single(message => message.Promotion != null).Promotion!.Id;
        Chatter();

        Assert.True(bob.Try("team-offers/claim", new RequestTeamOfferClaim(gift)) && bob.Try($"team/help-energy/{ann.Id}"));
        server.Api.Act(bob.Id, turn => turn.Count(PlayerAction.PerfectHeist, 20));
        Assert.True(bob.Try($"promotion/{prize}/claim", ""));

        Pass(minutes: 3 * 24 * 60);
        Chatter();
        Assert.Equal(Clubhouse.MessagesKept, ann.Chat.Count(message => message.PlayerId == bob.Id));
        Assert.DoesNotContain(ann.Chat, message => message.Data?.PtoId == gift);

        void Chatter()
        {
            for (int i = 0; i < 300; i++) Assert.True(bob.Try("team/chat/emote", new RequestEmote(1)));
        }
    }

    [Fact]
    public void TheTournamentPaysThoseWhoTookPartByBothRanks()
    {
        string team = ann.Found();
        bob.Try($"team/{team}/join");
        string claim = $"promotion/{ann.Chat.Single(message => message.MessageType == TeamMissionStart).Promotion!.Id}/claim";
        Assert.False(ann.Try(claim, ""));
        // Wins so many points that no other team can have more, in the hardest tournament either.
        server.Api.Act(ann.Id, turn =>
        {
            for (int raids = 0; raids < 1000; raids++) turn.Count(PlayerAction.PerfectHeist, 20);
        });
        server.Api.Act(bob.Id, turn => turn.Count(PlayerAction.SabotageHit));

        Assert.True(ann.Try(claim, ""));
        Assert.False(ann.Try(claim, "") || bob.Try(claim, ""));
        Assert.True(bob.Config.TeamTournamentConfig!.Tournament is { PlayerPoints: 5, TeamPoints: 10005, IsPlayerParticipating: false });

        Pass(minutes: 5 * 24 * 60);
        Assert.Empty(bob.Pending(Trigger.TeamTournamentTeamRankReward));
        Assert.True(ann.Pending(Trigger.TeamTournamentTeamRankReward).Single().ContainsReward("emote"));
        Assert.Single(ann.Pending(Trigger.TeamTournamentPlayerRankReward));
        var result = ann.Ask<OldTeamTournamentResponse>("team-tournament/old");
        Assert.Equal((team, 10, ann.Id), (result.TeamLeaderboard![0].Id, result.TeamLeaderboard.Count, result.PlayerLeaderboard![0].Id));
        Assert.Equal([TeamMissionEnd, TeamMissionStart],
            ann.Chat.Select(message => message.MessageType).Where(type => type is >= TeamMissionStart and <= TeamMissionEnd));
        var next = ann.Config.TeamTournamentConfig!.Tournament!;
        Assert.Equal(0, next.PlayerPoints);
        // However late somebody looks, the chat dates the end right: three days before the end of the next tournament.
        var end = ann.Chat.Single(message => message.MessageType == TeamMissionEnd);
        Assert.Equal(next.EventEndsAt - 3 * Millis.Day, end.CreatedAt);
    }

    /// <summary>
    /// Somebody who spends his free energy wins 650 to 1,200 points in a tournament of three days. With 850 points, his team must be first
    /// now and then, and nearly always among the first five. A friend helps, also one who comes once a day and wins 230 points. But neither
    /// seven keen players nor one who buys energy are always first.
    /// </summary>
    [Theory]
    [InlineData(850, 0, 0, 4, 17)]
    [InlineData(850, 1, 230, 14, 28)]
    [InlineData(850, 1, 850, 14, 32)]
    [InlineData(850, 6, 850, 16, 37)]
    [InlineData(1600, 0, 0, 20, 38)]
    public void TeamsLeadTheTournamentNowAndThen(int points, int friends, int pointsOfFriend, int fewestWins, int mostWins)
    {
        TeamMate[] players = [ann, .. Enumerable.Range(0, friends).Select(friend => new TeamMate(server.Api, $"{friend}"))];
        Assert.All(players, player => Assert.True(player.Try("team/club1/join")));
        List<int> ranks = [];
        for (int tournament = 0; tournament < 40; tournament++)
        {
            foreach (var player in players)
            {
                server.Api.Act(player.Id, turn =>
                {
                    turn.Player.Absence.LastDay = turn.Today;
                    TeamTournaments.AddPoints(turn, player == ann ? points : pointsOfFriend);
                });
            }
            Pass(minutes: 3 * 24 * 60);
            ranks.Add(ann.Act(turn => turn.Player.TeamTournament.Ended!.TeamLeaderboard!.Find(team => team.Id == "club1")!.Rank));
        }
        Assert.InRange(ranks.Count(rank => rank == 1), fewestWins, mostWins);
        Assert.InRange(ranks.Count(rank => rank <= 5), 32, 40);
    }

    [Fact]
    public void WhoFoundsATeamForTheTournamentDoesNotWinItByItsNewMatesAlone()
    {
        ann.Found();
        var (start, end) = ann.Act(turn => (turn.Now, turn.Running(EventKind.TeamTournament)!.EndsAt));
        Pass(minutes: (end - start) / 60_000 - 1);
        var result = ann.Config.TeamTournamentConfig!.Tournament!;
        Assert.InRange(result.TeamPoints, 500, result.TeamLeaderboard![0].Points - 1);
    }

    private void Pass(double minutes) => server.Clock.Now += TimeSpan.FromMinutes(minutes);
}
