using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>Signs the player in with an account of his platform. On a desktop, no button of the game calls this.</summary>
public sealed class AppleManager : Component
{
    public PlatformAccountService PlatformAccountService = null!;
    public LoginAnalytics LoginAnalytics = null!;
    public StringVariable AppleId = null!, AppleIdentityToken = null!, FullName = null!;
    public GameEvent SuccessAppleLogin = null!, FailureAppleLogin = null!;

    public void LoginApple() => PlatformAccountService.SignIn(Succeed, Fail);

    private void Succeed(TestAccount account)
    {
        AppleId.Value = account.Id;
        AppleIdentityToken.Value = account.Token;
        FullName.Value = account.Name;
        SuccessAppleLogin.Raise();
    }

    private void Fail(string reason)
    {
        FailureAppleLogin.Raise();
        LoginAnalytics.AppleLoginFailedWithReason(reason);
    }
}

/// <summary>Stands in for the platform's own accounts. It doesn't remember who has signed in.</summary>
public sealed class PlatformAccountService : StandIn
{
    public LocalizationManager LocalizationManager = null!;

    public void SignIn(Action<TestAccount> succeeded, Action<string> failed) => Later(() =>
    {
        if (Fails(ServiceFault.PlatformLogin))
        {
            failed("error");
            return;
        }
        string permissions = LocalizationManager.SignInPermissions("public_profile,email");
        ServiceSheet.Show(Game, new AccountSheet(LocalizationManager.SignInPlatformTitle(), permissions, account =>
        {
            if (account == null) failed("cancelled");
            else succeeded(account);
        }));
    });
}
