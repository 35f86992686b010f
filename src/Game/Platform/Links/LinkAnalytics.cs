using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.Platform;

/// <summary>Reports to analytics what has brought the player here, and the links that he sends and opens.</summary>
public sealed class LinkAnalytics : AnalyticsEvents
{
    private static readonly HashSet<string> AppsflyerConversionRequiredFields =
    [
        "ad_id", "adgroup", "adgroup_id", "adset", "adset_id", "advertising_id", "af_ad", "af_ad_id", "af_ad_type", "af_adset_id",
        "af_c_id", "af_channel", "af_siteid", "af_status", "campaign", "campaign_id", "game_id", "install_time", "is_first_launch",
        "is_retargeting", "media_source", "network",
    ];

    public AnalyticsOfRun AnalyticsOfRun = null!;
    public StringVariable AppsflyerConversionData = null!, ReferrerId = null!;

    /// <summary>Counts the player's friends. The feature of the friends sets this.</summary>
    public Func<int> CountFriends { get; set; } = static () => 0;

    private (string, EventValue) TotalFriends => ("total_friends", CountFriends());

    [Hears("AppsflyerConversionReceived")]
    public void AppsflyerConversionDataReceived() => Guard(() =>
    {
        if (AnalyticsOfRun.IsConversionDataSent) return;
        using var data = JsonDocument.Parse(AppsflyerConversionData.Value);
        var known = data.RootElement.EnumerateObject().Where(entry => AppsflyerConversionRequiredFields.Contains(entry.Name));
        AnalyticsManager.CheckSdkInitAndSendOrStoreEvent("appsflyer_conversion", [.. known.Select(AsText)]);
        AnalyticsOfRun.IsConversionDataSent = true;
    });

    public void CreateFriendInvitation() => Send("create_friend_invite", () => [TotalFriends]);

    public void ReceiveFriendInvite() => Send("receive_friend_invite", () => [("referrer_id", ReferrerId.Value), TotalFriends]);

    public void ReceiveRedeemCode(string code) => Send("redeem_code", () => [("code", code)]);

    private static (string, EventValue) AsText(JsonProperty entry) => (entry.Name, entry.Value.ToString());
}
