using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Tests.Ui;

public sealed class TopBarTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly SceneObject bar;

    public TopBarTests() => bar = game.Put(new PanelHandlerTopBar()).Object;

    private float Height => bar.Children[0].Position.Y;

    public void Dispose() => game.Dispose();

    [Fact]
    public void ItMakesWayForSideScreensAndReturnsWithWhatTheyNeed()
    {
        game.Asset<TransitionStateMachine>().TransitionTypeIndex =
            TransitionType.GoingFromCoreToTrailGameScreen;
        game.Raise("SceneTransitionToDisplaySide");
        Assert.Equal(-200, Height);
        game.Advance(1);
        Assert.Equal(0, Height);
        var wentBack = game.Hear("OnButtonClickedTopBarBack");
        game.Tap("Back");
        game.Asset<BoolVariable>("IsScreenChangeLocked").Value = true;
        game.Tap("Back");
        Assert.Single(wentBack);
        Assert.Throws<InvalidOperationException>(() => game.Find("Stars"));

        game.Raise("SceneTransitionReturnFromSide");
        game.Advance(1);
        Assert.True(Height == 0 && game.Find("Stars").IsLive);
    }

    [Fact]
    public void CollectedRewardsCountWhenTheyHaveArrived()
    {
        game.Advance(0.1);
        game.Raise("RequestCollectPendingRewardsAllSelectedIds");
        (game.Asset<LongVariable>("PlayerCoin").Value, game.Asset<IntVariable>("PlayerStar").Value) = (5000, 1200);
        foreach (var (raised, coins, stars) in new[]
        {
            ("ResponsePlayerState", "0", "0"), ("SpecialTriggerCoinParticle", "5,000", "0"), ("StarFitPlace", "5,000", "1"),
            ("RewardBatchEnded", "5,000", "1200"),
        })
        {
            game.Raise(raised);
            game.Advance(1.5);
            Assert.Equal((coins, stars), (((Counter)game.Find("Coins")).Text, ((Counter)game.Find("Stars")).Text));
        }
    }

    [Fact]
    public void TheMenuComesWithTheSecondLevelAndCountsWhatWaitsInIt()
    {
        Assert.Null(game.TryFind("Menu"));
        game.Asset<IntVariable>("PlayerLevel").Value = 2;
        game.Asset<IntVariable>("HelpshiftUnreadMessageCount").Value = 7;
        game.Asset<MenuBadge>().Counts.Add(() => 3);
        game.Raise("ResponsePlayerState");
        Assert.Equal("4", ((Badge)game.Find("Menu").Find("Badge")!).Text);
    }

    [Fact]
    public void ItShowsWhatAnOfferToGoOnCostsAndLeavesWhenThatIsPaid()
    {
        game.Raise("SceneTransitionToDisplaySide");
        game.Asset<BoolVariable>("EagleGameIsOfferInDiamonds").Value = true;
        game.Asset<PopupOpener>().Open(game.Asset<StringVariable>("ID_Popup_EagleGameFailOffer"));
        game.Advance(1.1);
        Assert.True(Height == 0 && game.TryFind("Diamonds") != null && game.TryFind("Coins") == null);

        game.Asset<BoolVariable>("EagleGameIsOfferPaid").Value = true;
        game.Raise("UpdateCoinBarAfterEagleGamePayOffer");
        game.Advance(1.6);
        Assert.True(Height == -200 && game.TryFind("Diamonds") == null && bar.Layer == Layers.TopBar);
    }

    [Fact]
    public void ItLearnsHowManyShieldsThereCanBeAlsoAfterTheShields()
    {
        game.Asset<IntVariable>("PlayerShield").Value = 2;
        game.Raise("ResponsePlayerState");
        game.Advance(1);
        game.Asset<PlayerShieldConfig>().MaxShield = 3;
        game.Raise("ResponseInitialConfig");
        Assert.Equal("2/3", ((Counter)game.Find("Shields")).Text);
    }

    /// <summary>
    /// The player loses a shield while the bar at the top is out of sight, as it is during a raid. When the bar is back, it must first show
    /// the old number and then break the shield.
    /// </summary>
    [Fact]
    public void AShieldThatIsLostOutOfSightBreaksWhenTheBarIsBack()
    {
        game.Asset<PlayerShieldConfig>().MaxShield = 3;
        SetShields(2);
        game.Raise("SceneTransitionToDisplaySide");
        SetShields(1);
        game.Raise("SceneTransitionReturnFromSide");
        game.Advance(0.8);
        Assert.Equal((false, "2/3"), (game.Shows("ShieldLoss"), ((Counter)game.Find("Shields")).Text));
        game.Advance(0.4);
        Assert.Equal((true, "1/3"), (game.Shows("ShieldLoss"), ((Counter)game.Find("Shields")).Text));

        void SetShields(int count)
        {
            game.Asset<IntVariable>("PlayerShield").Value = count;
            game.Raise("ResponsePlayerState");
            game.Advance(1);
        }
    }

    [Theory]
    [InlineData(320, -50)]
    [InlineData(640, -100)]
    [InlineData(-320, 0)]
    public void ItRisesAsTheChefsPageComesIn(float x, float height)
    {
        game.Asset<BoolVariable>("IsPanelsMovingBySwipe").Value = true;
        game.Asset<FloatVariable>("PanelPageScrollerSwipePositionX").Value = x;
        game.Advance(0.1);
        Assert.Equal(height, Height);
    }
}
