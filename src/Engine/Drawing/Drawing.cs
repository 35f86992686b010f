using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// Something drawn once into an image and shown as that image from then on: a picture file, a panel, a button.
/// Equal drawings of one size share one image, so a kind of drawing is a record of all that its look depends on.
/// </summary>
public abstract record Drawing
{
    /// <summary>Takes long enough to be done beside the game: it appears some frames later.</summary>
    public virtual bool IsSlow => false;

    /// <summary>
    /// Width of the parts at the left and right (X) and at top and bottom (Y) that keep their shape while the middle stretches.
    /// Zero where nothing may stretch.
    /// </summary>
    public virtual Vector2 Borders => default;

    /// <summary>Room around the box that is drawn into as well: for shadows and what else stands out.</summary>
    public virtual float Margin => 0;

    /// <summary>What lives in a box of that size, in canvas units. It is asked for when the drawing is done.</summary>
    internal virtual IEnumerable<LivingPart> FindLife(SKSize size) => [];

    /// <summary>Draws a box of that size, in canvas units. May run on another thread.</summary>
    public abstract void Draw(SKCanvas canvas, SKSize size);
}
