using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>
/// The landscape of a restaurant, or the street in front of it. If it isn't seen by day, it gets one of the shared skies, and its land
/// takes on the colour of the light. What shines stays bright, and the inhabitants keep their colours.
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

    /// <summary>How the inhabitants of the landscape stand at this moment.</summary>
    public Pose Pose { set => ground.Pose = lights.Pose = value; }

    /// <summary>Shows the picture of a landscape, which has the layers "sky", "land" and "lights". An empty name shows none.</summary>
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
