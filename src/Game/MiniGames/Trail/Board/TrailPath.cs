using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The shape of the path, in world units. Each section has the same: two curves to each side, with tiles at equal distances. The road in
/// the picture of the ground follows it.
/// </summary>
internal static class TrailPath
{
    public const int TileCount = 25;
    public const float TileBaseHeight = 10;

    private const float TileBaseYOffsetForVisualFix = 3.6f, FirstTileY = -4.8f, Swing = 1.15f;
    private const int Samples = 1000;

    /// <summary>The position of each tile, from the middle of its section.</summary>
    public static readonly Vector2[] StepTilePositions = PlaceTiles();

    /// <summary>The position of a section on the board.</summary>
    public static Vector2 BasePosition(int baseIndex) => YUp.World(0, TileBaseHeight * baseIndex);

    /// <summary>The position of a step on the board.</summary>
    public static Vector2 StepPosition(int step) => BasePosition(step / TileCount) + StepTilePositions[step % TileCount];

    /// <summary>The position of the board while the steward is on that step.</summary>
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
