using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>The pack in the shop that players get for watching an ad.</summary>
public sealed class VideoPackConfig : Config
{
    /// <summary>How many ads the player has watched for the shop's pack today. MaxAdCount is the most that the icon shows.</summary>
    public int Count, MaxAdCount;

    /// <summary>What the player gets for watching one ad for the pack.</summary>
    public RewardData Rewards = new();

    public string PlacementName = "";

    public override int GetCount() => Count;
    public override int GetMaxCount() => MaxAdCount;
    public bool GetAvailabilityForShop() => IsAvailable;
}

/// <summary>A place where an ad gives fixed rewards: the energy grind, and the first row of the coin shop.</summary>
public sealed class EnergyGrindConfig : Config
{
    public int Count, MaxCount, Order;
    public string PlacementName = "";

    /// <summary>The amounts that one ad gives, by the rewards' names.</summary>
    public OrderedDictionary<string, long> Rewards { get; } = [];

    public override int GetCount() => Count;
    public override int GetMaxCount() => MaxCount;
}

/// <summary>The offer to get back the coins that a thief has taken, for watching an ad.</summary>
public sealed class HeistRecoverConfig : Asset
{
    public bool IsAvailable;
    public string OffensivePlayerId = "", OffensivePlayerFullName = "", OffensivePlayerImage = "", PlacementName = "";
    public long ElapsedTime, RecoverAmount;

    /// <summary>The amount that the player was last shown. After another theft, RecoverAmount is a newer one.</summary>
    public long ShownAmount;
}

/// <summary>The offer to repair what an attacker has broken, for watching an ad.</summary>
public sealed class SabotageRecoverConfig : Asset
{
    public bool IsAvailable;
    public string Structure = "", PlacementName = "";
}

/// <summary>What the ad service has said about the last ad that was watched to its end. The server gets it with the claim.</summary>
public sealed class AdInfoVariable : Asset
{
    public AdInfoInternal? Value { get; set; }

    /// <summary>
    /// Creates the request that claims the prize for an ad. Data says for what it was watched: a ladder, a chef, or how many stolen coins.
    /// </summary>
    public PostRequestRecord Claim(string placement, Action<ServerReply> callback, string? data = null) => new(
        AdPlacements.AdWatchUrlForPlacementId(placement), ApiVersion: 1,
        WireJson.Write(new PostWatchRequestBody { Data = data, Analytics = Value }), IsSequential: true, callback);
}
