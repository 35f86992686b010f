using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>What every login tells about the device and the player.</summary>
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

    /// <summary>Null, and written as null, while the device holds none.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public string? RefreshToken { get; set; }

    /// <summary>What the player has chosen of the GamesHereDto. Null leaves it to the server.</summary>
    public string? GameId { get; set; }

    /// <summary>The world that these keys belong to. Another one refuses them, where a new game would else take their place.</summary>
    public string? World { get; set; }
}

/// <summary>Asked before a login: which games it could mean.</summary>
public sealed class GamesHereRequest : LoginRequest
{
    public const string Path = "login/games";

    /// <summary>Null for a guest.</summary>
    public string? AccessToken { get; set; }
}

/// <summary>The games that this device may go on with, the likeliest first.</summary>
public sealed record GamesHereDto(List<GameHere> Games);

/// <summary>
/// IsGuests: it opens to this device's guest. IsAccounts: to the account that was asked about. HasAccount: to any, whose name and picture
/// it bears, so that a further one changes neither.
/// </summary>
public sealed record GameHere(
    string GameId, string FullName, string Image, int Level, bool IsGuests, bool IsAccounts, bool HasAccount, long Stars = 0)
{
    /// <summary>Stands for a game that is still to begin.</summary>
    public const string New = "new";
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

    /// <summary>Goes into the "X-JWT-Token" header of every request of this player.</summary>
    public string? Token { get; set; }

    /// <summary>For the next login. Empty: keep the one you have.</summary>
    public string? RefreshToken { get; set; }
    public bool IsPlayerCreated { get; set; }

    /// <summary>How many days the player has come back.</summary>
    public int Ret { get; set; }
    public int TotalRewardedAds { get; set; }
    public int TotalPurchasePoint { get; set; }
    public int FbStatus { get; set; }

    /// <summary>Who is in the tutorial of one game may have meant another.</summary>
    public bool HasOtherGames { get; set; }
}

/// <summary>In which way a player has logged in.</summary>
public static class LoginTypes
{
    public const int Guest = 0, SocialNetwork = 1, PlatformAccount = 2;
}

/// <summary>The player's profile.</summary>
public sealed class Player
{
    public string? Id { get; set; }

    [JsonPropertyName("full_name")]
    public string? FullName { get; set; }

    /// <summary>An avatar text: "a:3" for a built-in one.</summary>
    public string? Image { get; set; }

    [JsonPropertyName("country_code")]
    public string? CountryCode { get; set; }

    [JsonPropertyName("fb_id")]
    public string? FbId { get; set; }

    [JsonPropertyName("apple_id")]
    public string? AppleId { get; set; }

    /// <summary>One of the LoginTypes.</summary>
    [JsonPropertyName("login_type")]
    public int LoginType { get; set; }

    [JsonPropertyName("tutorial_completed")]
    public bool TutorialCompleted { get; set; }

    public bool Status { get; set; }

    [JsonPropertyName("created_at")]
    public long CreatedAt { get; set; }
}
