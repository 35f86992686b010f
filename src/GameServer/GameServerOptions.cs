namespace Bistro.GameServer;

/// How the local game server runs.
public sealed class GameServerOptions
{
    /// Where the players are kept. Null keeps them in memory only, for tests.
    public string? DataFolder { get; init; }

    /// Where the content files lie that the game downloads. Null offers none.
    public string? ContentFolder { get; init; }

    /// What a client sends in the "auth-token" header before it is logged in.
    public required string ClientAuthToken { get; init; }

    /// Lets a developer log in as any player. Null closes that door.
    public string? ImpersonationAuthToken { get; init; }

    /// 0 takes any free port.
    public int Port { get; init; }

    /// The same seed deals the same luck. Null deals a new one each run. A saved world keeps the seed it began with.
    public int? Seed { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    public Scenario Scenario { get; init; } = Scenario.Real;

    public Rulebook Rules { get; init; } = Rulebook.OfTheGame;

    /// Lets "PUT /faults" with the fields of Faults break the server while the game runs.
    public bool FaultsOverHttp { get; init; }
}
