using Bistro.Engine;

namespace Bistro.Game.Ui;

/// Start values of the shared assets of this folder.
public static class UiAssets
{
    public static void Author(AssetStore assets)
    {
        var popups = assets.Get<IDToInstantiatorDictionary>("IDToInstantiatorDictionary");
        popups.Add<PanelHandlerLeaveApp>("ID_Popup_LeaveApp", "leave_app");
        popups.Add<PanelHandlerSettings>("ID_Popup_Settings", "settings");
        popups.Add<PanelHandlerLocaleSelection>("ID_Popup_LocaleSelection", "locale_selection");
        popups.Add<PanelHandlerAreYouSureLogOut>("ID_Popup_LogOut", "log_out");
    }
}
