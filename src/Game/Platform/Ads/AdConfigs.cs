using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>The shop's pack that costs an ad.</summary>
public sealed class VideoPackConfig : Config
{
    /// <summary>Watched today, and the most that the icon shows.</summary>
    public int Count, MaxAdCount;

    /// <summary>What one ad gives.</summary>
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

    /// <summary>Amounts by the reward's name.</summary>
    public OrderedDictionary<string, long> Rewards { get; } = [];

    public override int GetCount() => Count;
    public override int GetMaxCount() => MaxCount;
}

/// <summary>The offer to get back what a thief took.</summary>
public sealed class HeistRecoverConfig : Asset
{
    public bool IsAvailable;
    public string OffensivePlayerId = "", OffensivePlayerFullName = "", OffensivePlayerImage = "", PlacementName = "";
    public long ElapsedTime, RecoverAmount;
}

/// <summary>The offer to repair what an attacker broke.</summary>
public sealed class SabotageRecoverConfig : Asset
{
    public bool IsAvailable;
    public string Structure = "", PlacementName = "";
}

/// <summary>What the ad service said about the last ad that was watched to its end. It goes to the server with the claim.</summary>
public sealed class AdInfoVariable : Asset
{
    public AdInfoInternal? Value { get; set; }

    /// <summary>The request that claims its prize. "Data" names the ladder or the chef that it was watched for.</summary>
    public PostRequestRecord Claim(string placement, Action<ServerReply> callback, string? data = null) => new(
        AdPlacements.AdWatchUrlForPlacementId(placement), ApiVersion: 1,
        WireJson.Write(new PostWatchRequestBody { Data = data, Analytics = Value }), IsSequential: true, callback);
}
