using System.Numerics;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>How much the board of shells is enlarged if it has at most ShellCount shells.</summary>
public readonly record struct ZoomAmount(int ShellCount, float Amount);

/// <summary>The pictures of the pearl game or the treasure game, and the places of their shells.</summary>
public abstract class DesignConfigPhaseGame : DesignConfig
{
    public abstract string GameBackground { get; }
    public abstract string ProgressBarBackground { get; }

    /// <summary>The picture of the thing that the player looks for: a pearl or an idol.</summary>
    public abstract string Goal { get; }
    public abstract string Token { get; }
    public abstract SurfaceColor PlateColor { get; }

    /// <summary>The places of the shells. The first are in the middle of the board, so a small even number looks balanced.</summary>
    public Vector2[] ShellPositions { get; } =
    [
        new(0, -140), new(-104, 0), new(104, 0), new(0, 140), new(-208, 140), new(208, 140), new(-208, -140), new(208, -140),
        new(-104, 280), new(104, 280), new(-104, -280), new(104, -280),
    ];

    /// <summary>The size of the shell at each place. Shells higher on the screen are a little smaller, as if further away.</summary>
    public float[] ShellSizes { get; } = [0.96f, 1, 1, 1.04f, 1.04f, 1.04f, 0.96f, 0.96f, 1.08f, 1.08f, 0.92f, 0.92f];

    public ZoomAmount[] ShellCountZoomAmounts { get; } = [new(4, 1.4f), new(8, 1.06f)];

    public Vector2 PositionOf(int shell) => ShellPositions.ElementAtOrDefault(shell);

    /// <summary>The size of a shell. It is 0 if there is no place for that shell, so it can't be seen.</summary>
    public float SizeOf(int shell) => ShellSizes.ElementAtOrDefault(shell);

    public float ZoomFor(int shellCount) =>
        ShellCountZoomAmounts.FirstOrDefault(zoom => zoom.ShellCount >= shellCount, new(shellCount, 1)).Amount;
}
