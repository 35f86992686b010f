using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;

namespace Bistro.Game.Analytics;

/// The way to the social network. This program has none: every question is answered at once, and no login succeeds.
public sealed class FacebookManager : Component
{
    public BoolVariable IsFacebookSdkInitialized = null!, IsFBLoggedIn = null!;
    public GameEvent FacebookSdkInitializationFinished = null!, FailureFacebookLogin = null!, ShowLoginPanels = null!;
    public DrovanelConstants DrovanelConstants = null!;

    [Hears("InitializeFacebookSdk")]
    public void InitializeFacebookSdk()
    {
        IsFacebookSdkInitialized.Value = false;
        FacebookSdkInitializationFinished.Raise();
    }

    [Hears("StartFacebookAutoLogin"), Hears("FacebookUnauthorized")]
    public void LoginFacebook()
    {
        IsFBLoggedIn.Value = DrovanelConstants.IsFacebookLoggedIn = false;
        FailureFacebookLogin.Raise();
        ShowLoginPanels.Raise();
    }
}
