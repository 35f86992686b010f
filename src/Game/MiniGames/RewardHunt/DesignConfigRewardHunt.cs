using System.Numerics;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// <summary>The look of the reward hunt. Positions are from the middle of the screen.</summary>
public sealed class DesignConfigRewardHunt : SeasonalDesignConfig<DesignConfigRewardHunt>
{
    public string Background = "bundles/RewardHunt/HuntHall", BackgroundLayers = "base";

    /// <summary>The sizes of the cells in the table of prizes. The key is the number of prizes.</summary>
    public Dictionary<int, RewardCellView> RewardCellViews { get; } = Enumerable.Range(1, 8).ToDictionary(
        count => count, _ => new RewardCellView(GridSize: new(118, 116), GridSpacing: new(8, 6), CellSize: new(84)));

    public List<PlateCellView> PlateCellViews { get; } =
    [
        new(new(-168, 40), new(164)), new(new(0, 40), new(164)), new(new(168, 40), new(164)),
        new(new(-96, 178), new(176)), new(new(96, 178), new(176)),
        new(new(-186, 326), new(186)), new(new(0, 326), new(186)), new(new(186, 326), new(186)),
    ];

    public string[] ReturnAllAssetReferences() => [Background];

    public sealed record RewardCellView(Vector2 GridSize, Vector2 GridSpacing, Vector2 CellSize);

    public sealed record PlateCellView(Vector2 PlatePosition, Vector2 PlateSize);
}
