using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// What every login tells about the device and the player.
public class LoginRequest
{
    public string? AppVersion { get; set; }
    public string? DeviceId { get; set; }
    public int DeviceType { get; set; }
    public string? DeviceOs { get; set; }
    public string? DeviceModel { get; set; }
    public string? ReferenceId { get; set; }
    public string? Language { get; set; }
    public string? FullName { get; set; }

    /// Null, and written as null, while the device holds none.
    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public string? RefreshToken { get; set; }
}

public sealed class GuestLoginRequest : LoginRequest;

public sealed class FacebookLoginRequest : LoginRequest
{
    public string? AccessToken { get; set; }
    public string? AppleId { get; set; }
}

public sealed class AppleLoginRequest : LoginRequest
{
    public string? AppleId { get; set; }
    public string? IdentityToken { get; set; }
}

public sealed class LoginResponse
{
    public Player? Player { get; set; }

    /// Goes into the "X-JWT-Token" header of every request of this player.
    public string? Token { get; set; }

    /// For the next login. Empty: keep the one you have.
    public string? RefreshToken { get; set; }
    public bool IsPlayerCreated { get; set; }

    /// How many days the player has come back.
    public int Ret { get; set; }
    public int TotalRewardedAds { get; set; }
    public int TotalPurchasePoint { get; set; }
    public int FbStatus { get; set; }
}

/// The player's profile.
public sealed class Player
{
    public string? Id { get; set; }

    [JsonPropertyName("full_name")]
    public string? FullName { get; set; }

    /// An avatar text: "a:3" for a built-in one.
    public string? Image { get; set; }

    [JsonPropertyName("country_code")]
    public string? CountryCode { get; set; }

    [JsonPropertyName("fb_id")]
    public string? FbId { get; set; }

    [JsonPropertyName("apple_id")]
    public string? AppleId { get; set; }

    /// 0 guest, 1 social network, 2 platform account.
    [JsonPropertyName("login_type")]
    public int LoginType { get; set; }

    [JsonPropertyName("tutorial_completed")]
    public bool TutorialCompleted { get; set; }

    public bool Status { get; set; }

    [JsonPropertyName("created_at")]
    public long CreatedAt { get; set; }
}
