using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Connection;

/// <summary>The scene after the splash: asks whether this version may play, then logs the player in, by itself where it can.</summary>
public sealed partial class InitializationController : Component
{
    private const int FacebookLinkEnded = 1;

    public DeviceLogins DeviceLogins = null!;
    public LockStateController LockStateController = null!;
    public SceneLoader SceneLoader = null!;
    public LoginAnalytics LoginAnalytics = null!;
    public GuestRestart GuestRestart = null!;
    public GameEvent RequestVersionCheck = null!, ShowLoginPanels = null!, StartGuestAutoLogin = null!, StartFacebookAutoLogin = null!;
    public GameEvent GameChoiceWanted = null!;

    protected override void Start() => RequestVersionCheck.Raise();

    /// <summary>The server is asked. When it takes its time, the player sees that the game waits.</summary>
    [Hears("RequestVersionCheck"), Hears("StartGuestAutoLogin"), Hears("GuestLoginConfirmed"), Hears("SuccessFacebookLogin")]
    [Hears("GameChoiceWanted")]
    public void ShowWaiting() => LockStateController.Lock(this, LockTypes.WebRequest, requestWaitingCircle: true);

    [Hears("ShowNeedToUpdateYourAppPopup"), Hears("ShowUnderMaintenancePopup"), Hears("ServerLoginFailed"), Hears("ResponsePlayerLogin")]
    [Hears("FacebookUnauthorized"), Hears("FacebookLoginGivenUp"), Hears("GuestLoginCancelled")]
    public void EndWaiting() => LockStateController.Unlock(this);

    [Hears("ResponseVersionCheck")]
    public void CheckAutoLogins()
    {
        EndWaiting();
        var (isGuestComingBack, isChoiceDue) = (GuestRestart.IsExpected, GuestRestart.IsChoiceDue);
        GuestRestart.IsExpected = GuestRestart.IsChoiceDue = false;
        if (isChoiceDue)
        {
            ShowLoginPanels.Raise();
            GameChoiceWanted.Raise();
        }
        else if (DeviceLogins.IsFacebookLoggedIn && DeviceLogins.PlayerFacebookStatus == FacebookLinkEnded) ShowLoginPanels.Raise();
        else if (DeviceLogins.IsFacebookLoggedIn) LogIn(StartFacebookAutoLogin, "facebook");
        else if (DeviceLogins.IsGuestLoggedIn || isGuestComingBack) LogIn(StartGuestAutoLogin, "guest");
        else ShowLoginPanels.Raise();
    }

    /// <summary>The login is in the kitchen.</summary>
    [Hears("ShowLoginPanels")]
    public void GoThroughDoor() => SplashView.GoThroughDoor(splash);

    [Hears("ResponsePlayerLogin")]
    public void StartLoadSceneLoading() => SceneLoader.LoadLoading();

    protected override void OnDestroy() => EndWaiting();

    private void LogIn(GameEvent startAutoLogin, string type)
    {
        LoginAnalytics.AutoLogin(type);
        startAutoLogin.Raise();
    }
}
