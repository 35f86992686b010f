using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>Shows the merchant's offers one after the other. The player pays each with diamonds, or refuses it.</summary>
public sealed class PanelHandlerMerchant : PanelHandler
{
    private const float NextOfferDelay = 0.1f;

    public LocalizationManager LocalizationManager = null!;
    public PendingMerchantRewards PendingMerchantRewards = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_OutOfDiamond = null!, PurchasedMerchant = null!;
    public IntVariable PlayerDiamond = null!;
    public LongVariable RequiredDiamondForPurchase = null!;
    public BoolVariable IsMerchantPurchaseSuccess = null!;
    public GameEvent RequestPendingMerchantPurchase = null!, OnClosedMerchantPopup = null!;

    private readonly UIRewardBackground ware = new()
    {
        Position = new(0, 130), Size = new(400, 190), CellSize = new(170), HaloSkin = "Yellow",
    };
    private readonly Counter diamonds = new() { Name = "MerchantDiamonds", Icon = "Diamond", Position = new(0, 590), Size = new(160, 54) };
    private readonly PushButton acceptButton = new()
    {
        Name = "AcceptMerchant", Costs = true, Position = new(0, 376), Size = new(380, 112),
    };

    protected internal override bool IsBackButtonFunctional => false;
    protected override byte BackgroundImageMaxAlphaValue => Dark;

    private IReadOnlyList<PendingMerchantRewards.PendingMerchantData> Offers => PendingMerchantRewards.Elements;

    public override void ShowPanel()
    {
        if (Offers is not [var offer, ..])
        {
            OnClosedMerchantPopup.Raise();
            return;
        }
        base.ShowPanel();
        ware.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true);
        ware.SetRewards(offer.RewardData);
        acceptButton.Text = $"<sprite name=\"Rewards_diamond\">{offer.Price}";
        ShowDiamonds();
    }

    public void OnAcceptButtonClicked()
    {
        if (PlayerDiamond.Value < Offers[0].Price)
        {
            RequiredDiamondForPurchase.Value = Offers[0].Price - PlayerDiamond.Value;
            diamonds.ShakeLock();
            PopupOpener.Open(ID_Popup_OutOfDiamond);
            return;
        }
        PurchasedMerchant.Value = Offers[0].Id;
        RequestPendingMerchantPurchase.Raise();
    }

    public void OnRefuseButtonClicked()
    {
        if (CurrentPanelStatus != PanelStatus.Visible) return;
        PendingMerchantRewards.RemoveFirst();
        HidePanel();
    }

    /// <summary>Closes a merchant's offer that the player has bought. If he had too few diamonds, the offer stays.</summary>
    [Hears("ResponsePendingMerchantPurchase")]
    public void ObserveResponsePendingMerchantPurchase()
    {
        ShowDiamonds();
        if (IsMerchantPurchaseSuccess.Value) OnRefuseButtonClicked();
    }

    [Hears("ResponseCollectPendingRewards")]
    public void ShowDiamonds()
    {
        diamonds.Show(PlayerDiamond.Value);
        if (Offers is [var offer, ..]) acceptButton.Color = PlayerDiamond.Value < offer.Price ? ButtonColor.Grey : ButtonColor.Green;
    }

    protected override void OnPanelPostClose()
    {
        if (Offers.Count == 0) OnClosedMerchantPopup.Raise();
        else ShowPanel(NextOfferDelay);
    }

    protected override SceneObject CreatePanel()
    {
        acceptButton.Clicked = OnAcceptButtonClicked;
        return new()
        {
            Name = "Merchant", Size = new(620, 1240),
            Children =
            {
                new Picture { Source = "shop/MerchantStall", Position = new(0, -90), Size = new(620, 700) },
                new Title
                {
                    Value = LocalizationManager.PopupShopMerchantTitle(), Position = new(0, -500), Size = new(580, 110), FontSize = 76,
                    Arch = 18,
                },
                ware,
                new Text
                {
                    Value = LocalizationManager.PopupShopMerchantInfo(), Style = PanelColor.Night.TextStyle, FontSize = 28, MaxLines = 1,
                    Position = new(0, 284), Size = new(580, 44),
                },
                acceptButton,
                new PushButton
                {
                    Name = "RefuseMerchant", Text = LocalizationManager.PopupShopMerchantRefuse(), Color = ButtonColor.Red,
                    Position = new(0, 494), Size = new(300, 84), Clicked = OnRefuseButtonClicked,
                },
                diamonds,
            },
        };
    }
}
