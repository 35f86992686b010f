using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Game.Social;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Social;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Raids;

public sealed class TeamTournamentTests : IDisposable
{
    private readonly RaidGame game = new(JoinTeam, EventKind.TeamTournament);

    private TeamTournamentConfig Config => game.Asset<TeamTournamentConfig>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void ThePlayerIsInvitedRaidsHisWayInAndCollectsHisPrizesAfterTheEnd()
    {
        Tap("Button_ID_Popup_Team");
        Assert.Contains("0", game.Find("Invitation").Words());
        Close(times: 2);

        var flights = game.Hear("AnimationEndTeamTournamentEventParticle");
        game.Land(SpinOutcome.Sabotage);
        game.Tap(game.Crosshairs[0]);
        game.AwaitWin();
        game.GoHome();
        game.Until(() => flights.Count == 1 && !game.IsLocked);
        int points = Config.PointsEarned + 3000;
        game.Server.Act(turn => TeamTournaments.AddPoints(turn, 3000));

        Tap("Button_ID_Popup_Team");
        TapCurtain();
        Assert.Contains("Hot Potatoes", FirstRow());
        Assert.Equal(points, Config.PlayerPoints);
        Tap("TabMyTeam");
        Assert.Contains(game.Asset<StringVariable>("FullName").Value, FirstRow());
        Tap("TournamentInfo");
        Assert.IsType<PanelHandlerGenericInfoPopup>(game.Top);
        Close(times: 1);

        // Now the tournament ends.
        game.Calendar.Advance(TimeSpan.FromDays(3));
        game.Advance(3);
        Assert.IsType<PanelHandlerTeam>(game.Top);
        int energy = game.Server.Act(turn => turn.Player.Wallet.Energy);
        TapCurtain();
        Assert.Contains("Hot Potatoes", FirstRow());
        Assert.Contains($"collected_items={points} ", game.Reported("team_tournament_end").Single());
        Assert.EndsWith("team_rank=1 inside_team_rank=1", game.Reported("team_tournament_end").Single());
        Tap("Continue");
        for (int i = 0; i < 60; i++)
        {
            game.Server.Act(CompleteAlbumByLastPrize);
            if (game.Top is PanelHandlerRewardPending or PanelHandlerRewardCompletion) game.PressKey(Key.Space);
            else if (game.IsOn("IsChestOpeningActive")) game.Tap(GameHost.CanvasSize / 2);
            game.Advance(0.5);
        }

        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
        Assert.True(game.Asset<IntVariable>("PlayerEnergy").Value >= energy + 200);
        Assert.True(game.Server.Act(turn => TeamChat.OwnsEmote(turn, TeamChat.RareEmote)));
        Assert.True(Config.IsAvailable);
        // Back on the team's screen, he is invited to the next tournament.
        Close(times: 1);
        Assert.IsType<PanelHandlerTeam>(game.Top);
        Close(times: 1);
        Assert.True(game.Top == null && !game.IsLocked);
    }

    [Fact]
    public void TheLeaderboardRanksTheTeamsOfTheCountryAndOfTheWorld()
    {
        game.Open("ID_Popup_Leaderboard");
        Tap("TabTeams");
        int inCountry = game.Asset<LeaderboardTeamDatabase>("LeaderboardTeamDatabaseCountry").GetItemCount();
        Tap("TabWorld");
        var world = game.Asset<LeaderboardTeamDatabase>("LeaderboardTeamDatabaseGlobal").LeaderboardTeamList;

        Assert.InRange(inCountry, 10, world.Count - 1);
        Assert.Equal(world.OrderByDescending(team => team.Star), world);
        Assert.Contains(world[0].Name, game.Find("TeamList").Words());
    }

    private static void JoinTeam(Turn turn)
    {
        turn.Player.Team.HasJoinGift = true;
        TeamMembers.Admit(new Clubhouse(turn.World, Teams.Find(turn, "club1")!, turn.Now), turn.Player.Id);
    }

    /// <summary>
    /// When only the tournament's last prize waits, adds the prizes for a full deck and album. In the real game, cards from a chest can
    /// fill them.
    /// </summary>
    private static void CompleteAlbumByLastPrize(Turn turn)
    {
        if (turn.Player.Rewards.Pending is not [{ RewardTrigger: (int)Trigger.TeamTournamentTeamRankReward }]) return;
        Bistro.GameServer.Rewards.PendingRewards.Grant(turn, Trigger.CardDeckComplete, new RewardDataObject("coin", 100));
        Bistro.GameServer.Rewards.PendingRewards.Grant(turn, Trigger.SeasonalAlbumCompleted, new RewardDataObject("coin", 100));
    }

    private IEnumerable<string> FirstRow() => ((Component)((RecyclableScrollRect)game.Find("Ranking")).GetCells().First()).Object.Words();

    private void Tap(string name)
    {
        game.Tap(game.Top?.Object.Find(name) ?? game.Find(name));
        game.Advance(2);
    }

    private void TapCurtain()
    {
        game.Tap(game.Popup<PanelHandlerTeam>().Object.GetAll<TeamTournamentCurtain>().Single().Object);
        game.Advance(1.5);
    }

    private void Close(int times)
    {
        for (int i = 0; i < times; i++)
        {
            game.PressKey(Key.Back);
            game.Advance(1);
        }
    }
}
