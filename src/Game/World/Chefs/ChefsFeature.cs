/*
 * Registers the chefs' page, popups, menu buttons and start-up step in Declare, and connects
 * events with the screens they open. During InitStep.Chef, ReadChefs fills ChefSkinConfig and
 * ChefSkinPlayer, from which the other chef classes read. A tap on the chef arrives as ChefClicked
 * and becomes a screen change unless clicks are locked.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.World;

/// <summary>The chefs with their page, their outfits and the wardrobe.</summary>
public sealed class ChefsFeature : Feature
{
    public ChefSkinConfig ChefSkinConfig = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public ChefAnalytics ChefAnalytics = null!;
    public LockStateController LockStateController = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_ChefSkinWon = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupOutfits = null!;
    public GameEvent ChangeScreenToCollectibleSkins = null!;

    [Hears("DisplayChefSkinWonPanel")]
    public void ShowWonOutfit() => PopupOpener.Open(ID_Popup_ChefSkinWon);

    [Hears("ChefClicked")]
    public void GoToChefs()
    {
        if (!LockStateController.IsOnButtonClickLocked()) ChangeScreenToCollectibleSkins.Raise();
    }

    protected override void Declare()
    {
        InMainScene<WebChefManager>();
        OnInit(InitStep.Chef, ReadChefs);
        Page(GamePage.Chefs, () => new PanelHandlerChefSkinSelect());
        Popup<PanelHandlerChefSkinWon>("ID_Popup_ChefSkinWon", "chef_skin_won");
        Popup<PanelHandlerOutfitCollection>("ID_Popup_OutfitCollection", "outfit_collection");
        // The same panel class is registered under a second id, so either id opens it.
        Popup<PanelHandlerOutfitCollection>("ID_Popup_OutfitCollectionTypeRewardCollection", "outfit_collection_reward");
        Popup<PanelHandlerOutfitSelection>("ID_Popup_OutfitSelection", "outfit_selection");
        // HasDot is a function, so it gives the current state of the free food and not the one at
        // registration.
        Menu(MenuButton.Chefs, ChangeScreenToCollectibleSkins).HasDot = () => ChefSkinPlayer.IsFreeFoodAvailable;
        Menu(MenuButton.Outfits, "ID_Popup_OutfitCollection");
        DesignConfigGenericInfoPopupOutfits.Icons = ["Rewards_skin", "MenuOutfits", "GiftBox"];
    }

    private void ReadChefs(InitV5Dto init)
    {
        // Both parts must be present. If either is null, neither asset is touched and the chefs
        // stay as they were.
        if (init is not { Config.Chef: { } chefs, Player.Chef: { } playerChefs }) return;
        ChefSkinConfig.ParseChefConfig(chefs);
        ChefSkinPlayer.ParseChefPlayer(playerChefs);
    }
}
