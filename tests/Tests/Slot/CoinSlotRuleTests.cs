using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Slot;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Slot;

public sealed class CoinSlotRuleTests : IDisposable
{
    private const long Bet = 35_000, Riches = 1_000_000_000;

    private readonly ServerPlayer player = new(new() { Level = 6, Events = [EventKind.CoinSlot] });

    private CoinSlotConfigResponse Config => player.Get<CoinSlotConfigResponse>("coin-slot/get", 1);

    public void Dispose() => player.Dispose();

    [Fact]
    public void AnEventTakesAbout300SpinsAndPaysBackNineTenths()
    {
        const int events = 100;
        var spins = player.Act(turn =>
        {
            turn.Player.Wallet.Coin = Riches;
            List<SpinCoinSlotResponse> played = [];
            for (int i = 0; i < events; i++)
            {
                (turn.Player.CoinSlot, turn.Player.Rewards) = (new(), new());
                while (CoinSlot.Spin(turn, Bet) is { IsSuccess: true } spin) played.Add(spin);
                Assert.Equal((10, 6), (turn.Player.Rewards.Pending.Count, played[^1].Bets!.Count));
            }

            Assert.Equal(Riches + played.Sum(spin => spin.Coin - Bet), turn.Player.Wallet.Coin);
            return played;
        });

        Assert.InRange(spins.Count / events, 260, 340);
        Assert.InRange(spins.Average(spin => spin.Coin) / Bet, 0.85, 0.95);
        Assert.InRange(spins.Count / spins.Count(spin => spin.Code == CoinSlotRules.BonusWheel), 22, 28);
        Assert.All([new[] { 1, 0, 2 }, [4, 5, 5]], shownOnFailure => Assert.Null(CoinSlotRules.RowOf(shownOnFailure)));
    }

    [Theory]
    [InlineData(Bet + 1, Riches, 0, 0), InlineData(5 * Bet, Riches, 0, 0), InlineData(Bet, Bet - 1, 0, 0)]
    [InlineData(Bet, Riches, 10, 0), InlineData(Bet, Riches, 0, 2)]
    public void ARefusedSpinCostsNothing(long bet, long coins, int mission, int daysLater)
    {
        player.Act(turn => { (turn.Player.Wallet.Coin, turn.Player.CoinSlot.Mission) = (coins, mission); });
        player.Clock.Now += TimeSpan.FromDays(daysLater);
        player.Login = player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "device" });

        var reply = player.Post<SpinCoinSlotResponse>("coin-slot/spin", 1, new RequestCoinSlotSpin(bet));

        Assert.Equal((false, coins), (reply.IsSuccess, reply.State!.Wallet!.Coin));
    }

    [Fact]
    public void ThemesTakeTurnsFromLevelTenAndProgressStartsAnew()
    {
        using var beginner = new ServerPlayer(new() { Level = 9, Days = 10, HasWholeCalendar = true });
        Assert.False(beginner.Get<CoinSlotConfigResponse>("coin-slot/get", 1).IsActive);
        foreach (int theme in new[] { 1, 2, 3, 1 })
        {
            Assert.Equal((theme, 0, 3), (Config.GameType, Config.CurrentMissionIndex, Config.Bets!.Count));
            player.Act(turn => { turn.Player.CoinSlot.Mission = 7; });
            player.Clock.Now += TimeSpan.FromDays(17);
            player.Login = player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "device" });
        }
    }

    [Fact]
    public void AchievementsThatEndWithTheEventAskForItsMissionsAndCountThem()
    {
        using var both = new ServerPlayer(new() { Level = 6, Events = [EventKind.CoinSlot, EventKind.MerchantMadness] });
        both.Act(turn =>
        {
            var game = turn.Player.Achievements.Single();
            var dealt = new MissionDeals(game).Deal().Achievements!.Select(mission => ((PlayerAction)mission.Type, (int)mission.VarX));
            Assert.Contains((PlayerAction.ReachCoinSlotMission, 4), dealt);
            Assert.Contains((PlayerAction.CompleteCoinSlot, 1), dealt);
            turn.Player.Wallet.Coin = Riches;
            while (CoinSlot.Spin(turn, Bet).IsSuccess) { }
            Assert.Equal((10, 1), (game.Progress.CoinSlotMaxMission, game.Progress.CoinSlotCompletionCount));
        });
    }
}
