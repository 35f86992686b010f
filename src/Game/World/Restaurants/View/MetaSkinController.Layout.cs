using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

public sealed partial class MetaSkinController
{
    /// <summary>What is seen when the ground's picture can't be had.</summary>
    private readonly RayBackground noGround = new();

    private readonly Landscape landscape = new(width: 640) { RelativeSize = Vector2.One, IsActive = false };

    private readonly CrossButton buttonCloseVisiting = new()
    {
        Name = "CloseVisit", Layer = Layers.TopBar, Anchor = Place.TopRight, Position = new(-56, 66), IsActive = false,
        Components = { new BackTap() },
    };

    public MetaItemObject[] MetaItems { get; } = [new(0), new(1), new(2), new(3)];

    public SceneObject[] DamagedItemAnimations { get; } = [NewFire(0), NewFire(1), NewFire(2), NewFire(3)];

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        buttonCloseVisiting.Clicked = OnButtonClickedCloseMetaObservation.Raise;
        Object.Children.Add(noGround, landscape);
        // From the back: the vehicle stands before the statue.
        foreach (int index in (int[])[0, 1, 3, 2]) Object.Children.Add(MetaItems[index], DamagedItemAnimations[index]);
        Object.Children.Add(buttonCloseVisiting);
    }

    private static SceneObject NewFire(int index) => new()
    {
        Name = $"Smoke{index}", IsActive = false,
        Children =
        {
            new Particles
            {
                Sources = ["Smoke"], Rate = 5, Direction = -82, Spread = 24, Speed = new(60, 100), Lifetime = new(1.6f, 2.4f),
                PictureSize = new(80, 130), Spin = new(-40, 40), SizeOverLife = static life => 0.35f + 0.65f * life,
                ColorsOverLife = [new(0xF03A3346), new(0xB06A6478), new(0x008A849C)],
            },
            new Particles
            {
                Sources = ["restaurant/Flame"], Rate = 9, Direction = -90, Spread = 70, Speed = new(30, 80), Lifetime = new(0.4f, 0.7f),
                PictureSize = new(40, 68), Position = new(0, 14), SizeOverLife = static life => MathF.Sin(life * MathF.PI),
            },
        },
    };

    private void SetSpriteRendererPositions(MetaSpriteData look)
    {
        for (int index = 0; index < ItemCount; index++)
        {
            MetaItems[index].Position = look.GetPositionForIndex(index);
            DamagedItemAnimations[index].Position = look.DamagedItemAnimationPositions[index];
        }
    }

    private void ShowBackground(string source, LevelLight light)
    {
        noGround.IsActive = source == "";
        landscape.Show(source, light);
    }
}
