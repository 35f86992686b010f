using System.Net;

namespace Bistro.GameServer;

/// <summary>How the local game server runs.</summary>
public sealed class GameServerOptions
{
    /// <summary>Where the players are kept. Null keeps them in memory only, for tests.</summary>
    public string? DataFolder { get; init; }

    /// <summary>Where the content files lie that the game downloads. Null offers none.</summary>
    public string? ContentFolder { get; init; }

    /// <summary>What a client sends in the "auth-token" header before it is logged in.</summary>
    public required string ClientAuthToken { get; init; }

    /// <summary>Lets a developer log in as any player. Null closes that door.</summary>
    public string? ImpersonationAuthToken { get; init; }

    /// <summary>Where it can be reached: usually on this machine alone.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>0 takes any free port.</summary>
    public int Port { get; init; }

    /// <summary>The same seed deals the same luck. Null deals a new one each run. A saved world keeps the seed it began with.</summary>
    public int? Seed { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    public Scenario Scenario { get; init; } = Scenario.Real;

    public Rulebook Rules { get; init; } = Rulebook.OfTheGame;

    /// <summary>
    /// Several people play here. All of them are offered the same few made-up accounts, so on each device these are accounts of its own.
    /// </summary>
    public bool IsShared { get; init; }

    /// <summary>
    /// Nobody but the player's own game reaches this server: on a new computer it goes on with what is saved, though the device is unknown.
    /// </summary>
    public bool IsOwn { get; init; }

    /// <summary>
    /// Other programs can reach it, over HTTP. Without a door a game in the same program asks it by a DirectLine, and no web server has to
    /// start, which takes an old laptop seconds.
    /// </summary>
    public bool HasDoor { get; init; } = true;

    /// <summary>Lets "PUT /faults" with the fields of Faults break the server while the game runs.</summary>
    public bool FaultsOverHttp { get; init; }
}
