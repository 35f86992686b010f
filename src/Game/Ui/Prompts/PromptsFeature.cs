using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>The small popups that ask the player something: a rating, a login, a confirmation.</summary>
public sealed class PromptsFeature : Feature
{
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_AreYouSure = null!;

    [Hears("ShowAreYouSurePopUp")]
    public void AskHowToPlay() => PopupOpener.Open(ID_Popup_AreYouSure);

    protected override void Declare()
    {
        Popup<PanelHandlerEnjoyingOurGame>("ID_Popup_EnjoyingOurGame", "enjoying_our_game");
        Popup<PanelHandlerRateUs>("ID_Popup_RateUs", "rate_us");
        Popup<PanelHandlerConnectWithFacebook>("ID_Popup_ConnectWithFacebook", "connect_with_facebook");
        Popup<PanelHandlerAreYouSure>("ID_Popup_AreYouSure", "are_you_sure");
        Popup<PanelHandlerAreYouSureToDeleteAccount>("ID_Popup_DeleteAccount", "delete_account");
        Popup<PanelHandlerBravo>("ID_Popup_Bravo", "bravo");
    }
}
