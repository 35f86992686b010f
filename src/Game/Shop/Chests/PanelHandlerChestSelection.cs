using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>
/// A kind of chest that players buy with coins. Both the server's list of goods and the texts use its name. The popup shows two example
/// cards with these numbers of stars.
/// </summary>
public sealed record DesignConfigChestSelection(string Name, string Header, int FirstCardStars, int SecondCardStars)
{
    public static readonly DesignConfigChestSelection[] All =
    [
        new("CommonChest", "shop/HeaderCommon", 1, 2),
        new("DeluxeChest", "shop/HeaderDeluxe", 2, 4),
        new("MagicalChest", "shop/HeaderMagical", 3, 5),
    ];
}

/// <summary>Asks how many chests of a kind the player wants, and buys them.</summary>
public sealed partial class PanelHandlerChestSelection : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public CurrencyStoreProducts CurrencyStoreProducts = null!;
    public ChestConfig ChestConfig = null!;
    public BoosterConfig BoosterConfigCardsBoom = null!;
    public PurchaseDetails PurchaseDetails = null!;
    public ScreenAnalytics ScreenAnalytics = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_OutOfCoin = null!;
    public IntVariable ClickedChestId = null!, SelectedPurchasedChestAmount = null!;
    public LongVariable PlayerCoin = null!, RequiredCoinForUpgrade = null!;
    public GameEvent RequestMultipleIAPCoinShopPurchase = null!, ResetShopPanelAfterChestPurchase = null!;

    private DesignConfigChestSelection design = DesignConfigChestSelection.All[0];
    private int currentChestAmount;
    private bool isPurchaseCompleted;

    private CurrencyStoreProduct ChestProduct => CurrencyStoreProducts.CoinProducts[design.Name];
    private long Total => (long)ChestProduct.Price * currentChestAmount;

    public override void ShowPanel()
    {
        design = DesignConfigChestSelection.All.ElementAtOrDefault(ClickedChestId.Value) ?? DesignConfigChestSelection.All[0];
        (isPurchaseCompleted, currentChestAmount) = (false, 1);
        frame.Title = LocalizationManager.TitleChestSelection(design.Name);
        header.Source = design.Header;
        chest.Skin = design.Name;
        SetCardStars(firstCardStars, design.FirstCardStars);
        SetCardStars(secondCardStars, design.SecondCardStars);
        cardsBoomIcon.IsActive = normalTextRedLine.IsActive = textCardAmountBoosted.IsActive = BoosterConfigCardsBoom.IsAvailable;
        SetAmountTexts();
        base.ShowPanel();
    }

    public void IncrementChestAmount() => SetAmount(currentChestAmount % CoinShopDto.MostAtOnce + 1);

    public void DecreaseChestAmount() => SetAmount(currentChestAmount <= 1 ? CoinShopDto.MostAtOnce : currentChestAmount - 1);

    public void BuyChest()
    {
        if (PlayerCoin.Value < Total)
        {
            RequiredCoinForUpgrade.Value = Total - PlayerCoin.Value;
            price.Bump();
            PopupOpener.Open(ID_Popup_OutOfCoin);
            ScreenAnalytics.OutOfCoins();
            return;
        }
        (PurchaseDetails.CurrencyStoreProduct, SelectedPurchasedChestAmount.Value) = (ChestProduct, currentChestAmount);
        RequestMultipleIAPCoinShopPurchase.Raise();
        isPurchaseCompleted = true;
        HidePanel();
    }

    /// <summary>Closes the popup when Cards Boom has ended: the boosted number of cards that it shows is no longer true.</summary>
    [Hears("ResponseConfigBoosters")]
    public void CheckCardsBoomEvent()
    {
        if (cardsBoomIcon.IsActive && !BoosterConfigCardsBoom.IsAvailable) HidePanel();
    }

    /// <summary>Shows the number of chests and their price. The player may have got the missing coins meanwhile.</summary>
    [Hears("RewardBatchEnded")]
    public void SetAmountTexts()
    {
        var cards = ChestConfig.GetChest(design.Name).Content.FirstOrDefault();
        (textChestAmount.Value, price.Amount) = ($"{currentChestAmount}", Total.ToPrice());
        buyButton.Color = PlayerCoin.Value >= Total ? ButtonColor.Green : ButtonColor.Grey;
        textCardAmount.Value = $"x{currentChestAmount * (cards?.Value ?? 0)}";
        textCardAmountBoosted.Value = $"x{currentChestAmount * (cards?.BoostedValue ?? 0)}";
    }

    protected override void OnPanelPostClose()
    {
        if (!isPurchaseCompleted) ResetShopPanelAfterChestPurchase.Raise();
    }

    private static void SetCardStars(Row stars, int count)
    {
        for (int i = 0; i < stars.Children.Count; i++) stars.Children[i].IsActive = i < count;
    }

    private void SetAmount(int amount)
    {
        currentChestAmount = amount;
        SetAmountTexts();
        chest.Bump(0.08f);
    }
}
