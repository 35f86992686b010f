using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>Where a restaurant stands. In another light than the day's a shared sky takes the place of its own.</summary>
public sealed class Landscape : SceneObject
{
    private readonly Picture sky = new() { Source = "restaurant/Sky", Anchor = Place.Top, Pivot = Place.Top };
    private readonly Picture ground = new() { RelativeSize = Vector2.One };

    public Landscape(float width)
    {
        Name = "Landscape";
        sky.Size = new Vector2(640, 620) * (width / 640);
        Children.Add(sky, ground);
    }

    /// <summary>The picture has the layers "sky" and "land". Without one there is no landscape.</summary>
    public void Show(string source, LevelLight light)
    {
        (IsActive, sky.IsActive) = (source != "", light.Sky != "");
        (sky.ShownLayers, ground.ShownLayers, ground.Tint) = (light.Sky, sky.IsActive ? "land" : "sky land", light.Ground);
        ground.Show(source);
    }
}
