using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>Ads that bring a reward, for every feature that offers one.</summary>
public sealed class AdsFeature : Feature
{
    public AdConfigReader AdConfigReader = null!;
    public AdAnalytics AdAnalytics = null!;
    public EnumVariableHolder PlayerSegmentIAA = null!;
    public EnumVariable NonWatcher = null!;
    public GameEvent RequestAdConfig = null!;
    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;

    [Hears("RewardedAdInterrupted")]
    public void TellWhyThereIsNoPrize() => NotificationControllerLocator.ObjectHeld?.DisplayNotification(LocalizationManager.AdMissed());

    protected override void Declare()
    {
        InMainScene<MaxManager>();
        InMainScene<WebAdManager>();
        OnInit(InitStep.ResetAds, _ => AdConfigReader.ResetAllAdsConfigAvailabilities());
        OnInit(InitStep.Ads, ReadAds);
        OnInit(InitStep.AdSegment, ReadSegment);

        // This comes once more for features that were set up only after the first time.
        OnInit(InitStep.AdsAgain, ReadAds);

        // A new day brings new ads.
        AdConfigReader.VideoPackConfig.CountdownData.CountdownEndEvents.Add(RequestAdConfig);
    }

    private void ReadAds(InitV5Dto init) => AdConfigReader.CheckAndParseAdConfig(init.Player.Ads);

    private void ReadSegment(InitV5Dto init)
    {
        if (init.Player is { SegmentIAP: null, SegmentIAA: null }) PlayerSegmentIAA.Value = NonWatcher;
    }
}
