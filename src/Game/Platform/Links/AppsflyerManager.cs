using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.Tutorial;

namespace Bistro.Game.Platform;

/// <summary>
/// The game's side of the attribution service, which knows where an installation came from. It passes that on, creates the player's
/// invitation link, and acts on links that were opened.
/// </summary>
public sealed class AppsflyerManager : Component
{
    private const int TokenRetries = 11;
    private const float TokenRetrySeconds = 3;

    public AttributionService AttributionService = null!;
    public LinkAnalytics LinkAnalytics = null!;
    public AnalyticsOfRun AnalyticsOfRun = null!;
    public LockStateController LockStateController = null!;
    public StringVariable PlayerId = null!, FcmToken = null!, AppsflyerConversionData = null!;
    public StringVariable FriendInviteLink = null!, ReferrerId = null!, RedeemCode = null!;
    public BoolVariable IsTutorialActive = null!, IsReferrerReceived = null!;
    public BoolVariable IsAppsflyerConversionDataReceived = null!, IsPushNotificationTokenReceived = null!;
    public GameEvent AppsflyerConversionReceived = null!, FriendInviteLinkCreated = null!;
    public GameEvent RequestFriendInvite = null!, RequestRedeemCode = null!;

    protected override void Start()
    {
        AttributionService.SetCustomerUserId(PlayerId.Value);
        AttributionService.GetConversionData(OnConversionDataSuccess, LogFailure);
        StartRoutine(RegisterUninstallToken());
    }

    protected override void OnDestroy() => AttributionService.DeepLinkReceived = null;

    /// <summary>Starts to act on links that lead into the game. Call this when the features that answer them exist.</summary>
    [Hears("LoadingScreenHid")]
    public void ListenForDeepLinks() => AttributionService.DeepLinkReceived = OnDeepLink;

    [Hears("FriendInviteLinkClicked")]
    public void GenerateFriendInviteLink()
    {
        LockStateController.Lock(this, LockTypes.Ad, requestWaitingCircle: true);
        AttributionService.GenerateInviteLink(
            [("deep_link_sub1", PlayerId.Value), ("deep_link_sub2", "prod"), ("af_sub1", PlayerId.Value), ("af_sub2", "prod")],
            OnInviteLinkGenerated, OnInviteLinkGeneratedFailure);
    }

    private IEnumerator<Wait> RegisterUninstallToken()
    {
        if (AnalyticsOfRun.IsUninstallRegistered) yield break;
        for (int retry = 0; retry < TokenRetries && !IsPushNotificationTokenReceived.Value; retry++)
            yield return Wait.RealSeconds(TokenRetrySeconds);
        if (!IsPushNotificationTokenReceived.Value) yield break;
        AttributionService.UpdateUninstallToken(FcmToken.Value);
        AnalyticsOfRun.IsUninstallRegistered = true;
    }

    private void OnConversionDataSuccess(string json)
    {
        AppsflyerConversionData.Value = json;
        IsAppsflyerConversionDataReceived.Value = true;
        AppsflyerConversionReceived.Raise();
    }

    private void OnInviteLinkGenerated(string link)
    {
        FriendInviteLink.Value = link;
        LockStateController.Unlock(this);
        FriendInviteLinkCreated.Raise();
        LinkAnalytics.CreateFriendInvitation();
    }

    private void OnInviteLinkGeneratedFailure(string error)
    {
        LockStateController.Unlock(this);
        LogFailure(error);
    }

    private void OnDeepLink(GameAddress link)
    {
        if (link.Parameters.TryGetValue("deep_link_sub1", out string? referrer)) TakeReferrer(referrer, isOldForm: false);
        else if (link.Parameters.TryGetValue("af_sub1", out referrer)) TakeReferrer(referrer, isOldForm: true);
        else Log.Write("Deep Link sub1 or af_sub1 not exist.", "Links");
        if (link.Parameters.TryGetValue("deep_link_value", out string? code)) TakeRedeemCode(code);
    }

    /// <summary>Stores who has invited the player and tells the server. For an old link, this waits until the tutorial has ended.</summary>
    private void TakeReferrer(string id, bool isOldForm)
    {
        // The id becomes a part of a request's path. No real id has characters that must be escaped there.
        if (id is "." or ".." || Uri.EscapeDataString(id) != id) return;
        ReferrerId.Value = id;
        if (id == "" || id == PlayerId.Value) return;
        if (!isOldForm || IsTutorialActive.Value) IsReferrerReceived.Value = true;
        if (IsTutorialActive.Value)
        {
            Game.Preferences.SetProtected(WebTutorialManager.ReferrerKey, id);
            Game.Preferences.Save();
        }
        if (isOldForm && IsTutorialActive.Value) return;
        RequestFriendInvite.Raise();
        LinkAnalytics.ReceiveFriendInvite();
    }

    private void TakeRedeemCode(string code)
    {
        RedeemCode.Value = code;
        if (code == "") return;
        RequestRedeemCode.Raise();
        LinkAnalytics.ReceiveRedeemCode(code);
    }

    private static void LogFailure(string error) => Log.Write(error, "Links");
}
