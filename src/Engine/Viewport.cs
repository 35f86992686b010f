using System.Numerics;

namespace Bistro.Engine;

/// <summary>Where the canvas lies in the window: centred, as large as fits, with bars beside it.</summary>
public readonly record struct Viewport(Vector2 Offset, float Scale)
{
    /// <summary>How much larger everything is drawn for a moment. No image is drawn anew for this.</summary>
    public float Zoom { get; init; } = 1;

    public static Viewport Fit(Vector2 canvas, int width, int height)
    {
        float scale = Math.Max(0.01f, Math.Min(width / canvas.X, height / canvas.Y));
        return new Viewport((new Vector2(width, height) - canvas * scale) / 2, scale);
    }

    public Vector2 ToCanvas(Vector2 windowPoint) => (windowPoint - Offset) / Scale;
    public Vector2 ToWindow(Vector2 canvasPoint) => canvasPoint * Scale + Offset;
}
