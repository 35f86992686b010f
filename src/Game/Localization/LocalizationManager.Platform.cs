/*
 * Gives the store, ad, sign-in, push, support and page screens their texts from one shared table,
 * where key prefixes such as Store_ and Ad_ keep the groups apart. The permission list is the one
 * text assembled from several entries: "a,b" looks up Permission_a and Permission_b, joins the
 * results with a comma and a space, and passes them to Fill as LIST. Names are not trimmed, so a
 * space after a comma would become part of the key.
 */
namespace Bistro.Game.Localization;

/// <summary>Texts of the screens that stand in for outside services, such as the store, ads and sign-in.</summary>
public sealed partial class LocalizationManager
{
    private StringTable TableServices => Tables[nameof(TableServices)];

    public string ServiceIsLocal() => TableServices["IsLocal"];
    public string ServiceCancel() => TableServices["Cancel"];
    public string ServiceClose() => TableServices["Close"];

    public string StoreTitle() => TableServices["Store_Title"];
    public string StoreNoMoney() => TableServices["Store_NoMoney"];
    /// <summary>
    /// Both sums are text that the caller has formatted. The order is total first, then what is
    /// left, and the compiler cannot notice a swap.
    /// </summary>
    public string StorePocketMoney(string all, string left) => TableServices.Fill("Store_PocketMoney", ("ALL", all), ("LEFT", left));
    public string StorePay() => TableServices["Store_Pay"];
    public string StoreTryOut() => TableServices["Store_TryOut"];
    public string StorePayLater() => TableServices["Store_PayLater"];
    public string StoreDecline() => TableServices["Store_Decline"];

    public string AdWatch() => TableServices["Ad_Watch"];
    public string AdLoading() => TableServices["Ad_Loading"];
    public string AdLabel() => TableServices["Ad_Label"];
    public string AdRewardEarned() => TableServices["Ad_RewardEarned"];
    public string AdMissed() => TableServices["Ad_Missed"];
    /// <summary>
    /// Each hero that can appear in an ad needs an entry of its own: hero "X" asks for
    /// "Ad_Slogan_X".
    /// </summary>
    public string AdSlogan(string hero) => TableServices[$"Ad_Slogan_{hero}"];

    public string SignInTitle() => TableServices["SignIn_Title"];
    public string SignInPlatformTitle() => TableServices["SignIn_PlatformTitle"];
    public string SignInReplaces() => TableServices["SignIn_Replaces"];
    public string InviteSheetTitle() => TableServices["Invite_Title"];
    public string ShareCopied() => TableServices["Share_Copied"];

    /// <summary>Lists the permissions that a sign-in asks for. The names are those of the permissions, with commas between them.</summary>
    public string SignInPermissions(string names) => TableServices.Fill(
        "SignIn_Permissions", ("LIST", string.Join(", ", names.Split(',').Select(name => TableServices[$"Permission_{name}"]))));

    public string PushPermissionTitle() => TableServices["Push_Title"];
    public string PushPermissionInfo() => TableServices["Push_Info"];
    public string PushAllow() => TableServices["Push_Allow"];
    public string PushDeny() => TableServices["Push_Deny"];

    public string SupportTitle() => TableServices["Support_Title"];
    public string SupportPlaceholder() => TableServices["Support_Placeholder"];
    public string SupportSend() => TableServices["Support_Send"];
    public string SupportHello() => TableServices["Support_Hello"];
    public string SupportGreeting() => TableServices["Support_Greeting"];
    public string SupportAnswer() => TableServices["Support_Answer"];

    /// <summary>
    /// A page is identified by one name that leads to two entries, so page "X" needs both
    /// "Page_X_Title" and "Page_X_Text". Pass the same name to this method and to PageText.
    /// </summary>
    public string PageTitle(string page) => TableServices[$"Page_{page}_Title"];
    public string PageText(string page) => TableServices[$"Page_{page}_Text"];
    public string PageOpenFolder() => TableServices["Page_OpenFolder"];
}
