using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.World;
using Bistro.Tests.Slot;
using Bistro.Wire;

namespace Bistro.Tests.World;

/// <summary>Tests the chef who stands on the slot machine's screen.</summary>
public sealed class ChefTests : IDisposable
{
    private readonly SlotGame game = new();
    private readonly ChefController chef;

    public ChefTests()
    {
        chef = game.Screen.Object.GetAll<ChefController>().Single();
        game.Asset<IntVariable>("PlayerLevel").Value = 3;
        SetChef(1, isBoostActive: true);
    }

    private bool IsHungryBubbleShown => chef.PanelHungry.IsActive;
    private bool LooksHungry => chef.ChefSkeletalAnimator.IsInState("Hungry");

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(1, new[] { 1, 1, 1 }, "coin", "CoinCatch")]
    [InlineData(1, new[] { 1, 1, 4 }, "coin", "")]
    [InlineData(1, new[] { 2, 2, 2 }, "shield", "Happy")]
    [InlineData(1, new[] { 4, 4, 4 }, "heist", "Happy2")]
    [InlineData(2, new[] { 4, 4, 4 }, "heist", "Happy2")]
    [InlineData(3, new[] { 4, 4, 4 }, "heist", "Heist")]
    [InlineData(3, new[] { 5, 5, 5 }, "sabotage", "Happy2")]
    [InlineData(2, new[] { 5, 5, 5 }, "sabotage", "Sabotage")]
    public void HeSharesThePlayersLuck(int chefId, int[] reels, string outcome, string cheer)
    {
        SetChef(chefId, isBoostActive: true);
        var code = game.Asset<SpinResultHolder>().SpinResults.First(result => result.Value.ResultCode == outcome).Key;
        game.Answer = new SpinPlayResponseV6 { IsSuccess = true, Reels = reels, Code = code, Sabotage = new() };
        game.Tap(game.SpinButton);
        game.FinishSpin();
        game.Advance(0.6);
        string[] cheers = ["CoinCatch", "Happy", "Happy2", "Heist", "Sabotage"];
        Assert.Equal(cheer, cheers.FirstOrDefault(chef.ChefSkeletalAnimator.IsInState, ""));
    }

    [Fact]
    public void HeGetsBoredUnlessTheReelsRunByThemselvesAndWakesForTheNextSpin()
    {
        game.Asset<BoolVariable>("IsAutoSpinEnabled").Value = true;
        Assert.False(GetsBoredWithin(30));
        game.Asset<BoolVariable>("IsAutoSpinEnabled").Value = false;
        Assert.False(GetsBoredWithin(12.5));
        Assert.True(GetsBoredWithin(4));

        game.Raise("SpinStartEvent");
        game.Advance(0.1);
        Assert.True(chef.ChefSkeletalAnimator.IsInState("WakeUp"));
    }

    [Fact]
    public void WithoutBoostHeAsksForFoodNowAndThen()
    {
        Assert.False(IsHungryBubbleShown);
        SetChef(1, isBoostActive: false);
        game.Advance(4.9);
        Assert.True(IsHungryBubbleShown && LooksHungry);
        game.Advance(0.5);
        Assert.False(IsHungryBubbleShown || LooksHungry);
        game.Advance(89);
        Assert.False(IsHungryBubbleShown);
        game.Advance(2);
        Assert.True(IsHungryBubbleShown && LooksHungry);

        SetChef(1, isBoostActive: true);
        game.Advance(0.3);
        Assert.False(IsHungryBubbleShown);
        game.Advance(100);
        Assert.False(IsHungryBubbleShown);
    }

    [Fact]
    public void HeAsksForFoodAsSoonAsThePlayerSeesHim()
    {
        SetChef(1, isBoostActive: false);
        game.Advance(6);
        game.Raise("LoadingScreenHid");
        game.Advance(1);
        Assert.True(IsHungryBubbleShown);
    }

    [Fact]
    public void TouchingHimCountsExceptInTheWildGame()
    {
        var clicks = game.Hear("ChefClicked");
        game.Tap("Chef");
        game.Asset<StateVariableHolder>("CurrentGameState").Value = game.Asset<EnumVariable>("GameStateWild");
        game.Tap("Chef");
        Assert.Single(clicks);
    }

    private bool GetsBoredWithin(double seconds)
    {
        for (double time = 0; time < seconds; time += 0.1)
        {
            game.Advance(0.1);
            if (chef.ChefSkeletalAnimator.IsInState("Boring")) return true;
        }
        return false;
    }

    private void SetChef(int id, bool isBoostActive)
    {
        game.Asset<ChefSkinPlayer>().ParseChefPlayer(new PlayerChefConfig
        {
            CurrentChefId = id,
            Chefs = [new PlayerChefDto { ChefId = id, SelectedSkinId = id * 1000 + 1, BoostActive = isBoostActive }],
        });
        game.Raise("ResponseConfigChefs");
    }
}
