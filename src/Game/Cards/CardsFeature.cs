using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>The card collection: decks, the albums of the seasons, jokers and the star shop.</summary>
public sealed class CardsFeature : Feature
{
    public CardConfigReader CardConfigReader = null!;
    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public CollectibleCardsFloatingIconConfig CollectibleCardsFloatingIconConfig = null!;
    public CountdownData CountdownDataJokerCard = null!;
    public GameEvent RequestCardCollectionConfig = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public RewardCompletionPopups RewardCompletionPopups = null!;
    public DesignConfigHolderSeasonalAlbum DesignConfigHolderSeasonalAlbum = null!;
    public DesignConfigGenericInfoPopupSeasons DesignConfigGenericInfoPopupCardCollectionSeasonal = null!;
    public MenuBadge MenuBadge = null!;

    protected override void Declare()
    {
        CollectibleCardsFloatingIconConfig.CountdownData = CountdownDataJokerCard;
        CountdownDataJokerCard.CountdownEndEvents.Add(RequestCardCollectionConfig);
        OnInit(InitStep.Cards, init => CardConfigReader.ParseCardConfig(init.Config.Cards, init.Player.Cards));
        OnInit(InitStep.FloatingIcons, _ => CollectibleCardsFloatingIconConfig.IsAvailable = true);
        InMainScene<WebCardCollectionManager>();
        InMainScene<CardCollectionController>();
        DeclarePopups();
        DeclareIcon();

        Menu(MenuButton.Cards, "ID_Popup_CardCollection").HasDot = () => CollectibleCardsPlayerConfig.HasCurrentlyActiveJokerCard;
        MenuBadge.Counts.Add(() => CollectibleCardsPlayerConfig.HasCurrentlyActiveJokerCard ? 1 : 0);
        foreach (var design in DesignConfigHolderSeasonalAlbum.All)
            DesignConfigGenericInfoPopupCardCollectionSeasonal.Albums[design.Number] = new()
            {
                Icons = ["CardsStep1", design.ProgressIcon, design.Cover], BackgroundColor = design.Color,
            };
    }

    private void DeclarePopups()
    {
        Popup<PanelHandlerCardCollection>("ID_Popup_CardCollection", "PanelHandler_CollectibleCards");
        Popup<PanelHandlerCardDeck>("ID_Popup_CardDeck", "card_deck");
        Popup<PanelHandlerCollectibleCardDetail>("ID_Popup_CollectibleCardDetail", "card_detail");
        Popup<PanelHandlerCardCollectionSeasonal>("ID_Popup_CardCollectionSeasonal", "card_collection_seasonal");
        Popup<PanelHandlerCardDeckSeasonal>("ID_Popup_CardCollectionDeckSeasonal", "card_deck_seasonal");
        Popup<PanelHandlerSeasonEnding>("ID_Popup_SeasonEnding", "season_ending");
        Popup<PanelHandlerCardCollectionJokerWon>("ID_Popup_JokerWon", "joker_won");
        Popup<PanelHandlerCardCollectionJokerSelect>("ID_Popup_JokerSelect", "joker_select");
        Popup<PanelHandlerCardCollectionChestSelect>("ID_Popup_StarShop", "star_shop");
        RewardCompletionPopups.Add<PanelHandlerCardDeckCompleted>(RewardDisplayType.WithCardCollectionCompletionPopup);
    }

    private void DeclareIcon()
    {
        var design = new DesignConfigFloatingIcon
        {
            AlignmentType = Alignment.BottomLeft, SpriteBackground = "MenuCards",
            IsUnlocked = FeatureUnlockController.IsCollectibleCardsEnabled,
            LevelToUnlock = FeatureUnlockController.CollectibleCardsMinLevel,
        };
        design.AvailableSkins[CardIconUpdateHandler.JokerSkin] = design with
        {
            SpriteBackground = "cards/CardJoker",
            HasFrame = false,
            Size = new(90, 120),
            HasTimer = true,
        };
        CollectibleCardsFloatingIconConfig.FloatingIconOrder = 1;
        Icon("CardCollection", CollectibleCardsFloatingIconConfig, design).Raises = "OnButtonClickedCardCollection";
        InMainScene<CardIconUpdateHandler>();
    }
}
