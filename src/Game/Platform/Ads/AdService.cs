using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>Stands in for the ad network by showing one of three clips of our own. Nobody pays for them; the revenue is made up.</summary>
public sealed class AdService : StandIn
{
    public const string PlatformName = "house_ads", CountryCode = "ZZ";
    private const float LoadSeconds = 1;

    private bool isMuted;
    private int shownCount;

    public event Action? Loaded;
    public event Action<string>? LoadFailed;

    /// <summary>The events of an ad that is watched to its end, in order. One that is closed early has only Displayed and Hidden.</summary>
    public event Action<AdInfoInternal>? Displayed, Clicked, RevenuePaid, RewardReceived, Hidden;

    public event Action<AdInfoInternal>? DisplayFailed;

    public bool IsRewardedAdReady { get; private set; }

    public void Initialize(string userId, Action initialized)
    {
        Log.Write($"Ads for {userId}", "Ads");
        Later(initialized);
    }

    public void SetMuted(bool muted) => isMuted = muted;

    public void LoadRewardedAd() => Later(() =>
    {
        IsRewardedAdReady = !Fails(ServiceFault.AdLoad);
        if (IsRewardedAdReady) Loaded?.Invoke();
        else LoadFailed?.Invoke("No fill");
    }, LoadSeconds);

    /// <summary>Shows an ad. A real network would pass customData to the game's server when it confirms the ad.</summary>
    public void ShowRewardedAd(string adUnitId, string placement, string? customData)
    {
        Log.Write($"Showing {placement} {customData}", "Ads");
        IsRewardedAdReady = false;
        var clip = AdClip.All[shownCount++ % AdClip.All.Length];
        var ad = new AdInfoInternal
        {
            AdUnitIdentifier = adUnitId, AdFormat = "REWARDED", NetworkName = "Teatime Ads", NetworkPlacement = "teatime_rewarded",
            Placement = placement, CreativeIdentifier = clip.Name, Revenue = 0.012, RevenuePrecision = "estimated",
            LatencyMillis = (long)(LoadSeconds * 1000), DspName = "Kettle",
        };
        Later(() =>
        {
            if (Fails(ServiceFault.AdShow)) DisplayFailed?.Invoke(ad);
            else Play(clip, ad);
        });
    }

    private void Play(AdClip clip, AdInfoInternal ad)
    {
        ServiceSheet.Show(Game, new AdScreen(clip, isMuted)
        {
            Clicked = () => Clicked?.Invoke(ad),
            Watched = () =>
            {
                RevenuePaid?.Invoke(ad);
                RewardReceived?.Invoke(ad);
            },
            Closed = () => Hidden?.Invoke(ad),
        });
        Displayed?.Invoke(ad);
    }
}
