using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Tests.Rewards;

/// <summary>
/// Tests rewards that need more than a flight to a counter, such as an outfit that must be shown. Another feature takes care of each and
/// must answer when it has finished, because the next reward waits for that.
/// </summary>
public class RewardStepTests
{
    [Theory]
    [InlineData("skin", 1012, RewardSteps.ChefSkin, "CollectOutfit")]
    [InlineData("card", 101, RewardSteps.CardPopup, "CloseButton")]
    [InlineData("card", 2104, RewardSteps.CardPopup, "CloseButton")]
    [InlineData("joker", 1, RewardSteps.JokerPopup, "Jester")]
    [InlineData("village_mania", 1, RewardSteps.RestaurantConfig)]
    [InlineData("ultra_attack", 13, RewardSteps.UltraAttack)]
    [InlineData("coin_craze", 1, RewardSteps.CoinCrazeAnimation)]
    [InlineData("cards_boom", 1, RewardSteps.CardsBoom)]
    [InlineData("bet_blast", 1, RewardSteps.BetBlast)]
    [InlineData("merchant", 1, RewardSteps.Merchant, "RefuseMerchant")]
    [InlineData("shell_game", 1, RewardSteps.ShellGame, "CloseCard")]
    [InlineData("eagle_game", 1, RewardSteps.EagleGame, "CloseCard")]
    public void TheFeatureAnswersItsStepAndTheBatchEnds(string name, int value, RewardSteps step, string? wayOut = null)
    {
        using var game = new RewardGame(new() { Level = 12 });
        game.Grant(Trigger.EventReward, new RewardDataObject(name, value));
        game.Controller.CheckPendingRewardsLiveEvent();
        game.Advance(1.1);
        game.PressKey(Key.Space);

        var awaited = game.Machine.Awaited;
        for (int frame = 1; frame < 900 && !game.Machine.IsIdle; frame++)
        {
            game.Advance(1 / 60.0);
            awaited |= game.Machine.Awaited;
            if (frame % 60 != 0 || wayOut == null || game.TryFind(wayOut) is not { } button) continue;
            // Refusing the merchant loses the offer, so no key does it.
            if (wayOut == "RefuseMerchant") game.Tap(button);
            else game.PressKey(Key.Back);
        }
        game.Advance(3);

        Assert.Equal(RewardSteps.None, game.Machine.Awaited);
        Assert.True(game.Machine.IsIdle);
        Assert.False(game.IsLocked);
        Assert.Equal(step, awaited & step);
    }

    [Fact]
    public void TheBackKeyPutsAWonGameOff()
    {
        using var game = new RewardGame(new() { Level = 12 });
        game.Grant(Trigger.EventReward, new RewardDataObject("shell_game", 1));
        game.Controller.CheckPendingRewardsLiveEvent();
        game.Advance(1.1);
        game.PressKey(Key.Space);
        game.Advance(5);
        Assert.NotNull(game.TryFind("CloseCard"));
        game.PressKey(Key.Back);
        game.Advance(3);
        Assert.Null(game.Top);
        Assert.Null(game.TryFind("CloseCard"));
    }
}
