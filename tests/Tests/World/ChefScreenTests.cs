using Bistro.Engine;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.GameServer;
using Bistro.Tests.Ui;

namespace Bistro.Tests.World;

public sealed class ChefScreenTests
{
    [Fact]
    public void ThePageExplainsWhatChefsAreFor()
    {
        using var game = ChefGame.Start(level: 3);
        game.GoToChefs();
        game.Choose("ExplainChefs");
        Assert.True(game.Popup<PanelHandlerGenericInfoPopup>().IsPanelActive);
    }

    [Fact]
    public void ChefsAreBrowsedHiredOnesAreSelectedAndOwnOutfitsWorn()
    {
        using var game = ChefGame.Start(level: 27);
        game.GoToChefs();
        game.Choose("PreviousChef");
        Assert.Contains(game.Find("LockedChefInfo").Words(), words => words.Contains("level 54"));
        Assert.False(game.Shows("SelectChef") || game.Shows("FeedFree"));

        game.Choose("PreviousChef");
        game.Server.Script = path => path.EndsWith("set-chef-skin") ? new ApiReply(200, "{}") : null;
        game.Choose("SelectChef");
        Assert.Equal((1, "Corgi"), (game.Chefs().CurrentChefId, game.TextOf("ChefName")));
        game.Server.Script = _ => null;
        game.Choose("NextChef");
        game.Choose("SelectChef");
        Assert.Equal(2, game.Server.Act(turn => turn.Player.Chefs.Current));

        game.Choose("Outfit2003");
        Assert.Equal(("Pilot", false), (game.TextOf("SkinName"), game.Shows("Dress")));
        game.Choose("Outfit2002");
        game.Choose("Dress");
        var onSlot = game.Find("SlotPage").GetAll<ChefController>().Single().SkeletonAnimatorCurrentChef;
        Assert.Equal(("Eagle", "Builder"), (onSlot.Data.Name, onSlot.Skin));
        Assert.Equal(["chef_outfit_changed current_outfit=2002 level=27"], game.Reported("chef_outfit_changed"));

        game.Choose("ChefInfoButton");
        Assert.True(game.Shows("ChefInfo"));
        var list = game.Find("Outfits").CanvasPosition;
        game.Drag(list, list - new System.Numerics.Vector2(0, 120));
        game.Advance(3);
        Assert.Equal((false, false), (game.IsLocked, game.Shows("ChefInfo")));
        game.Choose("ChefInfoButton");
        game.Advance(4);
        Assert.True(game.Shows("ChefInfo"));
        game.Choose("ChefInfoButton");
        Assert.False(game.Shows("ChefInfo"));
    }

    [Fact]
    public void TheWayToThePageTellsOfAFreeMeal()
    {
        using var game = ChefGame.Start(level: 3);
        Assert.True(TellsOfMeal());
        game.GoToChefs();
        game.Choose("FeedFree");
        game.Until(() => !game.IsLocked);
        game.Raise("ChangeScreenToMain");
        game.Advance(2);
        Assert.False(TellsOfMeal());

        game.Server.Act(turn => turn.Player.Chefs.FreeFoodAt = turn.Now + 5000);
        game.Raise("RequestConfigsChefs");
        game.Advance(1);
        Assert.False(TellsOfMeal());
        game.Advance(10);
        Assert.True(TellsOfMeal());

        bool TellsOfMeal() => game.Find("Button_CollectibleSkins").Find("Badge") is { IsLive: true };
    }

    [Fact]
    public void HeIsFedForFreeForAnAdAndFromStock()
    {
        using var game = ChefGame.Start(level: 3);
        var heard = game.Hear("OutOfChefFood");
        game.Change(turn => turn.Player.Wallet.ChefFood = 1);
        game.GoToChefs();
        Assert.True(game.Shows("ChefHungry"));

        game.Choose("FeedFree");
        game.Choose("FeedFood");
        game.Until(() => !game.IsLocked);
        Assert.True(game.Shows("BoostTimer") && !game.Shows("ChefHungry"));

        game.Choose("FeedFree");
        game.Advance(6);
        game.Choose("CloseAd");
        game.Until(() => !game.IsLocked);
        Assert.True(game.Shows("FeedTimer"));

        game.Choose("FeedFood");
        game.Until(() => !game.IsLocked);
        game.Choose("FeedFood");
        Assert.Single(heard);
        Assert.Equal(["free", "ad", "food"], game.Reported("chef_fed").Select(report => report.Split('=')[^1]));
        Assert.InRange(game.Chefs().CountdownDataPlayerChefActiveBoost[0].RemainingTimeCountdown / 3600.0, 11.9, 12);
    }

    [Theory]
    [InlineData("FeedFree", "{}"), InlineData("FeedFree", "[]"), InlineData("UseExp", "{}")]
    public void ARefusalFreesThePageAndTakesNothing(string button, string reply)
    {
        using var game = ChefGame.Start(level: 3);
        game.Change(turn => turn.Player.Wallet.ChefExp = 10);
        game.GoToChefs();
        var heard = game.Hear("PlayChefScreenFreeFoodParticleAnimation", "PlayChefScreenExpParticleAnimation");
        game.Server.Script = path => path.StartsWith("chefs/1/") ? new ApiReply(200, reply) : null;
        Assert.Equal(reply == "[]", Record.Exception(() => game.Choose(button)) != null);
        Assert.Empty(heard);
        Assert.Equal((false, true, 10), (game.IsLocked, game.Chefs().IsFreeFoodAvailable, game.Amount("PlayerChefExp")));
    }

    [Fact]
    public void ThePageAtRestAllocatesNothing()
    {
        using var game = new TestGame();
        game.Asset<ChefSkinConfig>().ParseChefConfig(Bistro.GameServer.World.Chefs.Catalogue);
        game.Asset<ChefSkinPlayer>().ParseChefPlayer(Bistro.GameServer.World.Chefs.Player(new(new(), 0, new(1))));
        game.Put(new PanelHandlerChefSkinSelect());
        Assert.Equal(0, TestGame.BytesOfFrames(game.Host, 60));
    }

    [Fact]
    public void AnAdThatFailsFreesThePage()
    {
        using var game = ChefGame.Start(level: 3);
        game.Chefs().SetFreeFood(false, 0);
        game.GoToChefs();
        game.Choose("FeedFree");
        Assert.False(((Button)game.Find("FeedFree")).IsInteractable);
        game.Choose("CloseAd");
        game.Until(() => !game.IsLocked);
        Assert.True(game.Shows("ChefHungry") && ((Button)game.Find("FeedFree")).IsInteractable);
    }

    [Fact]
    public void AChefOnHisLastLevelAsksForNoExperience_NorDoesTheShopSellAny()
    {
        using var game = ChefGame.Start(level: 3);
        game.Change(turn => (turn.Player.Chefs.Owned[0].Level, turn.Player.Wallet.ChefExp) = (19, 19_000));
        game.Raise("RequestConfigsChefs");
        game.GoToChefs();
        var offers = game.Hear("OutOfChefExp");
        game.Choose("UseExp");
        game.Until(() => !game.IsLocked);
        game.Choose("UseExp");
        Assert.Empty(offers);
        Assert.Equal(ButtonColor.Grey, ((PushButton)game.Find("UseExp")).Color);
        Assert.DoesNotContain(game.Asset<ShopSections>().Chef, offer => offer.IsAvailable);
    }

    [Theory]
    [InlineData(400, "1", "400/1,000", 0.4f, 0)]
    [InlineData(1500, "2", "500/2,000", 0.25f, 5)]
    [InlineData(3750, "3", "750/3,000", 0.25f, 10)]
    public void ExperienceFillsTheBarAndNewLevelsHaveTheirBanner(int experience, string level, string points, float fill, int stars)
    {
        using var game = ChefGame.Start(level: 3);
        game.Change(turn => turn.Player.Wallet.ChefExp = experience);
        game.GoToChefs();
        game.Choose("UseExp");
        game.Until(() => !game.IsLocked || game.Shows("PanelLevelUp"));
        Assert.Equal(stars > 0, game.Shows("PanelLevelUp"));
        if (stars > 0) Assert.Contains(game.Find("PanelLevelUp").Words(), words => words.Contains($"{stars}"));
        game.Until(() => !game.IsLocked);
        var bar = (ProgressBar)game.Find("ChefExp");
        Assert.Equal((level, points, fill), (game.TextOf("ChefLevel"), bar.Text, bar.Value));
    }
}
