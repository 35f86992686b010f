using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// The rewards that wait on the server to be collected, in the order in which they came.
public sealed class PendingRewards : Asset
{
    public List<RewardData> List { get; } = [];
}
