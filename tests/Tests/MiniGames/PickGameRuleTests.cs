using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.MiniGames;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.MiniGames;

public sealed class PickGameRuleTests : IDisposable
{
    private readonly ServerPlayer player = new(new() { Level = 2, HasLevelGames = true });

    public void Dispose() => player.Dispose();

    [Theory]
    [InlineData("shell_game", 0, false, "DailySpin shell_game 2")]
    [InlineData("shell_game", 3, false, "DailySpin shell_game 2")]
    [InlineData("shell_game", 3, true, "DailySpin shell_game 2")]
    [InlineData("shell_game", 15, false, "ShellGameReward energy")]
    [InlineData("eagle_game", 0, false, "DailySpin eagle_game 2")]
    [InlineData("eagle_game", 3, false, "DailySpin eagle_game 2")]
    [InlineData("eagle_game", 3, true, "DailySpin eagle_game 2")]
    [InlineData("eagle_game", 12, false, "EagleGameReward energy")]
    public void ANewStartLosesNoWinningsAndDodgesNoTrap(string name, int step, bool isTrapped, string pending)
    {
        var run = new PickRun { Tier = 2, GivenBy = Trigger.DailySpin, Step = step, Winnings = [new("energy", 9)] };
        if (isTrapped) run.Price = 5;
        var rule = name == "shell_game" ? ShellGame.Rule : EagleGame.Rule;
        bool isOver = !pending.Contains(name);
        if (isOver) pending += $" {9 + rule.Jackpot(run).Value}";
        player.Act(turn => { (name == "shell_game" ? turn.Player.ShellGame : turn.Player.EagleGame).Current = run; });
        player.Act(turn => turn.Rules.OnStart!(turn));
        player.Act(turn => turn.Rules.OnStart!(turn));
        Assert.Equal(pending, string.Join(", ", player.Act(turn => turn.Player.Rewards.Pending)
            .SelectMany(bundle => bundle.ContainedRewards.Select(item => $"{(Trigger)bundle.RewardTrigger!} {item.Name} {item.Value}"))));

        var entered = player.Act(turn =>
        {
            Prizes.Credit(turn, Trigger.DailySpin, new RewardDataObject(name, 2));
            return rule.Enter(turn)!;
        });
        Assert.Equal((isOver ? 0 : step, isTrapped), (entered.Step, entered.Price != null));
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
        var again = Step();
        Assert.Equal((true, first.Offer), (again.IsBomb, again.Offer));
        Assert.False(player.Get<ShellQuitResponse>("shell-game/quit-with-rewards", 2).IsSuccess);
        Assert.True(WatchAd());
        Assert.True(Step().Offer > first.Offer);
        Assert.False(WatchAd());
    }

    [Fact]
    public void ABonusStepPaysDoubleAndHasNoTrap()
    {
        var steps = Enumerable.Range(3, 2).Select(step => player.Act(turn =>
        {
            turn.Player.ShellGame = new() { Ready = [new() { Tier = 2, Step = step }] };
            return ShellGame.Rule.Enter(turn)!.Hidden;
        })).ToArray();
        Assert.Equal([true, false], steps.Select(hidden => hidden.Exists(item => item.Name == "bomb")));
        Assert.InRange(steps[1][1].Value / (double)steps[0][1].Value, 2, 2.5);
    }

    [Fact]
    public void ABombCostsFewerCoinsThanItSaves()
    {
        for (int trapsMet = 0; trapsMet < 5; trapsMet++)
        {
            var run = new PickRun
            {
                Tier = 2, Step = 1, TrapsMet = trapsMet, Hidden = [new("bomb", 1)], Winnings = [new("coin", 46_000), new("energy", 30)],
            };
            Assert.InRange(player.Act(turn =>
            {
                turn.Player.ShellGame.Current = run;
                return ShellGame.Rule.Pick(turn)!.Run.Price!.Value;
            }), 20_000, 45_999);
        }
    }

    /// <summary>
    /// Beside its usual prize, a new level may bring an outfit or one of two mini-games, which take turns. The first levels bring none of
    /// them, because the game still explains itself, and some later ones leave room for a popup instead.
    /// </summary>
    [Fact]
    public void ALevelBringsOneThingBesideItsPrizeAndTheTwoGamesTakeTurns()
    {
        var brought = Enumerable.Range(3, 18).Select(_ => player.Act(turn =>
        {
            turn.Player.Rewards = new();
            Restaurants.LevelUp(turn);
            string[] treats = ["skin", "eagle_game", "shell_game"];
            return string.Join('+', turn.Player.Rewards.Pending.Single().ContainedRewards.Select(item => item.Name).Intersect(treats));
        }));
        Assert.Equal(",,skin,eagle_game,skin,shell_game,skin,,skin,eagle_game,skin,shell_game,skin,eagle_game,shell_game,skin,eagle_game,",
            string.Join(',', brought));
    }

    [Fact]
    public void AGameThatWasPutOffComesWithTheCalendarsGiftAndLaterByItself()
    {
        using var regular = new ServerPlayer(new() { Level = 12, HasWholeCalendar = true });
        regular.Act(turn => Prizes.Credit(turn, Trigger.DailySpin, new RewardDataObject("shell_game", 2)));
        Assert.Equal("", GamesAfterStart());
        regular.Get<ClaimV4ResponseDto>("calendar/claim", 4);
        Assert.Equal("Calendar", Games());

        regular.Act(turn =>
        {
            turn.Player.Rewards = new();
            Prizes.Credit(turn, Trigger.DailySpin, new RewardDataObject("shell_game", 2));
        });
        Assert.Equal("DailySpin", GamesAfterStart());

        string GamesAfterStart()
        {
            regular.Act(turn => turn.Rules.OnStart!(turn));
            return Games();
        }

        string Games() => string.Join(", ", regular.Act(turn => turn.Player.Rewards.Pending)
            .Where(bundle => bundle.ContainsReward("shell_game")).Select(bundle => (Trigger)bundle.RewardTrigger!));
    }

    [Theory]
    [InlineData(true, 9)]
    [InlineData(true, 19)]
    [InlineData(true, 29)]
    [InlineData(true, 45)]
    [InlineData(false, 10)]
    [InlineData(false, 24)]
    [InlineData(false, 40)]
    public void PayingForEveryTrapIsWorthItButBringsFarLessThanALevelCosts(bool isShell, int level)
    {
        const int runs = 500;
        const long riches = 1L << 50;
        var (rule, prize) = isShell ? (ShellGame.Rule, ShellGame.Prize(level)) : (EagleGame.Rule, EagleGame.Prize(level));
        double gainInSpins = player.Act(turn =>
        {
            (turn.Player.Restaurant.Level, turn.Player.Wallet.Coin) = (level, riches);
            List<RewardDataObject> won = [];
            for (int i = 0; i < runs; i++)
            {
                Prizes.Credit(turn, Trigger.DailySpin, prize);
                rule.Enter(turn);
                while (rule.Pick(turn) is { } pick) Assert.True(!pick.IsTrap || rule.Pay(turn));
                turn.Player.Rewards = new();
                rule.Leave(turn);
                won.AddRange(turn.Player.Rewards.Pending.Single().ContainedRewards);
            }
            double coins = Sum("coin") + turn.Player.Wallet.Coin - riches;
            return (Sum("energy") + coins / Restaurants.CoinsPerSpin(level)) / runs;

            long Sum(string name) => won.Where(item => item.Name == name).Sum(item => item.Value);
        });
        Assert.InRange(gainInSpins, 25, RestaurantPrices.SpinsFor(level) / 10);
    }

    [Fact]
    public void TheWeeksAskForAllFourMissionsOfTheTwoGames()
    {
        using var regular = new ServerPlayer(new() { Level = 30, HasLevelGames = true, Events = [EventKind.WeeklyAchievements] });
        HashSet<PlayerAction> asked = [];
        for (int week = 0; week < 4; week++, regular.Clock.Now += TimeSpan.FromDays(19))
        {
            regular.Act(turn =>
            {
                turn.CatchUp();
                var missions = new MissionDeals(turn.Player.Achievements.Single()).Deal().Achievements!;
                asked.UnionWith(missions.Select(mission => (PlayerAction)mission.Type));
            });
        }
        Assert.Equal(4, asked.Count(action => action is >= PlayerAction.ReachEagleGameStep and <= PlayerAction.CompleteShellGame));
    }

    private StepResponseV2Dto Step() => player.Get<StepResponseV2Dto>("shell-game/step", 2);

    private bool WatchAd() => player.Post<AdWatchResponse>("ad/shell_game_bomb_v2/watch", 1, new PostWatchRequestBody()).IsPaid;
}
