using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>Shows the nine cards of a deck, and the prize for having them all.</summary>
public sealed class PanelHandlerCardDeck : CardPopup
{
    private const float ShopDelay = 0.3f;

    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public CardNews CardNews = null!;
    public IDVariableHolder ID_Clicked = null!;
    public StringVariable ID_Popup_GiftsSendCardFriendList = null!, ID_Popup_CardCollection = null!;
    public GameEvent OnButtonClickedCardDetail = null!, OnButtonClickedShop = null!, ResetShopContentPositionToChests = null!;

    private readonly PopupFrame frame = new() { Position = new(0, 70), Size = new(604, 980) };
    private readonly DeckPrizeLine prize = new() { Position = new(0, 398) };
    private readonly List<UIPanelCollectibleCard> cards = [];
    private string currentDeckName = "001";

    public void SetDeckData(string deckKey) => currentDeckName = deckKey;

    public override void ShowPanel()
    {
        if (!CollectibleCardsDeckConfig.Decks.TryGetValue(currentDeckName, out var deck)) return;
        InstantiateCardItems(deck);
        base.ShowPanel();
    }

    public override void HidePanel()
    {
        if (!IsShown) return;
        CardNews.ForgetNewCardsOf(currentDeckName);
        if (IDToInstantiatorDictionary.Elements[ID_Popup_CardCollection].HasPanelHandler)
            IDToInstantiatorDictionary.Get<PanelHandlerCardCollection>().UpdateAllDecksNewCardNotifications();
        base.HidePanel();
    }

    public void OpenShopAfterPanelHides() => Invoke(() =>
    {
        OnButtonClickedShop.Raise();
        ResetShopContentPositionToChests.Raise();
    }, ShopDelay);

    [Hears("OpenPanel")]
    public void ObserveOpenPanel()
    {
        if (ID_Clicked.Value == ID_Popup_GiftsSendCardFriendList) HidePanel();
    }

    protected override SceneObject CreatePanel()
    {
        for (int i = 0; i < CollectibleCardsDeckConfig.CardsInDeck; i++)
        {
            var place = new Vector2((i % 3 - 1) * 190, i / 3 * 256 - 312);
            cards.Add(new() { Clicked = OnButtonClickedCardDetail.Raise, Object = { Name = $"Card{i + 1}", Position = place } });
            frame.Content.Children.Add(cards[i]);
        }
        frame.Content.Children.Add(prize);
        frame.Closed = HidePanel;
        return frame;
    }

    private void InstantiateCardItems(CollectibleCardsDeckConfig.Deck deck)
    {
        frame.Title = LocalizationManager.DeckNames($"Deck_{currentDeckName}");
        int collected = CollectibleCardsPlayerConfig.GetCollectedCardNumberInDeckIndex(currentDeckName);
        prize.Show(deck.Rewards, isCompleted: collected == deck.Cards.Count, LocalizationManager);
        foreach (var (i, view) in cards.Index())
        {
            view.Object.IsActive = i < deck.Cards.Count;
            if (i < deck.Cards.Count) Fill(view, deck.Cards.GetAt(i).Value);
        }
    }

    private void Fill(UIPanelCollectibleCard view, CollectibleCardsDeckConfig.Card card)
    {
        var own = CollectibleCardsPlayerConfig.GetCard(card.Id);
        bool isCollected = own is { IsCollected: true };
        view.SetCardData(card, isCollected);
        view.SetCardExtraData(own?.ExtraCount ?? 0, isNew: false);
        view.ToggleClickability(isCollected);
        if (CardNews.IsNew(card.NameCard)) view.ActivateAndSetNewNotificationCount(LocalizationManager.PopupGeneralNew());
    }
}
