/*
 * Registers the four explanation popups with their ids and asset names, and gives the card and
 * chef designs their pictures. The two handlers answer info buttons by fetching the shared info
 * popup and showing the matching explanation.
 */
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>
/// The popups that explain features to the player. Each feature sets the look of its own; those of cards and chefs are set here.
/// </summary>
public sealed class ExplanationsFeature : Feature
{
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public DesignConfigGenericInfoPopup DesignConfigGenericInfoPopupCard = null!, DesignConfigGenericInfoPopupChef = null!;

    [Hears("OnButtonClickedChefsInfo")]
    public void ObserveOnButtonClickedChefsInfo() =>
        IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>().ShowPanelChefsUnlocked();

    [Hears("OnButtonClickedOutfitCollectionInfo")]
    public void ObserveOnButtonClickedOutfitCollectionInfo() =>
        IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>().ShowOutfitsInfo();

    /// <summary>
    /// Both design fields must be set before this runs, because it writes into them. Three pictures
    /// match the three default Steps of a design and the three step objects of the popup; a fourth
    /// would have no place.
    /// </summary>
    protected override void Declare()
    {
        Popup<PanelHandlerGenericInfoPopup>("ID_Popup_GenericInfoPopup", "generic_info_popup");
        Popup<PanelHandlerGenericEntry>("ID_Popup_GenericEntry", "generic_entry");
        Popup<PanelHandlerGenericInfo>("ID_Popup_GenericInfo", "generic_info");
        Popup<PanelHandlerGenericSplashSkeletal>("ID_Popup_GenericSplashSkeletal", "generic_splash_skeletal");

        DesignConfigGenericInfoPopupCard.Icons = ["CardsStep1", "CardsStep2", "CardsStep3"];
        DesignConfigGenericInfoPopupChef.Icons = ["ChefsStep1", "ChefsStep2", "ChefsStep3"];
        DesignConfigGenericInfoPopupChef.BackgroundColor = PanelColor.Orange;
    }
}
