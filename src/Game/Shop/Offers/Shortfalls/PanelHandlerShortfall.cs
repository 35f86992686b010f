using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>Sells the one pack that covers what the player lacks. Its look depends on the currency.</summary>
public abstract class PanelHandlerShortfall : PanelHandlerOffer
{
    public Shortfalls Shortfalls = null!;
    public DesignConfigHolder DesignConfigHolderOutOfOffer = null!;
    public CountdownData CountdownDataPlayerEnergy = null!;

    private readonly Title textAmount = new() { Name = "Amount" };
    private readonly Title textMore = new() { Name = "More", Position = new(136, -50), Size = new(260, 120), FontSize = 64 };
    private readonly PriceButton buyButton = new() { Position = new(0, 84), Size = new(380, 116) };
    private readonly TimeLeft textTimer = OfferFrame.FreeRefill(200);
    private OfferFrame frame = null!;

    protected Shortfall Shortfall { get; set; } = null!;
    protected override List<PlayerProduct> Offers => Shortfall.Packs;
    protected override PlayerProduct Offer => Shortfall.Pack;
    protected virtual DesignConfigOutOfOffer CurrentDesign => DesignConfigHolderOutOfOffer.Get<DesignConfigOutOfOffer>(Shortfall.Reward)!;
    protected virtual string TitleText => LocalizationManager.PopupOutOfOfferTitle(Shortfall.TitleSuffix);
    protected virtual string AmountText => $"+{Offer.Rewards.GetRewardAmount(Shortfall.Reward).ToKMB()}";

    public override void SetPopupTypeID(StringVariable popupTypeID)
    {
        base.SetPopupTypeID(popupTypeID);
        Shortfall = Shortfalls.ByPopup[popupTypeID]();
    }

    protected override void Fill()
    {
        frame.Show(CurrentDesign.Look, TitleText);
        (textTimer.IsActive, textTimer.Countdown) = (CurrentDesign.IsTimerEnabled, CountdownDataPlayerEnergy);
        textMore.Value = EnergyBeside(Shortfall.Reward, Offer);
        // The energy beside the reward is worth as much, so both look alike.
        bool isAlone = textMore.Value == "";
        textAmount.Value = isAlone ? AmountText : $"{AmountText} <sprite name=\"{RewardPictures.Of(Shortfall.Reward)}\">";
        textAmount.Position = isAlone ? new(0, -64) : textMore.Position * new Vector2(-1, 1);
        (textAmount.Size, textAmount.FontSize) = isAlone ? (new Vector2(500, 120), 100) : (textMore.Size, textMore.FontSize);
        buyButton.ShowPrice(Offer);
    }

    protected override SceneObject CreatePanel() =>
        frame = new("Offer", 400, HidePanel) { Content = { Children = { textAmount, textMore, buyButton, textTimer } } };
}

/// <summary>
/// Sells a pack to a player who lacks a currency. The missing amount must be in its variable of Shortfalls before the popup opens.
/// </summary>
public sealed class PanelHandlerOfferMetaPack : PanelHandlerShortfall
{
    public ScreenAnalytics ScreenAnalytics = null!;
    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public StringVariable ID_Popup_CoinSlotOutOfCoin = null!, ID_Popup_OutOfEagleGame = null!;

    protected override DesignConfigOutOfOffer CurrentDesign => PopupTypeID != ID_Popup_CoinSlotOutOfCoin ? base.CurrentDesign : new()
    {
        Look = DesignConfigCoinSlot.GetCurrentDesignConfig().OutOfCoinLook,
    };

    public override void ShowPanel()
    {
        if (CurrentPanelStatus != PanelStatus.Hidden) return;
        base.ShowPanel();
        if (Shortfall.Reward == "coin" || PopupTypeID == ID_Popup_OutOfEagleGame) ScreenAnalytics.OutOfCoins();
    }
}

/// <summary>Sells a large pack of energy when the player has none left.</summary>
public sealed class PanelHandlerOfferOutOfEnergyPack : PanelHandlerShortfall
{
    protected override DesignConfigOutOfOffer CurrentDesign => Design<DesignConfigOutOfOffer>();
    protected override string AmountText => $"{Offer.Rewards.GetEnergyReward()}";
}

/// <summary>Sells a currency for the World Tour or the eagle game. The counters of these games open it.</summary>
public sealed class PanelHandlerOfferShellGamePack : PanelHandlerShortfall
{
    public const int ShellGame = 0, EagleGame = 1;

    public StringVariable ID_Popup_ShellGamePack = null!, ID_Popup_EagleGamePack = null!;

    /// <summary>The popup's title. A player who has tapped the counter may have enough. Then the title only names the currency.</summary>
    protected override string TitleText =>
        Shortfall.Required!.Value > 0 ? base.TitleText : LocalizationManager.PopupGenericOfferTitle("offer_mini_1");

    public void ShowPanelWithType(int miniGameType)
    {
        SetPopupTypeID(miniGameType == EagleGame ? ID_Popup_EagleGamePack : ID_Popup_ShellGamePack);
        ShowPanel();
    }
}
