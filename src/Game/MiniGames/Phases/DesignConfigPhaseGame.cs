using System.Numerics;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>How far the board is enlarged for a phase of up to that many shells.</summary>
public readonly record struct ZoomAmount(int ShellCount, float Amount);

/// <summary>The pictures of a game of phases, and where its shells lie.</summary>
public abstract class DesignConfigPhaseGame : DesignConfig
{
    public abstract string GameBackground { get; }
    public abstract string ProgressBarBackground { get; }

    /// <summary>What wins a phase, and what pays a pick.</summary>
    public abstract string Goal { get; }
    public abstract string Token { get; }
    public abstract SurfaceColor PlateColor { get; }

    /// <summary>A honeycomb that grows from its middle, so that every even count makes a balanced board.</summary>
    public Vector2[] ShellPositions { get; } =
    [
        new(0, -140), new(-104, 0), new(104, 0), new(0, 140), new(-208, 140), new(208, 140), new(-208, -140), new(208, -140),
        new(-104, 280), new(104, 280), new(-104, -280), new(104, -280),
    ];

    /// <summary>What lies further back is a little smaller.</summary>
    public float[] ShellSizes { get; } = [0.96f, 1, 1, 1.04f, 1.04f, 1.04f, 0.96f, 0.96f, 1.08f, 1.08f, 0.92f, 0.92f];

    public ZoomAmount[] ShellCountZoomAmounts { get; } = [new(4, 1.4f), new(8, 1.06f)];

    public Vector2 PositionOf(int shell) => ShellPositions.ElementAtOrDefault(shell);

    /// <summary>A shell for which there is no place isn't seen.</summary>
    public float SizeOf(int shell) => ShellSizes.ElementAtOrDefault(shell);

    public float ZoomFor(int shellCount) =>
        ShellCountZoomAmounts.FirstOrDefault(zoom => zoom.ShellCount >= shellCount, new(shellCount, 1)).Amount;
}
