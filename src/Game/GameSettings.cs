namespace Bistro.Game;

/// What is set from outside for one installation. The program reads it from its settings file and the environment.
public sealed record GameSettings
{
    /// Scheme and host of the game server. Plain http only reaches this machine.
    public required string ApiBaseUrl { get; init; }

    /// Scheme and host of the team chat's Socket.IO server. By default the game server's.
    public string TeamChatUrl { get; init; } = "";

    /// Sent in the "auth-token" header before a player is logged in.
    public string ClientAuthToken { get; init; } = "";

    public string AppVersion { get; init; } = "1.0.0";

    /// The page that the update and rating popups open. For this and the next six, a short page is built in while they are empty.
    public string AppStorePageUrl { get; init; } = "";

    public string PrivacyPolicyUrl { get; init; } = "";
    public string TermsUrl { get; init; } = "";

    /// A web page, or a "mailto:" address.
    public string SupportUrl { get; init; } = "";

    public string FacebookPageUrl { get; init; } = "";
    public string TwitterPageUrl { get; init; } = "";
    public string InstagramPageUrl { get; init; } = "";

    /// Where players' portraits are: those of the social network, and uploaded ones. By default with the game server's content.
    public string FacebookGraphEndpoint { get; init; } = "";
    public string CloudPPEndpoint { get; init; } = "";

    /// The name under which the ad service knows the game's rewarded ads.
    public string RewardedAdUnitId { get; init; } = "00000000000000ad";

    /// What the ids of the store's price tiers begin with. The server must know them by the same.
    public string StorePrefix { get; init; } = Wire.StoreTiers.LocalPrefix;

    /// Lets a developer log in as any player of a server that has the same token. Never set it for players.
    public string ImpersonationAuthToken { get; init; } = "";

    /// Answers the game's requests in place of the network. Tests put the rules of the local server here.
    public HttpMessageHandler? HttpHandler { get; init; }

    /// Connects to the team chat in place of the network, for the same reason.
    public Social.OpenChatSocket? ChatSocket { get; init; }
}

/// Whoever set the game up has to look at its settings again.
public sealed class InvalidSettingException(string reason) : Exception(reason);
