namespace Bistro.Game.Platform;

/// <summary>The game's ways to the outside world, apart from ads and the store.</summary>
public sealed class PlatformFeature : Feature
{
    public HapticController HapticController = null!;
    public LinkAnalytics LinkAnalytics = null!;

    protected override void Declare()
    {
        InEveryScene<FacebookManager>();
        InEveryScene<PushNotificationManager>();
        InEveryScene<AddressInbox>();

        // These tell their services who plays, and so come after the login.
        InMainScene<AppsflyerManager>();
        InMainScene<HelpshiftManager>();
    }
}
