using System.Numerics;

namespace Bistro.Engine;

/// <summary>
/// Places and angles as designers give them: y upwards, angles counter-clockwise, and often in world units.
/// Scene objects count y downwards and angles clockwise, in canvas units. This is the one way from the first to the second.
/// </summary>
public static class YUp
{
    /// <summary>Canvas units to one world unit: the canvas is ten world units high.</summary>
    public const float Unit = 138;

    /// <summary>A position or a way in world units.</summary>
    public static Vector2 World(float x, float y) => Canvas(x, y) * Unit;

    /// <summary>A position or a way in canvas units.</summary>
    public static Vector2 Canvas(float x, float y) => new(x, -y);

    /// <summary>A rotation in degrees.</summary>
    public static float Angle(float degrees) => -degrees;

    /// <summary>The CanvasPosition of a place in the world, whose origin is the middle of the screen.</summary>
    public static Vector2 OnCanvas(float x, float y) => GameHost.CanvasSize / 2 + World(x, y);

    /// <summary>Back from a Position to world units.</summary>
    public static Vector2 ToWorld(Vector2 position) => Canvas(position.X, position.Y) / Unit;
}
