using Bistro.GameServer;
using Bistro.GameServer.MiniGames;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Tests.GameServer;
using Bistro.Wire;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.Tests.MiniGames;

public sealed class PickGameRuleTests : IDisposable
{
    private readonly ServerPlayer player = new(new() { Level = 2, HasLevelGames = true });

    public void Dispose() => player.Dispose();

    [Theory]
    [InlineData("shell_game", 0, false, "DailySpin shell_game 2")]
    [InlineData("shell_game", 3, false, "DailySpin shell_game 2")]
    [InlineData("shell_game", 3, true, "")]
    [InlineData("shell_game", 15, false, "ShellGameReward energy 184")]
    [InlineData("eagle_game", 0, false, "DailySpin eagle_game 2")]
    [InlineData("eagle_game", 3, false, "EagleGameReward energy 9")]
    [InlineData("eagle_game", 3, true, "")]
    public void ANewStartLosesNoWinningsAndDodgesNoTrap(string name, int step, bool isTrapped, string pending)
    {
        var run = new PickRun { Tier = 2, GivenBy = Trigger.DailySpin, Step = step, Winnings = [new("energy", 9)] };
        if (isTrapped) run.Price = 5;
        player.Act(turn => { (name == "shell_game" ? turn.Player.ShellGame : turn.Player.EagleGame).Current = run; });
        player.Act(turn => turn.Rules.OnStart!(turn));
        player.Act(turn => turn.Rules.OnStart!(turn));
        Assert.Equal(pending, string.Join(", ", player.Act(turn => turn.Player.Rewards.Pending)
            .SelectMany(bundle => bundle.ContainedRewards.Select(item => $"{(Trigger)bundle.RewardTrigger!} {item.Name} {item.Value}"))));
    }

    [Fact]
    public void NothingGoesOnWithoutARunOrOverAnUnpaidBomb()
    {
        Assert.False(player.Get<GetShellGameResponse>("shell-game/get", 1).IsSuccess);
        Assert.False(Step().IsSuccess);
        player.Act(turn => Prizes.Credit(turn, Trigger.DailySpin, new RewardDataObject("shell_game", 2)));
        Assert.Equal([5, 10, 15], player.Get<GetShellGameResponse>("shell-game/get", 1).BonusSteps);
        Assert.False(player.Get<PayOfferResponse>("shell-game/pay-offer", 2).IsPaid);
        Assert.False(WatchAd());

        player.Act(turn => { turn.Player.ShellGame.Current!.Hidden = [new("bomb", 1), new("bomb", 1)]; });
        var first = Step();
        Assert.False(Step().IsSuccess);
        Assert.False(player.Get<ShellQuitResponse>("shell-game/quit-with-rewards", 2).IsSuccess);
        Assert.True(WatchAd());
        Assert.True(Step().Offer > first.Offer);
        Assert.False(WatchAd());
    }

    [Fact]
    public void LevelsGiveTheTwoGamesInTurn()
    {
        for (int i = 0; i < 3; i++) player.Act(turn => { Restaurants.LevelUp(turn); });
        var prizes = player.Act(turn => turn.Player.Rewards.Pending).SelectMany(bundle => bundle.ContainedRewards);
        Assert.Equal(["shell_game", "eagle_game", "shell_game"], prizes.Select(item => item.Name).Where(name => name!.EndsWith("_game")));
    }

    private StepResponseV2Dto Step() => player.Get<StepResponseV2Dto>("shell-game/step", 2);

    private bool WatchAd() => player.Post<AdWatchResponse>("ad/shell_game_bomb_v2/watch", 1, new PostWatchRequestBody()).IsPaid;
}
