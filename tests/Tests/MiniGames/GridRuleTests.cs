using Bistro.GameServer.Calendar;
using Bistro.GameServer.MiniGames;
using Bistro.GameServer.Rewards;
using Bistro.Tests.GameServer;
using Bistro.Tests.Shop;
using Bistro.Wire;

namespace Bistro.Tests.MiniGames;

public sealed class GridRuleTests
{
    [Theory]
    [InlineData(EventKind.PartyGrid, 9, 27)]
    [InlineData(EventKind.RewardHunt, 8, 60)]
    public void EveryCellCanBeWonForFreeWithinTheEvent_ButNoneEarly(EventKind kind, int cells, int trigger)
    {
        using var player = new ServerPlayer(new() { Level = 4, Events = [kind] });
        List<int> won = [];
        for (int i = 0; i < cells; i++)
        {
            var claim = Claim(player);
            Assert.True(claim.IsSuccess);
            won.Add(claim.PickedItemIndex);
            Assert.False(Claim(player).IsSuccess);
            player.Clock.Now += TimeSpan.FromMilliseconds(PartyGame.Wait);
        }
        Assert.Equal(Enumerable.Range(0, cells), won.Order());
        Assert.Equal(cells, player.Act(turn => turn.Player.Rewards.Pending.Count(bundle => bundle.RewardTrigger == trigger)));
        Assert.False(Claim(player).IsSuccess);
    }

    /// <summary>
    /// The party's prizes may include tokens for another mini-game. They must belong to one that is still running when they are won,
    /// although nearly every second party begins on the last day of another mini-game.
    /// </summary>
    [Fact]
    public void TheTokensAmongThePrizesAreOfAGameThatStillRunsWhenTheyAreWon()
    {
        using var player = new ServerPlayer(new() { Level = 12, HasWholeCalendar = true });
        for (int day = 0; day < 60; day++, player.Clock.Now += TimeSpan.FromDays(1))
        {
            player.Act(turn =>
            {
                var tokens = GameTokens.All.Where(token => turn.Player.Party.Cells.Exists(cell => cell.Prize.Name == token.Name));
                Assert.All(tokens, token => Assert.NotNull(turn.Running(token.Game)));
            });
        }
    }

    [Fact]
    public void AWaitHasOneVideo_ThenEachPurchaseBuysOneClaimAtARisingPrice()
    {
        using var player = new ServerPlayer(new() { Level = 4, Events = [EventKind.PartyGrid] });
        Assert.False(Watch(player).IsCallbackSuccess);
        Assert.Equal(ClaimTypes.Video, Claim(player).Config!.Variant);
        var cheapest = Watch(player).Config!;
        Assert.Equal((ClaimTypes.Purchase, false), (cheapest.Variant, cheapest.CanClaim));
        Assert.False(Watch(player).IsCallbackSuccess);

        var order = player.Order(0.99);
        Assert.True(player.Validate(order, cheapest.ProductIdGeneric!).PartyGame!.CanClaim);
        var next = Claim(player).Config!;
        Assert.False(player.Validate(order, cheapest.ProductIdGeneric!).PartyGame!.CanClaim);
        // Coins that the player has paid for must not count in a coin race.
        Assert.Equal([true, true, false, false], player.State.PendingRewards!.Select(prize => Triggers.AreCoinsWon(prize.RewardTrigger)));
        Assert.False(Claim(player).IsSuccess);

        Assert.False(player.Buy(2.49, next.ProductIdGeneric!.Replace("claim2", "claim3")).IsSuccess);
        Assert.True(player.Buy(1.99, next.ProductIdGeneric).IsSuccess);
        Assert.False(player.Buy(1.99, next.ProductIdGeneric).IsSuccess);

        // A paid turn that wasn't used comes as a prize at the event's end. Each payment has brought energy, too.
        player.Clock.Now += TimeSpan.FromDays(2);
        Assert.Equal(2, player.State.PendingRewards!.Count(bundle => bundle.RewardTrigger == (int)Trigger.PartyGame));
        Assert.Equal(4, player.State.PendingRewards!.Count(bundle => bundle.RewardTrigger == (int)Trigger.PurchasedClaim));
    }

    [Fact]
    public void TheArcadeTakesATokenAPlay_PaysWhatItShowed_AndEndsAtItsLastGoal()
    {
        using var player = new ServerPlayer(new() { Level = 5, Events = [EventKind.Arcade] });
        Assert.Equal(5, player.Get<ArcadeConfigExternal>("arcade", 1).Tokens);
        player.Act(turn => turn.Player.Wallet.ArcadeToken = 0);
        Assert.False(Play(player).IsSuccess);

        player.Act(turn => turn.Player.Wallet.ArcadeToken = 100);
        var before = player.Get<ArcadeConfigExternal>("arcade", 1);
        int plays = 0;
        for (; Play(player) is { IsSuccess: true } play; before = play.Config, plays++)
        {
            var shown = before.Rows![play.PickedRowIndex].Items![play.PickedItemIndex].Rewards![0];
            Assert.Equivalent(shown, play.ArcadeReward!.Rewards![0]);
            Assert.Equal(play.Config!.IsCompleted ? 0 : before.Tokens - 1 + (shown.Name == "arcade_token" ? shown.Value : 0), play.Config.Tokens);
        }
        Assert.Single(player.State.PendingRewards!, bundle => bundle.RewardTrigger == (int)Trigger.ArcadeTokenToEnergy);
        Assert.Equal((40, true, 4, 15), (plays, before.IsCompleted, before.CurrentMissionIndex, before.CurrentMissionPoints));
        Assert.Equal(5, player.State.PendingRewards!.Count(bundle => bundle.RewardTrigger == 31));
    }

    private static PlayerPartyGameClaimResult Claim(ServerPlayer player) =>
        player.Get<PlayerPartyGameClaimResult>("tamberly-party/claim", 1);

    private static PartyGameAdWatchResponse Watch(ServerPlayer player) =>
        player.Post<PartyGameAdWatchResponse>("ad/tamberly_party_v1/watch", 1, new PostWatchRequestBody());

    private static ArcadeClaimResult Play(ServerPlayer player) => player.Get<ArcadeClaimResult>("arcade/claim", 1);
}
