/*
 * Turns calls from the menu, settings, profile and prompts into texts looked up under string keys.
 * A private property picks a StringTable out of Tables by the property's own name, and the public
 * methods index that table or, where a text takes values, call its Fill. No text is stored here,
 * so each call goes through Tables again. The entry popup texts at the end borrow
 * TableCoinSlotGame, which the mini-game part of this class defines.
 */
using Bistro.Game.Ui;

namespace Bistro.Game.Localization;

/// <summary>Texts of the menu and the screens it leads to, and of the small questions that the game asks.</summary>
public sealed partial class LocalizationManager
{
    /// <summary>
    /// Since nameof supplies the key, renaming this property also changes which table is requested
    /// from Tables; the name there has to change with it.
    /// </summary>
    private StringTable TableMenu => Tables[nameof(TableMenu)];

    public string MenuPlay() => TableMenu["Play"];
    public string MenuRestaurant() => TableMenu["Restaurant"];
    public string MenuSupport() => TableMenu["Support"];
    public string MenuConnect() => TableMenu["Connect"];
    /// <summary>
    /// The key is whatever button.ToString() returns, so a button's name doubles as a key in the
    /// table. Renaming a button, or adding one that is shown through this method, needs a matching
    /// entry.
    /// </summary>
    public string MenuFeature(MenuButton button) => TableMenu[button.ToString()];
    public string SettingsHaptics() => TableMenu["Settings_Haptics"];
    public string SettingsSocialNotifications() => TableMenu["Settings_SocialNotifications"];
    public string SettingsGeneralNotifications() => TableMenu["Settings_GeneralNotifications"];
    public string SettingsPrivacy() => TableMenu["Settings_Privacy"];
    public string SettingsTerms() => TableMenu["Settings_Terms"];
    public string ProfileTitle() => TableMenu["Profile_Title"];
    public string ProfileInfo() => TableMenu["Profile_Info"];
    public string ProfileSave() => TableMenu["Profile_Save"];

    private StringTable TablePrompts => Tables[nameof(TablePrompts)];

    public string EnjoyingOurGameTitle() => TablePrompts["Enjoying_Title"];
    public string EnjoyingOurGameInfo() => TablePrompts["Enjoying_Info"];
    public string EnjoyingOurGameThanks() => TablePrompts["Enjoying_Thanks"];
    public string NotNow() => TablePrompts["NotNow"];
    public string RateUsTitle() => TablePrompts["RateUs_Title"];
    public string RateUsInfo() => TablePrompts["RateUs_Info"];
    public string ConnectWithFacebookInfo() => TablePrompts["Connect_Info"];
    public string AreYouSureTitle() => TablePrompts["AreYouSure_Title"];
    public string AreYouSureInfo() => TablePrompts["AreYouSure_Info"];
    public string GuestWelcomeBack() => TablePrompts["Guest_WelcomeBack"];
    public string GuestWaiting() => TablePrompts["Guest_Waiting"];
    public string GameChoiceTitle() => TablePrompts["GameChoice_Title"];
    public string GameChoiceInfo() => TablePrompts["GameChoice_Info"];
    public string GameChoiceReplaces() => TablePrompts["GameChoice_Replaces"];
    public string GameChoiceTaken() => TablePrompts["GameChoice_Taken"];
    public string GameChoiceNew() => TablePrompts["GameChoice_New"];
    public string GameChoiceOther() => TablePrompts["GameChoice_Other"];
    public string GameChoiceMissing() => TablePrompts["GameChoice_Missing"];
    public string GameChoiceGone() => TablePrompts["GameChoice_Gone"];
    public string KnownServerTitle() => TablePrompts["KnownServer_Title"];
    /// <summary>
    /// The first argument goes in as NEW and the second as OLD. Both are plain strings, so swapping
    /// them would still compile and would turn the sentence round.
    /// </summary>
    public string KnownServerInfo(string here, string known) => TablePrompts.Fill("KnownServer_Info", ("NEW", here), ("OLD", known));
    public string KnownServerYes() => TablePrompts["KnownServer_Yes"];
    public string KnownServerNo() => TablePrompts["KnownServer_No"];
    public string DeleteAccountButton() => TablePrompts["Delete_Button"];
    public string DeleteAccountInfo() => TablePrompts["Delete_Info"];
    public string KeepPlaying() => TablePrompts["KeepPlaying"];
    public string BravoTitle() => TablePrompts["Bravo_Title"];
    public string BravoInfo() => TablePrompts["Bravo_Info"];

    /// <summary>
    /// Keeps its entries beside the other slot machine texts, so look for them in that table rather
    /// than in TableMenu or TablePrompts.
    /// </summary>
    public string EntryPopupInfo() => TableCoinSlotGame["EntryPopup_Info"];
    public string EntryPopupUnlock() => TableCoinSlotGame["EntryPopup_Unlock"];
}
