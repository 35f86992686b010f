using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>Shows the card in SelectedCardId by itself, much larger. The player can send a spare copy to a friend from here.</summary>
public sealed partial class PanelHandlerCollectibleCardDetail : CardPopup
{
    private const float SecondsToLook = 2;

    public PopupOpener PopupOpener = null!;
    public StringVariable SelectedCardId = null!, ID_Popup_GiftsSendCardFriendList = null!;
    public IntVariable CardTradeLeft = null!;
    public BoolVariable IsAutoSpinEnabled = null!;

    private CollectibleCardsDeckConfig.Card? card;
    private Form form;

    private enum Form { LookedAt, Promised, Won, Received }

    /// <summary>If the game spins by itself, it doesn't wait until the player has closed a card that he has won.</summary>
    protected override float AutoCloseDuration => form == Form.Won && IsAutoSpinEnabled.Value ? SecondsToLook : 0;

    private bool IsSeasonal => CollectibleCardsDeckConfig.IsDeckSeasonal(card!.NumberDeck);

    public override void ShowPanel() => OnButtonClickedCardDetail();

    public void OnButtonClickedCardDetail() => ShowPanelAsModified(Form.LookedAt);

    /// <summary>Shows a card that was tapped among rewards. The player may not have it yet.</summary>
    public void OnButtonClickedCardReward() => ShowPanelAsModified(Form.Promised);

    public void ShowPanelAsCardWonPopup() => ShowPanelAsModified(Form.Won);

    public void ShowPanelAsReceivedGift() => ShowPanelAsModified(Form.Received);

    [Hears("ResponseSendCard")]
    public void ObserveResponseSendCard()
    {
        if (IsShown) HidePanel();
    }

    public void CloseInfoPanelIfVisible()
    {
        foreach (var bubble in bubbles) bubble.CloseInfoPanelIfVisible();
    }

    private void ShowPanelAsModified(Form wanted)
    {
        if (CurrentPanelStatus != PanelStatus.Hidden || CollectibleCardsDeckConfig.GetCardWithName(SelectedCardId.Value) is not { } found)
            return;
        (card, form) = (found, wanted);
        bool isNew = form != Form.LookedAt && CollectibleCardsPlayerConfig.GetCard(card.Id) is not { IsCollected: true };
        // The fresh collection says how many copies there are, and which deck the card has completed.
        if (form is Form.Won or Form.Received)
        {
            ShowWithFreshCollection(() => SetCardData(isNew));
            return;
        }
        SetCardData(isNew);
        base.ShowPanel();
    }

    private void SetCardData(bool isNew)
    {
        var own = CollectibleCardsPlayerConfig.GetCard(card!.Id);
        bool isGift = form == Form.Received, isFaceUp = form != Form.LookedAt || own is { IsCollected: true };
        int spares = own?.ExtraCount ?? 0;

        (regular.Object.IsActive, seasonal.Object.IsActive) = (!IsSeasonal, IsSeasonal);
        if (IsSeasonal) seasonal.SetCardData(card, isFaceUp);
        else regular.SetCardData(card, isFaceUp);
        CardView view = IsSeasonal ? seasonal : regular;
        view.SetCardExtraData(spares, isNew: false);
        if (isNew) view.ActivateAndSetNewNotificationCount(LocalizationManager.PopupGeneralNew());

        title.Value = LocalizationManager.DeckNames($"Deck_{card.NameDeck}");
        panelGiftExtras.IsActive = isGift;
        buttonClose.IsActive = !isGift;
        halo.IsActive = isFaceUp;
        textCardWithNameReceivedAsGift.Value =
            isGift ? LocalizationManager.CardGiftAdded(LocalizationManager.CardNames(card.NameCard)) : "";
        buttonSend.Text = isGift ? LocalizationManager.PopupGeneralOk() : LocalizationManager.PopupGeneralSend();
        buttonSend.IsActive = isGift || (spares > 0 && form != Form.Promised);
        foreach (var bubble in bubbles) bubble.PanelBase.IsActive = false;
    }

    private void OnButtonClickedAction()
    {
        StayOpen();
        if (form == Form.Received) HidePanel();
        else if (IsSeasonal) uiGenericInfoPanelSeasonal.OnButtonClickedDisplayInfoPanel();
        else if (card!.Type == CardType.Gold) uiGenericInfoPanelGolden.OnButtonClickedDisplayInfoPanel();
        else if (CardTradeLeft.Value <= 0) uiGenericInfoPanelLimit.OnButtonClickedDisplayInfoPanel();
        else
        {
            SelectedCardId.Value = card.NameCard;
            PopupOpener.Open(ID_Popup_GiftsSendCardFriendList);
        }
    }
}
