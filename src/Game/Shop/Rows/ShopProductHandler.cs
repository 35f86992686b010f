using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>One row of the shop: a picture, an amount and a price.</summary>
public sealed partial class ShopProductHandler(SurfaceColor color) : Component
{
    private const float TurnSeconds = 3.5f, FadeSeconds = 0.5f;

    public LocalizationManager LocalizationManager = null!;

    private Tween? firstPurchaseSequence;

    /// <summary>Whether the shop's row shows amounts in their short form, such as 5K.</summary>
    public bool UseKMB { get; set; }

    public void SetProduct(
        PlayerProduct product, long amount, long firstPurchaseAmount, Func<bool>? mayStart = null, Action? started = null)
    {
        Object.Name = product.Name;
        productImage.Source = $"shop/{product.Name}";
        textAmount.Value = Format(amount);
        (buttonPurch.MayStart, buttonPurch.Started) = (mayStart, started);
        buttonPurch.ShowPrice(product);
        productImage.IsActive = firstPurchaseAmount <= 0;
        firstPurchasePanel.IsActive = firstPurchaseAmount > 0;
        firstPurchaseSequence?.Kill();
        if (firstPurchaseAmount <= 0) return;
        firstPurchaseImage.Source = productImage.Source;
        textFirstPurchaseReward.Value = LocalizationManager.PopupShopFirstPurchaseBonus(Format(firstPurchaseAmount));
        PlayFirstPurchaseSequence();
    }

    /// <summary>Adds a second line to the amount in the shop's row, as large as the first, since it is worth as much.</summary>
    public void SetSecondAmount(string amount)
    {
        if (amount == "") return;
        (textAmount.Size, textAmount.FontSize, textAmount.MaxLines) = (new(196, 112), 40, 2);
        textAmount.Value += $"\n{amount}";
    }

    public void SetProductImage(string source, float scale) => (productImage.Source, productImage.Scale) = (source, new(scale));

    /// <summary>
    /// Shows the larger amount that a coupon brings, and strikes out the usual rewardAmount. If couponCondition is false, no coupon is in
    /// use, and only the usual amount is shown.
    /// </summary>
    public void SetDiscount(RewardData couponContent, bool couponCondition, long percent, long rewardAmount)
    {
        bool hasMore = couponCondition && couponContent.ContainedRewards.Count > 0;
        panelMore.IsActive = textDiscountedAmount.IsActive = hasMore;
        textAmount.Position = textAmount.Position with { Y = hasMore ? -26 : -5 };
        if (!hasMore) return;
        textAmount.Value = Format(couponContent.ContainedRewards[0].Value);
        textDiscount.Value = LocalizationManager.PopupGeneralDiscount(percent.ToPercent());
        textDiscountedAmount.Value = Format(rewardAmount);
    }

    public void SetChefProductAmounts(long foodAmount, long expAmount)
    {
        (textAmount.FontSize, textAmount.Style, textAmount.MaxLines) = (30, ShopParts.OnPaper, 2);
        textAmount.Value = $"<style=chef_food>{LocalizationManager.PopupShopFood(foodAmount.ToKMB())}</style>\n"
            + $"<style=chef_exp>{expAmount.ToKMB()} {LocalizationManager.PopupShopExp()}</style>";
    }

    public void SetChestProduct(CurrencyStoreProduct article, bool isBoosted, Action choose)
    {
        Object.Name = article.Name;
        productImage.IsActive = false;
        cardsBoomIcon.IsActive = isBoosted;
        cellBackground.Color = PanelColor.Cream;
        (textAmount.FontSize, textAmount.Style, textAmount.MaxLines) = (30, ShopParts.OnPaper, 2);
        textAmount.Value = LocalizationManager.TitleChestSelection(article.Name);
        ChestGrid().SetRewards(article.Rewards);
        buttonPurch.ShowCoins((long)article.Price, choose);
    }

    public void SetVideo(string placement, Func<bool> mayStart, Action started)
    {
        cellBackground.Color = AdBackground;
        buttonPurch.MayStart = mayStart;
        buttonPurch.Started = started;
        buttonPurch.ShowVideo(placement);
    }

    protected override void OnDisable() => firstPurchaseSequence?.Kill();

    protected override void OnEnable()
    {
        if (firstPurchasePanel.IsActive) PlayFirstPurchaseSequence();
    }

    private string Format(long amount) => UseKMB ? amount.ToKMB() : amount.ToPrice();

    /// <summary>Shows the two texts about the first purchase in turn, each on its own ribbon of the shop's row.</summary>
    private void PlayFirstPurchaseSequence()
    {
        firstPurchaseSequence?.Kill();
        rectFirstPurchaseInfo.Alpha = rectFirstPurchaseReward.Alpha = 0;
        var sequence = NewSequence();
        AddTurn(rectFirstPurchaseInfo, at: 0);
        AddTurn(rectFirstPurchaseReward, at: TurnSeconds);
        firstPurchaseSequence = sequence.Loop();

        void AddTurn(Panel ribbon, float at) => sequence
            .Insert(at, ribbon.Animate(FadeSeconds, t => ribbon.Alpha = t))
            .Insert(at + TurnSeconds - FadeSeconds, ribbon.Animate(FadeSeconds, t =>
                (ribbon.Alpha, ribbon.Position) = (1 - t, RibbonPlace with { Y = RibbonPlace.Y - 10 + 20 * Math.Abs(t - 0.5f) })));
    }
}
