using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>Reports every ad to analytics, from its start to its end, and what it has earned.</summary>
public sealed class AdAnalytics : AnalyticsEvents
{
    public IntVariable TotalRewardedAds = null!;

    /// <summary>The id that all events of the present ad carry.</summary>
    private string adLocalId = "";

    public void AdStarted(string placement)
    {
        adLocalId = Guid.NewGuid().ToString("N");
        SendOfAd("ad_started", placement);
    }

    public void AdSuccess(string? placement)
    {
        SendOfAd("ad_finished", placement);
        int total = TotalRewardedAds.Value;
        if (total is 1 or 5 or 10 or 20 or 30 or 50 || (total > 0 && total % 100 == 0)) Attribute($"rewarded_shown_{total}");
    }

    public void AdFailed(string? placement) => SendOfAd("ad_failed", placement);

    public void AdFailedToDisplay(string? placement) => SendOfAd("ad_failed_display", placement);

    public void RewardedAdRewardedRevenue(AdInfoInternal ad)
    {
        Send("ad_impression", () =>
        [
            ("ad_platform", AdService.PlatformName), ("placement", ad.Placement), ("ad_source", ad.NetworkName),
            ("ad_unit_name", ad.AdUnitIdentifier), ("creative_id", ad.CreativeIdentifier), ("revenue_precision", ad.RevenuePrecision),
            ("value", ad.Revenue ?? 0), ("currency", "USD"), ("ad_count", TotalRewardedAds.Value), Level, ("local_id", adLocalId),
        ]);
        TotalRewardedAds.ApplyChange(1);
        Attribute("ad_revenue", () =>
        [
            ("monetization_network", ad.NetworkName), ("mediation_network", AdService.PlatformName), ("currency", "USD"),
            ("revenue", ad.Revenue ?? 0), ("country", AdService.CountryCode), ("ad_unit", ad.AdUnitIdentifier), ("ad_type", "Rewarded"),
            ("placement", ad.Placement), ("dsp_name", ad.DspName),
        ]);
    }

    [Hears("RewardedAdPlacementError")]
    public void RewardedAdPlacementError() => Send("rewarded_placement_error");

    private void SendOfAd(string name, string? placement) => Send(name, () => [("placement", placement), ("local_id", adLocalId)]);
}
