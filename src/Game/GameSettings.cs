using System.Text.Json.Serialization;

namespace Bistro.Game;

/// <summary>What is set from outside for one installation. The program reads it from its settings file and the environment.</summary>
public sealed record GameSettings
{
    /// <summary>Where the game server is: scheme, host, and the path if it is behind one. Plain http only reaches this machine.</summary>
    public required string ApiBaseUrl { get; init; }

    /// <summary>The same of the team chat's Socket.IO server. By default the game server's.</summary>
    public string TeamChatUrl { get; init; } = "";

    /// <summary>Sent in the "auth-token" header before a player is logged in.</summary>
    public string ClientAuthToken { get; init; } = "";

    public string AppVersion { get; init; } = typeof(GameSettings).Assembly.GetName().Version!.ToString(3);

    /// <summary>
    /// The page that the update and rating popups open. For this and the next six, a short page is built in while they are empty.
    /// </summary>
    public string AppStorePageUrl { get; init; } = "";

    public string PrivacyPolicyUrl { get; init; } = "";
    public string TermsUrl { get; init; } = "";

    /// <summary>A web page, or a "mailto:" address.</summary>
    public string SupportUrl { get; init; } = "";

    public string FacebookPageUrl { get; init; } = "";
    public string TwitterPageUrl { get; init; } = "";
    public string InstagramPageUrl { get; init; } = "";

    /// <summary>
    /// Where players' portraits are: those of the social network, and uploaded ones. By default with the game server's content.
    /// </summary>
    public string FacebookGraphEndpoint { get; init; } = "";
    public string CloudPPEndpoint { get; init; } = "";

    /// <summary>The name under which the ad service knows the game's rewarded ads.</summary>
    public string RewardedAdUnitId { get; init; } = "00000000000000ad";

    /// <summary>What the ids of the store's price tiers begin with. The server must know them by the same.</summary>
    public string StorePrefix { get; init; } = Wire.StoreTiers.LocalPrefix;

    /// <summary>Lets a developer log in as any player of a server that has the same token. Never set it for players.</summary>
    public string ImpersonationAuthToken { get; init; } = "";

    /// <summary>Lets a developer answer the store with payments that come late or fail. The program's option --faults sets it.</summary>
    public bool HasPaymentTrouble { get; init; }

    /// <summary>The server runs inside this program.</summary>
    public bool IsServerWithin { get; init; }

    /// <summary>Answers the game's requests in place of the network, for a server within this program.</summary>
    [JsonIgnore]
    public HttpMessageHandler? HttpHandler { get; init; }

    /// <summary>Connects to that server's team chat.</summary>
    [JsonIgnore]
    public Social.OpenChatSocket? ChatSocket { get; init; }

    /// <summary>The settings file of the game that has its data there.</summary>
    public static string FileIn(string dataFolder) => Path.Combine(dataFolder, "settings.json");
}

/// <summary>Whoever set the game up has to look at its settings again.</summary>
public sealed class InvalidSettingException(string reason) : Exception(reason);
