using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Game.Cards;

/// <summary>A deck of an album as a row of its cookbook: the dish, the player's progress, and the best part of the prize.</summary>
public sealed partial class UIPanelCollectibleRecipe : Component
{
    private static readonly SKColor LockedTint = new(26, 26, 26);

    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable SelectedDeckId = null!, SelectedAlbumId = null!, ID_Popup_CardCollectionDeckSeasonal = null!;

    private CollectibleCardsDeckConfig.Album? album;
    private CollectibleCardsDeckConfig.Deck? deck;

    public void SetPanelData(CollectibleCardsDeckConfig.Album itsAlbum, CollectibleCardsDeckConfig.Deck itsDeck)
    {
        (album, deck) = (itsAlbum, itsDeck);
        bool isKnown = album.IsExpired || deck.IsUnlocked, isOpen = !album.IsExpired && deck.IsUnlocked;
        int collected = CollectibleCardsPlayerConfig.GetCollectedCardNumberInDeckIndex($"{album.Id}", deck.NameDeck);

        textDeckName.Value = isKnown ? LocalizationManager.DeckNames($"Deck_{deck.NameDeck}") : "";
        imageBackgroundCardDeck.Show(CardAddresses.GetCollectibleCardSeasonalDeckResourceAddress(deck.NumberDeck));
        (imageBackgroundCardDeck.IsGray, imageBackgroundCardDeck.Tint) = (album.IsExpired, isKnown ? SKColors.White : LockedTint);
        imageRibbon.Color = isOpen ? ButtonColor.Red : ButtonColor.Grey;
        textDeckName.Style = imageRibbon.Color.TextStyle;
        textDeckExpired.IsActive = album.IsExpired;
        textDeckCompleted.IsActive = isOpen && collected == deck.Cards.Count;
        progress.Object.IsActive = isOpen && !textDeckCompleted.IsActive;
        if (progress.Object.IsActive) ShowProgress(collected);
        DisableNewNotificationCount();
    }

    public void ActivateAndSetNewNotificationCount(string text) => panelNewCardNotificationBase.Show(true, text);

    public void DisableNewNotificationCount() => panelNewCardNotificationBase.Show(false);

    private void ShowProgress(int collected)
    {
        progress.SetSliderValue((float)collected / deck!.Cards.Count);
        progress.SetSliderText($"{collected}/{deck.Cards.Count}");
        progress.SetRewards(new RewardData($"{album!.Id}_CardDeck{deck.NameDeck}", (int)Trigger.CardDeckComplete,
            RewardRules.GetMostValuableReward(deck.Rewards) is { } best ? [best] : []));
        progress.ToggleProgressBarRewardsInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
    }

    private void OnButtonClickedCardDeck()
    {
        if (album == null || album.IsExpired) return;
        (SelectedDeckId.Value, SelectedAlbumId.Value) = (CardId.CreateDeckName(deck!.Index), $"{album.Id}");
        PopupOpener.Open(ID_Popup_CardCollectionDeckSeasonal);
    }
}
