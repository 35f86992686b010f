using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>Draws all particles of one object in a single call, from one image that holds all their pictures.</summary>
internal sealed class ParticleLook
{
    private readonly SKPaint paint = new();
    private SKRect[] views = [];
    private SKRotationScaleMatrix[] places = [];
    private SKColor[] colors = [];
    private int drawnBefore;
    private string[]? sources;
    private PictureRow? drawing;
    private Raster? raster;

    /// <summary>Whether the image with the particles' pictures is still being drawn.</summary>
    public bool IsAwaited => raster is { IsAwaited: true };

    public void Draw(Particles owner, ReadOnlySpan<Particle> particles, Painter painter, SKCanvas canvas)
    {
        if (FindImage(owner, painter) is not { } image || particles.Length == 0) return;
        MakeRoom(particles.Length);
        float width = (float)image.Width / owner.Sources.Length, height = image.Height;
        var inherited = painter.Tint.WithAlpha((byte)(painter.Tint.Alpha * painter.Alpha));
        var place = particles.Length <= Particles.FewParticles ? canvas.TotalMatrix : default;
        for (int i = 0; i < particles.Length; i++)
        {
            ref readonly var particle = ref particles[i];
            float life = particle.Age / particle.Lifetime;
            float scale = particle.Size / width * (owner.SizeOverLife?.Invoke(life) ?? 1);
            places[i] = SKRotationScaleMatrix.CreateDegrees(
                scale, particle.Angle, particle.Place.X, particle.Place.Y, width / 2, height / 2);
            if (place != default)
            {
                float reach = scale * new Vector2(width, height).Length() / 2;
                var area = SKRect.Create(particle.Place.X - reach, particle.Place.Y - reach, 2 * reach, 2 * reach);
                painter.Tell(area, owner.Game.Time.FrameCount, place);
            }
            views[i] = SKRect.Create(ViewOf(particle, owner.Sources.Length) * width, 0, width, height);
            colors[i] = Colors.Multiply(Colors.Multiply(ColorAt(owner.ColorsOverLife, life), particle.Color), inherited);
        }
        canvas.DrawAtlas(image, views, places, colors, SKBlendMode.Modulate, Painter.Smooth, paint);
    }

    private SKImage? FindImage(Particles owner, Painter painter)
    {
        if (sources != owner.Sources)
        {
            sources = owner.Sources;
            drawing = new PictureRow(owner.Game.Pictures, string.Join('|', sources));
        }
        float size = owner.PictureSize.To;
        raster = owner.Game.Pictures.Get(drawing!, new Vector2(size * sources.Length, size), painter.PixelsPerUnit);
        raster.LastFrame = owner.Game.Time.FrameCount;
        if (IsAwaited && painter.IsAhead) painter.Late = owner;
        return raster.Image;
    }

    /// <summary>Which picture the particle shows. If it tumbles, it goes from the front to the edge and back, twice a turn.</summary>
    private static int ViewOf(in Particle particle, int count)
    {
        if (particle.Tumble == 0) return particle.Picture;
        float facing = Math.Abs(MathF.Cos(particle.Tumble * particle.Age * 2 * MathF.PI));
        return (int)((1 - facing) * (count - 0.01f));
    }

    /// <summary>
    /// Makes the arrays large enough for this many particles, and clears the places that aren't used, because the arrays are always drawn
    /// whole.
    /// </summary>
    private void MakeRoom(int count)
    {
        if (count > places.Length)
        {
            int length = (int)BitOperations.RoundUpToPowerOf2((uint)count);
            views = new SKRect[length];
            places = new SKRotationScaleMatrix[length];
            colors = new SKColor[length];
        }
        else if (count < drawnBefore) Array.Clear(places, count, drawnBefore - count);
        drawnBefore = count;
    }

    private static SKColor ColorAt(SKColor[] colors, float life)
    {
        float place = life * (colors.Length - 1);
        int index = Math.Min((int)place, colors.Length - 2);
        return index < 0 ? colors[0] : Colors.Mix(colors[index], colors[index + 1], place - index);
    }
}

/// <summary>The pictures of all particles side by side in one image, so that one call can draw them.</summary>
internal sealed record PictureRow(Pictures Pictures, string Sources) : Drawing
{
    public override bool IsSlow => true;

    public override void Draw(SKCanvas canvas, SKSize size)
    {
        string[] names = Sources.Split('|');
        var cell = new SKSize(size.Width / names.Length, size.Height);
        foreach (string name in names)
        {
            canvas.Save();
            new PictureFile(Pictures, name, PictureFit.Inside, false, 0).Draw(canvas, cell);
            canvas.Restore();
            canvas.Translate(cell.Width, 0);
        }
    }
}
