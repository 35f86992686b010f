/*
 * Lets the player earn merchant tokens with missions on one tab and spend them on offers on the
 * other. Fill sets both tabs whichever is shown, and ShowTab only switches which parts are active.
 * A mission claim flies points to the purse, counts the tokens and then redraws rows and offers. A
 * purchase blocks the content when it is requested, and its response either plays the flight into
 * the bag or unblocks. Both animations count from currentTokenAmount to PlayerMerchantToken, which
 * must hold its new value by then.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>Missions that pay the merchant's tokens on one tab, and what he sells for them on the other.</summary>
public sealed class PanelHandlerMerchantMadness : PanelHandlerAchievements
{
    private const int AnimatedRows = 5, OffersInARow = 3;
    private static readonly Vector2 OfferStep = new(182, 300);

    public IntVariable PlayerMerchantToken = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;

    private readonly MissionList missions = new() { Size = new(552, 754) };
    private readonly Scroll rewardsContent = new() { Size = new(552, 754), Content = new() { RelativeSize = Vector2.UnitX } };
    private readonly List<MerchantMadnessShopProduct> merchantOffers = [];
    private readonly PushButton missionsTab = new() { Name = "MissionsTab", Size = new(262, 76) };
    private readonly PushButton rewardsTab = new() { Name = "RewardsTab", Size = new(262, 76) };
    private readonly Badge missionNotification = new() { Position = new(-12, 6) }, rewardNotification = new() { Position = new(-12, 6) };
    private readonly Picture icon = new() { Source = "Rewards_merchant_token", Anchor = Place.Left, Size = new(64) };
    private readonly Text textMerchantToken =
        new() { Name = "Tokens", Position = new(14, -2), Size = new(84, 44), Style = Ui.Title.Golden };
    private readonly UIInventory bag = new() { Object = { Size = new(96) } };
    /// <summary>
    /// The amount last written by ShowTokens. It can lag behind PlayerMerchantToken, and
    /// CountTokens starts from it, so change it through ShowTokens only.
    /// </summary>
    private long currentTokenAmount;

    protected override string Title => LocalizationManager.MerchantMadnessTitle();

    [Hears("RequestMerchantMadnessOfferClaim")]
    public void OnRequestMerchantMadnessOfferClaim()
    {
        bag.CloseContentIfVisible();
        SetContentBlocker(true);
    }

    [Hears("ResponseMerchantMadnessOfferClaim")]
    public void OnMerchantMadnessOfferClaim()
    {
        // Stays null when the claim failed, and then nothing is reported or put into the bag. A
        // purchase is reported even if the popup is no longer active, but then
        // OnClosedAchievementsPanel is raised in place of the animation.
        var offer = Config.IsOfferClaimSuccess ? Config.GetClaimedMerchantOffer() : null;
        if (offer != null) AchievementAnalytics.MerchantMadnessPurchase();
        if (!IsPanelActive) OnClosedAchievementsPanel.Raise();
        else if (offer != null) PlayBlocking(show => PutIntoBag(show, offer), "CashMachineSFX");
        else SetContentBlocker(false);
    }

    protected override void CreateContent()
    {
        (missionsTab.Text, rewardsTab.Text) =
            (LocalizationManager.AchievementText("Missions"), LocalizationManager.AchievementText("Rewards"));
        (missionsTab.Clicked, rewardsTab.Clicked) = (() => ShowTab(isMissions: true), () => ShowTab(isMissions: false));
        missionsTab.Children.Add(missionNotification);
        rewardsTab.Children.Add(rewardNotification);
        var purse = new Panel { Color = PanelColor.Night, Size = new(130, 52), EdgeDepth = 4, Radius = 24 };
        purse.Children.Add(icon, textMerchantToken);
        Put(purse, 206, -186);
        Put(NewInfoButton(() => IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>().ShowPanelMerchantMadnessInfo()), 56, -234);
        Put(missionsTab, 290, -138);
        Put(rewardsTab, 290, 138);
        Put(missions, 721);
        Put(rewardsContent, 721);
        Put(bag, 184, 216);
    }

    protected override void Fill()
    {
        ShowTokens(PlayerMerchantToken.Value);
        // Each Fill gives the bag a new reward, as PutIntoBag appends to this object and would
        // otherwise go on from earlier purchases.
        bag.SetRewardData(new() { Id = "" });
        bag.UpdateCount();
        ShowTab(isMissions: true);
        SetOffers();
        SetRows();
    }

    protected override void CreateRowAnimation(Sequence show) => missions.Enter(show, EntranceDelay, AnimatedRows);

    protected override void ReportClaim() => AchievementAnalytics.MerchantMadnessAchievementCompleted();

    protected override void OnAchievementClaim(Sequence show)
    {
        // If the claimed mission has no row, only the flight and the sinking are left out; the
        // count and the redraws below still run.
        if (missions.RowOf(Config.ClaimedAchievementId) is { } row)
        {
            show.FlyPoints(row.RightIcon, icon, 0.8f, height: -1);
            missions.Sink(show, row, new(Shrink: 1.25f, Move: 1.5f, Grow: 1.75f, OthersRise: 1.5f));
        }
        // The redraws wait until 2, later than the last figure given to Sink (1.75), so that they
        // don't disturb rows that still move.
        show.Insert(0.8, CountTokens(0.4f)).Call(2, SetIsPopupDisplayedBefore).Call(2, SetRows).Call(2, SetOffers);
    }

    private void PutIntoBag(Sequence show, AchievementConfig.MerchantOffer offer)
    {
        // Only the first reward of an offer goes into the bag. The id is the number of rewards
        // held, so it changes with each one added: "1", then "2".
        bag.RewardData.ContainedRewards.AddRange(offer.Rewards.ContainedRewards.Take(1));
        bag.RewardData.Id = $"{bag.RewardData.ContainedRewards.Count}";
        if (merchantOffers.Find(product => product.Id == offer.Id) is { } bought)
            show.FlyPrize(bought.UIRewardBackground, offer.Rewards, bag, 1, height: 1, scale: 0.5f);
        show.Insert(0, CountTokens(0.25f)).Call(1, bag.UpdateCountWithText).Call(1, bag.PlayBounceAnimation).Call(2.16, SetOffers);
    }

    private void ShowTab(bool isMissions)
    {
        missions.IsActive = isMissions;
        rewardsContent.IsActive = !isMissions;
        bag.Object.IsActive = !isMissions;
        (missionsTab.Color, rewardsTab.Color) = isMissions ? (ButtonColor.Gold, Design.Color) : (Design.Color, ButtonColor.Gold);
        rewardsContent.Offset = 0;
    }

    private void SetRows()
    {
        missions.Show(Config, Config.Achievements.Values);
        SetMissionsNotification();
    }

    private void SetOffers()
    {
        // Products are reused by position and never removed. If 7 offers shrink to 5, the last two
        // products are hidden, and Zip stops after the fifth, so they keep their old data unseen.
        var offers = Config.MerchantOffers.Values.ToList();
        while (merchantOffers.Count < offers.Count) AddProduct();
        foreach (var (i, product) in merchantOffers.Index()) product.Object.IsActive = i < offers.Count;
        foreach (var (product, offer) in merchantOffers.Zip(offers)) product.SetData(offer);
        // Rounds up to whole rows, so that a row begun still gets its full height: 7 offers give
        // (7 + 2) / 3 = 3 rows, or 900.
        rewardsContent.Content.Size = new(0, (offers.Count + OffersInARow - 1) / OffersInARow * OfferStep.Y);
        SetRewardsNotification();
    }

    private void SetMissionsNotification() => missionNotification.Show(Config.CollectibleAmount.Value > 0, "!");

    private void SetRewardsNotification() => rewardNotification.Show(
        Config.MerchantOffers.Values.Any(offer => !offer.IsSoldOut && offer.Price < PlayerMerchantToken.Value), "!");

    private void AddProduct()
    {
        // The count before adding is the new product's index. Index 5 gives row 1 and column 2, so
        // the position is (1, 1.5) times OfferStep, or (182, 450). Column 1 lies in the middle.
        var (row, column) = Math.DivRem(merchantOffers.Count, OffersInARow);
        merchantOffers.Add(new() { Object = { Anchor = Place.Top, Position = new Vector2(column - 1, row + 0.5f) * OfferStep } });
        rewardsContent.Content.Children.Add(merchantOffers[^1]);
    }

    private Tween CountTokens(float seconds) =>
        textMerchantToken.Count(currentTokenAmount, PlayerMerchantToken.Value, seconds, ShowTokens).Ease(Ease.OutCirc);

    private void ShowTokens(long tokens) => (currentTokenAmount, textMerchantToken.Value) = (tokens, $"{tokens}");
}
