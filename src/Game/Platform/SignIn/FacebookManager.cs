/*
 * Runs the social network's start and login in answer to game events, and passes the results on
 * through shared variables and further events. The start is tried again after growing pauses, and
 * its end is announced even if it failed. A login first tries the quick way and asks for
 * permissions only if that fails. Both ways end in Succeed or Fail, which update the login flags,
 * release the lock and tell the rest of the game.
 */
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>
/// Starts the social network, and asks it who the player is. The login with the game's server follows after SuccessFacebookLogin.
/// </summary>
public sealed class FacebookManager : Component
{
    private const int MostRetries = 5;
    /// <summary>
    /// The pause grows by this step with each retry. Counting from 0, the five pauses are 0.1, 0.2,
    /// 0.3, 0.4 and 0.5 seconds, 1.5 in all.
    /// </summary>
    private const float RetryStepSeconds = 0.1f;

    private static readonly string[] Permissions = ["public_profile", "email", "user_friends"];

    public SocialNetworkService SocialNetworkService = null!;
    public SocialNetworkOfRun SocialNetworkOfRun = null!;
    public LoginAnalytics LoginAnalytics = null!;
    public DeviceLogins DeviceLogins = null!;
    public LockStateController LockStateController = null!;
    public SceneLoader SceneLoader = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public BoolVariable IsFacebookSdkInitialized = null!, IsFBLoggedIn = null!;
    public StringVariable FBAccessToken = null!, FBUserId = null!;
    public GameEvent FacebookSdkInitializationFinished = null!;
    public GameEvent SuccessFacebookLogin = null!, FailureFacebookLogin = null!, ShowLoginPanels = null!;

    /// <summary>
    /// The first flag keeps a second login from starting before the first has its result. The
    /// second lasts until Succeed or Fail, which behave differently for a login from the main
    /// screen.
    /// </summary>
    private bool isLoginRunning, isLoginFromMain;

    [Hears("InitializeFacebookSdk")]
    public void InitializeFacebookSdk()
    {
        // A service that already runs isn't started again, but the variable and the event still
        // follow, so whoever waits for them can go on.
        if (SocialNetworkService.IsInitialized) OnInitializationEnded();
        else SocialNetworkService.Initialize(OnInitializationEnded);
    }

    [Hears("StartFacebookAutoLogin")]
    public void CheckFacebookLoginStatusOnAutoLogin()
    {
        // A remembered account needs no request and no lock, and goes straight to Succeed.
        if (SocialNetworkService.Account is { } account)
        {
            Succeed(account);
            return;
        }
        // Without an account, the automatic login counts as failed in the analytics, and an
        // ordinary login begins.
        SetLoggedIn(false);
        LoginAnalytics.FacebookLoginFailedWithReason("auto_but_not_logged_in");
        LoginFacebook();
    }

    [Hears("LoginFacebook")]
    public void LoginFacebook()
    {
        if (isLoginRunning) return;
        isLoginRunning = true;
        // The lock is held until Succeed or Fail releases it with the same owner, so every path
        // from here has to end in one of them.
        LockStateController.Lock(this, LockTypes.WebRequest, requestWaitingCircle: true);
        SocialNetworkService.RetrieveLoginStatus(OnQuickLoginResult);
    }

    /// <summary>Connects a social network account to the saved game of a guest. The program then restarts and logs in with it.</summary>
    [Hears("LoginFacebookFromMain")]
    public void LoginFacebookFromMain()
    {
        // Set before the login starts, as its callbacks read it.
        isLoginFromMain = true;
        LoginFacebook();
    }

    [Hears("FacebookUnauthorized")]
    public void FacebookUnauthorized()
    {
        ForgetRefusedLogin();
        LoginFacebook();
    }

    /// <summary>Forgets a login that the game's server has refused. Otherwise a quick login would bring the same token again.</summary>
    [Hears("FacebookLoginGivenUp")]
    public void ForgetRefusedLogin()
    {
        SetLoggedIn(false);
        SocialNetworkService.LogOut();
    }

    private void OnInitializationEnded()
    {
        // The count is kept in SocialNetworkOfRun and not reset here, so a later call goes on from
        // the number already reached.
        if (!SocialNetworkService.IsInitialized && SocialNetworkOfRun.RetryCount < MostRetries)
        {
            Invoke(InitializeFacebookSdk, ++SocialNetworkOfRun.RetryCount * RetryStepSeconds);
            return;
        }
        // Reached on success or when the retries are used up. The event is raised in both cases,
        // so listeners must read the variable to learn which it was.
        IsFacebookSdkInitialized.Value = SocialNetworkService.IsInitialized;
        if (IsFacebookSdkInitialized.Value) SocialNetworkService.ActivateApp();
        FacebookSdkInitializationFinished.Raise();
    }

    private void OnQuickLoginResult(SocialLoginResult result)
    {
        if (!result.IsFailed)
        {
            OnLoginResult(result);
            return;
        }
        // Not the end of the login: the failure is only reported, and the lock and isLoginRunning
        // stay as they are while the player is asked.
        LoginAnalytics.FacebookLoginFailedWithReason("quick_login_failed");
        SocialNetworkService.LogInWithReadPermissions(Permissions, OnLoginResult);
    }

    private void OnLoginResult(SocialLoginResult result)
    {
        // Cleared before the outcome is handled, so that a listener to the events raised there can
        // start a new login at once.
        isLoginRunning = false;
        // A result without failure isn't enough. If the service still has no account, the login
        // ends as failed with its own reason.
        if (result.IsFailed) Fail("auth_callback_error", result.IsCancelled);
        else if (SocialNetworkService.Account is { } account) Succeed(account);
        else Fail("not_logged_in_after_login");
    }

    /// <summary>
    /// The token and id are stored before the event is raised, so its listeners find them in place.
    /// A login from the main screen reloads the scene instead of raising the event.
    /// </summary>
    private void Succeed(TestAccount account)
    {
        (FBAccessToken.Value, FBUserId.Value) = (account.Token, account.Id);
        SetLoggedIn(true);
        LockStateController.Unlock(this);
        if (isLoginFromMain) SceneLoader.ReloadSceneOnHamburgerMenuFacebookLogin();
        else SuccessFacebookLogin.Raise();
        isLoginFromMain = false;
    }

    /// <summary>Ends a login that has failed, and shows the login buttons again. On the main screen, the player is told about it.</summary>
    private void Fail(string reason, bool isCancelled = false)
    {
        // A player who cancelled gets no message, as he knows why the login ended.
        if (isLoginFromMain && !isCancelled && NotificationControllerLocator.ObjectHeld is { } notifications)
            notifications.DisplayNotification(notifications.LocalizationManager.PopupCouldNotOpen());
        isLoginFromMain = false;
        SetLoggedIn(false);
        LockStateController.Unlock(this);
        FailureFacebookLogin.Raise();
        ShowLoginPanels.Raise();
        LoginAnalytics.FacebookLoginFailedWithReason(reason);
    }

    /// <summary>
    /// Keeps both flags equal. The assignment runs from right to left, so DeviceLogins is already
    /// up to date when the variable changes.
    /// </summary>
    private void SetLoggedIn(bool isLoggedIn) => IsFBLoggedIn.Value = DeviceLogins.IsFacebookLoggedIn = isLoggedIn;
}
