namespace Bistro.Game.Platform;

/// <summary>The game's connections to outside services, apart from ads and the store.</summary>
public sealed class PlatformFeature : Feature
{
    public HapticController HapticController = null!;
    public LinkAnalytics LinkAnalytics = null!;

    protected override void Declare()
    {
        InEveryScene<FacebookManager>();
        InEveryScene<PushNotificationManager>();
        InEveryScene<AddressInbox>();

        // These tell their services who plays, so they come after the login.
        InMainScene<AppsflyerManager>();
        InMainScene<HelpshiftManager>();
    }
}
