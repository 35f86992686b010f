using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.World;

namespace Bistro.Game.Slot;

/// The page of the main screen on which the player spins: the slot machine before his restaurant, and all that stands around it.
/// The columns at its left and right are kept free for icons, and the strip between machine and energy for the live event's bar.
public sealed class SlotScreen : Component
{
    protected override void Layout()
    {
        (Object.Size, Object.IsOpaque) = (GameHost.CanvasSize, true);
        var background = new Picture { Name = "Background", Source = "LoadingBackground", RelativeSize = Vector2.One };
        var machine = new SlotMachineController { Object = { Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 256) } };
        var party = new WinParty { Machine = machine };

        Object.Components.Add(new CoreSpriteController { Background = background });
        Object.Children.Add(
            background, new LevelBasedGameObjectActivator(), party.Rays, machine,
            new SlotMachineInfoBarController { Object = { Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 815) } },
            new PlayButtonController
            {
                ButtonActions = machine.OnButtonClickSpin,
                Object = { Name = "SpinButton", Anchor = Place.Top, Position = new(0, 1114) },
            },
            new ChefController { Object = { Anchor = Place.TopLeft, Position = new(560, 1112) } },
            new SceneObject
            {
                Name = "Outcomes", Layer = Layers.Flights, RelativeSize = Vector2.One,
                Children =
                {
                    new CoinWinAnimation { Reels = machine.ColumnsBase, Party = party }, party,
                    new EnergyOutcomeAnimationController(), new SlotOutcomeShieldAnimationController(),
                },
            });
    }
}
