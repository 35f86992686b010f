using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// Music, sound, language and log-out, with what support asks players for: their id and the version of the game.
public sealed partial class PanelHandlerSettings : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public ServerConnection ServerConnection = null!;
    public BoolVariable IsMusicEnabled = null!, IsAudioEnabled = null!;
    public GameEvent RefreshAudioSettings = null!;
    public StringVariable PlayerId = null!, ID_Popup_LocaleSelection = null!, ID_Popup_LogOut = null!;
    public PopupOpener PopupOpener = null!;

    public override void ShowPanel()
    {
        TextPlayerId.Value = $"ID: {PlayerId.Value}";
        TextAppVersion.Value = $"v{ServerConnection.Settings.AppVersion}";
        ToggleMusicEnabled.IsOn = IsMusicEnabled.Value;
        ToggleAudioEnabled.IsOn = IsAudioEnabled.Value;
        base.ShowPanel();
    }

    public void ToggleIsMusicEnabled() => Toggle(IsMusicEnabled, ToggleMusicEnabled);

    public void ToggleIsAudioEnabled() => Toggle(IsAudioEnabled, ToggleAudioEnabled);

    public void OnButtonClickedLanguage() => PopupOpener.Open(ID_Popup_LocaleSelection);

    public void OnButtonClickLogOut() => PopupOpener.Open(ID_Popup_LogOut);

    /// The name of the variable is also the key under which the choice is kept.
    private void Toggle(BoolVariable setting, Switch toggle)
    {
        toggle.IsOn = setting.Value = !setting.Value;
        Game.Preferences.Set(setting.Name, setting.Value);
        RefreshAudioSettings.Raise();
    }
}
