using Bistro.Engine;
using Bistro.Game.Platform;

namespace Bistro.Game.Connection;

/// <summary>What this device remembers of earlier logins. It decides how the next start of the game logs the player in.</summary>
public sealed class DeviceLogins : Asset
{
    private const string RefreshTokenKey = "RefreshTokenKey";
    private const string DeviceIdKey = "DeviceId";

    /// <summary>How often a player has to log in as a guest himself, before the game does it automatically.</summary>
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

    /// <summary>The Apple account with which an earlier version of the game logged in, or null.</summary>
    public string? AppleUserId => Game.Preferences.Has("AppleUserId") ? Game.Preferences.GetProtected("AppleUserId", "") : null;

    public int GuestLoginCount
    {
        get => Game.Preferences.GetProtected("GuestLoginCount", 0);
        set => Game.Preferences.SetProtected("GuestLoginCount", value);
    }

    /// <summary>How often the game has restarted in a row because the login failed on the server.</summary>
    public int FailedLoginRestarts
    {
        get => Game.Preferences.Get("FailedLoginRestarts", 0);
        set => Game.Preferences.Set("FailedLoginRestarts", value);
    }

    /// <summary>1 if the link between the player's game and his Facebook account has ended.</summary>
    public int PlayerFacebookStatus
    {
        get => Game.Preferences.GetProtected("PlayerFacebookStatus", 0);
        set => Game.Preferences.SetProtected("PlayerFacebookStatus", value);
    }

    /// <summary>A secret that proves to the server at the next login who was logged in before. Empty if there is none.</summary>
    public string RefreshToken
    {
        get => Game.Secrets.Get(RefreshTokenKey);
        set => Game.Secrets.Set(RefreshTokenKey, value);
    }

    /// <summary>A random secret by which the server recognises the guest of this device.</summary>
    public string DeviceId => Game.Secrets.GetOrCreate(DeviceIdKey, () => Guid.NewGuid().ToString("N"));

    /// <summary>Whether the DeviceId could be saved. If the disk was full, the next start would begin as another guest.</summary>
    public bool IsDeviceIdKept => Game.Secrets.IsKept(DeviceIdKey);

    public void CountGuestLogin()
    {
        if (GuestLoginCount >= GuestLoginsByHand) IsGuestLoggedIn = true;
        GuestLoginCount++;
    }

    /// <summary>Forgets who was logged in. The device's guest keeps his DeviceId.</summary>
    public void LogOut()
    {
        GuestLoginCount = 0;
        IsGuestLoggedIn = IsFacebookLoggedIn = IsAppleLoggedIn = false;
        RefreshToken = "";
        SocialNetworkService.LogOut();
    }

    /// <summary>Moves the token to the secrets. Earlier versions of the game kept it in the preferences, which anybody can read.</summary>
    protected override void OnLoaded()
    {
        if (!Game.Preferences.Has(RefreshTokenKey)) return;
        if (RefreshToken == "") RefreshToken = Game.Preferences.GetProtected(RefreshTokenKey, "");
        Game.Preferences.Delete(RefreshTokenKey);
    }
}
