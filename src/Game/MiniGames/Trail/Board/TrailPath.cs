using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The shape of the trail, in world units. In each section of the board, the path has two curves to each side, and tiles at equal
/// distances.
/// </summary>
internal static class TrailPath
{
    public const int TileCount = 25;
    public const float TileBaseHeight = 10;

    private const float TileBaseYOffsetForVisualFix = 3.6f, FirstTileY = -4.8f, Swing = 1.15f;
    private const int Samples = 1000;

    /// <summary>The position of each tile in a section of the trail, from the middle of that section.</summary>
    public static readonly Vector2[] StepTilePositions = PlaceTiles();

    /// <summary>The position of a section of the trail on the board.</summary>
    public static Vector2 BasePosition(int baseIndex) => YUp.World(0, TileBaseHeight * baseIndex);

    /// <summary>The position on the board of a step of the trail.</summary>
    public static Vector2 StepPosition(int step) => BasePosition(step / TileCount) + StepTilePositions[step % TileCount];

    /// <summary>The position to which the board scrolls while the steward is on this step.</summary>
    public static Vector2 BoardPosition(int step) => YUp.World(0, TileBaseYOffsetForVisualFix - TileBaseHeight * step / TileCount);

    private static Vector2[] PlaceTiles()
    {
        float[] way = new float[Samples + 1];
        for (int i = 1; i <= Samples; i++) way[i] = way[i - 1] + Vector2.Distance(Sample(i - 1), Sample(i));
        return [.. Enumerable.Range(0, TileCount).Select(tile => Sample(Array.FindIndex(way, far => far >= way[^1] * tile / TileCount)))];

        static Vector2 Sample(int i) =>
            YUp.World(Swing * MathF.Sin(2 * MathF.Tau * i / Samples), FirstTileY + TileBaseHeight * i / Samples);
    }
}
