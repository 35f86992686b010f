using SkiaSharp;

namespace Bistro.Engine;

/// Walks a scene's tree and draws it. Objects find here the canvas in their own coordinates and the colour they inherit.
public sealed class Painter
{
    private SKCanvas canvas = null!;
    private SKMatrix matrix = SKMatrix.Identity;
    private bool isMatrixSet;

    /// The canvas, set to the coordinates of the object being drawn.
    public SKCanvas Canvas
    {
        get
        {
            if (!isMatrixSet) canvas.SetMatrix(matrix);
            isMatrixSet = true;
            return canvas;
        }
    }

    public float Alpha { get; private set; } = 1;
    public SKColor Tint { get; private set; } = SKColors.White;

    /// From the object's own coordinates to pixels.
    public SKMatrix Matrix => matrix;

    /// Pixels a canvas unit takes in this window, whatever the object's own scale is: the size to rasterise pictures and texts at.
    public float PixelsPerUnit { get; private set; } = 1;

    internal void Begin(SKCanvas target, Viewport viewport)
    {
        canvas = target;
        PixelsPerUnit = viewport.Scale;
        matrix = new SKMatrix(viewport.Scale, 0, viewport.Offset.X, 0, viewport.Scale, viewport.Offset.Y, 0, 0, 1);
        isMatrixSet = false;
        canvas.Save();
        Canvas.ClipRect(new SKRect(0, 0, GameHost.CanvasSize.X, GameHost.CanvasSize.Y));
    }

    internal void End() => canvas.Restore();

    internal void Draw(SceneObject sceneObject)
    {
        if (!sceneObject.IsLive || sceneObject.Alpha <= 0) return;
        var (outerMatrix, outerAlpha, outerTint) = (matrix, Alpha, Tint);
        SetMatrix(SKMatrix.Concat(outerMatrix, sceneObject.LocalMatrix));
        Alpha *= sceneObject.Alpha;
        if (sceneObject.Tint != SKColors.White) Tint = Multiply(Tint, sceneObject.Tint);

        sceneObject.Draw(this);
        if (sceneObject.Children.Count > 0)
        {
            var inner = matrix;
            foreach (var child in sceneObject.Children) Draw(child);
            SetMatrix(inner);
        }
        sceneObject.DrawOver(this);

        (Alpha, Tint) = (outerAlpha, outerTint);
        SetMatrix(outerMatrix);
    }

    private void SetMatrix(in SKMatrix value)
    {
        matrix = value;
        isMatrixSet = false;
    }

    private static SKColor Multiply(SKColor a, SKColor b) =>
        new((byte)(a.Red * b.Red / 255), (byte)(a.Green * b.Green / 255), (byte)(a.Blue * b.Blue / 255), (byte)(a.Alpha * b.Alpha / 255));
}
