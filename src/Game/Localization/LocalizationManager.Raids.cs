/*
 * Words the raids, the revenge popup and the newsfeed, each from its own table, with a few shared
 * popup texts taken from TablePopupGeneral. The newsfeed also has a dispatcher that turns a
 * numeric news type into one of the specific texts, so callers with stored news need not choose
 * the method themselves.
 */
namespace Bistro.Game.Localization;

/// <summary>Texts about heists, sabotage and revenge, and the news that victims read.</summary>
public sealed partial class LocalizationManager
{
    public string PopupHeistSabotageInfoBetMultiplierWinX(string winText) =>
        TablePopupGeneral.Fill("HeistSabotageInfo_BetMultiplierWinX", ("AMOUNT", winText));
    public string PopupRevengeFriends() => TablePopupGeneral["Revenge_Friends"];
    public string PopupRevengePlayWithMe() => TablePopupGeneral["Revenge_PlayWithMe"];

    private StringTable TablePopupRaid => Tables[nameof(TablePopupRaid)];

    public string RaidHeistInfo1() => TablePopupRaid["HeistInfo1"];
    public string RaidHeistInfo2() => TablePopupRaid["HeistInfo2"];
    public string RaidSabotageInfo1() => TablePopupRaid["SabotageInfo1"];
    public string RaidSabotageInfo2() => TablePopupRaid["SabotageInfo2"];
    public string RaidEagleBonus() => TablePopupRaid["EagleBonus"];
    public string RaidMonkeyBonus() => TablePopupRaid["MonkeyBonus"];
    public string RaidBlocked() => TablePopupRaid["Blocked"];
    public string RaidNoLuck() => TablePopupRaid["NoLuck"];
    public string RaidPerfect() => TablePopupRaid["Perfect"];
    public string RaidNextVictim() => TablePopupRaid["NextVictim"];

    private StringTable TablePopupNewsfeed => Tables[nameof(TablePopupNewsfeed)];

    public string PopupNewsfeedTitle() => TablePopupNewsfeed["Title"];
    public string PopupNewsfeedTeamTitle() => TablePopupNewsfeed["TeamTitle"];
    public string PopupNewsfeedNoNews() => TablePopupNewsfeed["NoNews"];
    public string PopupNewsfeedRecover() => TablePopupNewsfeed["Recover"];
    public string PopupNewsfeedSabotageSuccessful() => TablePopupNewsfeed["SabotageSuccessful"];
    public string PopupNewsfeedSabotageFail() => TablePopupNewsfeed["SabotageFail"];
    /// <summary>
    /// The value's name is lower case here, while the other Fill calls in this class use capitals;
    /// it has to agree with the placeholder in the translated text.
    /// </summary>
    public string PopupNewsfeedHeist(string coinText) => TablePopupNewsfeed.Fill("Heist", ("coin", coinText));
    /// <summary>
    /// Uses the same sentence with an empty coin text, for when there is no amount to show.
    /// </summary>
    public string PopupNewsfeedHeistFailSafe() => PopupNewsfeedHeist("");
    /// <summary>
    /// Only type 0 uses heistAmount, formatted without separators, so (0, 1500) inserts "1500";
    /// types 1 and 2 ignore it. Any other type gives an empty string rather than an exception, so a
    /// new type stays blank until it gets a case here.
    /// </summary>
    public string PopupNewsfeedGeneric(int type, int heistAmount) => type switch
    {
        0 => PopupNewsfeedHeist($"{heistAmount}"),
        1 => PopupNewsfeedSabotageSuccessful(),
        2 => PopupNewsfeedSabotageFail(),
        _ => "",
    };

    private StringTable TablePopupRevenge => Tables[nameof(TablePopupRevenge)];

    public string PopupRevengeRevenge() => TablePopupRevenge["Revenge"];
    public string PopupRevengeSabotage() => TablePopupRevenge["Sabotage"];
    public string PopupRevengeRandom() => TablePopupRevenge["Random"];
    public string PopupRevengeEmpty() => TablePopupRevenge["Empty"];
    public string PopupRevengeWanted() => TablePopupRevenge["Wanted"];
}
