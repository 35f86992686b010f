using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// Shows its children only where the mask's picture is bright, or only where it is dark if IsInverted is set. The picture fills the object
/// Window, which can be moved, sized and turned like any object.
/// </summary>
public sealed class AlphaMask : SceneObject
{
    private const float TexturePixels = 256;

    private readonly SKPaint paint = new();
    private Raster? texture;
    private SKImage? paintedImage;
    private Painter.OuterColor outer;
    private int settings;

    public AlphaMask()
    {
        RelativeSize = Vector2.One;
        Children.Add(Window);
    }

    public SceneObject Window { get; } = new() { Name = "Window", Size = new Vector2(TexturePixels) };

    /// <summary>The name of the mask's picture.</summary>
    public string MainTex { get; set => Set(ref field, value); } = "";

    public Vector2 MainTexTiling { get; set => Set(ref field, value); } = Vector2.One;
    public Vector2 MainTexOffset { get; set => Set(ref field, value); }

    /// <summary>Whether the colour at the picture's edge continues beside the window. Otherwise the picture is repeated there.</summary>
    public bool ClampAlphaHorizontally { get; set => Set(ref field, value); }
    public bool ClampAlphaVertically { get; set => Set(ref field, value); }

    /// <summary>How far from the picture's edge the colour is taken that continues beside the window, as a share of its size.</summary>
    public float ClampingBorder { get; set => Set(ref field, value); } = 0.01f;

    /// <summary>Whether the mask goes by how opaque its picture is, instead of how bright.</summary>
    public bool UseMaskAlphaChannel { get; set => Set(ref field, value); }

    public bool IsInverted { get; set => Set(ref field, value); }
    public bool IsMaskingEnabled { get; set; } = true;

    /// <summary>Whether taps inside the window reach the objects behind the mask.</summary>
    public bool LetsTapsThrough { get; set; }

    public override bool ClipsChildren => IsMasking;

    private bool IsMasking => IsMaskingEnabled && MainTex != "";

    public void ChangeMaskTexture(string picture) => MainTex = picture;

    public override bool Contains(Vector2 canvasPoint) =>
        base.Contains(canvasPoint) && !(LetsTapsThrough && IsMasking && Window.Contains(canvasPoint));

    protected internal override void Draw(Painter painter)
    {
        if (!IsMasking) return;
        painter.Tell(default, 0);
        painter.Canvas.Save();
        painter.Canvas.ClipRect(new SKRect(0, 0, Size.X, Size.Y));
        outer = painter.BeginGroup();
    }

    protected internal override void DrawOver(Painter painter)
    {
        if (!IsMasking) return;
        var canvas = painter.Canvas;
        var scale = Window.Size * Window.Scale;
        bool isReady = scale.X * scale.Y != 0 && PreparePaint();
        painter.Tell(new SKRect(0, 0, Size.X, Size.Y), HashCode.Combine(settings, Window.LocalMatrix, Window.Size, isReady));
        if (isReady)
        {
            canvas.Concat(Window.LocalMatrix);
            canvas.Scale(Window.Size.X / MainTexTiling.X, Window.Size.Y / MainTexTiling.Y);
            canvas.Translate(-MainTexOffset.X, -MainTexOffset.Y);
            canvas.DrawPaint(paint);
        }
        else if (!IsInverted) canvas.Clear();
        if (texture is { IsAwaited: true }) painter.Late = this;
        painter.EndGroup(outer);
        canvas.Restore();
    }

    protected override void OnDestroyed() => paint.Dispose();

    /// <summary>Makes the paint that draws the mask. Returns false while the mask's picture is still being drawn.</summary>
    private bool PreparePaint()
    {
        if (texture is null or { IsDropped: true })
            texture =
                Game.Pictures.Get(new PictureFile(Game.Pictures, MainTex, PictureFit.Stretch, false, 0), new Vector2(TexturePixels), 1);
        texture.LastFrame = Game.Time.FrameCount;
        if (texture.Image is not { } image) return false;
        if (image == paintedImage) return true;
        paintedImage = image;
        paint.BlendMode = IsInverted ? SKBlendMode.DstOut : SKBlendMode.DstIn;
        paint.ColorFilter = UseMaskAlphaChannel ? null : SKColorFilter.CreateLumaColor();
        paint.Shader = OverUnitSquare(image);
        return true;
    }

    private SKShader OverUnitSquare(SKImage image)
    {
        int border = (int)(ClampingBorder * TexturePixels), x = ClampAlphaHorizontally ? border : 0, y = ClampAlphaVertically ? border : 0;
        var place = SKMatrix.CreateScaleTranslation(1 / TexturePixels, 1 / TexturePixels, x / TexturePixels, y / TexturePixels);
        return image.Subset(new SKRectI(x, y, image.Width - x, image.Height - y))
            .ToShader(Beyond(ClampAlphaHorizontally), Beyond(ClampAlphaVertically), Painter.Smooth, place);

        static SKShaderTileMode Beyond(bool isClamped) => isClamped ? SKShaderTileMode.Clamp : SKShaderTileMode.Repeat;
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        (texture, paintedImage) = (null, null);
        settings++;
    }
}
