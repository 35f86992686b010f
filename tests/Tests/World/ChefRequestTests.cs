using Bistro.Game.Framework;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Tests.World;

/// <summary>Tests what the game knows of the player's chefs, with answers by the server's own rules.</summary>
public sealed class ChefRequestTests : IDisposable
{
    private readonly ClientGame game = new();
    private readonly ChefSkinPlayer chefs;

    public ChefRequestTests()
    {
        game.LogIn();
        game.Put(new WebChefManager());
        chefs = game.Asset<ChefSkinPlayer>();
        Ask("RequestConfigsChefs", "ResponseConfigChefs");
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheCatalogueNamesAllChefsAndLockedOnesHavePlaceholders()
    {
        var catalogue = game.Asset<ChefSkinConfig>();
        Assert.Equal([1, 2, 3], catalogue.Chefs.Keys);
        Assert.Equal("BaseOutfit", catalogue.GetSkinName(2, 2001));
        Assert.Equal("WardrobeReward4-2", catalogue.Chefs[2].Wardrobe[0].Rewards.Id);
        Assert.Equal(61, catalogue.Chefs[2].Wardrobe[0].Rewards.RewardTrigger);

        Assert.True(chefs.IsCurrentChefCorgi && chefs.GetCurrentChefPlayerChef.IsChefAvailable);
        var monkey = chefs.GetChefWithId(3);
        Assert.Equal((1, 1000, 3001, false), (monkey.ChefLevel, monkey.TotalExperience, monkey.SelectedSkinId, monkey.IsChefAvailable));
        Assert.True(chefs.CheckPlayerHasSkin("1001"));
        Assert.False(chefs.CheckPlayerHasSkin("3001"));
    }

    [Fact]
    public void FreeFoodSwitchesTheBoostOnUntilItsEndAsksTheServerAgain()
    {
        game.Put(new CountdownController());
        Assert.True(chefs.IsFreeFoodAvailable);
        game.Asset<IntVariable>("SelectedChefId").Value = 1;
        Ask("RequestChefFeedFree", "ResponseChefFeed");
        Assert.True(chefs.IsCurrentChefCorgiAndBoostActive);
        Assert.False(chefs.IsFreeFoodAvailable);

        var boost = chefs.CountdownDataPlayerChefActiveBoost[0];
        Assert.InRange(boost.RemainingTimeCountdown, 4 * 3600 - 2, 4 * 3600);
        game.Calendar.Advance(TimeSpan.FromHours(4));
        boost.SetEndTime(game.Asset<LongVariable>("ServerTime").Value + 1500);
        game.Advance(4);
        Assert.False(chefs.IsCurrentChefCorgiAndBoostActive);
    }

    [Fact]
    public void ARefusalChangesNothingButIsAnswered()
    {
        game.Asset<IntVariable>("SelectedChefId").Value = 2;
        Ask("RequestSetChefId", "ResponseSetChefId");
        Assert.Equal((1, 1001), (chefs.CurrentChefId, chefs.CurrentSkinId));
    }

    [Fact]
    public void AReplyWithoutChefsKeepsThem()
    {
        chefs.ParseChefPlayer(new PlayerChefConfig { CurrentChefId = 2, FreeFoodAvailable = false });
        Assert.True(chefs.IsCurrentChefEagle);
        Assert.True(chefs.GetChefWithId(1).IsChefAvailable);
        Assert.False(chefs.IsFreeFoodAvailable);
    }

    private void Ask(string request, string response)
    {
        var answers = game.Hear(response);
        game.Raise(request);
        game.Advance(0.2);
        Assert.Single(answers);
    }
}
