using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

public sealed partial class MetaSkinController
{
    /// <summary>The background that is shown if the landscape's picture can't be loaded.</summary>
    private readonly RayBackground noGround = new();

    private readonly Landscape landscape = new(width: 640) { RelativeSize = Vector2.One, IsActive = false };

    private readonly CrossButton buttonCloseVisiting = new()
    {
        Name = "CloseVisit", Layer = Layers.TopBar, Anchor = Place.TopRight, Position = new(-56, 66), IsActive = false,
        Components = { new BackTap() },
    };

    public MetaItemObject[] MetaItems { get; } = [new(0), new(1), new(2), new(3)];

    public DamagedItemAnimation[] DamagedItemAnimations { get; } = [new(0), new(1), new(2), new(3)];

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        buttonCloseVisiting.Clicked = OnButtonClickedCloseMetaObservation.Raise;
        Object.Children.Add(noGround, landscape);
        // From back to front: the vehicle stands in front of the statue.
        foreach (int index in (int[])[0, 1, 3, 2]) Object.Children.Add(MetaItems[index], DamagedItemAnimations[index]);
        Object.Children.Add(buttonCloseVisiting);
        Object.Components.Add(new RestaurantLife(MetaItems));
    }

    private void SetSpriteRendererPositions(MetaSpriteData look)
    {
        for (int index = 0; index < ItemCount; index++)
        {
            MetaItems[index].Position = look.GetPositionForIndex(index);
            DamagedItemAnimations[index].Position = look.DamagedItemAnimationPositions[index];
            DamagedItemAnimations[index].IsUnderWater = look.IsUnderWater;
        }
    }

    private void ShowBackground(string source, LevelLight light)
    {
        noGround.IsActive = source == "";
        landscape.Show(source, light);
    }
}
