using Bistro.Engine;
using Bistro.Game.Platform;

namespace Bistro.Game.Connection;

/// <summary>What this device remembers of earlier logins. It decides how the next start logs in.</summary>
public sealed class DeviceLogins : Asset
{
    private const string RefreshTokenKey = "RefreshTokenKey";
    private const string DeviceIdKey = "DeviceId";

    /// <summary>How often somebody has to log in as a guest by hand before the game does it alone.</summary>
    private const int GuestLoginsByHand = 2;

    public SocialNetworkService SocialNetworkService = null!;

    public bool IsGuestLoggedIn
    {
        get => Game.Preferences.GetProtected("IsGuestLoggedIn", false);
        set => Game.Preferences.SetProtected("IsGuestLoggedIn", value);
    }

    public bool IsFacebookLoggedIn
    {
        get => Game.Preferences.GetProtected("IsFBLoggedIn", false);
        set => Game.Preferences.SetProtected("IsFBLoggedIn", value);
    }

    public bool IsAppleLoggedIn
    {
        get => Game.Preferences.GetProtected("IsAppleLoggedIn", false);
        set => Game.Preferences.SetProtected("IsAppleLoggedIn", value);
    }

    /// <summary>Left by a version of the game for another platform, or null.</summary>
    public string? AppleUserId => Game.Preferences.Has("AppleUserId") ? Game.Preferences.GetProtected("AppleUserId", "") : null;

    public int GuestLoginCount
    {
        get => Game.Preferences.GetProtected("GuestLoginCount", 0);
        set => Game.Preferences.SetProtected("GuestLoginCount", value);
    }

    /// <summary>How often in a row the game has started anew because the server failed at the login.</summary>
    public int FailedLoginRestarts
    {
        get => Game.Preferences.Get("FailedLoginRestarts", 0);
        set => Game.Preferences.Set("FailedLoginRestarts", value);
    }

    /// <summary>1: the account's link to the social network has ended.</summary>
    public int PlayerFacebookStatus
    {
        get => Game.Preferences.GetProtected("PlayerFacebookStatus", 0);
        set => Game.Preferences.SetProtected("PlayerFacebookStatus", value);
    }

    /// <summary>Proves to the server at the next login who was logged in before. Empty while there is none.</summary>
    public string RefreshToken
    {
        get => Game.Secrets.Get(RefreshTokenKey);
        set => Game.Secrets.Set(RefreshTokenKey, value);
    }

    /// <summary>A guest's whole proof of being the same guest again, and therefore a secret made of chance.</summary>
    public string DeviceId => Game.Secrets.GetOrCreate(DeviceIdKey, () => Guid.NewGuid().ToString("N"));

    /// <summary>On a full disk the next start would begin as another guest.</summary>
    public bool IsDeviceIdKept => Game.Secrets.IsKept(DeviceIdKey);

    public void CountGuestLogin()
    {
        if (GuestLoginCount >= GuestLoginsByHand) IsGuestLoggedIn = true;
        GuestLoginCount++;
    }

    /// <summary>Forgets who was logged in. The guest of this device stays the same one.</summary>
    public void LogOut()
    {
        GuestLoginCount = 0;
        IsGuestLoggedIn = IsFacebookLoggedIn = IsAppleLoggedIn = false;
        RefreshToken = "";
        SocialNetworkService.LogOut();
    }

    /// <summary>Earlier versions of the game kept the token among the preferences, where everybody can read it.</summary>
    protected override void OnLoaded()
    {
        if (!Game.Preferences.Has(RefreshTokenKey)) return;
        if (RefreshToken == "") RefreshToken = Game.Preferences.GetProtected(RefreshTokenKey, "");
        Game.Preferences.Delete(RefreshTokenKey);
    }
}
