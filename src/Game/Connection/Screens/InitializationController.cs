using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Connection;

/// <summary>The scene after the splash. It asks the server whether this version may still be used, and then logs the player in.</summary>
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

    /// <summary>Shows the waiting circle, because the server has been asked.</summary>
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

    /// <summary>Moves the picture so that the player seems to enter the restaurant, where he logs in.</summary>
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
