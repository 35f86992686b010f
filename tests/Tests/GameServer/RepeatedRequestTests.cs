using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Cards;
using Bistro.GameServer.MiniGames;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Social;
using Bistro.Wire;

namespace Bistro.Tests.GameServer;

/// <summary>
/// Sends the same request twice with the same id, as the game does when it has got no reply. The second one must change nothing.
/// </summary>
public sealed class RepeatedRequestTests : IDisposable
{
    private readonly ServerPlayer player = new(new()
    {
        Level = 5,
        HasTeams = true,
        Events = [EventKind.Arcade, EventKind.TokenWheel, EventKind.PearlGame, EventKind.WeeklyAchievements],
    });

    public void Dispose() => player.Dispose();

    [Theory]
    [InlineData("GET v1 pending-chests/chest/open")]
    [InlineData("GET v2 shell-game/step")]
    [InlineData("GET v1 eagle-game/step")]
    [InlineData("GET v2 shell-game/quit-with-rewards")]
    [InlineData("GET v1 eagle-game/quit")]
    [InlineData("GET v2 shell-game/pay-offer", true)]
    [InlineData("GET v1 eagle-game/pay-offer", true)]
    [InlineData("POST v1 community-wheel/spin")]
    [InlineData("GET v1 pearl-game/step")]
    [InlineData("POST v1 token-wheel/spin")]
    [InlineData("GET v5 daily-spin/spin")]
    [InlineData("GET v1 arcade/claim")]
    [InlineData("POST v1 ad/video_pack/watch {}")]
    [InlineData("""POST v1 achievements {"achievementId":{mission}}""")]
    [InlineData("""POST v1 gifts/send/cards {"card":"1_1","receiverId":"{friend}"}""")]
    [InlineData("""POST v1 gifts/collect/cards {"giftId":"gift"}""")]
    [InlineData("""POST v1 team/create {"name":"Night Owls","isOpen":true}""")]
    [InlineData("GET v1 team/help-energy/{friend}")]
    [InlineData("GET v1 team/help-card/{friend}")]
    [InlineData("""POST v1 team/chat/message {"message":"Only once"}""")]
    public void WhatIsAskedForTwiceWithOneIdHappensOnce(string request, bool isTrapped = false)
    {
        player.Get<InitV5Dto>("init", 5);
        player.Post<PlayerPearlGameConfig>("pearl-game/start", 1, new PearlGameRequest(1));
        string friend = player.Act(Befriend);
        if (request.Contains("team/") && !request.Contains("create")) JoinTeamWith(friend);
        player.Act(turn => GiveAll(turn, isTrapped));
        string mission = $"{player.Get<AchievementGameFullConfig>("achievements", 1).Config!.Games![0].Achievements![0].Id}";
        string before = Saved();

        string reply = Send();
        string once = Saved();

        Assert.NotEqual(before, once);
        Assert.Equal(reply, Send());
        Assert.Equal(once, Saved());

        string Send()
        {
            string[] words = request.Replace("{friend}", friend).Replace("{mission}", mission).Split(' ', 4);
            var answer = player.Send(words[0], words[2], words[1][1] - '0', words.ElementAtOrDefault(3) ?? "", requestId: "lost");
            Assert.Equal(200, answer.Status);
            return answer.Body;
        }
    }

    private static string Befriend(Turn turn)
    {
        string id = SimulatedPlayers.IdOf(9000);
        Friendships.Befriend(turn, id);
        return id;
    }

    private void JoinTeamWith(string friend)
    {
        player.Act(turn => { turn.Player.Wallet.Coin = Teams.PriceFor(turn); });
        player.Post<TeamChangeResponse>("team/create", 1, new RequestTeamCreate("Testers", "", 5, IsOpen: true, RequiredStars: 0));
        player.Act(turn =>
        {
            var house = Teams.Of(turn)!;
            TeamMembers.Admit(house, friend);
            TeamHelp.Ask(house, friend);
            TeamHelp.Ask(house, friend, new CardId(1, 1));
            house.Team.Agenda.Clear();
        });
    }

    /// <summary>Gives the player enough of everything to do each of the tested things twice.</summary>
    private static void GiveAll(Turn turn, bool isTrapped)
    {
        var owned = turn.Player;
        var wallet = owned.Wallet;
        wallet.Coin = 3 * Teams.PriceFor(turn);
        wallet.ArcadeToken = wallet.WheelToken = wallet.Trident = 5;
        for (int i = 0; i < 3; i++) CardCollections.Give(turn, rewardValue: 101);
        owned.Chests.Pending = [new() { Id = "chest", Type = ChestTypes.Common }];
        owned.CardGifts.Waiting = [new() { GiftId = "gift", CardName = "1_2" }];
        owned.FriendsWheel = new() { FriendCells = [.. Enumerable.Range(0, 12)], Stake = 1000 };
        owned.ShellGame.Current = NewRun();
        owned.EagleGame.Current = NewRun();
        turn.Count(PlayerAction.SpendEnergy, 1000);

        PickRun NewRun() => new()
        {
            Tier = 2, Step = 1, Hidden = [new("energy", 1), new("energy", 1)], Winnings = [new("coin", 1000)],
            TrapsMet = isTrapped ? 1 : 0, Price = isTrapped ? 500 : null,
        };
    }

    /// <summary>Returns what is saved of the player and his team, as one text.</summary>
    private string Saved() => player.Act(turn =>
        WireJson.Write(turn.Player) + (Teams.Of(turn) is { } house ? WireJson.Write(house.Messages) + WireJson.Write(house.Team) : ""));
}
