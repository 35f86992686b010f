using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.MiniGames;
using Bistro.GameServer.Rewards;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.MiniGames;

public sealed class TrailRuleTests
{
    private static readonly Scenario Running = new() { Level = 11, Events = [EventKind.Trail] };

    [Theory]
    [InlineData(4, 20, 0, 0)]
    [InlineData(0, 20, 0, 0)]
    [InlineData(-1, 20, 0, 0)]
    [InlineData(10, 9, 0, 0)]
    [InlineData(1, 20, Trail.Length, 0)]
    [InlineData(1, 20, 0, 2)]
    public void ABetThatIsNotOfferedOrCoveredOrHasNoTrailToMoveOnIsRefused(int bet, int items, int step, int daysLater)
    {
        using var player = new ServerPlayer(Running);
        player.Clock.Now += TimeSpan.FromDays(daysLater);
        player.Act(turn => { (turn.Player.Wallet.TrailItem, turn.Player.Trail.Step) = (items, step); });
        Assert.False(Spin(player, bet).IsSuccess);
        Assert.Equal((items, step), player.Act(turn => (turn.Player.Wallet.TrailItem, turn.Player.Trail.Step)));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    public void EverySpinOfAWholeTrailFollowsWhatTheClientWasTold(int bet)
    {
        using var player = new ServerPlayer(Running);
        player.Act(turn => { turn.Player.Wallet.TrailItem = 1000; });
        var trail = player.Get<TrailConfigExternal>("trail", 1);
        var patterns = new TrailPatterns(trail.PatternLength, trail.CoinPatterns, trail.EnergyPatterns, trail.DoubleMovePatterns);
        var milestones = new List<string?>();
        while (trail.CurrentTrailStep < trail.TrailLength)
        {
            var spin = Spin(player, bet);
            int passes = spin.StepType == (int)TrailStepType.DoubleMove ? 2 : 1;
            Assert.Equal(trail.WheelValues[spin.OutcomeIndex] * bet * (spin.BonusHit?.Value ?? 1), spin.OutcomeValue);
            Assert.DoesNotContain(trail.Bonuses!, bonus => bonus.Index == spin.OutcomeIndex);
            Assert.Equal(Math.Min(Trail.Length, trail.CurrentTrailStep + passes * spin.OutcomeValue), spin.Config!.CurrentTrailStep);
            Assert.Equal(trail.TrailItems - bet, spin.State!.Wallet!.TrailItem + RefundOf(spin.State));
            trail = spin.Config;
            milestones.AddRange(spin.MilestoneRewards.Select(entry => entry.PendingReward!.Id));
            if (spin.StepRewards!.Count == 0) continue;
            var paid = spin.State.PendingRewards![^1].Value![0];
            var shown = patterns.TypeOf(trail.CurrentTrailStep);
            Assert.Equal((shown.ToString().ToLowerInvariant(), bet * (paid.Name == "coin" ? trail.CoinValue : trail.EnergyValue)),
                (paid.Name, paid.Value));
        }
        Assert.Equal(10, milestones.Count);

        // Boots that come after the trail's last prize turn into energy.
        int energy = player.State.Wallet!.Energy;
        player.Act(turn => Prizes.Credit(turn, Trigger.EventReward, new RewardDataObject("trail_item", 3)));
        Assert.Equal((energy + 3, 0), (player.State.Wallet!.Energy, player.State.Wallet.TrailItem));
        Assert.Equal(["energy"], player.Act(turn => GameTokens.Bonus(turn, energy: 10).Select(prize => prize.Name)));
        Assert.Equal(milestones,
            player.State.PendingRewards!.Where(bundle => bundle.RewardTrigger == (int)Trigger.TrailGameMilestoneReward).Select(b => b.Id));
    }

    [Fact]
    public void WhoHasFinishedATrailWinsBootsForTheNext()
    {
        using var player = new ServerPlayer(Running with { Events = [EventKind.LiveEvent, EventKind.Trail] });
        player.Act(turn => { turn.Player.Trail.Step = Trail.Length; });
        player.Clock.Now += TimeSpan.FromDays(11);
        var prizes = player.Act(turn => turn.Player.LiveEvent.Missions)
            .SelectMany(mission => mission.Milestones!).SelectMany(milestone => milestone.Reward!);
        Assert.Contains(prizes, prize => prize.Name == "trail_item");
    }

    [Fact]
    public void WhoHasFinishedATrailIsNeitherPromisedItsBootsNorShownThem()
    {
        using var player = new ServerPlayer(Running with { Events = [EventKind.TokensForTokens, EventKind.Trail] });
        Assert.All(Prizes(), prize => Assert.Equal("trail_item", prize.Name));
        player.Act(turn => turn.Player.Trail.Step = Trail.Length);
        Assert.All(Prizes(), prize => Assert.Equal("energy", prize.Name));

        player.Act(turn => PendingRewards.Grant(turn, Trigger.EventReward, new RewardDataObject("trail_item", 3)));
        var shown = player.State.PendingRewards!.Single().Value!.Single();
        Assert.Equal(("energy", 3), (shown.Name, shown.Value));

        IEnumerable<RewardDataObject> Prizes() => player.Get<AchievementGameFullConfig>("achievements", 1).Config!.Games!.Single()
            .Achievements!.SelectMany(mission => mission.Rewards!);
    }

    /// <summary>Returns how much energy waits for the player in return for his unused tokens of the trail.</summary>
    private static long RefundOf(StateDto state) =>
        state.PendingRewards!.Where(bundle => bundle.RewardTrigger == (int)Trigger.TrailItemToEnergy).Sum(bundle => bundle.Value![0].Value);

    [Theory]
    [InlineData(false, 500)]
    [InlineData(true, 0)]
    public void OnlyTestAccountsStartAgainButEverybodyBeginsTheNextTrailAtItsStart(bool isTestAccount, int stepAfterReset)
    {
        using var player = new ServerPlayer(Running with { HasTestAccounts = isTestAccount });
        player.Act(turn => { turn.Player.Trail.Step = 500; });
        Assert.Equal(stepAfterReset, player.Get<TrailConfigExternal>("trail/reset", 1).CurrentTrailStep);
        player.Clock.Now += TimeSpan.FromDays(11);
        var next = player.Get<TrailConfigExternal>("trail", 1);
        Assert.Equal((2, 0, 20), (next.CurrentTrailType, next.CurrentTrailStep, next.TrailItems));
    }

    private static TrailSpinResponse Spin(ServerPlayer player, int bet) =>
        player.Post<TrailSpinResponse>("trail/spin", 1, new TrailSpinRequestBody(bet));
}
