using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Raids;
using Bistro.Game.Social;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Cards;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Social;
using Bistro.Tests.Platform;
using Bistro.Tests.Shop;
using Bistro.Tests.Ui;
using Bistro.Wire;
using Kind = Bistro.Wire.TeamChatMessageType;
using PanelHandlerRewardPending = Bistro.Game.Rewards.PanelHandlerRewardPending;

namespace Bistro.Tests.Social;

/// <summary>Plays everything that a member of a team can do, beginning with the team's icon. The teams are those of the server.</summary>
public sealed class TeamPlayTests : IDisposable
{
    private const string Icon = "Button_ID_Popup_Team";

    private ServicesGame game = null!;

    private TeamConfig Config => game.Asset<TeamConfig>();
    private IEnumerable<string> Words => game.Popup<PanelHandlerTeam>().Object.Words();
    private int ServerEnergy => game.Server.Act(turn => turn.Player.Wallet.Energy);

    public void Dispose() => game.Dispose();

    [Fact]
    public void ANewcomerSearchesAndApplies()
    {
        Start();
        game.Choose(Icon);
        Search("zz");
        // The next word goes into the same field.
        game.Host.Input.Type("nobody");
        // Holding the key mustn't search twice.
        game.Host.Input.KeyDown(Key.Enter);
        game.PressKey(Key.Enter);
        game.Advance(0.3);
        Assert.Equal(2, game.Server.Requests.Count(path => path == "team/search"));
        Assert.Equal(SimulatedTeams.Count, ((RecyclableScrollRect)game.Find("Teams")).DataSource!.GetItemCount());

        foreach (var (name, button) in new[] { ("Golden Ladles", "Join"), ("Five Stars", "Join"), ("Dough Nuts", "Pending") })
        {
            Search(name);
            game.Choose("TeamInfo");
            game.Choose("JoinTeam");
            var join = ButtonNamed("JoinTeam");
            Assert.Equal((button, name == "Five Stars" ? ButtonColor.Green : ButtonColor.Grey), (join.Text, join.Color));
            CloseInnerPopup();
        }
        Assert.Equal(["club4"], Config.TeamIdsWithPendingApplication);
    }

    [Fact]
    public void WhoJoinsGetsAGiftAndTalks()
    {
        Start();
        game.Choose(Icon);
        int energy = game.Energy;
        Search("Hot Pot");
        game.Choose("TeamInfo");
        game.Choose("JoinTeam");
        game.ClaimReward();
        Assert.Equal(energy + 25, game.Energy);
        Assert.Contains(Config.TeamChatMessages.Values, message => message.PlayerId != game.PlayerId);

        Write("ChatInput", "never mind", Key.Back);
        Write("ChatInput", "Hello <b>all</b>", Key.Enter);
        game.Host.Input.Type("Anybody here?");
        game.Advance(0.1);
        game.Choose("SendMessage");
        game.Advance(0.3);
        Assert.Null(game.TryFind("SendMessage"));
        // The second click of a double click on "Send" opens no emotes, and he writes on.
        var place = game.Host.Input.Viewport.ToWindow(game.Find("Emotes").CanvasPosition);
        game.Host.Input.PointerDown(place, clicks: 2);
        game.Host.Input.PointerUp(place);
        game.Advance(0.5);
        Assert.Null(game.TryFind("Emote5"));
        Assert.NotNull(game.Host.Input.Focus);
        Assert.Superset(new HashSet<string> { "Hello <b>all</b>", "Anybody here?" }, Words.ToHashSet());
        Assert.DoesNotContain("never mind", Words);
        foreach (string emote in new[] { "Emote5", "Emote3" })
        {
            game.Choose("Emotes");
            game.Choose(emote);
        }
        Assert.Equal([3], Own(Kind.Emote).Select(message => message.EmoteId));
    }

    /// <summary>Minimising the window closes the team's screen. The player must find his words there when he opens it again.</summary>
    [Fact]
    public void AHalfWrittenMessageOutlastsAMinimisedWindow()
    {
        StartAsMember();
        game.Choose(Icon);
        game.Host.Input.Type("Hello");
        game.Advance(0.1);
        MinimiseTheWindow();
        Assert.False(game.Shows("ChatInput"));
        game.Choose(Icon);
        game.Host.Input.Type(" all");
        game.Advance(0.1);
        Assert.Equal("Hello all", ((TextField)game.Find("ChatInput")).Value);
    }

    [Fact]
    public void WhatWasWrittenToOneTeamIsNotLeftInTheChatOfTheNext()
    {
        StartAsMember();
        game.Choose(Icon);
        game.Host.Input.Type("Between us");
        game.Advance(0.1);
        foreach (string button in new[] { "TeamInfo", "LeaveTeam", "ConfirmLeave" }) game.Choose(button);
        Join("club2");
        Assert.Equal("", ((TextField)game.Find("ChatInput")).Value);
    }

    [Fact]
    public void WhoLeavesHisTeamIsOfferedOthers()
    {
        StartAsMember();
        game.Choose(Icon);
        foreach (string button in new[] { "TeamInfo", "LeaveTeam", "Stay", "LeaveTeam" }) game.Choose(button);
        game.Choose("ConfirmLeave");
        Assert.Contains("Create", Words);
        Assert.Equal((false, 0), (Config.IsInTeam, game.Server.Chat.OpenSockets));
        game.PassGreetings();
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void HelpIsAskedForOnce()
    {
        StartAsMember();
        game.Choose(Icon);
        // When the team's screen opens, he can write at once.
        Assert.Equal("ChatInput", game.Host.Input.Focus?.Name);
        game.Choose("AskEnergy");
        game.Choose("AskEnergy");
        Assert.Single(Own(Kind.EnergyRequest));
        Assert.Contains("59:", ButtonNamed("AskEnergy").Text);
        game.Choose("AskCard");
        game.Tap(game.Find("Choices").GetAll<UIPanelCollectibleCard>().First(card => card.IsLive));
        game.Advance(0.3);
        game.Choose("TakeCard");
        Assert.Single(Own(Kind.CardRequest));
    }

    [Fact]
    public void AMateWhoAsksForEnergyGetsIt()
    {
        StartAsMember();
        Assert.Contains("6/30", HelpLeader().Words());
    }

    [Fact]
    public void AMateWhoAsksForACardGetsASpare()
    {
        StartAsMember();
        var card = new CardId(1, 1);
        game.Server.Act(turn =>
        {
            for (int i = 0; i < 3; i++) CardCollections.Give(turn, rewardValue: 101);
        });
        HelpLeader(card);
        Assert.Equal(2, game.Server.Act(turn => CardCollections.CopiesOf(turn, card)));
        Assert.Equal(1, game.Asset<CollectibleCardsPlayerConfig>().GetCard(card)!.ExtraCount);
    }

    [Fact]
    public void HelpOfMatesIsAnnouncedAndCredited()
    {
        StartAsMember();
        var wanted = new CardId(1, 1);
        string mate = InTeam(house => house.Team.Leader!.Id);
        InTeam(house =>
        {
            TeamHelp.Ask(house, game.PlayerId);
            TeamHelp.Ask(house, game.PlayerId, wanted);
        });
        int energy = game.Energy;
        InTeam(house => TeamHelp.Give(house, house.FindRequest(Kind.EnergyRequest, game.PlayerId)!, mate));
        // On a slow line the card comes after its banner.
        game.Server.Api.Faults.Next = request => request.Path.EndsWith("/state") ? new() { DelaySeconds = 7 } : null;
        InTeam(house => TeamHelp.Give(house, house.FindRequest(Kind.CardRequest, game.PlayerId)!, mate));
        Assert.Contains("sent you 6 energy!", game.Host.Scenes.Loaded[0].Words());
        game.Advance(4);
        Assert.Equal((energy + 6, energy + 6, 2), (game.Energy, ServerEnergy, game.Reported("receive_team_help").Count));
        game.Advance(4);
        game.ClaimReward();
        Assert.Equal(1, game.Server.Act(turn => CardCollections.CopiesOf(turn, wanted)));
    }

    [Fact]
    public void WhoOpensHisTeamReadsWhoHasHelpedHim_AndTheNewMessageCountsNoMore()
    {
        StartAsMember();
        string mate = InTeam(house => house.Team.Leader!.Id);
        InTeam(house => TeamHelp.Ask(house, game.PlayerId, new CardId(1, 1)));
        // He looks at the chat, so that only later messages count as new.
        game.Choose(Icon);
        game.Choose("CloseButton");
        InTeam(house => TeamHelp.Give(house, house.FindRequest(Kind.CardRequest, game.PlayerId)!, mate));
        InTeam(house => house.Post(Kind.Chat, mate, new() { MessageText = "There you go" }));
        Assert.Contains("1", game.Find(Icon).Words());
        game.ClaimReward();
        game.PassGreetings();

        // He is told who has helped him when he opens the team's screen. A reply that comes before must not use up this news.
        game.Raise("RequestTeamConfig");
        game.Advance(0.5);
        game.Choose(Icon);
        game.Advance(0.5);
        Assert.Contains("sent you a card!", game.Popup<PanelHandlerNewsfeed>().Object.Words());
        Back();
        Back();
        game.PassGreetings();
        Assert.DoesNotContain("1", game.Find(Icon).Words());
    }

    [Fact]
    public void HelpThatCameWhileTheChatWasCutOffIsCredited()
    {
        StartAsMember();
        InTeam(house => TeamHelp.Ask(house, game.PlayerId));
        int energy = game.Energy;
        CutTheSocket(meanwhile: house =>
            TeamHelp.Give(house, house.FindRequest(Kind.EnergyRequest, game.PlayerId)!, house.Team.Leader!.Id));
        Assert.Equal((energy + 6, energy + 6), (game.Energy, ServerEnergy));
    }

    /// <summary>
    /// A team mate sends the player a card while he is attacking somebody. The game can't show it
    /// then, and must hand it over after the attack.
    /// </summary>
    [Fact]
    public void ACardThatComesDuringAnAttackIsHandedOverAfterIt()
    {
        StartAsMember();
        var card = new CardId(1, 1);
        InTeam(house => TeamHelp.Ask(house, game.PlayerId, card));
        var state = game.Asset<StateVariableHolder>("CurrentGameState");
        state.Value = game.Asset<EnumVariable>("GameStateSabotage");
        InTeam(house => TeamHelp.Give(house, house.FindRequest(Kind.CardRequest, game.PlayerId)!, house.Team.Leader!.Id));
        game.Advance(6);
        state.Value = game.Asset<EnumVariable>("GameStateCore");
        game.Advance(6);
        game.ClaimReward();
        Assert.Equal(1, game.Server.Act(turn => CardCollections.CopiesOf(turn, card)));
    }

    [Fact]
    public void AFounderPaysForTheTeamThatHeHasDescribed()
    {
        Start();
        game.Server.Act(turn => turn.Player.Wallet.Coin = Teams.PriceFor(turn));
        game.Raise("RequestPlayerState");
        game.Choose(Icon);
        game.Choose("Tab01");
        foreach (string typed in new[] { "  a ", "b  " }) Write("NameInput", typed, Key.Enter);
        game.Choose("CreateTeam");
        Assert.DoesNotContain("team/create", game.Server.Requests);
        Write("NameInput", " 🍕Night Owls and more", Key.Enter);
        Write("DescriptionInput", "We cook late.", Key.Enter);
        game.Choose("ChooseBadge");
        foreach (string button in new[] { "Badge6", "TypeMore", "StarsLess", "StarsMore", "StarsMore" }) game.Choose(button);
        // Whether he applies to another team or is refused, he finds his form as he has left it.
        game.Choose("Tab00");
        Search("Dough Nuts");
        foreach (string button in new[] { "TeamInfo", "JoinTeam" }) game.Choose(button);
        CloseInnerPopup();
        game.Choose("Tab01");
        game.Server.Act(turn => turn.Player.Wallet.Coin--);
        game.Tap("CreateTeam");
        game.Advance(1);
        foreach (string tab in new[] { "Tab00", "Tab01" }) game.Choose(tab);
        game.Server.Act(turn => turn.Player.Wallet.Coin++);
        game.Tap("CreateTeam");
        game.Advance(1);
        var team = Config.Team;
        Assert.Equal(("a b Night Owl", "We cook late."), (team.Name, team.Description));
        Assert.Equal((6, false, 50), (team.Badge, team.IsOpen, team.RequiredStars));
        Assert.Equal(0, game.Asset<LongVariable>("PlayerCoin").Value);
    }

    [Fact]
    public void ALeaderAnswersApplicantsEditsTheTeamAndChangesRoles()
    {
        Lead();
        string[] strangers = [.. new[] { 9000, 9001 }.Select(SimulatedPlayers.IdOf)];
        foreach (var (stranger, answer) in strangers.Zip(["Accept", "Reject"]))
        {
            InTeam(house => house.Post(Kind.JoinRequest, stranger));
            game.Choose(answer);
            Assert.Null(game.TryFind("Accept"));
        }
        Assert.Contains("2/50", Words);

        game.Choose("TeamInfo");
        foreach (string button in new[] { "EditTeam", "TypeMore", "ChooseBadge", "Badge2" }) game.Choose(button);
        // He writes without a click into the field, and the space bar doesn't save.
        game.Host.Input.Type("We like");
        game.PressKey(Key.Space);
        game.Host.Input.Type(" pizza");
        MinimiseTheWindow();
        CutTheSocket();
        game.Choose("SaveTeam");
        Assert.Contains("Closed", Words);
        Assert.Equal((2, "We like pizza"), InTeam(house => (house.Team.Badge, house.Team.Description)));
        ActOn(strangers[0], "Promote");
        Assert.Contains("Co-leader", Words);
        foreach (string action in new[] { "Demote", "AddFriend", "Kick" }) ActOn(strangers[0], action);
        Assert.NotNull(game.Asset<FriendshipDatabase>().GetFriend(strangers[0]));
        Assert.Single(game.Find("Members").GetAll<TeamMemberRowObject>());
        CloseInnerPopup();
        Assert.Equal("ChatInput", game.Host.Input.Focus?.Name);
    }

    /// <summary>
    /// The leader of a team clicks beside "Edit team". The click closes it only if he has written nothing, as it may only have brought the
    /// window back to the front.
    /// </summary>
    [Theory, InlineData(""), InlineData(" We like pizza.")]
    public void AClickBesideEditTeamLosesNoText(string written)
    {
        Lead();
        InTeam(house => house.Team.Description = "Hello!");
        game.Raise("RequestTeamConfig");
        game.Advance(1);
        foreach (string button in new[] { "TeamInfo", "EditTeam" }) game.Choose(button);
        game.Host.Input.Type(written);
        game.Advance(0.1);
        // A click on the field's edge closes nothing.
        game.Tap(game.Find("DescriptionInput").ToCanvas(new(-9, 9)));
        game.Tap(new Vector2(320, 1350));
        game.Advance(0.8);
        Assert.Equal(written != "", game.Shows("SaveTeam"));
    }

    [Fact]
    public void WhoClosesTheTeamScreenGetsHisRewardBeforeAnOffer()
    {
        Lead(EventKind.TeamOffer);
        game.Server.Act(turn => PendingRewards.Grant(turn, Trigger.TeamCardHelp, new RewardDataObject("energy", 5)));
        game.Raise("RequestPlayerState");
        game.Advance(0.2);
        Back();
        Assert.False(game.Popup<PanelHandlerConnectWithFacebook>().IsVisible);
        game.ClaimReward();
        Assert.True(game.Popup<PanelHandlerConnectWithFacebook>().IsVisible);
        game.PassGreetings();
        Assert.NotNull(game.TryFind("Button_offer_team"));
    }

    [Fact]
    public void AMessageWhoseReplyWasLostShowsOnce()
    {
        StartAsMember();
        game.Choose(Icon);
        game.Server.Api.Faults.Always = new() { CutReply = true, Path = "team/chat/message" };
        Write("ChatInput", "Only once", Key.Enter);
        game.Advance(0.5);
        game.Server.Api.Faults.Always = null;
        game.Advance(2);
        Assert.True(game.Server.Requests.Count(path => path == "team/chat/message") > 1);
        Assert.Single(Own(Kind.Chat));
    }

    [Theory]
    [InlineData("AskCard")]
    [InlineData("Emotes")]
    [InlineData("TeamInfo LeaveTeam")]
    [InlineData("Tab01")]
    public void AKickFindsThePlayerAnywhereOnTheScreen(string way)
    {
        StartAsMember();
        game.Choose(Icon);
        foreach (string button in way.Split(' ')) game.Choose(button);
        Kick();
        Assert.Equal("You're no longer on the team. Find a new one!", ((Text)game.Find("Message")).Value);
        Assert.True(game.Host.Scenes.IsWithinReach(game.Find("Banner")));
        Assert.Contains("Create", Words);
        Assert.All(["Emote1", "ConfirmLeave", "ChatInput", "TakeCard"], name => Assert.Null(game.TryFind(name)));
        Back();
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void TheOfferLeavesAGiftAndAMatesGiftIsClaimed()
    {
        StartAsMember(EventKind.TeamOffer);
        game.Choose("Button_offer_team");
        game.Advance(1);
        game.Tap("Buy");
        game.AnswerStore();
        Assert.False(game.Popup<PanelHandlerOfferTeamOffer>().IsVisible);
        game.ClosePurchaseResult();
        game.ClaimReward();
        for (int i = 0; i < 60 && game.IsLocked; i++)
        {
            game.Tap(GameHost.CanvasSize / 2);
            game.Advance(0.5);
        }
        Assert.Single(Own(Kind.TeamOfferPurchase));

        game.Choose(Icon);
        string mate = InTeam(house => house.Team.Leader!.Id);
        InTeam(house => TeamOffers.LeaveGift(house, mate));
        int energy = game.Energy;
        game.Tap(RowOf(Kind.TeamOfferPurchase, mate).Find("Donate")!);
        game.ClaimReward();
        Assert.Equal(energy + 15, game.Energy);
        Assert.Contains("You collected your gift.", RowOf(Kind.TeamOfferPurchase, mate).Words());
    }

    [Fact]
    public void AMessageThatFindsNoChatIsSentLater_AndARefusedOneIsGone()
    {
        StartAsMember();
        game.Choose(Icon);
        game.Server.Chat.IsReachable = false;
        game.Advance(0.1);
        Write("ChatInput", "anybody?", Key.Enter);
        Assert.Contains("anybody?", game.Find("Unsent").Words());
        Assert.DoesNotContain("anybody?", game.Find("Chat").Words());
        game.Server.Chat.IsReachable = true;
        game.Advance(4);
        Assert.Single(Words, "anybody?");

        game.Server.Script = path => path == "team/chat/message" ? new ApiReply(200, """{"isSuccess":false}""") : null;
        Write("ChatInput", "refused", Key.Enter);
        game.Advance(1);
        Assert.Null(game.TryFind("Unsent"));
    }

    [Fact]
    public void TheOpenScreenShowsANewMemberAndLeadsAKickedOneToOtherTeams()
    {
        StartAsMember();
        game.Choose(Icon);
        game.Choose("TeamInfo");
        CutTheSocket(meanwhile: house => TeamMembers.Admit(house, SimulatedPlayers.IdOf(9000)));
        Assert.Same(Config.Team, ((RecyclableScrollRect)game.Find("Members")).DataSource);
        Kick();
        Assert.Contains("Create", Words);
        game.PassGreetings();
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void ATeamThatHasFilledUpMeanwhileCannotBeJoined()
    {
        Start();
        game.Choose(Icon);
        Search("Whiskers");
        game.Choose("TeamInfo");
        game.Server.Act(turn =>
        {
            var members = Teams.Find(turn, "club2")!.Members;
            while (members.Count < TeamLimits.MostMembers) members.Add(new() { Id = SimulatedPlayers.IdOf(members.Count) });
        });
        game.Choose("JoinTeam");
        Assert.Equal(("Join", ButtonColor.Grey), (ButtonNamed("JoinTeam").Text, ButtonNamed("JoinTeam").Color));
        game.PassGreetings();
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void ALineThatIsOnItsWayIsNotOvertakenByTheNext()
    {
        StartAsMember();
        game.Choose(Icon);
        game.Server.IsConnected = false;
        Write("ChatInput", "One", Key.Enter);
        game.Server.IsConnected = true;
        Write("ChatInput", "Two", Key.Enter);
        game.Advance(5);
        game.Raise("ResendLastWebRequest");
        game.Advance(5);
        Assert.Equal(["One", "Two"], InTeam(house => house.Messages.Where(message => message.PlayerId == game.PlayerId)
            .Select(message => message.MessageText).OfType<string>().ToList()));
    }

    /// <summary>
    /// The leader of a team refuses an applicant with a double click. The other applicants move to where he has clicked, but the second
    /// click must not refuse one of them.
    /// </summary>
    [Fact]
    public void ADoubleClickRefusesOneApplicant()
    {
        Lead();
        InTeam(house =>
        {
            for (int stranger = 9000; stranger < 9005; stranger++) house.Post(Kind.JoinRequest, SimulatedPlayers.IdOf(stranger));
        });
        for (int left = 5; left > 1; left--)
        {
            var rows = ((RecyclableScrollRect)game.Find("Chat")).GetAll<PanelTeamChatRow>().Select(row => row.Object.Find("Reject"));
            var buttons = rows.Where(button => button is { IsLive: true }).OrderBy(button => button!.CanvasPosition.Y).ToArray();
            Assert.Equal(left, buttons.Length);
            var place = game.Host.Input.Viewport.ToWindow(buttons[(left - 1) / 2]!.CanvasPosition);
            for (int click = 1; click <= 2; click++)
            {
                game.Host.Input.PointerDown(place, click);
                game.Host.Input.PointerUp(place);
                game.Advance(0.4);
            }
        }
    }

    /// <summary>
    /// The player reads older messages of the chat while somebody is admitted to the team. His application then vanishes from the chat, but
    /// the messages that the player is reading must not move.
    /// </summary>
    [Theory, InlineData(9), InlineData(23)]
    public void WhoReadsOlderMessagesStaysThereWhenSomebodyIsLetIn(int applicationAt)
    {
        string applicant = SimulatedPlayers.IdOf(9000);
        StartAsMember();
        InTeam(house =>
        {
            for (int i = 0; i < 40; i++)
            {
                if (i == applicationAt) house.Post(Kind.JoinRequest, applicant);
                house.Post(Kind.Chat, house.Team.Members[0].Id, new() { MessageText = $"Message {i}" });
            }
        });
        game.Choose(Icon);
        var list = (RecyclableScrollRect)game.Find("Chat");
        list.ShowItem(16);
        game.Advance(0.5);
        string[] read = ReadNow();
        InTeam(house => TeamMembers.Answer(house, applicant, isAccepted: true));
        game.Advance(1);

        Assert.Contains(Config.Team.Members, member => member.Id == applicant && member.Star > 0);
        Assert.Equal(read, ReadNow());

        string[] ReadNow() =>
        [
            .. list.GetAll<PanelTeamChatRow>().Where(row => Math.Abs(row.Object.CanvasPosition.Y - list.CanvasPosition.Y) < 300)
                .Select(row => $"{row.MessageId} {row.Object.CanvasPosition.Y:0}"),
        ];
    }

    [Fact]
    public void AMemberIsVisitedFromTheListWhichIsThereAgainAfterwards()
    {
        StartAsMember();
        game.Choose(Icon);
        game.Choose("TeamInfo");
        ActOn(Config.Team.Members[0].Id, "Visit");
        game.Advance(4);
        Assert.False(game.Popup<PanelHandlerTeam>().IsVisible);
        Assert.Contains(Config.Team.Members[0].Name, string.Concat(game.Host.Scenes.Loaded[0].Words()));
        game.Tap("CloseVisitButton");
        game.Advance(4);
        ActOn(Config.Team.Members[1].Id, "Visit");
    }

    [Fact]
    public void TheCurtainTellsOfTheTournamentWhoseNoticeHoldsAGift()
    {
        StartAsMember(EventKind.TeamTournament);
        game.Choose(Icon);
        game.Advance(1);
        if (game.Top is not PanelHandlerTeam) Back();
        Assert.Contains("Collect points in attacks and heists to take part!", Words);
        Back();

        game.Server.Act(turn => TeamTournaments.AddPoints(turn, TeamTournaments.PointsToParticipate));
        game.Choose(Icon);
        Assert.Contains($"{game.Asset<TeamTournamentConfig>().TeamPoints}", game.Find("Curtain").Words());
        int energy = game.Energy;
        game.Tap("GetGift");
        game.ClaimReward();
        Assert.Equal((energy + 10, null), (game.Energy, game.TryFind("GetGift")));
        Back();

        game.Calendar.Advance(TimeSpan.FromDays(3));
        game.Raise("RequestPlayerState");
        game.Choose(Icon);
        Assert.Contains("Your prizes are ready!", Words);
    }

    [Fact]
    public void WhatOthersDoShowsWhileHePlays_AndThePrizeForJoiningComesBeforeTheTournament()
    {
        Start(EventKind.TeamTournament);
        game.Choose(Icon);
        Back();
        game.Server.Act(turn =>
        {
            TeamMembers.Admit(new Clubhouse(turn.World, Teams.Find(turn, "club1")!, turn.Now), turn.Player.Id);
            turn.Player.Friends.All.Add(new() { Id = "cook_5", Status = FriendshipStatus.Pending });
            turn.Player.CardGifts.Waiting.Add(new() { GiftId = "gift", CardName = new CardId(1, 1).Name });
        });
        game.Server.Requests.Clear();
        for (int look = 0; look < 3; look++)
        {
            game.Raise("RequestPlayerState");
            game.Advance(1);
        }
        Assert.Single(game.Server.Requests, "team");
        Assert.True(Config is { IsInTeam: true, UnseenNotificationCount.Value: > 0 });
        var menu = game.Asset<MenuEntries>().Elements;
        Assert.Equal((1, 1), (menu[MenuButton.Friends].Count!(), menu[MenuButton.Gifts].Count!()));

        game.Choose(Icon);
        game.Advance(1);
        Assert.IsType<PanelHandlerRewardPending>(game.Top);
        game.ClaimReward();
        Assert.IsType<PanelHandlerTeamTournament>(game.Top);
    }

    [Fact]
    public void AMessageGetsOlderWhileTheChatIsOpen()
    {
        StartAsMember();
        game.Choose(Icon);
        string leader = InTeam(house => house.Team.Leader!.Id);
        InTeam(house => TeamHelp.Ask(house, leader));
        foreach (string age in new[] { "< 1m ago", "1m ago" })
        {
            Assert.Contains(age, RowOf(Kind.EnergyRequest, leader).Words());
            game.Advance(61);
        }
    }

    [Fact]
    public void SimulatedMatesSpeakThePlayersLanguageAndRealOnesTheirOwn()
    {
        StartAsMember();
        // Earlier versions stored the words of simulated mates in English.
        const string Former = "Quiet in here. Is everybody spinning?";
        InTeam(house => house.Post(Kind.Chat, house.Team.Leader!.Id, new() { MessageText = Former }).TextKey = null);
        InTeam(house => house.Team.Description = "Long-serving chefs with albums to finish.");
        game.Asset<LocalizationManager>().SelectLocale("pt");
        game.Advance(8);
        game.PassGreetings();
        InTeam(house => house.Post(Kind.Chat, house.Team.Leader!.Id, new() { MessageText = "Hello, kitchen!" }));
        InTeam(house => house.Post(Kind.Chat, game.PlayerId, new() { MessageText = "Thank you!" }));
        game.Choose(Icon);
        game.Advance(0.5);
        Assert.Superset(new HashSet<string> { "Mais alguém girando?", "Oi, cozinha!", "Thank you!" }, Words.ToHashSet());
        game.Choose("TeamInfo");
        Assert.Contains("Chefs veteranos com álbuns para terminar.", Words);
    }

    private void Start(params EventKind[] events)
    {
        game = new(new() { Level = 4, HasTeams = true, Events = events });
        game.StartAsGuest();
    }

    /// <summary>Founds a team, whose only member is the player, and leaves its screen open.</summary>
    private void Lead(params EventKind[] events)
    {
        Start(events);
        game.Server.Act(turn => turn.Player.Wallet.Coin = Teams.PriceFor(turn));
        game.Raise("RequestPlayerState");
        game.Choose(Icon);
        game.Choose("Tab01");
        Write("NameInput", "Night Owls", Key.Enter);
        game.Tap("CreateTeam");
        game.Advance(1);
    }

    private void StartAsMember(params EventKind[] events)
    {
        Start(events);
        Join("club1");
    }

    private void Join(string team)
    {
        game.Server.Act(turn =>
        {
            turn.Player.Team.HasJoinGift = true;
            TeamMembers.Admit(new Clubhouse(turn.World, Teams.Find(turn, team)!, turn.Now), turn.Player.Id);
            // The mates do only what the test makes them do.
            Teams.Of(turn)!.Team.Agenda.Clear();
        });
        game.Raise("RequestTeamConfig");
        game.Advance(1.5);
    }

    private T InTeam<T>(Func<Clubhouse, T> act)
    {
        var result = game.Server.Act(turn => act(Teams.Of(turn)!));
        game.Advance(0.5);
        return result;
    }

    private void InTeam(Action<Clubhouse> act) => InTeam(house =>
    {
        act(house);
        return true;
    });

    /// <summary>
    /// Lets the team's leader ask for a card or for energy, and gives it to him in the chat. Returns the row of his request.
    /// </summary>
    private SceneObject HelpLeader(CardId? card = null)
    {
        game.Choose(Icon);
        string leader = InTeam(house => house.Team.Leader!.Id);
        InTeam(house => TeamHelp.Ask(house, leader, card));
        var kind = card == null ? Kind.EnergyRequest : Kind.CardRequest;
        game.Tap(RowOf(kind, leader).Find("Donate")!);
        game.Advance(1);
        Assert.Single(game.Reported("donate_team_help"));
        return RowOf(kind, leader);
    }

    private void Kick()
    {
        InTeam(house =>
        {
            house.Team.Members.RemoveAll(member => member.Id == game.PlayerId);
            var member = house.World.TurnOf(game.PlayerId)!.Player.Team;
            (member.TeamId, member.WasRemoved) = (null, true);
            house.Post(Kind.Leave, game.PlayerId);
            house.ShowOut(game.PlayerId);
        });
        game.Advance(1);
    }

    private void MinimiseTheWindow()
    {
        game.Host.SetInBackground(true);
        game.Host.SetInBackground(false);
        game.Advance(1);
    }

    private void CutTheSocket(Action<Clubhouse>? meanwhile = null)
    {
        game.Server.Chat.IsReachable = false;
        game.Advance(0.1);
        if (meanwhile != null) InTeam(meanwhile);
        game.Server.Chat.IsReachable = true;
        game.Advance(3.5);
    }

    private IEnumerable<ChatMessage> Own(Kind type) => Of(type, game.PlayerId);

    private IEnumerable<ChatMessage> Of(Kind type, string sender) =>
        Config.TeamChatMessages.Values.Where(message => message.MessageType == type && message.PlayerId == sender);

    private SceneObject RowOf(Kind type, string sender) =>
        game.Find("Chat").GetAll<PanelTeamChatRow>().Single(row => row.MessageId == Of(type, sender).Last().MessageId);

    private PushButton ButtonNamed(string name) => (PushButton)game.Find(name);

    private void Write(string field, string text, Key last)
    {
        game.Tap(field);
        game.Host.Input.Type(text);
        game.PressKey(last);
        game.Advance(0.3);
    }

    private void Search(string text)
    {
        ((TextField)game.Find("SearchInput")).Value = "";
        Write("SearchInput", text, Key.Enter);
    }

    private void ActOn(string memberId, string action)
    {
        game.Tap(game.Find("Members").GetAll<TeamMemberRowObject>().Single(row => row.CurrentRowId == memberId));
        game.Advance(0.3);
        game.Choose(action);
    }

    private void CloseInnerPopup()
    {
        game.Tap(new System.Numerics.Vector2(320, 1350));
        game.Advance(0.5);
    }

    private void Back()
    {
        game.PressKey(Key.Back);
        game.Advance(0.8);
    }
}
