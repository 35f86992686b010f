using Bistro.GameServer.Calendar;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.MiniGames;

public sealed class PhaseGameRuleTests
{
    [Theory]
    [InlineData(EventKind.PearlGame, 1, 3)]
    [InlineData(EventKind.PearlGame, 2, 5)]
    [InlineData(EventKind.PearlGame, 3, 8)]
    [InlineData(EventKind.TreasureGame, 4, 6)]
    public void EveryPhaseIsWonByItsLastShellAtTheLatestAndPaysWhatItShowed(EventKind kind, int type, int phases)
    {
        using var player = new ServerPlayer(new() { Level = 5, Events = [kind] });
        player.Act(turn => { turn.Player.Wallet.Trident = turn.Player.Wallet.EgyptKey = 100; });
        var run = Start(player, type);
        var (prize, won) = (run.CurrentPhaseJackpot, 0);
        StepResponse step;
        do
        {
            step = Step(player);
            Assert.True(step.IsSuccess);
            Assert.True(step.CurrentStep < step.CurrentPhaseShellCount || !step.IsInGame);
            if (step.Type != ShellOutcome.PhaseWon) continue;
            Assert.Equivalent(prize, step.Rewards);
            (prize, won) = (step.CurrentPhaseJackpot, won + 1);
        }
        while (step.IsInGame);
        Assert.Equal((phases, phases - 1), (won, step.CurrentPhase));
        Assert.Equivalent(run.LastPhaseJackpot, step.Rewards);
        Assert.False(Step(player).IsSuccess);
    }

    [Theory]
    [InlineData(EventKind.PearlGame, 4)]
    [InlineData(EventKind.PearlGame, 0)]
    [InlineData(EventKind.TreasureGame, 1)]
    public void ATypeThatIsNotOfferedDoesNotStart(EventKind kind, int type)
    {
        using var player = new ServerPlayer(new() { Level = 5, Events = [kind] });
        Assert.False(Start(player, type).IsInGame);
        Assert.False(Step(player).IsSuccess);
    }

    [Fact]
    public void AStepThatIsSentAgainCostsOnceAndTheEventsEndKeepsTheWinningsAndRefundsOnce()
    {
        using var player = new ServerPlayer(new() { Level = 5, Events = [EventKind.PearlGame] });
        Start(player, 1);
        player.Act(turn => { turn.Player.PearlGame.Run!.Hidden[0] = new(ShellOutcome.Reward, new("energy", 3)); });
        string first = player.Send("GET", "pearl-game/step", 1, requestId: "lost").Body;
        Assert.Equal(first, player.Send("GET", "pearl-game/step", 1, requestId: "lost").Body);
        var again = Start(player, 3);
        Assert.Equal((1, 1), (again.CurrentGameType, again.CurrentStep));

        player.Clock.Now += TimeSpan.FromDays(3);
        Assert.False(Step(player).IsSuccess);
        var pending = player.Act(turn => turn.Player.Rewards.Pending.Select(bundle => (bundle.RewardTrigger, bundle.GetEnergyReward())));
        Assert.Equal([((int)Trigger.PearlGameStep, 3), ((int)Trigger.TridentToEnergy, 18)], pending);
        Assert.Null(player.Act(turn => turn.Player.PearlGame.Run));
    }

    [Fact]
    public void ADaysFreeEnergyFinishesTheShortGameOnItsWorstDeal()
    {
        const int allShells = 4 + 6 + 8;
        using var player = new ServerPlayer(new() { Level = 5, HasWholeCalendar = true });
        player.Act(turn => { turn.Player.Wallet.Energy = 50; });
        for (int sitting = 0; sitting < 3; sitting++)
        {
            while (player.Post<SpinPlayResponseV6>("spin", 6, new RequestSpinData { Bet = 1 }).IsSuccess) CollectAll(player);
            player.Clock.Now += TimeSpan.FromHours(5);
        }
        Assert.InRange(player.Act(turn => turn.Player.Wallet.Trident), allShells, 3 * allShells);
    }

    private static void CollectAll(ServerPlayer player)
    {
        var waiting = new CollectManyPendingRewardsBody
        {
            RewardIds = player.Act(turn => turn.Player.Rewards.Pending.ConvertAll(bundle => bundle.Id!)),
        };
        if (waiting.RewardIds.Count > 0) player.Post<CollectManyByIdsResponseDto>("pending-rewards/collect-many", 3, waiting);
    }

    private static PlayerPearlGameConfig Start(ServerPlayer player, int type) =>
        player.Post<PlayerPearlGameConfig>("pearl-game/start", 1, new PearlGameRequest(type));

    private static StepResponse Step(ServerPlayer player) => player.Get<StepResponse>("pearl-game/step", 1);
}
