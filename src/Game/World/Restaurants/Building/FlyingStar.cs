using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>The star or crown that a build earns. It flies in a curve to its counter and bursts there.</summary>
internal sealed class FlyingStar : SceneObject
{
    public const float FitsAt = 0.8f, EndsAt = 1.65f;
    private const float FlightSeconds = 0.9f;

    private readonly Picture picture = new() { Size = new(136, 136) };

    private readonly Particles sparkles = new()
    {
        Sources = ["Sparkle"], TrailStep = 22, StaysBehind = true, Spread = 360, Speed = new(40, 220), Drag = 2, Lifetime = new(0.4f, 0.7f),
        PictureSize = new(22, 46), Palette = [PaletteColors.Gold, PaletteColors.GoldLight], SizeOverLife = static life => 1 - life,
    };

    public FlyingStar()
    {
        Name = "FlyingStar";
        Layer = Layers.Flights;
        IsActive = false;
        Children.Add(sparkles, picture);
    }

    public void Fly(string source, Vector2 from, Vector2 to)
    {
        this.KillTweens();
        // The star's sparkles mark its way from the place where it appears.
        (CanvasPosition, IsActive) = (from, true);
        (picture.Source, picture.IsActive, picture.Scale, picture.Rotation) = (source, true, Vector2.One, -360);
        var middle = (from + to) / 2;
        var path = new BezierPath(from, middle with { Y = from.Y + 2 * YUp.Unit }, middle, to);
        this.NewSequence()
            .Insert(0, this.MoveAlongCanvas(path, FlightSeconds).Ease(Ease.InQuad))
            .Insert(0, picture.ScaleTo(0.5f, FlightSeconds).Ease(Ease.InQuad))
            .Insert(0, picture.RotateTo(0, FlightSeconds))
            .Call(FlightSeconds, Burst)
            .Call(EndsAt, () => IsActive = false);
    }

    private void Burst()
    {
        picture.IsActive = false;
        sparkles.Emit(16);
    }
}
