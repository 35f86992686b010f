using Bistro.Engine;
using Bistro.Game.Shop;
using Bistro.Game.World;
using Bistro.GameServer;
using Bistro.GameServer.Players;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Tests.GameServer;
using Bistro.Tests.Platform;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.World;

/// <summary>Tests how outfits are won, and the wardrobe in which the player chooses one.</summary>
public sealed class OutfitTests
{
    [Fact]
    public void TheLevelsPayEveryOutfitAndEveryShelfOnce()
    {
        var turn = new Turn(new PlayerRecord { Restaurant = { Level = 1 } }, 0, new Random(1));
        while (turn.Level < Restaurants.LevelCount) Restaurants.LevelUp(turn);
        var outfits =
            turn.Player.Rewards.Pending.SelectMany(bundle => bundle.ContainedRewards).Where(reward => reward.Name == "skin").ToList();
        Prizes.Credit(turn, Trigger.LevelUpReward, [.. outfits, .. outfits, new("skin", 9001)]);

        Assert.Equal(Outfits.All.Select(outfit => outfit.Id), turn.Player.Chefs.Owned.SelectMany(chef => chef.Skins).Order());
        Assert.Equal(Outfits.All.Sum(outfit => outfit.Stars), turn.Player.Wallet.Star);
        Assert.Equal(Chefs.Catalogue.Chefs.Sum(chef => chef.Wardrobe.Count),
            turn.Player.Rewards.Pending.Count(bundle => bundle.RewardTrigger == (int)Trigger.WardrobeReward));
    }

    [Fact]
    public void AnOutfitThatThePlayerOwnsByTheTimeItIsCollectedIsShownAsTheEnergyThatItBrings()
    {
        using var player = new ServerPlayer(new() { Level = 6 });
        foreach (int _ in (int[])[1, 2]) player.Act(turn => PendingRewards.Grant(turn, Trigger.IAP, new RewardDataObject("skin", 1002)));
        Assert.Equal(["skin", "energy"], player.State.PendingRewards!.Select(bundle => bundle.Id!).ToList().ConvertAll(id =>
            player.Post<CollectManyByIdsResponseDto>("pending-rewards/collect-many", 3, new CollectManyPendingRewardsBody { RewardIds = [id] })
                .Collect.Single().Rewards!.Single().Name));
    }

    [Fact]
    public void WhoHasBoughtAnOutfitGetsEnergyForItFromItsLevel_AndFromASecondOneOfTheKind()
    {
        var outfit = Outfits.All.First(outfit => outfit.WonAtLevel == 7);
        long Prize(bool isBought)
        {
            using var player = new ServerPlayer(new() { Level = 6 });
            return player.Act(turn =>
            {
                if (isBought) Prizes.Credit(turn, Trigger.IAP, new RewardDataObject("skin", outfit.Id));
                Restaurants.LevelUp(turn);
                var prize = turn.Player.Rewards.Pending.Single().ContainedRewards;
                Assert.Equal(!isBought, prize.Exists(reward => reward.Name == "skin"));
                int before = turn.Player.Wallet.Energy;
                if (isBought) Prizes.Credit(turn, Trigger.LevelUpReward, new RewardDataObject("skin", outfit.Id));
                return prize.Single(reward => reward.Name == "energy").Value + turn.Player.Wallet.Energy - before;
            });
        }
        Assert.Equal(2 * Bistro.GameServer.Shop.Catalogue.EnergyFor(level: 7, 7.99, 0.6).Value, Prize(isBought: true) - Prize(isBought: false));
    }

    [Fact]
    public void EveryOutfitIsDrawnAndNamedAndAStrangeOneFallsBack()
    {
        using var game = new TestGame();
        game.Asset<ChefSkinConfig>().ParseChefConfig(Chefs.Catalogue);
        var chef = game.Show(new ChefView { Size = new(60) });
        foreach (var outfit in Outfits.All)
        {
            chef.Show(outfit.Id);
            game.Screenshot(64).Dispose();
            Assert.Equal(outfit.Name, chef.Skin);
            Assert.DoesNotContain("NOT_FOUND", game.Asset<ChefTexts>().OutfitName(outfit.Id));
        }
        chef.Show(chefId: 7, skinId: 2008);
        Assert.Equal(("Corgi", "BaseOutfit"), (chef.Data.Name, chef.Skin));
    }

    [Fact]
    public void TheFourthOutfitIsWornAndItsShelfPaysInTheWardrobe()
    {
        using var game = ChefGame.Start(level: 7);
        var heard = game.Hear("PlayStarParticleAnimation", "OutfitCollectionPopupClosed");
        int energy = game.Energy;
        Win(game, 1004, "WearOutfit");
        Assert.Equal(("Gardener", "+1%"), (game.TextOf("WonName"), game.TextOf("WonBoost")));
        game.Tap("WearOutfit");
        game.Choose("WearOutfit");
        Assert.Equal(1, game.Server.Requests.Count(path => path.EndsWith("set-chef-skin")));

        game.Until(() => game.Shows("Stand1004"));
        game.Advance(0.5);
        game.PressKey(Key.Back);
        var shelves = game.Find("Stand1004").Parent!.Parent!.Children.OfType<OutfitShelf>().ToArray();
        Assert.Equal([false, true, true, true, true], shelves.Select(shelf => shelf.IsShelfLocked));
        game.ClaimReward();
        game.Advance(3);
        Assert.Equal([false, false, true, true, true], shelves.Select(shelf => shelf.IsShelfLocked));
        Assert.Contains("0/4", game.Find("WardrobeProgress").Words());

        game.Choose("CloseButton");
        Assert.Equal(["PlayStarParticleAnimation", "OutfitCollectionPopupClosed"], heard);
        Assert.Equal((1004, energy + 50, false), (game.Chefs().CurrentSkinId, game.Energy, game.IsLocked));
    }

    [Fact]
    public void AChestOnAShelfIsOpenedInFrontOfTheWardrobe()
    {
        using var game = ChefGame.Start(level: 7);
        Win(game, 1004, "WearOutfit");
        game.Change(turn => turn.Player.Rewards.Pending.Single().ContainedRewards.Add(new("chest", ChestTypes.Common)));
        game.Advance(0.6);
        game.PressKey(Key.Space);
        game.Until(() => game.Shows("Stand1004"));
        game.ClaimReward();
        game.Until(() => game.IsOn("IsChestOpeningActive"));
        game.Until(() =>
        {
            if (game.IsOn("IsChestOpeningActive")) game.Tap(GameHost.CanvasSize / 2);
            return game.Shows("Stand1004");
        });
        game.Advance(5);
        game.Choose("CloseButton");
        Assert.Equal((0, false), (game.Server.Act(turn => turn.Player.Chests.Pending.Count), game.IsLocked));
    }

    [Fact]
    public void AFirstOutfitHiresItsChef_ForWhomTheShopSellsExperienceAgain()
    {
        using var game = ChefGame.Start(level: 25);
        game.Change(turn => turn.Player.Chefs.Owned[0].Level = 20);
        game.Raise("RequestConfigsChefs");
        game.Advance(0.5);
        Assert.False(SellsExperience());
        Win(game, 2001, "ContinueChef");
        Assert.Equal(("Clawdius", false), (game.TextOf("WonName"), game.Shows("WearOutfit")));
        game.PressKey(Key.Back);
        game.Advance(0.6);
        Assert.Equal((true, 1, false), (game.Chefs().GetChefWithId(2).IsChefAvailable, game.Chefs().CurrentChefId, game.IsLocked));
        Assert.True(SellsExperience());

        bool SellsExperience() => game.Asset<ShopSections>().Chef.Exists(offer => offer.IsAvailable);
    }

    [Fact]
    public void OutfitsThatWereWonTogetherArePresentedOneAfterTheOther()
    {
        using var game = ChefGame.Start(level: 11);
        Win(game, 2001, "ContinueChef", also: 3001);
        string first = game.TextOf("WonName");
        game.Choose("ContinueChef");
        game.Until(() => game.TryFind("ContinueChef") is Button { IsInteractable: true });
        Assert.NotEqual(first, game.TextOf("WonName"));
        game.Choose("ContinueChef");
        Assert.Equal((false, false), (game.Shows("WonName"), game.IsLocked));
    }

    [Fact]
    public void TheViewerStepsThroughWhatIsOwnedAndWearsIt()
    {
        using var game = ChefGame.Start(level: 11);
        game.GoToChefs();
        game.Choose("Wardrobe");
        Assert.Contains("1/4", game.Find("WardrobeProgress").Words());
        game.Choose("Tab2");
        Assert.True(game.Shows("WardrobeLocked") && !game.Shows("Stand1001"));
        game.Choose("Tab1");
        game.Choose("Stand1005");
        game.Choose("NextOutfit");
        Assert.False(game.Shows("SelectOutfit"));
        game.Choose("PreviousOutfit");
        game.Choose("SelectOutfit");
        Assert.Equal((1005, false), (game.Chefs().CurrentSkinId, game.Shows("SelectOutfit")));
    }

    private static void Win(ServicesGame game, int outfit, string button, int? also = null)
    {
        foreach (int won in new[] { outfit, also ?? 0 }.Where(won => won > 0))
            game.Change(turn => PendingRewards.Grant(turn, Trigger.LevelUpReward, new Bistro.Wire.RewardDataObject("skin", won)));
        game.Raise("StartLevelUpPendingRewardsQueue");
        game.Until(() => game.Shows("Claim"));
        game.Advance(1.2);
        game.Tap("Claim");
        game.Until(() => game.TryFind(button) is Button { IsInteractable: true });
    }
}
