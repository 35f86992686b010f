using System.Globalization;
using System.Net;
using System.Runtime.InteropServices;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>Logs the player in, either as the guest of this device or with his account at Facebook or Apple.</summary>
public sealed class WebLoginManager : HttpClientBase
{
    private const string GuestLoginApiPath = "login/guest", FacebookLoginApiPath = "login/facebook", AppleLoginApiPath = "login/apple";
    private const string ImpersonateLoginApiPath = "login/impersonate", AppleAccountDeleteApiPath = "apple-account/delete";
    private const int GuestLoginApiVersion = 2, FacebookLoginApiVersion = 2, AppleLoginApiVersion = 3;
    private const int ImpersonateLoginApiVersion = 1, AppleAccountDeleteApiVersion = 1;
    private const int UnclearWhoPlays = (int)HttpStatusCode.Conflict, NoRoomNow = (int)HttpStatusCode.TooManyRequests;
    private const int AnotherWorld = (int)HttpStatusCode.MisdirectedRequest, ServerError = 500, MostRestarts = 2;

    public LoginAnalytics LoginAnalytics = null!;
    public DeviceLogins DeviceLogins = null!;
    public DeviceGuest DeviceGuest = null!;
    public GameChoice GameChoice = null!;

    /// <summary>The id of the player whose link has opened the game as an invitation; else empty.</summary>
    public StringVariable PlayerReferenceId = null!;
    public StringVariable FullName = null!, FBAccessToken = null!, AppleId = null!;
    public StringVariable AppleIdentityToken = null!, FacebookId = null!, CountryCode = null!, Image = null!;
    public BoolVariable PlayerStatus = null!, IsTutorialCompleted = null!, HasOtherGames = null!;
    public LongVariable PlayerCreatedDate = null!;
    public IntVariable LoginType = null!, PlayerRetentionCount = null!, TotalRewardedAds = null!, TotalPurchasePoint = null!;
    public GameEvent ResponsePlayerLogin = null!, ServerLoginFailed = null!, GuestLoginCancelled = null!, ShowLoginPanels = null!;
    public GameEvent FacebookUnauthorized = null!, FacebookLoginGivenUp = null!, AppleUnauthorized = null!;
    public GameEvent ShowUnderMaintenancePopup = null!;

    private int facebookRefusals;

    /// <summary>The language of the operating system, by its English name. If none is set, it is English.</summary>
    private static string SystemLanguage =>
        CultureInfo.CurrentUICulture is { Name: not "" } culture ? culture.EnglishName.Split(' ')[0] : "English";

    /// <summary>Logs the guest in after he has chosen to play as one. If he is known on this device, he gets his own saved game.</summary>
    [Hears("GuestLoginConfirmed")]
    public void AuthChosenGuest() => AuthGuestAfterChoice(DeviceGuest.GameId);

    [Hears("GameChoiceWanted")]
    public void AuthAnotherGuest() => AuthGuestAfterChoice(null);

    [Hears("StartGuestAutoLogin")]
    public void AuthGuest() => Login(
        GuestLoginApiPath, GuestLoginApiVersion, new GuestLoginRequest { GameId = DeviceGuest.GameId }, ServerLoginFailed.Raise);

    [Hears("SuccessFacebookLogin")]
    public void AuthFacebook()
    {
        if (DeviceLogins.AppleUserId is { } stored) AppleId.Value = stored;
        var request = new FacebookLoginRequest { AccessToken = FBAccessToken.Value, AppleId = AppleId.Value };
        Login(FacebookLoginApiPath, FacebookLoginApiVersion, request, RefuseFacebook);
    }

    [Hears("SuccessAppleLogin")]
    public void AuthApple()
    {
        var request = new AppleLoginRequest { AppleId = AppleId.Value, IdentityToken = AppleIdentityToken.Value };
        Login(AppleLoginApiPath, AppleLoginApiVersion, request, AppleUnauthorized.Raise);
    }

    /// <summary>Logs a developer in as the player in PlayerId. This needs a token in the settings.</summary>
    [Hears("StartImpersonateLogin")]
    public void AuthImpersonate()
    {
        string token = ServerConnection.Settings.ImpersonationAuthToken;
        if (token == "" || PathSegment(PlayerId.Value) is not { } player) return;
        SendGetRequestWithCustomAuth($"{ImpersonateLoginApiPath}/{player}", ImpersonateLoginApiVersion, isSequential: true,
            reply => TakeEssential<LoginResponse>(reply, Welcome), "auth-token", token);
    }

    [Hears("OnButtonClickedAcceptDeleteAccount")]
    public void RequestAccountDelete() => SendGetRequest(AppleAccountDeleteApiPath, AppleAccountDeleteApiVersion, isSequential: true,
        static reply => Log.Write($"Code: {reply.StatusCode} ResponseHandlerAccountDelete: {reply.Text}", "JSON"));

    private void AuthGuestAfterChoice(string? gameId) => StartRoutine(GameChoice.Ask(accessToken: null, gameId, isMeant =>
    {
        if (isMeant) AuthGuest();
        else GuestLoginCancelled.Raise();
    }));

    private void Login<T>(string path, int version, T request, Action refused) where T : LoginRequest
    {
        string refreshToken = DeviceLogins.RefreshToken;
        request.AppVersion = ServerConnection.Settings.AppVersion;
        request.DeviceId = DeviceLogins.DeviceId;
        // Without the DeviceId, the player couldn't return to his game on a friend's server. His game on this machine is found without it.
        if (!ServerConnection.Settings.IsServerWithin && !DeviceLogins.IsDeviceIdKept)
        {
            SceneLoader.LoadTechnicalProblem();
            return;
        }
        request.DeviceOs = RuntimeInformation.OSDescription;
        request.DeviceModel = RuntimeInformation.ProcessArchitecture.ToString();
        request.ReferenceId = PlayerReferenceId.Value;
        request.Language = SystemLanguage;
        request.FullName = FullName.Value;
        request.RefreshToken = refreshToken == "" ? null : refreshToken;
        request.GameId = GameChoice.GameId ?? request.GameId;
        request.World = ServerConnection.World;
        SendPostRequestToAuth(path, version, WireJson.Write(request), isSequential: true, reply =>
        {
            if (reply.IsSuccess) TakeEssential<LoginResponse>(reply, Welcome);
            // Too many new players have begun within an hour. This popup tries again by itself.
            else if (reply.StatusCode == NoRoomNow) ShowUnderMaintenancePopup.Raise();
            else if (reply.StatusCode is AnotherWorld or >= ServerError) StartAnew();
            else if (reply.StatusCode == UnclearWhoPlays && request is GuestLoginRequest) GameChoice.AskWithoutForgetting();
            else refused();
        });
    }

    /// <summary>Restarts the game after a server error at the login. After some restarts, an error screen is shown instead.</summary>
    private void StartAnew()
    {
        bool isHopeless = SceneLoader.IsDiskFull || DeviceLogins.FailedLoginRestarts >= MostRestarts;
        DeviceLogins.FailedLoginRestarts = isHopeless ? 0 : DeviceLogins.FailedLoginRestarts + 1;
        if (isHopeless) SceneLoader.LoadTechnicalProblem();
        else SceneLoader.LoadSplash();
    }

    /// <summary>Lets the player sign in to Facebook once more. If that is refused as well, the login buttons are shown.</summary>
    private void RefuseFacebook()
    {
        if (++facebookRefusals == 1)
        {
            FacebookUnauthorized.Raise();
            return;
        }
        facebookRefusals = 0;
        FacebookLoginGivenUp.Raise();
        ShowLoginPanels.Raise();
    }

    private void Welcome(LoginResponse login)
    {
        var player = login.Player ?? throw new InvalidDataException("The login has no player");
        UpdateJwtAndPlayerId(login.Token ?? "", player.Id ?? "");
        if (!string.IsNullOrEmpty(login.RefreshToken)) DeviceLogins.RefreshToken = login.RefreshToken;
        TotalRewardedAds.Value = login.TotalRewardedAds;
        TotalPurchasePoint.Value = login.TotalPurchasePoint;
        PlayerRetentionCount.Value = login.Ret;
        HasOtherGames.Value = login.HasOtherGames;
        DeviceLogins.PlayerFacebookStatus = login.FbStatus;
        TakeProfile(player);
        RememberKind(player.LoginType);
        facebookRefusals = 0;
        DeviceLogins.FailedLoginRestarts = 0;
        GameChoice.GameId = null;
        if (login.IsPlayerCreated) LoginAnalytics.AppsflyerCompleteRegistration();
        ResponsePlayerLogin.Raise();
    }

    private void TakeProfile(Player player)
    {
        PlayerCreatedDate.Value = player.CreatedAt;
        FullName.Value = player.FullName?.Split(' ')[0] ?? "";
        Image.Value = player.Image ?? "";
        CountryCode.Value = player.CountryCode ?? "";
        FacebookId.Value = player.FbId ?? "";
        AppleId.Value = player.AppleId ?? "";
        LoginType.Value = player.LoginType;
        IsTutorialCompleted.Value = player.TutorialCompleted;
        PlayerStatus.Value = player.Status;
    }

    private void RememberKind(int loginType)
    {
        switch (loginType)
        {
            case LoginTypes.Guest: DeviceLogins.CountGuestLogin(); break;
            case LoginTypes.SocialNetwork: DeviceLogins.IsFacebookLoggedIn = true; break;
            case LoginTypes.PlatformAccount: DeviceLogins.IsAppleLoggedIn = true; break;
        }
    }
}
