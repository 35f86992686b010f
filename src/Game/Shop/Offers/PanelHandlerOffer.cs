using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>
/// A popup that sells the products listed under its identifier. It opens when their prices are known, and closes when one is bought or the
/// offer is over.
/// </summary>
public abstract class PanelHandlerOffer : PanelHandlerSteppingAside
{
    public LocalizationManager LocalizationManager = null!;
    public PlayerProductsHolder PlayerProductsHolder = null!;
    public DesignConfigHolderV2 DesignConfigHolderV2 = null!;
    public StringBoolDictionary DisplayedConfigDictionary = null!;
    public StoreManager StoreManager = null!;

    /// <summary>Whether the player has looked at the offer within the last day.</summary>
    public bool IsOnCooldown => DisplayedConfigDictionary.Elements.GetValueOrDefault(Offer.ConfigId ?? "");

    protected virtual List<PlayerProduct> Offers => PlayerProductsHolder.Elements[PopupTypeID!];
    protected virtual PlayerProduct Offer => Offers[0];
    protected override byte BackgroundImageMaxAlphaValue => Dark;
    protected override bool TakesTapsWhileMovingIn => false;

    protected string OfferTitle => LocalizationManager.PopupGenericOfferTitle(PopupTypeID!.Value);
    protected string AvailableText => LocalizationManager.PopupGeneralAvailable($"{Offer.Limit - Offer.Bought}/{Offer.Limit}");

    private bool IsOver => !Offer.GetAvailability() || Offer is { HaveCooldown: true, CountdownData.RemainingTimeCountdown: <= 0 };

    public override bool CheckQueueAvailability() => Offer.GetAvailability();

    public override void ShowPanel() => ShowWhenReady(
        wait =>
        {
            if (IsOver) wait.GiveUp();
            else wait.ForPrices([.. Offers]);
        },
        () =>
        {
            Fill();
            SetIsPopupDisplayedBefore();
        });

    public override void SetIsPopupDisplayedBefore() => DisplayedConfigDictionary.Mark(Offer.ConfigId);

    [Hears("PurchaseSucceeded")]
    public void CheckSuccessfulIAP()
    {
        if (CurrentPanelStatus == PanelStatus.Visible) HidePanel();
    }

    /// <summary>Closes the popup when the offer is over, but not while a purchase is in progress.</summary>
    [Hears("CountdownTimerTicked")]
    public void ObserveTick()
    {
        if (CurrentPanelStatus == PanelStatus.Visible && IsOver && !StoreManager.IsBusy) HidePanel();
    }

    protected abstract void Fill();

    /// <summary>The energy that a pack contains besides this reward, as a text. Empty if there is none.</summary>
    protected static string EnergyBeside(string reward, PlayerProduct offer) =>
        reward != "energy" && offer.Rewards.GetEnergyReward() is > 0 and var energy ? $"+{energy.ToKMB()} <sprite name=\"Energy\">" : "";

    protected T Design<T>() where T : DesignConfig => DesignConfigHolderV2.Get<T>(PopupTypeID!)!;
}
