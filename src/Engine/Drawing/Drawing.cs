using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// Something that is drawn once into an image and then shown as that image: a picture file, a panel, a button. Equal drawings of one size
/// share one image, so each kind of drawing is a record of all that its look depends on.
/// </summary>
public abstract record Drawing
{
    /// <summary>Whether drawing takes so long that it is done on another thread. The image then appears some frames later.</summary>
    public virtual bool IsSlow => false;

    /// <summary>
    /// The width of the parts at the left and right (X) and at the top and bottom (Y) that keep their shape while the middle is stretched.
    /// Zero if nothing may be stretched in that direction.
    /// </summary>
    public virtual Vector2 Borders => default;

    /// <summary>How far the drawing reaches beyond its box on each side, for example with a shadow.</summary>
    public virtual float Margin => 0;

    /// <summary>The moving parts of the drawing in a box of this size, in canvas units. Called after Draw.</summary>
    internal virtual IEnumerable<LivingPart> FindLife(SKSize size) => [];

    /// <summary>Draws the content of a box of this size, in canvas units. May run on another thread.</summary>
    public abstract void Draw(SKCanvas canvas, SKSize size);
}
