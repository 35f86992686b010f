using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Tutorial;

/// <summary>
/// Makes the screen dark except for a soft hole. Only the hole's area is drawn with a mask, as a large mask would be slow.
/// </summary>
public sealed class Spotlight : SceneObject
{
    private const byte Darkness = 150;
    private const float LongShape = 3;
    private const string StandardMask = "MaskStandard", HorizontalMask = "MaskHorizontal", VerticalMask = "MaskVertical";
    private static readonly Vector2 ExtraVectorPadding = new(50);

    private readonly SKPaint paint = new();
    private readonly AlphaMask hole = new()
    {
        RelativeSize = default, Anchor = Place.TopLeft, Pivot = Place.TopLeft, IsInverted = true, IsActive = false,
        ClampAlphaHorizontally = true, ClampAlphaVertically = true,
    };

    public Spotlight()
    {
        RelativeSize = Vector2.One;
        hole.Children.Add(new Backdrop { Dimming = Darkness, IsTouchable = false });
        Children.Add(hole);
    }

    public void ShowHole(Vector2 middle, Vector2 size)
    {
        hole.MainTex = size.X / size.Y > LongShape ? HorizontalMask : size.Y / size.X > LongShape ? VerticalMask : StandardMask;
        size += ExtraVectorPadding;
        hole.IsActive = true;
        hole.Position = middle - size / 2;
        hole.Size = size;
        hole.Window.Size = size;
    }

    public void HideHole() => hole.IsActive = false;

    protected override void Draw(Painter painter)
    {
        var (from, to) = hole.IsActive ? (hole.Position, hole.Position + hole.Size) : default;
        paint.Color = SKColors.Black.WithAlpha((byte)(Darkness * painter.Alpha));
        painter.Tell(new SKRect(0, 0, Size.X, Size.Y), HashCode.Combine(paint.Color, from, to));
        painter.Canvas.DrawRect(new SKRect(0, 0, Size.X, from.Y), paint);
        painter.Canvas.DrawRect(new SKRect(0, from.Y, from.X, to.Y), paint);
        painter.Canvas.DrawRect(new SKRect(to.X, from.Y, Size.X, to.Y), paint);
        painter.Canvas.DrawRect(new SKRect(0, to.Y, Size.X, Size.Y), paint);
    }

    protected override void OnDestroyed() => paint.Dispose();
}
