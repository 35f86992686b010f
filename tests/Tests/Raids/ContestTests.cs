using Bistro.Game.Raids;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.Tests.LiveOps;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Raids;

public sealed class ContestTests
{
    [Fact]
    public void AWonRaceIsPaidOnceAndTheRematchIsForTheNextGoal()
    {
        using var game = Playing(EventKind.CoinRace);
        var contest = game.Asset<PvPConfig>("CoinRaceConfig");
        int energy = game.Energy;
        game.Server.Act(turn => Prizes.AddCoins(turn, contest.CurrentPointGoalPvP() + 1));
        game.Raise("RequestPlayerState");
        game.Advance(1);
        game.Open("ID_Popup_CoinRace");
        game.Advance(3);

        game.Tap("Confirm");
        game.CollectFor(18);

        Assert.Equal((energy + 5, PlayerPvPStatus.Playing, 1), (game.Energy, contest.Status, contest.MissionIndex));
        game.Tap("Confirm");
        game.Advance(1);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void APlayerWhoStopsLosesAndTheResultOpensByItself()
    {
        using var game = Playing(EventKind.ArenaOfPower);
        var contest = game.Asset<PvPConfig>("ArenaOfPowerConfig");

        game.SkipTo(Math.Min(contest.CountdownDataMissionEnd.EndTime, contest.CountdownDataOpponentWinsMissionEnd.EndTime),
            secondsBefore: 2);
        game.Advance(10);

        Assert.IsType<PanelHandlerPvP>(game.Top);
        Assert.Equal(PlayerPvPStatus.FinishedLoser, contest.Status);
        game.Tap("CloseButton");
        game.Advance(1);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void NoMatchStartsDuringAnotherOrAfterTheGrandPrize()
    {
        using var game = Playing(EventKind.CoinRace);
        game.Server.Act(turn => (turn.Player.Contest.Mission, turn.Player.Contest.Points) = (4, 7));
        game.Raise("RequestPvPStart");
        game.Advance(1);
        Assert.Equal(7, game.Server.Act(turn => turn.Player.Contest.Points));

        game.Server.Act(turn => Prizes.AddCoins(turn, 1_000_000_000));
        game.Raise("RequestPlayerState");
        game.Advance(1);
        game.Open("ID_Popup_CoinRace");
        game.Advance(3);
        game.Tap("Confirm");
        game.CollectFor(30);
        game.Raise("RequestPvPStart");
        game.Open("ID_Popup_CoinRace");

        Assert.IsType<PanelHandlerPvPInfo>(game.Top);
        Assert.Equal(PlayerPvPStatus.FinishedWinner, game.Server.Act(turn => turn.Player.Contest.Status));
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
    }

    private static LiveOpsGame Playing(EventKind contest)
    {
        var game = new LiveOpsGame(new Scenario { Level = 7, Events = [contest] });
        game.Advance(18);
        Assert.Equal(PlayerPvPStatus.Playing, game.Server.Act(turn => turn.Player.Contest.Status));
        return game;
    }
}
