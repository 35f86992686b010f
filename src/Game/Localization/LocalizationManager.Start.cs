using System.Text.RegularExpressions;

namespace Bistro.Game.Localization;

/// <summary>
/// Texts that the player reads before the first screen: tips, login, and everything that can keep the game from starting.
/// </summary>
public sealed partial class LocalizationManager
{
    private StringTable TablePopupNoInternet => Tables[nameof(TablePopupNoInternet)];

    public string PopupNoInternetRetry() => TablePopupNoInternet["RetryButton"];
    public string PopupNoInternetTitle() => TablePopupNoInternet["Title"];
    public string PopupNoInternetInfo() => TablePopupNoInternet["Info"];
    public string PopupNoInternetAddress(string server) => TablePopupNoInternet.Fill("Address", ("SERVER", Breakable(server)));
    public string PopupNoInternetDistrust() => TablePopupNoInternet["Distrust"];
    public string PopupNoInternetProxy() => TablePopupNoInternet["Proxy"];

    private StringTable TablePopupLoading => Tables[nameof(TablePopupLoading)];

    public string LoadingRandomInfoText() => TablePopupLoading[$"Info_{Game.Random.Next(TablePopupLoading.Count):D2}"];

    public string LoginGuest() => TablePopupGeneral["Login_Guest"];
    public string LoginFacebook() => TablePopupGeneral["Login_Facebook"];
    public string MaintenanceTitle() => TablePopupGeneral["Maintenance_Title"];
    public string MaintenanceInfo() => TablePopupGeneral["Maintenance_Info"];
    public string MaintenanceCountdown(string time) => TablePopupGeneral.Fill("Maintenance_Countdown", ("TIME", time));
    public string UpdateTitle() => TablePopupGeneral["Update_Title"];
    public string UpdateInfo() => TablePopupGeneral["Update_Info"];
    public string UpdateButton() => TablePopupGeneral["Update_Button"];
    public string TechnicalProblemTitle() => TablePopupGeneral["TechnicalProblem_Title"];
    public string TechnicalProblemInfo() => TablePopupGeneral["TechnicalProblem_Info"];
    public string TechnicalProblemFullDisk() => TablePopupGeneral["TechnicalProblem_FullDisk"];
    public string TechnicalProblemPassword(string file) => TablePopupGeneral.Fill("TechnicalProblem_Password", ("FILE", Breakable(file)));
    public string TechnicalProblemAddress(string server) =>
        TablePopupGeneral.Fill("TechnicalProblem_Address", ("SERVER", Breakable(server)));
    public string TechnicalProblemReload() => TablePopupGeneral["TechnicalProblem_Reload"];
    public string SaveMendedTitle() => TablePopupGeneral["SaveMended_Title"];
    public string SaveMendedButton() => TablePopupGeneral["SaveMended_Button"];
    public string SaveMendedCopy(string time) => TablePopupGeneral.Fill("SaveMended_Copy", ("TIME", time));
    public string SaveMendedPart() => TablePopupGeneral["SaveMended_Part"];
    public string SaveMendedNothing() => TablePopupGeneral["SaveMended_Nothing"];
    public string SaveReplaced() => TablePopupGeneral["SaveMended_Replaced"];
    public string SaveExchangedTitle() => TablePopupGeneral["SaveMended_ExchangedTitle"];
    public string SaveExchanged(string copy) => TablePopupGeneral.Fill("SaveMended_Exchanged", ("COPY", copy));
    public string SaveUncopied() => TablePopupGeneral["SaveMended_Uncopied"];
    public string NoContentTitle() => TablePopupGeneral["NoContent_Title"];
    public string NoContentInfo() => TablePopupGeneral["NoContent_Info"];
    public string LeaveAppTitle() => TablePopupGeneral["LeaveApp_Title"];
    public string LeaveAppInfo() => TablePopupGeneral["LeaveApp_Info"];
    public string LeaveAppButton() => TablePopupGeneral["LeaveApp_Button"];
    public string LeaveAppStay() => TablePopupGeneral["LeaveApp_Stay"];
    public string LanguageTitle() => TablePopupGeneral["Language_Title"];
    public string SettingsTitle() => TablePopupGeneral["Settings_Title"];
    public string SettingsMusic() => TablePopupGeneral["Settings_Music"];
    public string SettingsSound() => TablePopupGeneral["Settings_Sound"];
    public string LogOutTitle() => TablePopupGeneral["LogOut_Title"];
    public string LogOutInfo() => TablePopupGeneral["LogOut_Info"];
    public string LogOutButton() => TablePopupGeneral["LogOut_Button"];

    /// <summary>
    /// Marks the places where the path of a file can break into lines. Without them, a long path would shrink until nobody can read it.
    /// </summary>
    private static string Breakable(string path) => Regex.Replace(path, @"[/\\._-]|[^/\\._\s-]{16}", "$0\u200b");
}
