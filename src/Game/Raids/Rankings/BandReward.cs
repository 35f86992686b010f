using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>The prize of a band of ranks, at the end of a ranking's row. A tap on an item explains it.</summary>
public sealed class BandReward : SceneObject
{
    private readonly UIRewardBackground grid = new() { RelativeSize = Vector2.One, CellSpacing = default, ShouldEnableHalo = false };

    public BandReward()
    {
        Anchor = Place.Right;
        Pivot = Place.Right;
        Position = new Vector2(-12, -6);
        Size = new Vector2(156, 90);
        IsActive = false;
        grid.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        Children.Add(grid);
    }

    /// <summary>Shows the prize of a rank. Null hides it, as for a rank beyond all bands.</summary>
    public void Show(RewardData? rewards, Vector2 cellSize)
    {
        IsActive = rewards != null;
        if (rewards == null) return;
        grid.CellSize = cellSize;
        grid.SetRewards(rewards);
    }

    /// <summary>Shows the prize for a rank, taken from the first band that reaches it.</summary>
    public void Show(string rowId, int rank, List<RankData> bands)
    {
        var rewards = bands.Find(band => (band.MaxRank ?? int.MaxValue) >= rank)?.Rewards;
        Show(rewards == null ? null : new RewardData($"RowReward{rowId}", -1, rewards), new Vector2(rewards?.Count < 2 ? 70 : 62, 70));
    }
}
