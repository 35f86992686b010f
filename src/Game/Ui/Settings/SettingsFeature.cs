using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>The settings and the popups that they lead to.</summary>
public sealed class SettingsFeature : Feature
{
    public BoolVariable IsSocialNotificationsEnabled = null!, IsGeneralNotificationsEnabled = null!;

    protected override void Declare()
    {
        IsSocialNotificationsEnabled.Value = Game.Preferences.Get(IsSocialNotificationsEnabled.Name, true);
        IsGeneralNotificationsEnabled.Value = Game.Preferences.Get(IsGeneralNotificationsEnabled.Name, true);
        Popup<PanelHandlerSettings>("ID_Popup_Settings", "settings");
        Popup<PanelHandlerLocaleSelection>("ID_Popup_LocaleSelection", "locale_selection");
        Popup<PanelHandlerAreYouSureLogOut>("ID_Popup_LogOut", "log_out");
    }
}
