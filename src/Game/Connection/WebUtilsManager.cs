using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>
/// Tells the server what the outside services know of this installation, and redeems codes from links. Lost requests are repeated without
/// telling the player.
/// </summary>
public sealed class WebUtilsManager : HttpClientBase
{
    private const string SendFcmTokenApiPath = "register-fcm", AppsflyerConversionApiPath = "appsflyer-conversion-data";
    private const string RegisterAppsflyerIdPath = "register-appsflyer", RedeemCodeApiPath = "redeem-code";
    private const string WaitingCodesKey = "WaitingRedeemCodes";
    private const int ApiVersion = 1;
    private const float SecondsToAppsflyerId = 5;

    public PlayerStateHandler PlayerStateHandler = null!;
    public LocalizationManager LocalizationManager = null!;
    public AttributionService AttributionService = null!;

    /// <summary>Values that the outside services write as soon as they know them, such as the token for push messages.</summary>
    public StringVariable FcmToken = null!, AppsflyerConversionData = null!, RedeemCode = null!;
    public BoolVariable IsPushNotificationTokenReceived = null!, IsAppsflyerConversionDataReceived = null!;

    public GameEvent ResponseRedeemCode = null!;

    private bool isAppsflyerConversionDataSent, isPopupPriorityManagerQueueCompleted;

    /// <summary>
    /// Codes from links that are redeemed after the popups that greet the player. They are saved, as the game may restart or be closed
    /// before that.
    /// </summary>
    private string[] WaitingCodes
    {
        get => Game.Preferences.GetProtected(WaitingCodesKey, "").Split('/', StringSplitOptions.RemoveEmptyEntries);
        set
        {
            Game.Preferences.SetProtected(WaitingCodesKey, string.Join('/', value));
            Game.Preferences.Save();
        }
    }

    protected override void Start()
    {
        StartRoutine(SendFcmToken());
        if (WaitingCodes.Length > 0) StartRoutine(SendRedeemCodes());
    }

    [Hears("AppsflyerConversionReceived")]
    public void AppsflyerConversionDataReceived() => StartRoutine(SendAppsflyerConversionData());

    [Hears("ResponseInitialConfig")]
    public void ObserveResponseInitialConfig() => StartRoutine(SendAppsflyerId());

    /// <summary>Lets waiting codes be redeemed, as the popups that greet the player have been shown.</summary>
    [Hears("PopupPriorityQueueManagerEnded")]
    public void ObservePopupPriorityManagerQueueCompleted() => isPopupPriorityManagerQueueCompleted = true;

    [Hears("RequestRedeemCode")]
    public void RequestRedeemCode()
    {
        // Anybody can write a link, so its code isn't trusted.
        if (PathSegment(RedeemCode.Value) is not { } code || WaitingCodes.Contains(code)) return;
        WaitingCodes = [.. WaitingCodes, code];
        StartRoutine(SendRedeemCodes());
    }

    private IEnumerator<Wait> SendFcmToken()
    {
        while (!IsPushNotificationTokenReceived.Value || !IsJwtAndPlayerIdAvailable) yield return Wait.RealSeconds(1);
        string body = WireJson.Write(
            new SendPushNotificationTokenRequest { FcmToken = FcmToken.Value, LanguageCode = LocalizationManager.SelectedLocale });
        SendPostRequest(SendFcmTokenApiPath, ApiVersion, body, isSequential: false, static _ => { });
    }

    private IEnumerator<Wait> SendAppsflyerConversionData()
    {
        while (!IsAppsflyerConversionDataReceived.Value || !IsJwtAndPlayerIdAvailable) yield return Wait.RealSeconds(1);
        if (isAppsflyerConversionDataSent) yield break;
        SendPostRequest(AppsflyerConversionApiPath, ApiVersion, AppsflyerConversionData.Value, isSequential: false,
            _ => isAppsflyerConversionDataSent = true);
    }

    private IEnumerator<Wait> SendAppsflyerId()
    {
        yield return Wait.RealSeconds(SecondsToAppsflyerId);
        while (!IsJwtAndPlayerIdAvailable) yield return Wait.RealSeconds(1);
        string id = AttributionService.InstallationId, body = WireJson.Write(new RegisterAppsflyerIdRequest { AppsflyerId = id });
        Log.Write($"appsflyerId: {id}, body: {body}", "WebUtils");
        SendPostRequest(RegisterAppsflyerIdPath, ApiVersion, body, isSequential: false, static _ => { });
    }

    private IEnumerator<Wait> SendRedeemCodes()
    {
        while (!isPopupPriorityManagerQueueCompleted || !IsJwtAndPlayerIdAvailable) yield return Wait.RealSeconds(1);
        string[] codes = WaitingCodes;
        WaitingCodes = [];
        foreach (string code in codes)
            SendGetRequest($"{RedeemCodeApiPath}/{code}", ApiVersion, isSequential: false, RedeemCodeResponseHandler);
    }

    private void RedeemCodeResponseHandler(ServerReply reply)
    {
        var answer = reply.Read<RedeemCodeResponse>();
        PlayerStateHandler.Apply(answer.State);
        if (answer.IsSuccess) ResponseRedeemCode.Raise();
    }
}
