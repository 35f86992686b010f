/*
 * Shows missions as a table whose columns are sold one by one, with a plate for price and grand
 * prize above each column. Fill redraws plates, ribbon and rows from Config, both on opening and
 * after a purchase. A claim flies the prize, then redraws the rows, then checks whether the column
 * is complete. Columns are numbered from 1 in Config, while heads and rows are indexed from 0.
 */
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>
/// A table of missions with three prizes each. Every column is bought by itself, and has a grand prize for all its missions.
/// </summary>
public sealed class PanelHandlerProgressMultipack : PanelHandlerAchievements
{
    private const int AnimatedRows = 7;

    public PendingRewardsController PendingRewardsController = null!;
    public GameEvent RequestConfigProgressMultipack = null!, ResponsePlayerProgressMultipack = null!;

    private readonly RowList<ProgressMultipackRow> rows = new(rowStep: 126) { Size = new(552, 590) };
    private readonly Text ribbon = NewNote();
    private readonly List<(UIRewardBackground Prize, PriceButton Buy, Picture Bought)> heads = [];

    protected override bool CountsAsSeen => true;

    /// <summary>
    /// OfType drops the offers that have no product, so a column that can't be priced isn't listed.
    /// </summary>
    protected override IEnumerable<PlayerProduct> UnboughtProducts =>
        Config.MultiOffers.Where(offer => !offer.IsPurchased).Select(offer => offer.PlayerProduct).OfType<PlayerProduct>();

    /// <summary>Updates the multipack's popup after a column was bought. Does nothing while the popup still opens.</summary>
    [Hears("ResponsePlayerProgressMultipack")]
    public void SetPanelAfterPurchase()
    {
        // While the popup still opens, a redraw would cut into the entrance of the rows.
        if (CurrentPanelStatus == PanelStatus.Visible && !IsVisibilityAnimationOngoing) Fill();
    }

    protected override void RequestProgress(PopupWait wait, Action then)
    {
        // The wait is set up before the request is raised, so that even an immediate response is
        // noticed.
        wait.For(ResponsePlayerProgressMultipack, then);
        RequestConfigProgressMultipack.Raise();
    }

    protected override void CreateContent()
    {
        Put(ribbon, 272);
        var title = new Title { Value = LocalizationManager.TrailGameGrandPrize(), Size = new(170, 120), FontSize = 38, MaxLines = 2 };
        Put(title, 400, -180);
        SurfaceColor[] colors = [ButtonColor.Blue, ButtonColor.Purple, ButtonColor.Gold];
        foreach (var (i, color) in colors.Index())
        {
            var prize = new UIRewardBackground { Position = new(0, -36), Size = new(122) };
            var buy = new PriceButton { Name = $"Column{i + 1}", Position = new(0, 52), Size = new(104, 56) };
            var bought = new Picture { Source = "Check", Position = buy.Position, Size = new(52) };
            heads.Add((prize, buy, bought));
            var plate = new Panel { Color = color, Size = new(114, 184), Radius = 20, EdgeDepth = 6, HasShadow = false };
            plate.Children.Add(prize, buy, bought);
            Put(plate, 402, ProgressMultipackRow.PlaceOf(i + 1));
        }
        Put(rows, 798);
    }

    protected override void Fill()
    {
        SetPurchaseButtons();
        SetRibbonContent();
        SetGrandPrizes();
        SetRows();
    }

    protected override void CreateRowAnimation(Sequence show) => rows.Enter(show, EntranceDelay, AnimatedRows);

    /// <summary>
    /// Gives null when the tapped object's parent has no row, and so there is nothing to claim.
    /// </summary>
    protected override Action? ClaimLater(SceneObject tapped) => tapped.Parent?.Get<ProgressMultipackRow>()?.ClaimLater(tapped);

    protected override void OnAchievementClaim(Sequence show)
    {
        // The calls are appended so that they follow the flights: the rows keep their old look
        // until the prize has left.
        foreach (var row in rows.Rows) row.FlyPrize(show, Config.ClaimedAchievementId, PrizeTarget);
        show.AppendCall(SetRows).AppendCall(CheckColumnReward);
    }

    private AchievementConfig.MultiOffer? OfferOf(int column) => Config.MultiOffers.Find(offer => offer.Column == column);

    private void SetPurchaseButtons()
    {
        foreach (var (i, (_, buy, bought)) in heads.Index())
        {
            // A bought column shows the check mark and an unbought one with a product its price.
            // Without an offer or a product both stay hidden, so ShowPrice never gets null.
            var offer = OfferOf(i + 1);
            (bought.IsActive, buy.IsActive) = (offer is { IsPurchased: true }, offer is { IsPurchased: false, PlayerProduct: not null });
            if (buy.IsActive) buy.ShowPrice(offer!.PlayerProduct!);
        }
    }

    private void SetRibbonContent() => ribbon.Value =
        LocalizationManager.AchievementText(Config.MultiOffers.TrueForAll(offer => offer.IsPurchased) ? "AllBought" : "BuyColumns");

    private void SetGrandPrizes()
    {
        foreach (var (i, head) in heads.Index()) head.Prize.ShowPrize(OfferOf(i + 1)?.RewardData);
    }

    private void SetRows()
    {
        // Column 1 alone sets the number of rows; a longer column would not add any.
        rows.SetCount(Config.OfColumn(1).Count);
        foreach (var (i, row) in rows.Rows.Index()) row.SetData(i);
    }

    private void CheckColumnReward()
    {
        // Looks only at the column of the mission just claimed, which must already be marked as
        // claimed, or the last claim of a column would not count.
        if (Config.OfColumn(Config.GetAchievementColumn(Config.ClaimedAchievementId)).TrueForAll(mission => mission.IsClaimed))
            PendingRewardsController.CheckPendingRewardsAchievementColumnReward();
    }
}
