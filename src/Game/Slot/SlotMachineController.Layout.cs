using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

public sealed partial class SlotMachineController
{
    private const float Width = 612, BodyTop = 170, WindowTop = 232, ReelTop = 246;
    private static readonly Vector2 ReelSize = new(168, 296);

    /// The reels from left to right.
    public readonly SlotMachineColumn[] ColumnsBase = [new(), new(), new()];

    protected override void Layout()
    {
        Object.Size = new(Width, 604);
        Object.Children.Add(
            new Panel
            {
                Color = PanelColor.Orange, Radius = 52, EdgeDepth = 24, Size = new(600, 426),
                Anchor = Place.Top, Pivot = Place.Top, Position = new(0, BodyTop),
            },
            new Panel
            {
                Color = ReelFrame, Radius = 28, EdgeDepth = 3, HasShadow = false, Size = new(546, 326),
                Anchor = Place.Top, Pivot = Place.Top, Position = new(0, WindowTop),
            });
        for (int i = 0; i < ColumnsBase.Length; i++)
        {
            var reel = ColumnsBase[i].Object;
            (reel.Name, reel.Size, reel.Anchor, reel.Pivot) = ($"Reel{i}", ReelSize, Place.Top, Place.Top);
            reel.Position = new((i - 1) * (ReelSize.X + 9), ReelTop);
            Object.Children.Add(reel);
        }
        var sign = new RestaurantSign();
        Object.Children.Add(
            new SlotMachineLights(),
            new Picture { Source = "MachineTop", Size = new(Width, 224), Anchor = Place.Top, Pivot = Place.Top },
            new SceneObject
            {
                Name = "OutcomeBoard", Size = new(280, 60), Anchor = Place.Top, Position = new(0, 111),
                Children = { sign, new OutcomeUIAnimationController { Sign = sign } },
            });
    }

    private static readonly SurfaceColor ReelFrame = new(new(0xFF5A0F0C), new(0xFF8E2417), new(0xFF4A0A0A));
}
