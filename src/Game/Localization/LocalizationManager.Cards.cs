namespace Bistro.Game.Localization;

/// <summary>Texts about recipe cards, decks, albums and the chests that cards come from.</summary>
public sealed partial class LocalizationManager
{
    private StringTable TableCollectibleCardsDeckNames => Tables[nameof(TableCollectibleCardsDeckNames)];

    public string DeckNames(string id) => TableCollectibleCardsDeckNames[id];

    private StringTable TableCollectibleCardsCardNames => Tables[nameof(TableCollectibleCardsCardNames)];

    public string CardNames(string id) => TableCollectibleCardsCardNames[id];

    private StringTable TablePopupCollectibleCards => Tables[nameof(TablePopupCollectibleCards)];

    public string AlbumNames(int id) => TablePopupCollectibleCards[$"Album_{id:D3}"];
    public string AlbumCookbookNames(int id) => TablePopupCollectibleCards[$"AlbumCookbook_{id:D3}"];
    public string PopupCollectibleCardsExpired() => TablePopupCollectibleCards["Expired"];
    public string PopupCollectibleCardsUnlocksAt(string time) => TablePopupCollectibleCards.Fill("UnlocksAt", ("VALUE", time));
    public string PopupCollectibleCardsChestContentJokerInfo(string value) =>
        TablePopupCollectibleCards.Fill("ChestContent_JokerInfo", ("VALUE", value));

    public string PopupCollectibleCardsChestContentJokerChance(string value, int percent) =>
        TablePopupCollectibleCards.Fill("ChestContent_JokerChance", ("VALUE", value), ("CHANCE", $"{percent}"));
    public string PopupCollectibleCardsSentYouCard() => TablePopupCollectibleCards["SentYouCard"];
    public string PopupCollectibleCardsCardGiftUnlocksAt(string level) =>
        TablePopupCollectibleCards.Fill("CardGift_UnlocksAt", ("LEVEL", level));
    public string PopupJokerCardSetReward() => TablePopupCollectibleCards["JokerCard_Reward"];
    public string PopupJokerCardCompleteTheSet() => TablePopupCollectibleCards["JokerCard_CompleteTheSet"];
    public string CollectibleCardsCollect() => TablePopupCollectibleCards["Collect"];
    public string PopupJokerSeasonalCardSetReward() => TablePopupCollectibleCards["JokerSeasonalCard_Reward"];
    public string PopupSeasonalCardEnd() => TablePopupCollectibleCards["ToEnd"];
    public string PopupSeasonalEndingTitle(int albumId) => TablePopupCollectibleCards[$"AlbumTitle_{albumId:D3}"];
    public string PopupSeasonalTimeRunningOut() => TablePopupCollectibleCards["TimeRunningOut"];
    public string PopupSeasonalCompleteAlbumNow() => TablePopupCollectibleCards["CompleteAlbumNow"];
    public string PopupSeasonalToTheAlbum() => TablePopupCollectibleCards["ToTheAlbum"];
    public string CardsTitle() => TablePopupCollectibleCards["CardsTitle"];
    public string CardsChests() => TablePopupCollectibleCards["CardsChests"];
    public string CardsCompleteToWin() => TablePopupCollectibleCards["CardsCompleteToWin"];
    public string CardsDeckCompleted() => TablePopupCollectibleCards["CardsDeckCompleted"];
    public string CardsDeckCompletedInfo() => TablePopupCollectibleCards["CardsDeckCompletedInfo"];
    public string CardsYourPrize() => TablePopupCollectibleCards["CardsYourPrize"];
    public string CardsGrandPrize() => TablePopupCollectibleCards["CardsGrandPrize"];
    public string StarShopTitle() => TablePopupCollectibleCards["StarShopTitle"];
    public string StarShopInfo() => TablePopupCollectibleCards["StarShopInfo"];
    public string JokerTitle() => TablePopupCollectibleCards["JokerTitle"];
    public string JokerIcon() => TablePopupCollectibleCards["JokerIcon"];
    public string JokerWon() => TablePopupCollectibleCards["JokerWon"];
    public string JokerWonInfo() => TablePopupCollectibleCards["JokerWonInfo"];
    public string JokerPickCard() => TablePopupCollectibleCards["JokerPickCard"];
    public string JokerAllAcquired() => TablePopupCollectibleCards["JokerAllAcquired"];
    public string JokerTake() => TablePopupCollectibleCards["JokerTake"];
    public string JokerRefused() => TablePopupCollectibleCards["JokerRefused"];
    public string CardRequestTitle() => TablePopupCollectibleCards["CardRequestTitle"];
    public string CardRequestAsk() => TablePopupCollectibleCards["CardRequestAsk"];
    public string CardGiftsTitle() => TablePopupCollectibleCards["CardGiftsTitle"];
    public string CardGiftsNone() => TablePopupCollectibleCards["CardGiftsNone"];
    public string CardGiftAccept() => TablePopupCollectibleCards["CardGiftAccept"];
    public string CardGiftAdded(string card) => TablePopupCollectibleCards.Fill("CardGiftAdded", ("CARD", card));
    public string CardGiftNoGold() => TablePopupCollectibleCards["CardGiftNoGold"];
    public string CardGiftNoSeasonal() => TablePopupCollectibleCards["CardGiftNoSeasonal"];
    public string CardGiftNoSendsLeft() => TablePopupCollectibleCards["CardGiftNoSendsLeft"];
    public string CardGiftSendTitle() => TablePopupCollectibleCards["CardGiftSendTitle"];
    public string CardGiftChooseFriend() => TablePopupCollectibleCards["CardGiftChooseFriend"];
    public string CardGiftNoFriends() => TablePopupCollectibleCards["CardGiftNoFriends"];
    public string CardGiftRefused() => TablePopupCollectibleCards["CardGiftRefused"];
    public string CardGiftSentTitle() => TablePopupCollectibleCards["CardGiftSentTitle"];
    public string CardGiftSentInfo(string count) => TablePopupCollectibleCards.Fill("CardGiftSentInfo", ("COUNT", count));

    private StringTable TablePopupChestSelection => Tables[nameof(TablePopupChestSelection)];

    public string TitleChestSelection(string id) => TablePopupChestSelection[id];

    private StringTable TablePopupGenericInfo => Tables[nameof(TablePopupGenericInfo)];

    public string InfoCollectibleCardsSeasonalBottomInfo() => TablePopupGenericInfo["Info_Cards_Seasonal_BottomInfo"];
    public string InfoCollectibleCardsSeasonalTopInfo() => TablePopupGenericInfo["Info_Cards_Seasonal_TopInfo"];
    public string InfoCollectibleCardsSeasonalTitle(int index) => TablePopupGenericInfo[$"Info_Cards_Seasonal_Title_{index:D3}"];
    public string InfoCollectibleCardsSeasonal(int index) => TablePopupGenericInfo[$"Info_Cards_Seasonal_{index}"];
}
