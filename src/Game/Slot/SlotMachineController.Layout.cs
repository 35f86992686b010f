/*
 * Builds the machine from back to front, as later children lie over earlier ones: body and reel
 * frame, then the reels, then lamps, top and outcome board.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

public sealed partial class SlotMachineController
{
    /// <summary>
    /// SlotMachineLights puts its lamps at 15 and 437, which is Width - 15, so a new width must be
    /// matched there.
    /// </summary>
    private const float Width = 452, BodyTop = 126, WindowTop = 173, ReelTop = 184;
    /// <summary>
    /// Three reels take 372 of the frame's 404 units, and they end at 184 + 236 = 420, above the
    /// frame's end at 173 + 259 = 432.
    /// </summary>
    private static readonly Vector2 ReelSize = new(124, 236);

    protected override void Layout()
    {
        Object.Size = new(Width, 468);
        Object.Children.Add(
            new Panel
            {
                Color = PanelColor.Orange, Radius = 40, EdgeDepth = 18, Size = new(444, 340),
                Anchor = Place.Top, Pivot = Place.Top, Position = new(0, BodyTop),
            },
            new Panel
            {
                Color = ReelFrame, Radius = 22, EdgeDepth = 3, HasShadow = false, Size = new(404, 259),
                Anchor = Place.Top, Pivot = Place.Top, Position = new(0, WindowTop),
            });
        LayOutReels(Object, ReelSize, ReelTop);
        // These come last because the top reaches down to 165.5, over the body that begins at 126,
        // but stops short of the window at 173.
        Object.Children.Add(
            new SlotMachineLights(),
            new MachineTop { Object = { Size = new(Width, 165.5f), Anchor = Place.Top, Pivot = Place.Top } },
            new SceneObject
            {
                Name = "OutcomeBoard", Size = new(210, 46), Anchor = Place.Top, Position = new(0, 82),
                Children = { new MainOutcomeBoard() },
            });
    }

    private static readonly SurfaceColor ReelFrame = new(new(0xFF5A0F0C), new(0xFF8E2417), new(0xFF4A0A0A));
}
