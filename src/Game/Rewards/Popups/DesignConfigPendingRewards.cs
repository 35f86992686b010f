using System.Numerics;
using Bistro.Game.Framework;

namespace Bistro.Game.Rewards;

public sealed record PendingRewardSize(int ColumnCount, Vector2 CellSize, Vector2 CellSpacing);

/// <summary>The sizes of rewards in the reward popup. The fewer there are, the larger they are.</summary>
public sealed class DesignConfigPendingRewards : DesignConfig
{
    public PendingRewardSize SizeFor(int count) => count switch
    {
        <= 1 => new(1, new(280), default),
        2 or 4 => new(2, new(210), new(60, 70)),
        <= 6 => new(3, new(164), new(34, 60)),
        <= 9 => new(3, new(150), new(40, 44)),
        <= 16 => new(4, new(120), new(26, 36)),
        _ => new(6, new(86), new(14, 22)),
    };
}
