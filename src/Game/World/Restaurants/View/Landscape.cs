using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>
/// Where a restaurant stands, or the street before it. In another light than the day's a shared sky takes the place of its own,
/// and the land takes on the light's colour. What shines stays bright, and who lives there keeps his colours: no moon makes a cow purple.
/// </summary>
public sealed class Landscape : SceneObject
{
    private readonly Picture sky = new() { Anchor = Place.Top, Pivot = Place.Top };
    private readonly Picture ground = new() { RelativeSize = Vector2.One };
    private readonly Picture lights = new() { RelativeSize = Vector2.One, ShownLayers = "lights" };

    public Landscape(float width, bool isStreet = false)
    {
        Name = "Landscape";
        // A street's horizon lies lower, behind the slot machine.
        sky.Source = isStreet ? "restaurant/StreetSky" : "restaurant/Sky";
        sky.Size = new Vector2(640, isStreet ? 860 : 620) * (width / 640);
        Children.Add(sky, ground, lights);
    }

    /// <summary>What those do who live there.</summary>
    public Pose Pose { set => ground.Pose = lights.Pose = value; }

    /// <summary>The picture has the layers "sky", "land" and "lights", which has the inhabitants, too. Without one there is no landscape.</summary>
    public void Show(string source, LevelLight light)
    {
        IsActive = source != "";
        sky.IsActive = lights.IsActive = light.Sky != "";
        (sky.ShownLayers, ground.ShownLayers) = (light.Sky, sky.IsActive ? "land" : "");
        (ground.Dye, ground.Vividness) = (light.Ground, light.Vividness);
        ground.Show(source);
        lights.Show(sky.IsActive ? source : "");
    }
}
