namespace Bistro.Game.Ui;

/// The settings and the popups that they lead to.
public sealed class SettingsFeature : Feature
{
    protected override void Declare()
    {
        Popup<PanelHandlerSettings>("ID_Popup_Settings", "settings");
        Popup<PanelHandlerLocaleSelection>("ID_Popup_LocaleSelection", "locale_selection");
        Popup<PanelHandlerAreYouSureLogOut>("ID_Popup_LogOut", "log_out");
    }
}
