using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.World;

public sealed class BuildTests : IDisposable
{
    private readonly RestaurantGame game = new();

    private string AllStars => ((Counter)game.Find("Stars")).Text;

    public void Dispose() => game.Dispose();

    [Fact]
    public void FourQuickTapsArePaidAtOnceAndBuiltOneAfterTheOther()
    {
        game.HaveBuilt(0, 12, 22, 31, coins: 500_000);
        long left = 500_000 - RestaurantGame.Price("building", 0) - RestaurantGame.Price("farm", 12)
            - RestaurantGame.Price("vehicle", 22) - RestaurantGame.Price("statue", 31);
        int stars = int.Parse(AllStars, CultureInfo.InvariantCulture);
        foreach (string item in MetaData.KitchenItems) game.Tap($"Build_{item}");
        game.Tap("Build_building");
        Assert.Equal((left, 1), (game.Coins, game.Server.Requests.Count(path => path == "restaurant/build")));

        game.Advance(0.3);
        game.Host.SetInBackground(true);
        game.Host.SetInBackground(false);
        game.Raise("RequestPlayerState");
        game.Advance(0.3);
        // The player owns the new stars already, but his counter shows them only when they have flown there.
        Assert.Equal(($"{stars}", true), (AllStars, game.Amount("PlayerStar") > stars));
        game.Advance(3.7);

        Assert.Equal([1, 2, 3, 3], game.Stages);
        Assert.Equal($"{stars + 4}", AllStars);
        Assert.Equal((left, left, "9/20", false), (game.Coins, game.CoinsOnServer, game.StarBar, game.IsLocked));
        Assert.Equal([false, false, false, true], game.Reported("build").Select(line => line.Contains("is_repair=1")));
        Assert.All(MetaData.KitchenItems, item => Assert.True(((Button)game.Find($"Build_{item}")).IsInteractable));
    }

    /// <summary>
    /// Somebody has wrecked the farm, and the player taps to build on it before he can see that. He must be told that he has repaired it
    /// instead, even if the reply to another build has just told the game of the wreck.
    /// </summary>
    [Theory]
    [InlineData("Build_farm")]
    [InlineData("Build_building", "Build_farm")]
    public void WhoBuildsOnWhatWasWreckedUnseenIsToldThatHeHasRepairedIt(params string[] taps)
    {
        game.HaveBuilt(22, 22, 22, 22, coins: 5_000_000);
        game.Server.Act(turn => Restaurants.Hit(turn, "farm"));
        foreach (string button in taps) game.Tap(button);
        game.Until(() => (game.TryFind("Message") as Text)?.Value == "Somebody wrecked it first! You've repaired it instead.");
        game.Advance(4);
        Assert.Equal([taps.Length + 1, 2, 2, 2], game.Stages);
        Assert.Equal($"{7 + taps.Length}/20", game.StarBar);
    }

    /// <summary>
    /// The sparks of a new star must begin where the star appears. The game uses the same object for the next star, whose sparks must not
    /// begin at the counter, where the last one has vanished.
    /// </summary>
    [Fact]
    public void AStarBeginsToSparkleWhereItAppears()
    {
        game.HaveBuilt(0, 12, 22, 32, coins: 500_000);
        for (int star = 0; star < 2; star++)
        {
            game.Tap("Build_building");
            game.Until(() => game.Shows("FlyingStar"));
            Assert.InRange(game.Find("FlyingStar").Children.OfType<Particles>().Single().Count, 0, 3);
            game.Advance(4);
        }
    }

    [Fact]
    public void TheStarsOfCardsBuildNothing()
    {
        game.HaveBuilt(12, 0, 0, 0, coins: 0);
        game.Asset<IntVariable>("ParticleCountToAnimate").Value = 3;
        game.Raise("PlayStarParticleAnimation");
        game.Advance(3);

        Assert.Equal("1/20", game.StarBar);
    }

    /// <summary>
    /// The player builds three items while the reply with a new day is on its way. It must not disturb what he is building.
    /// </summary>
    [Fact]
    public void ANewDayLeavesTheBuildsThatRunAlone()
    {
        game.HaveBuilt(0, 0, 0, 0, coins: 100_000);
        game.Server.Api.Faults.Always = new() { DelaySeconds = 1.5 };
        game.Raise("DayEnded");
        game.Until(() => game.Server.Requests[^1] == "init");
        foreach (string item in MetaData.KitchenItems[..3]) game.Tap($"Build_{item}");
        game.Advance(11);

        Assert.Equal([1, 1, 1, 0], game.Stages);
        Assert.Equal((game.CoinsOnServer, "3/20", false), (game.Coins, game.StarBar, game.IsLocked));
    }

    [Theory]
    [InlineData("refused", 0)]
    [InlineData("reply lost", 1)]
    [InlineData("reply unreadable", 1)]
    public void TroubleWithTheSecondOfThreeBuildsChargesNothingTwiceAndLeavesNoLock(string trouble, int farmStars)
    {
        game.HaveBuilt(0, 0, 0, 0, coins: 100_000);
        var stars = game.Hear("StarFitPlace");
        int builds = 0;
        game.Server.Script = path => path == "restaurant/build" && trouble == "refused" && ++builds == 2
            ? new(200, """{"isSuccess":false}""")
            : null;
        game.Server.Api.Faults.Next = request => request.Path.EndsWith("build") && trouble != "refused" && ++builds == 2
            ? new() { CutReply = trouble == "reply lost", NotJson = trouble == "reply unreadable" }
            : null;
        foreach (string item in MetaData.KitchenItems[..3]) game.Tap($"Build_{item}");
        game.Advance(7);

        long paid = RestaurantGame.Price("building", 0) + RestaurantGame.Price("vehicle", 0) + farmStars * RestaurantGame.Price("farm", 0);
        Assert.Equal([1, farmStars, 1, 0], game.Stages);
        Assert.Equal((100_000 - paid, 100_000 - paid, false), (game.Coins, game.CoinsOnServer, game.IsLocked));
        Assert.Equal($"{2 + farmStars}/20", game.StarBar);
        if (trouble == "refused") Assert.Equal(2, stars.Count);
    }

    [Fact]
    public void TooFewCoinsLeadToTheOfferAndExactlyEnoughBuild()
    {
        long price = RestaurantGame.Price("statue", 0);
        game.HaveBuilt(0, 0, 0, 0, coins: price);
        Assert.Equal([false, false, false, true], game.Screen.Buttons.CreateButtonAvailabilityArray());
        game.Tap("Build_statue");
        game.Advance(3);
        Assert.Equal((0, 1), (game.CoinsOnServer, game.Stages[3]));

        game.Tap("Build_farm");
        Assert.Equal(RestaurantGame.Price("farm", 0), game.Asset<LongVariable>("RequiredCoinForUpgrade").Value);
        Assert.Equal("ID_Popup_OutOfCoin", game.Asset<IDVariableHolder>("ID_Clicked").Value!.Name);
        Assert.Single(game.Server.Requests, "restaurant/build");
    }

    [Theory]
    [InlineData(-3)]
    [InlineData(600)]
    public void AWonDiscountIsShownAndChargedUntilItEnds(int stateSecondsAfterTheEnd)
    {
        long full = RestaurantGame.Price("farm", 0);
        game.Server.Act(turn =>
            PendingRewards.Grant(turn, Trigger.LevelUpReward, [Boosters.Prize(BoosterKind.VillageMania)]));
        game.HaveBuilt(0, 0, 0, 0, coins: full);
        game.Raise("StartLevelUpPendingRewardsQueue");
        game.Advance(2);
        game.Tap("Claim");
        game.Until(() => !game.IsLocked);
        long lowered = game.Screen.Buttons.RequiredCurrency(1);
        Assert.InRange(lowered, 1, full - 1);
        Assert.Contains(game.Find("Build_farm").Words(), words => words.EndsWith('%'));

        game.Tap("Build_farm");
        game.Advance(3);
        Assert.Equal((full - lowered, full - lowered), (game.Coins, game.CoinsOnServer));

        long secondsLeft = game.Screen.Buttons.BoosterConfigVillageMania.CountdownData.RemainingTimeCountdown;
        game.Calendar.Advance(TimeSpan.FromSeconds(secondsLeft + stateSecondsAfterTheEnd));
        game.HaveBuilt(0, 0, 0, 0);
        game.Advance(7);
        Assert.Equal(full, game.Screen.Buttons.RequiredCurrency(1));
        Assert.DoesNotContain(game.Find("Build_farm").Words(), words => words.EndsWith('%'));
    }

    [Fact]
    public void ADamagedItemSmokesACraterDoesNotAndAVideoRepairs()
    {
        game.HaveBuilt(51, 10, 52, 32, coins: 0);
        game.Advance(2);
        Assert.Equal([true, false, false, false], game.Screen.Skin.DamagedItemAnimations.Select(smoke => smoke.IsActive));
        Assert.Equal((BuildButtonState.CantRepair, false), (game.Screen.Buttons[0].State, game.Screen.Buttons[2].IsActive));

        game.Tap("RepairAd");
        game.Advance(6);
        game.Tap("CloseAd");
        game.Advance(4);

        Assert.Equal(52, game.Server.Act(turn => turn.Player.Restaurant.Structures.Get("building")));
        Assert.Equal(("13/20", false, false), (game.StarBar, game.Screen.Skin.MetaItems[0].Sprite.IsDamaged, game.IsLocked));
    }

    [Fact]
    public void OnTheBottomOfTheSeaDamageBubblesInsteadOfBurning()
    {
        var skin = game.Screen.Skin;
        foreach (int level in (int[])[24, 25, 65])
        {
            skin.SetMetaSkinSpritesForLevel(level, game.Asset<MetaData>("VisitPlayerMetaData"));
            Assert.Equal(level != 24, skin.DamagedItemAnimations[0].IsUnderWater);
        }
    }

    [Fact]
    public void AfterARepairForCoinsTheVideoIsOfferedForTheNextDamagedItem()
    {
        game.HaveBuilt(31, 31, 0, 0);
        game.Tap("Build_building");
        game.Advance(3);
        Assert.Equal(game.Find("Build_farm").Position.X, game.Find("RepairAd").Position.X);
    }

    [Fact]
    public void WhoMissesTheVideoThatRepairsPaysNothing()
    {
        game.HaveBuilt(31, 0, 0, 0);
        long coins = game.Coins;
        game.Tap(game.Find("Build_building").ToCanvas(new(112, 21)));
        game.Advance(3);
        Assert.Equal(coins, game.Coins);
    }

    [Fact]
    public void AnothersRestaurantHasNoButtonsAndEveryWayBackBringsTheOwn()
    {
        game.HaveBuilt(12, 0, 0, 0);
        var target = game.Asset<MetaData>("HeistPlayerMeta");
        target.SetLevel(31);
        for (int item = 0; item < 4; item++) target.SetLevelAtIndex(item, $"{item + 2}21");
        var sets = game.Hear("AddressableMetaSkinSetOperationCompleted");

        game.Screen.Skin.SetHeistMetaSkinSprites();
        game.Raise("RequestPlayerState");
        game.Until(() => sets.Count == 1);
        Assert.Equal([2, 3, 4, 5], game.Stages);
        Assert.All(["Build_farm", "Smoke0"], name => Assert.Null(game.TryFind(name)));

        game.Asset<Transitions>().Play(TransitionType.SceneTransitionToReturnFromVariousPlacesToCoreScreenClosed);
        game.Advance(3);
        Assert.Equal([1, 0, 0, 0], game.Stages);
        Assert.True(game.Screen.Buttons[1].IsActive);
    }

    [Fact]
    public void TheTutorialBuildsTwoStarsWithoutTheServer()
    {
        game.Screen.Upgrades.SetPlayerMetaLevelForTutorial(0);
        game.Screen.Buttons.Clicked = game.Screen.Upgrades.UpgradeMetaAtIndexForTutorial;
        for (int tap = 0; tap < 3; tap++)
        {
            game.Tap("Build_statue");
            game.Advance(3);
        }
        Assert.Equal((2, "2/20", false), (game.Stages[3], game.StarBar, game.IsLocked));
        Assert.DoesNotContain("restaurant/build", game.Server.Requests);
    }
}
