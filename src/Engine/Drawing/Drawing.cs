using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// Something drawn once into an image and shown as that image from then on: a picture file, a panel, a button.
/// Equal drawings of one size share one image, so a kind of drawing is a record of all that its look depends on.
public abstract record Drawing
{
    /// Takes long enough to be done beside the game: it appears some frames later.
    public virtual bool IsSlow => false;

    /// Width of the parts at the left and right (X) and at top and bottom (Y) that keep their shape while the middle stretches.
    /// Zero where nothing may stretch.
    public virtual Vector2 Borders => default;

    /// Room around the box that is drawn into as well: for shadows and what else stands out.
    public virtual float Margin => 0;

    /// Draws a box of that size, in canvas units. May run on another thread.
    public abstract void Draw(SKCanvas canvas, SKSize size);
}
