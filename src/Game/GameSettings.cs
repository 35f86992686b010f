using System.Text.Json.Serialization;

namespace Bistro.Game;

/// <summary>The settings of one installation, which the program reads from its settings file and from environment variables.</summary>
public sealed record GameSettings
{
    /// <summary>The address of the game server, such as "https://example.com". Plain http is allowed only on this machine.</summary>
    public required string ApiBaseUrl { get; init; }

    /// <summary>The address of the team chat's Socket.IO server. If it is empty, it is that of the game server.</summary>
    public string TeamChatUrl { get; init; } = "";

    /// <summary>A key that the game sends to the server in the "auth-token" header, before a player is logged in.</summary>
    public string ClientAuthToken { get; init; } = "";

    public string AppVersion { get; init; } = typeof(GameSettings).Assembly.GetName().Version!.ToString(3);

    /// <summary>The page that the update and rating popups open. If the address is empty, the game shows a short page of its own.</summary>
    public string AppStorePageUrl { get; init; } = "";

    public string PrivacyPolicyUrl { get; init; } = "";
    public string TermsUrl { get; init; } = "";

    /// <summary>The address for support: a web page, or an email address with "mailto:".</summary>
    public string SupportUrl { get; init; } = "";

    public string FacebookPageUrl { get; init; } = "";
    public string TwitterPageUrl { get; init; } = "";
    public string InstagramPageUrl { get; init; } = "";

    /// <summary>The address of the photographs of players with a Facebook login. If it is empty, they come from the game server.</summary>
    public string FacebookGraphEndpoint { get; init; } = "";
    public string CloudPPEndpoint { get; init; } = "";

    /// <summary>The id of the game's rewarded advertisements at the advertising service.</summary>
    public string RewardedAdUnitId { get; init; } = "00000000000000ad";

    /// <summary>The beginning of the ids of all products in the store. The server must use the same.</summary>
    public string StorePrefix { get; init; } = Wire.StoreTiers.LocalPrefix;

    /// <summary>A token with which a developer can log in as any player of a server that has the same. Never set it for players.</summary>
    public string ImpersonationAuthToken { get; init; } = "";

    /// <summary>Whether the store offers a developer payments that come late or fail. The program's option --faults sets this.</summary>
    public bool HasPaymentTrouble { get; init; }

    /// <summary>Whether the server runs inside this program.</summary>
    public bool IsServerWithin { get; init; }

    /// <summary>Answers the game's requests instead of the network, for a server inside this program; else null.</summary>
    [JsonIgnore]
    public HttpMessageHandler? HttpHandler { get; init; }

    /// <summary>Connects to the team chat of a server inside this program; else null.</summary>
    [JsonIgnore]
    public Social.OpenChatSocket? ChatSocket { get; init; }

    /// <summary>The path of the settings file in this data folder.</summary>
    public static string FileIn(string dataFolder) => Path.Combine(dataFolder, "settings.json");
}

/// <summary>Thrown if a setting makes no sense and must be corrected by the person who set up the game.</summary>
public class InvalidSettingException(string reason) : Exception(reason);

/// <summary>Thrown if a server's address in the settings can't be used.</summary>
public sealed class InvalidAddressException(string address, string reason) : InvalidSettingException(reason)
{
    public string Address => address;
}
