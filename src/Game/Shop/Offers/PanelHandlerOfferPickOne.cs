using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>Three packs side by side, of which the player buys one. A fourth product, if there is one, buys them all.</summary>
public sealed class PanelHandlerOfferPickOne : PanelHandlerOffer
{
    private const int ColumnCount = 3;
    private const float ColumnTargetY = 43, ScreenHeight = 1200, Away = 600, SlideSeconds = 0.5f, Stagger = 0.1f;
    private static readonly Easing SlideIn = Ease.OutBackBy(0.9f);

    private readonly OfferPickOneColumn[] pickOneColumns =
        [.. Enumerable.Range(0, ColumnCount).Select(i => new OfferPickOneColumn { Name = $"Column{i}", Position = new((i - 1) * 204, 0) })];
    private readonly OfferHeader header = new() { Position = new(0, -430) };
    private readonly CrossButton closeButton = new() { Position = new(268, -480) };
    private readonly ToastPlate textAvailable = new() { Name = "Available", Position = new(0, 410) };
    private readonly Text textBuyAll = OfferFrame.Label("BuyAllText", -46, 30);
    private readonly PriceButton buyAllButton = new() { Position = new(0, 30), Size = new(340, 96) };
    private readonly Panel buyAllPanel = new()
    {
        Name = "BuyAll", Position = new(0, SpinPlace.Bottom + 20), Size = new(460, 190), Radius = 34,
    };
    private readonly TimeLeft timer = new(type: TimerType.Hms);

    /// <summary>The parts of the popup that slide in after the packs: where each rests, and how far from there it starts.</summary>
    private (SceneObject Part, float Y, float Offset)[] trimmings = [];

    protected override bool ScaleAnimation => false;
    protected override float MoveOutAnimationDuration => 0.3f;

    private bool HasBuyAll => Offers.Count > ColumnCount && Offers[ColumnCount] is { IsAvailable: true, StoreProduct: not null };

    public override bool CheckQueueAvailability() =>
        Offers.Take(ColumnCount).All(offer => offer.IsAvailable && offer.Rewards.ContainedRewards.Count > 0);

    public override void ShowPanel(float delay) => base.ShowPanel(delay: 0);

    public override void HidePanel()
    {
        if (CurrentPanelStatus == PanelStatus.Visible)
        {
            foreach (var column in pickOneColumns) Slide(column, ColumnTargetY + ScreenHeight, MoveOutAnimationDuration).Ease(Ease.OutQuad);
            foreach (var (part, y, offset) in trimmings) Slide(part, y + offset, MoveOutAnimationDuration).Ease(Ease.OutQuad);
        }
        base.HidePanel();
    }

    protected override void Fill()
    {
        var design = Design<DesignConfigProductCell>().GetCurrentDesignConfig();
        header.Show(design.Look, OfferTitle);
        for (int i = 0; i < ColumnCount; i++) pickOneColumns[i].Show(Offers[i], design.ColumnColors[i], design.Look.HasSnow);
        buyAllPanel.IsActive = HasBuyAll;
        buyAllPanel.Color = design.Look.Color;
        textAvailable.IsActive = !HasBuyAll;
        if (HasBuyAll) buyAllButton.ShowPrice(Offers[ColumnCount]);
        textAvailable.Text = AvailableText;
        textBuyAll.Value = LocalizationManager.PopupOfferBody("buy_all");
        timer.Countdown = Offer.CountdownData;
        // The clock stands close below the lowest part.
        trimmings[^1].Y = HasBuyAll ? 654 : 484;
        PlayMoveIn();
    }

    protected override SceneObject CreatePanel()
    {
        closeButton.Clicked = HidePanel;
        buyAllPanel.Children.Add(textBuyAll, buyAllButton);
        trimmings = [Above(header), Above(closeButton), Below(textAvailable), Below(buyAllPanel), Below(timer)];
        return new()
        {
            Name = "Offer", Size = new(620, 1240),
            Children = { header, pickOneColumns[0], pickOneColumns[1], pickOneColumns[2], textAvailable, buyAllPanel, timer, closeButton },
        };

        static (SceneObject, float, float) Above(SceneObject part) => (part, part.Position.Y, -Away);
        static (SceneObject, float, float) Below(SceneObject part) => (part, part.Position.Y, Away);
    }

    private static Tween Slide(SceneObject part, float y, float seconds)
    {
        part.KillTweens();
        // The columns come up past the place where SPIN was pressed.
        part.TakesPresses = true;
        return part.MoveTo(part.Position with { Y = y }, seconds).OnComplete(() => part.TakesPresses = false);
    }

    private void PlayMoveIn()
    {
        for (int i = 0; i < ColumnCount; i++) Enter(pickOneColumns[i], ColumnTargetY, ScreenHeight, i * Stagger);
        foreach (var (part, y, offset) in trimmings) Enter(part, y, offset, ColumnCount * Stagger);

        static void Enter(SceneObject part, float y, float offset, float delay)
        {
            part.Position = part.Position with { Y = y + offset };
            Slide(part, y, SlideSeconds).Delay(delay).Ease(SlideIn);
        }
    }
}

/// <summary>One of the packs from which the player picks.</summary>
public sealed class OfferPickOneColumn : Panel
{
    private const float CellSize = 100;

    private readonly UIRewardBackground rewards = new() { Size = new(160, 450), CellSize = new(CellSize), ColumnCount = 1 };
    private readonly PriceButton buyButton = new() { Position = new(0, 238), Size = new(172, 86) };
    private readonly Picture snow = new() { Source = "offers/Snow", Anchor = Place.Top, Position = new(0, 4), Size = new(200, 24) };

    public OfferPickOneColumn()
    {
        (Size, Radius) = (new(194, 610), 30);
        Children.Add(OfferFrame.Tray(new(0, -54), new(168, 470), rewards), buyButton, snow);
    }

    public void Show(PlayerProduct offer, SurfaceColor color, bool hasSnow)
    {
        int count = offer.Rewards.ContainedRewards.Count;
        Color = color;
        snow.IsActive = hasSnow;
        rewards.CellSpacing = new(0, (rewards.Size.Y - count * CellSize) / (count + 1));
        OfferFrame.Fill(rewards, offer.Rewards);
        buyButton.ShowPrice(offer);
    }
}
