namespace Bistro.Game.Localization;

/// Recipe cards, decks, albums and the chests they come from.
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

    private StringTable TablePopupChestSelection => Tables[nameof(TablePopupChestSelection)];

    public string TitleChestSelection(string id) => TablePopupChestSelection[id];

    private StringTable TablePopupGenericInfo => Tables[nameof(TablePopupGenericInfo)];

    public string InfoCollectibleCardsSeasonalBottomInfo() => TablePopupGenericInfo["Info_Cards_Seasonal_BottomInfo"];
    public string InfoCollectibleCardsSeasonalTopInfo() => TablePopupGenericInfo["Info_Cards_Seasonal_TopInfo"];
    public string InfoCollectibleCardsSeasonalTitle(int index) => TablePopupGenericInfo[$"Info_Cards_Seasonal_Title_{index:D3}"];
    public string InfoCollectibleCardsSeasonal(int index) => TablePopupGenericInfo[$"Info_Cards_Seasonal_{index}"];
}
