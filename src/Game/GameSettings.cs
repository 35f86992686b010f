namespace Bistro.Game;

/// What is set from outside for one installation. The program reads it from its settings file and the environment.
public sealed record GameSettings
{
    /// Scheme and host of the game server. Plain http only reaches this machine.
    public required string ApiBaseUrl { get; init; }

    /// Sent in the "auth-token" header before a player is logged in.
    public string ClientAuthToken { get; init; } = "";

    public string AppVersion { get; init; } = "1.0.0";

    /// The page that the update popup opens.
    public string AppStorePageUrl { get; init; } = "";

    /// Answers the game's requests in place of the network. Tests put the rules of the local server here.
    public HttpMessageHandler? HttpHandler { get; init; }
}

/// Whoever set the game up has to look at its settings again.
public sealed class InvalidSettingException(string reason) : Exception(reason);
