using System.Net;

namespace Bistro.GameServer;

/// <summary>The options of the local game server.</summary>
public sealed class GameServerOptions
{
    /// <summary>The folder in which the players are saved. Null keeps them in memory only, for tests.</summary>
    public string? DataFolder { get; init; }

    /// <summary>The folder with the pictures and sounds that the game downloads. Null if there are none.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>The key that a client must send in the "auth-token" header before the login.</summary>
    public required string ClientAuthToken { get; init; }

    /// <summary>The token with which a developer can log in as any player. Null forbids that.</summary>
    public string? ImpersonationAuthToken { get; init; }

    /// <summary>The network address at which the server can be reached. Usually only this machine can reach it.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>The port of the server. 0 for any free one.</summary>
    public int Port { get; init; }

    /// <summary>The seed for all random numbers. Null for a new one in each run. A saved world keeps the seed of its beginning.</summary>
    public int? Seed { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    public Scenario Scenario { get; init; } = Scenario.Real;

    public Rulebook Rules { get; init; } = Rulebook.OfTheGame;

    /// <summary>
    /// Whether several people play on this server. Everybody can choose the same few test accounts, so these are separate for each device.
    /// </summary>
    public bool IsShared { get; init; }

    /// <summary>
    /// Whether only the player's own game can reach this server. On a new computer, he then continues with the saved game.
    /// </summary>
    public bool IsOwn { get; init; }

    /// <summary>
    /// Whether other programs can reach the server over HTTP. If not, the game in the same program uses a DirectLine, and no web server has
    /// to start, which takes seconds on an old laptop.
    /// </summary>
    public bool HasDoor { get; init; } = true;

    /// <summary>Whether "PUT /faults" can cause errors on purpose, with the fields of Faults.</summary>
    public bool FaultsOverHttp { get; init; }
}
