using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Slot;

/// The page of the main screen on which the player spins: the slot machine before his restaurant, and all that stands around it.
public sealed class SlotScreen : Component
{
    protected override void Layout()
    {
        Object.Size = GameHost.CanvasSize;
        // Higher than the screen: its horizon lies behind the machine, so that buttons and numbers stand on calm ground.
        var background = new Picture
        {
            Name = "Background", Source = "LoadingBackground",
            Size = new(640, 1380), Anchor = Place.Top, Pivot = Place.Top, Position = new(0, -150),
        };
        var energyShelf = new Panel
        {
            Color = PanelColor.Plum, Radius = 34, EdgeDepth = 10, HasHighlight = false,
            Size = new(430, 150), Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 664),
        };
        var machine = new SlotMachineController { Object = { Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 104) } };
        var party = new WinParty { Machine = machine };

        Object.Components.Add(new CoreSpriteController { Background = background });
        Object.Children.Add(
            background, party.Rays, energyShelf, machine,
            new SlotMachineInfoBarController { Object = { Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 714) } },
            new PlayButtonController
            {
                SpinAction = machine.OnButtonClickSpin, Object = { Name = "SpinButton", Anchor = Place.Top, Position = new(0, 924) },
            },
            new ChefController { Object = { Anchor = Place.TopLeft, Position = new(548, 944) } },
            new PanelHandlerTopBar { Object = { Anchor = Place.Top, Pivot = Place.Top } },
            new CoinBurstAnimationController { Reels = machine.ColumnsBase, Party = party }, party,
            new EnergyOutcomeAnimationController(), new SlotOutcomeShieldAnimationController());
    }
}
