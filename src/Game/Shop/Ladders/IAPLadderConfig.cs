using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Shop;

/// A row of offers that are taken one after the other.
public sealed class IAPLadderConfig : ConfigWithMissions
{
    public string Id = "";

    /// The step to take next, from 0.
    public int CurrentStep;
}

public sealed class LadderConfigHolder : Asset
{
    /// By the ladder's type.
    public Dictionary<int, IAPLadderConfig> Ladders { get; } = [];
}
