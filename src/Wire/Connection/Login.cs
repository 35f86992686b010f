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

    /// <summary>The key that the last login has given to this device; null if there was none.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public string? RefreshToken { get; set; }

    /// <summary>The saved game that the player has chosen from a GamesHereDto. With null, the server chooses.</summary>
    public string? GameId { get; set; }

    /// <summary>The id of the world where the device's keys are valid. The server of another world refuses the login.</summary>
    public string? World { get; set; }
}

/// <summary>Asks, before a login, which saved games the player can go on with.</summary>
public sealed class GamesHereRequest : LoginRequest
{
    public const string Path = "login/games";

    /// <summary>The token of the account that the player signs in with; null for a guest.</summary>
    public string? AccessToken { get; set; }
}

/// <summary>The saved games that this device may go on with, the likeliest first.</summary>
public sealed record GamesHereDto(List<GameHere> Games);

/// <summary>
/// A saved game that the player can go on with. IsGuests: it belongs to this device's guest. IsAccounts: it belongs to the account that was
/// asked about. HasAccount: it belongs to some account, whose name and picture it keeps.
/// </summary>
public sealed record GameHere(
    string GameId, string FullName, string Image, int Level, bool IsGuests, bool IsAccounts, bool HasAccount, long Stars = 0)
{
    /// <summary>The GameId that asks for a new saved game.</summary>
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

    /// <summary>The player's token, which goes into the "X-JWT-Token" header of all his requests.</summary>
    public string? Token { get; set; }

    /// <summary>The key for the next login. If it is empty, the client keeps the one that it has.</summary>
    public string? RefreshToken { get; set; }
    public bool IsPlayerCreated { get; set; }

    /// <summary>On how many later days the player has come back to the game.</summary>
    public int Ret { get; set; }
    public int TotalRewardedAds { get; set; }
    public int TotalPurchasePoint { get; set; }
    public int FbStatus { get; set; }

    /// <summary>Whether this device could also go on with another saved game. The server says so only during the tutorial.</summary>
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

    /// <summary>The player's picture as a text, such as "a:3" for a built-in avatar.</summary>
    public string? Image { get; set; }

    [JsonPropertyName("country_code")]
    public string? CountryCode { get; set; }

    [JsonPropertyName("fb_id")]
    public string? FbId { get; set; }

    [JsonPropertyName("apple_id")]
    public string? AppleId { get; set; }

    /// <summary>How the player has logged in, as one of the LoginTypes.</summary>
    [JsonPropertyName("login_type")]
    public int LoginType { get; set; }

    [JsonPropertyName("tutorial_completed")]
    public bool TutorialCompleted { get; set; }

    public bool Status { get; set; }

    [JsonPropertyName("created_at")]
    public long CreatedAt { get; set; }
}
