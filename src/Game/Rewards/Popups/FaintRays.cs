using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Rewards;

/// <summary>
/// Faint golden rays behind a reward. They cover most of the screen, so they are drawn as rings of plain colours that get fainter outwards.
/// Without a graphics card, a gradient would take a third of the time of every frame.
/// </summary>
internal sealed class FaintRays : SceneObject
{
    private const int RayCount = 9, RingCount = 27, BrightRings = 7;
    private const float RayDegrees = 19.5f, Reach = 940;

    private static readonly SKPath[] Rings =
    [
        .. Enumerable.Range(0, RingCount).Select(ring => Rays.Shape(RayCount, RayDegrees, Border(ring + 1), Border(ring))),
    ];

    private readonly SKPaint paint = new();

    protected override void Draw(Painter painter)
    {
        for (int ring = 0; ring < RingCount; ring++)
        {
            paint.Color = PaletteColors.Gold.WithAlpha((byte)((RingCount - ring) * painter.Alpha));
            painter.Canvas.DrawPath(Rings[ring], paint);
        }
    }

    /// <summary>The outer edge of a ring of the rays. The rings within the screen differ only a little in brightness.</summary>
    private static float Border(int ring) => Reach * ring switch
    {
        0 => 0,
        <= BrightRings => 0.1f + 0.5f * ring / BrightRings,
        _ => 0.6f + 0.4f * (ring - BrightRings) / (RingCount - BrightRings),
    };
}
