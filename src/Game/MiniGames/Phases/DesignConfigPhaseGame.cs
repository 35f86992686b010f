using System.Numerics;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>How much the board is enlarged if it has at most that many shells.</summary>
public readonly record struct ZoomAmount(int ShellCount, float Amount);

/// <summary>The pictures of the pearl game or the treasure game, and the places of their shells.</summary>
public abstract class DesignConfigPhaseGame : DesignConfig
{
    public abstract string GameBackground { get; }
    public abstract string ProgressBarBackground { get; }

    /// <summary>The pictures of what the player looks for, and of the token that pays for a pick.</summary>
    public abstract string Goal { get; }
    public abstract string Token { get; }
    public abstract SurfaceColor PlateColor { get; }

    /// <summary>The places of the shells. They are used from the middle outwards, so every even number of shells looks balanced.</summary>
    public Vector2[] ShellPositions { get; } =
    [
        new(0, -140), new(-104, 0), new(104, 0), new(0, 140), new(-208, 140), new(208, 140), new(-208, -140), new(208, -140),
        new(-104, 280), new(104, 280), new(-104, -280), new(104, -280),
    ];

    /// <summary>The size of each shell. Those further back are a little smaller.</summary>
    public float[] ShellSizes { get; } = [0.96f, 1, 1, 1.04f, 1.04f, 1.04f, 0.96f, 0.96f, 1.08f, 1.08f, 0.92f, 0.92f];

    public ZoomAmount[] ShellCountZoomAmounts { get; } = [new(4, 1.4f), new(8, 1.06f)];

    public Vector2 PositionOf(int shell) => ShellPositions.ElementAtOrDefault(shell);

    /// <summary>The size of a shell. It is 0 if there is no place for that shell, so it can't be seen.</summary>
    public float SizeOf(int shell) => ShellSizes.ElementAtOrDefault(shell);

    public float ZoomFor(int shellCount) =>
        ShellCountZoomAmounts.FirstOrDefault(zoom => zoom.ShellCount >= shellCount, new(shellCount, 1)).Amount;
}
