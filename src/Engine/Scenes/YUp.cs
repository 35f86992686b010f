using System.Numerics;

namespace Bistro.Engine;

/// <summary>
/// Converts positions and angles as designers give them: y upwards, angles counter-clockwise, and often in world units. Scene objects count
/// y downwards and angles clockwise, in canvas units.
/// </summary>
public static class YUp
{
    /// <summary>How many canvas units one world unit has. The canvas is ten world units high.</summary>
    public const float Unit = 138;

    /// <summary>Converts a position or distance from world units to canvas units.</summary>
    public static Vector2 World(float x, float y) => Canvas(x, y) * Unit;

    /// <summary>Converts a position or distance in canvas units, with y upwards, to one with y downwards.</summary>
    public static Vector2 Canvas(float x, float y) => new(x, -y);

    /// <summary>Converts a rotation in degrees from counter-clockwise to clockwise.</summary>
    public static float Angle(float degrees) => -degrees;

    /// <summary>Converts a place in the world to a CanvasPosition. The world's origin is the middle of the screen.</summary>
    public static Vector2 OnCanvas(float x, float y) => GameHost.CanvasSize / 2 + World(x, y);

    /// <summary>Converts a Position back to world units.</summary>
    public static Vector2 ToWorld(Vector2 position) => Canvas(position.X, position.Y) / Unit;
}
