using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;

namespace Bistro.Game.Ui;

/// <summary>The popup with the settings, the log-out, and what support asks players for: their id and the game's version.</summary>
public sealed partial class PanelHandlerSettings : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public ServerConnection ServerConnection = null!;
    public OutsideLinks OutsideLinks = null!;
    public BoolVariable IsMusicEnabled = null!, IsAudioEnabled = null!, IsHapticEnabled = null!;
    public BoolVariable IsSocialNotificationsEnabled = null!, IsGeneralNotificationsEnabled = null!;
    public GameEvent RefreshAudioSettings = null!, RefreshNotificationSettings = null!;
    public StringVariable PlayerId = null!, ID_Popup_LocaleSelection = null!, ID_Popup_LogOut = null!;
    public PopupOpener PopupOpener = null!;

    public override void ShowPanel()
    {
        TextPlayerId.Value = $"ID: {PlayerId.Value}";
        TextAppVersion.Value = $"v{ServerConnection.Settings.AppVersion}";
        foreach (var (setting, toggle) in switches) toggle.IsOn = setting.Value;
        base.ShowPanel();
    }

    public void OnButtonClickedLanguage() => PopupOpener.Open(ID_Popup_LocaleSelection);

    public void OnButtonClickLogOut() => PopupOpener.Open(ID_Popup_LogOut);

    /// <summary>Saves the player's choice. The name of the variable is also the key under which it is saved.</summary>
    private void Keep(BoolVariable setting, GameEvent? changed)
    {
        Game.Preferences.Set(setting.Name, setting.Value);
        changed?.Raise();
    }
}
