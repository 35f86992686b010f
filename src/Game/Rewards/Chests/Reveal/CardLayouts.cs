using System.Numerics;

namespace Bistro.Game.Rewards;

/// <summary>The places where revealed cards lie, row by row, in world units. There can be more places than cards.</summary>
public static class CardLayouts
{
    public const int MostCards = 12;

    private static readonly float[] FourColumns = [-1.5f, -0.5f, 0.5f, 1.5f], ThreeWide = [-1.5f, 0, 1.5f], ThreeClose = [-1.25f, 0, 1.25f];

    /// <summary>The places of cards that come out of a chest, above it.</summary>
    public static Vector2[] InChest(int count) => count switch
    {
        1 => [new(0, 1.5f)],
        3 => [.. Grid([-0.75f, 0.75f], 2.5f), new(0, 0.5f)],
        4 => Grid([-0.75f, 0.75f], 2.5f, 0.5f),
        6 => Grid(ThreeWide, 2.5f, 0.5f),
        8 => [.. Grid(ThreeClose, 2.9f, 1.4f), .. Grid([-0.625f, 0.625f], -0.1f)],
        9 => Grid(ThreeClose, 2.9f, 1.4f, -0.1f),
        >= MostCards => Grid(FourColumns, 2.9f, 1.4f, -0.1f),
        _ => Alone(count),
    };

    /// <summary>The places of cards that come without a chest.</summary>
    public static Vector2[] Alone(int count) => count switch
    {
        <= 2 => Grid([-1, 1], 1.5f),
        <= 4 => Grid([-1, 1], 2.5f, 0),
        <= 6 => Grid(ThreeWide, 3, 0.75f),
        _ => Grid(FourColumns, 3, 1.5f, 0),
    };

    /// <summary>The size of each card. Cards are smaller if there are more than six.</summary>
    public static float ScaleFor(int count) => count > 6 ? 0.75f : 1;

    private static Vector2[] Grid(float[] columns, params float[] rows) =>
        [.. rows.SelectMany(y => columns.Select(x => new Vector2(x, y)))];
}
