using Bistro.GameServer.Calendar;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Social;
using Bistro.Tests.GameServer;
using Bistro.Wire;
using static Bistro.Wire.FriendshipStatus;

namespace Bistro.Tests.Social;

public sealed class FriendRuleTests : IDisposable
{
    private readonly ServerPlayer server = new(new() { HasFriends = true });
    private readonly LoginResponse ann, bob;

    public FriendRuleTests() => (ann, bob) = (server.Login, server.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "other" }));

    private GetFriendsResponseDto List => server.Get<GetFriendsResponseDto>("friends", 1);
    private FriendsManiaDto Missions => server.Get<FriendsManiaDto>("friends-mania/get", 1);

    public void Dispose() => server.Dispose();

    [Fact]
    public void ANewPlayerHasCompanyAndMeetsMoreEveryDayButNeverWhomHeHid()
    {
        Assert.Equal([Friends, Friends, Friends, Pending], List.Friends!.Select(friend => friend.Status));
        Hide(Id(bob));
        var suggested = List.FriendSuggestions!.ConvertAll(other => other.PlayerId);
        Assert.Equal(5, suggested.Count);
        Hide(suggested[0]);
        Assert.Equal(suggested[1..], List.FriendSuggestions!.Select(other => other.PlayerId));

        // Hides four of five strangers, so that a suggestion of somebody hidden would soon show.
        server.Act(
            turn => turn.Player.Friends.Hidden.UnionWith(Enumerable.Range(0, 15_000).Where(i => i % 5 > 0).Select(SimulatedPlayers.IdOf)));
        for (int day = 0; day < 3; day++)
        {
            server.Clock.Now += TimeSpan.FromDays(1);
            Assert.All(List.FriendSuggestions!, other => Assert.Equal(0, SimulatedPlayers.IndexOf(other.PlayerId) % 5));
        }
        Assert.InRange(List.Friends!.Count(friend => friend.Status == Pending), 2, 4);
    }

    /// <summary>
    /// On a server for friends, simulated players must not have names such as "Ben", as one could be taken for a friend of that name.
    /// </summary>
    [Fact]
    public void AmongFriendsNoStrangerHasAFirstName()
    {
        using var shared = new ServerPlayer(isShared: true);
        Assert.True(KnowsABen(server));
        Assert.False(KnowsABen(shared));

        static bool KnowsABen(ServerPlayer player) => player.Act(turn =>
            Enumerable.Range(0, 1000).Any(index => new SimulatedPlayers(turn.World).NameOf(index).StartsWith("Ben")));
    }

    /// <summary>
    /// On a server for friends, no simulated player may follow the link that a player has sent to a friend. Its gift comes all the same.
    /// </summary>
    [Fact]
    public void AmongFriendsNoStrangerFollowsALink()
    {
        using var shared = new ServerPlayer(new() { HasFriends = true }, isShared: true);
        int friends = CountFriends();
        shared.Send("POST", "invite-link", 1);
        shared.Clock.Now += TimeSpan.FromMinutes(10);
        Assert.Equal((friends, true), (CountFriends(), shared.Get<FriendsManiaDto>("friends-mania/get", 1).CanClaimReward));

        int CountFriends() => shared.Get<GetFriendsResponseDto>("friends", 1).Friends!.Count(friend => friend.Status == Friends);
    }

    [Fact]
    public void WhoChangesHisNameIsNowhereUnderTheOldOne()
    {
        using var shared = new ServerPlayer(new() { Level = 7, HasTeams = true, Events = [EventKind.TeamTournament] }, isShared: true);
        var friend = new TeamMate(shared.Api, "friend");
        string team = friend.Found();
        friend.Act(turn => turn.Player.Profile.FullName = "Berta");
        shared.Send("GET", $"team/{team}/join", 1);
        shared.Send("GET", "team/request-energy", 1);
        Assert.True(friend.Try($"team/help-energy/{Id(shared.Login)}") && friend.Try("team/chat/message", new RequestChatMessage("Hi")));
        shared.Act(turn => TeamTournaments.AddPoints(turn, 100));
        shared.Clock.Now += TimeSpan.FromDays(3);
        shared.Act(turn =>
        {
            var looks = Rivals.Find(turn, friend.Id)!;
            turn.Player.Raids.News.Add(new(friend.Id, looks.Name, looks.Image, NewsItemType.Heist, turn.Now, 100));
            turn.Player.CardGifts.Waiting.Add(new() { Sender = new() { Id = friend.Id, Name = looks.Name, Image = looks.Image } });
        });

        friend.Act(turn => turn.Player.Profile.FullName = "Carlotta");
        foreach (var (path, version) in new[]
            { ("news-feed", 3), ("ad/config", 2), ("gifts", 1), ("team-tournament/old", 1), ("team", 1), ("init", 5) })
        {
            string reply = shared.Send("GET", path, version).Body;
            Assert.Contains("Carlotta", reply);
            Assert.DoesNotContain("Berta", reply);
        }
    }

    [Fact]
    public void RealPlayersFindEachOtherAmongTheSuggestionsAndBelowTheBest()
    {
        server.Api.Act(Id(bob), turn => turn.Player.Wallet.Star = 30);
        Assert.Equal(Id(bob), List.FriendSuggestions![0].PlayerId);
        var ranking = server.Get<LeaderboardGetResponseV2>("leaderboard", 2);
        server.Login = bob;
        var his = server.Get<LeaderboardGetResponseV2>("leaderboard", 2);
        foreach (var (list, rank) in new[] { (ranking.Global, his.Player!.Ranks!.Global), (ranking.Country, his.Player.Ranks.Country) })
        {
            Assert.Equal((101, Id(bob), rank), (list!.Count, list[^1].Id, list[^1].Rank));
            Assert.True(rank > 100);
        }

        server.Login = ann;
        Hide(Id(bob));
        Assert.DoesNotContain(List.FriendSuggestions!, other => other.PlayerId == Id(bob));
    }

    [Fact]
    public void TheBestHaveDifferentNamesAndWhoIsAmongThemHasTheRankThatTheListSays()
    {
        server.Act(turn => turn.Player.Wallet.Star = new SimulatedPlayers(turn.World).Best(95)[^1].Stars);
        server.Api.Act(Id(bob), turn => turn.Player.Wallet.Star = new SimulatedPlayers(turn.World).Best(100)[^1].Stars);
        var ranking = server.Get<LeaderboardGetResponseV2>("leaderboard", 2);
        Assert.Distinct(ranking.Global!.Select(row => row.Name));
        Assert.Distinct(ranking.Country!.Select(row => row.Name));
        Assert.Single(ranking.Global!, row => row.Id == Id(bob));
        Assert.Equal(ranking.Global!.Find(row => row.Id == Id(ann))!.Rank, ranking.Player!.Ranks!.Global);

        server.Act(turn =>
        {
            var people = new SimulatedPlayers(turn.World);
            var named = people.Best(1000).ConvertAll(rival => rival.Id);
            string friend = Enumerable.Range(1, 1000).Select(rank => SimulatedPlayers.IdOf(SimulatedPlayers.Count - rank)).Except(named).First();
            Assert.Contains(people.Best(1000, country: null, friend), rival => rival.Id == friend);
        });
    }

    [Fact]
    public void WhoHasLatelyPlayedIsStillFoundOnAServerOfManyYears()
    {
        for (int i = 0; i < 150; i++) server.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = $"{i}" });
        server.Clock.Now += TimeSpan.FromDays(40);
        server.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "other" });
        server.LogInAgain();
        var ranking = server.Get<LeaderboardGetResponseV2>("leaderboard", 2).Global!;
        Assert.Equal(200, ranking.Count);
        Assert.Contains(ranking, row => row.Id == Id(bob));
        Assert.Equal(Id(bob), List.FriendSuggestions![0].PlayerId);
    }

    /// <summary>
    /// A player's friend is missing in the save, which may happen if it was damaged. The player's list of friends
    /// must come all the same, without that friend.
    /// </summary>
    [Fact]
    public void WhoHasLostAFriendStillStartsTheGame()
    {
        server.Act(turn => turn.Player.Friends.All.Add(new() { Id = "lost", Status = Friends }));
        Assert.DoesNotContain(List.Friends!, friend => friend.Id == "lost");
        Assert.NotEmpty(List.FriendSuggestions!);
    }

    /// <summary>
    /// The player accepts new friends for 20 days. No two friends may have the same first name, because friends are often called by it.
    /// People who are suggested to him must look different from each other and, as long as there are enough faces, from his friends.
    /// </summary>
    [Fact]
    public void WhomThePlayerMeetsIsNoNamesakeOfThoseHeKnowsAndLooksDifferent()
    {
        Hide(Id(bob));
        for (int day = 0; day < 20; day++, server.Clock.Now += TimeSpan.FromDays(1))
        {
            foreach (var friend in List.Friends!.Where(friend => friend.Status == Pending)) Accept(friend.Id);
            Assert.Distinct(List.Friends!.Select(friend => string.Concat(friend.FullName!.TakeWhile(char.IsLetter))));
            var suggested = List.FriendSuggestions!.Select(other => other.Player.Image);
            Assert.Distinct(day < 5 ? suggested.Concat(List.Friends!.Select(friend => friend.Image)) : suggested);
        }
    }

    /// <summary>
    /// A new player chooses his face at the end of the tutorial, and gets his first friends then. None of them may have the same face,
    /// because the map would show it twice.
    /// </summary>
    [Fact]
    public void ANewPlayersFriendsHaveOtherFacesThanHis()
    {
        for (int face = 0; face < ProfileLimits.AvatarCount; face++)
        {
            server.Act(turn => (turn.Player.Friends, turn.Player.Profile.TutorialCompleted) = (new(), false));
            Assert.Empty(List.Friends!);
            server.Act(turn => (turn.Player.Profile.Image, turn.Player.Profile.TutorialCompleted) = ($"a:{face}", true));
            Assert.Equal(4, List.Friends!.Count(friend => friend.Image != $"a:{face}"));
        }
    }

    [Fact]
    public void MostRequestsAreAcceptedWithinMinutes()
    {
        for (int i = 0; i < 40; i++) Assert.True(Add(SimulatedPlayers.IdOf(19_000 + i)));
        Assert.Equal(40, List.Friends!.Count(friend => friend.Status == Requested));
        server.Clock.Now += TimeSpan.FromMinutes(6);
        Assert.InRange(List.Friends!.Count(friend => friend.Status == Requested), 1, 12);
    }

    [Fact]
    public void BothSidesOfAFriendshipChangeTogether()
    {
        Assert.False(Accept(Id(bob)));
        Assert.True(Add(Id(bob)));
        Assert.False(Add(Id(bob)) || Accept(Id(bob)) || Add(Id(ann)) || Add("nobody"));
        Assert.Equal((Requested, Pending), Statuses());

        server.Login = bob;
        Assert.True(Accept(Id(ann)));
        server.Send("GET", $"friend/reject/{Id(ann)}", 1);
        Assert.Equal((Friends, Friends), Statuses());
        server.Send("GET", $"friend/remove/{Id(ann)}", 1);
        Assert.Equal((null, null), Statuses());
    }

    [Fact]
    public void RealFriendsComeBeforeSimulatedOnes()
    {
        Assert.Equal(4, List.Friends!.Count);
        server.Act(turn => Friendships.Befriend(turn, Id(bob)));
        Assert.Equal(Id(bob), List.Friends![0].Id);
    }

    [Fact]
    public void AFriendWhoDeletesHisAccountLeavesTheOthersInPeace()
    {
        server.Act(turn => Friendships.Befriend(turn, Id(bob)));
        server.Login = bob;
        server.Send("GET", "apple-account/delete", 1);
        server.Clock.Now += TimeSpan.FromMinutes(1);
        server.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "other" });

        server.Login = ann;
        Assert.Equal(200, server.Send("GET", "init", 5).Status);
        Assert.Null(StatusOf(ann, bob));
    }

    [Fact]
    public void NeitherSideGetsAHundredAndFirstFriend()
    {
        Add(Id(bob));
        server.Act(
            turn => Assert.Equal(97, Enumerable.Range(19_000, 120).Count(i => Friendships.Befriend(turn, SimulatedPlayers.IdOf(i)))));
        Assert.False(Add(SimulatedPlayers.IdOf(19_999)));
        server.Login = bob;
        Assert.False(Accept(Id(ann)));
    }

    [Fact]
    public void WhoHasNoRoomForAnotherFriendIsNotAskedAnyMore()
    {
        server.Act(turn =>
        {
            for (int i = 0; Friendships.Befriend(turn, SimulatedPlayers.IdOf(i)); i++) continue;
        });
        server.Clock.Now += TimeSpan.FromDays(1);
        Assert.DoesNotContain(List.Friends!, friend => friend.Status == Pending);
    }

    [Fact]
    public void ALinkCountsOnceForEachRealPlayerAndFindsFiveNewcomersADay()
    {
        server.Login = server.LogIn(
            "login/facebook", 2, new FacebookLoginRequest { AccessToken = "test:me", DeviceId = "device", GameId = GameHere.New });
        server.Send("GET", $"friend/request/{Id(ann)}", 1);
        server.Login = bob;
        foreach (string id in new[] { Id(bob), "nobody", Id(ann), Id(ann) }) server.Send("GET", $"friend/request/{id}", 1);
        server.Login = ann;
        server.Send("GET", $"friend/request/{Id(bob)}", 1);
        server.Login = bob;
        Assert.Equal((Friends, Friends), Statuses());
        Assert.Equal(0, Missions.CurrentPoint);

        server.Login = ann;
        for (int link = 0; link < 7; link++)
        {
            server.Send("POST", "invite-link", 1);
            server.Clock.Now += TimeSpan.FromMinutes(10);
        }
        Assert.Equal((true, 6), (Missions.CanClaimReward, Missions.CurrentPoint));
        Assert.Equal(10, List.Friends!.Count(friend => friend.Status == Friends));
    }

    [Fact]
    public void WhoIsInvitedByTwoFriendsGetsBoth()
    {
        server.Login = server.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "third" });
        foreach (var friend in new[] { ann, bob }) FollowLink(server.Login, friend);
        Assert.Equal((Friends, Friends), (StatusOf(server.Login, ann), StatusOf(server.Login, bob)));
    }

    [Fact]
    public void WhoWasRemovedCanOnlyAskByTheSameLink_AndWhoRemovedChangesHisMindByIt()
    {
        FollowLink(bob, ann);
        Remove(ann, bob);
        FollowLink(bob, ann);
        Assert.Equal((Pending, Requested), Statuses());

        server.Login = ann;
        Assert.True(Accept(Id(bob)));
        Remove(bob, ann);
        FollowLink(bob, ann);
        Assert.Equal((Friends, Friends), Statuses());
        server.Login = ann;
        Assert.Equal(1, Missions.CurrentPoint);
    }

    [Fact]
    public void EveryMissionPaysOnce()
    {
        server.Act(turn => turn.Player.Invitations.Points = 7);
        var progress = server.Get<ProgressFriendManiaResultDto>("friends-mania/progress", 1);
        Assert.Equal((true, 5), (progress.IsRewardClaimed, progress.CurrentMissionIndex));
        Assert.False(server.Get<ProgressFriendManiaResultDto>("friends-mania/progress", 1).IsRewardClaimed || Missions.CanClaimReward);
        Assert.Equal(6, server.Act(turn => turn.Player.Rewards.Pending.Single().ContainedRewards.Count));
    }

    private static string Id(LoginResponse login) => login.Player!.Id!;

    private void FollowLink(LoginResponse player, LoginResponse sender) => SendAs(player, $"friend/request/{Id(sender)}");

    private void Remove(LoginResponse player, LoginResponse friend) => SendAs(player, $"friend/remove/{Id(friend)}");

    private void SendAs(LoginResponse player, string path)
    {
        server.Login = player;
        server.Send("GET", path, 1);
    }

    private bool Add(string id) => server.Get<AddFriendResponseDto>($"friend/add/{id}", 1).Status;

    private void Hide(string id) =>
        Assert.True(server.Post<HideFriendSuggestionResponse>($"friend-suggestions/{id}/hide", 1, "").IsSuccess);

    private bool Accept(string id) => server.Get<AcceptFriendResponseDto>($"friend/accept/{id}", 1).IsSuccess;

    private (FriendshipStatus?, FriendshipStatus?) Statuses() => (StatusOf(ann, bob), StatusOf(bob, ann));

    private FriendshipStatus? StatusOf(LoginResponse one, LoginResponse other) =>
        server.Api.Act(Id(one), turn => turn.Player.Friends.All.Find(entry => entry.Id == Id(other))?.Status);
}
