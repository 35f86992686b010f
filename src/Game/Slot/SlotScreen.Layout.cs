using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Slot;

public sealed partial class SlotScreen
{
    /// Room for the counters of what the player owns.
    public readonly SceneObject TopBar = new() { Name = "TopBar", Size = new(640, 96), Anchor = Place.Top, Pivot = Place.Top };

    /// The board above the reels, on which the outcome is written.
    public readonly SceneObject OutcomeBoard = new()
    {
        Name = "OutcomeBoard", Size = SlotMachineController.SignSize, Anchor = Place.TopLeft, Position = SlotMachineController.SignPosition,
    };

    /// Room for energy and refill time, on the shelf under the machine.
    public readonly SceneObject InfoBar = new()
    {
        Name = "InfoBar", Size = new(600, 76), Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 714),
    };

    /// Room for the bet, left of the spin button.
    public readonly SceneObject BetPlace = new()
    {
        Name = "BetPlace", Size = new(120, 120), Anchor = Place.TopLeft, Position = new(82, 924),
    };

    /// The chef stands here, right of the spin button: his feet are at the lower edge.
    public readonly SceneObject ChefPlace = new()
    {
        Name = "ChefPlace", Size = new(219, 310), Anchor = Place.TopLeft, Position = new(548, 944),
        Children = { new ChefController() },
    };

    /// For light that shines from behind the machine.
    public readonly SceneObject BehindMachine = new() { Name = "BehindMachine", RelativeSize = Vector2.One };

    /// On top of it all, for coins and shields that fly.
    public readonly SceneObject Effects = new() { Name = "Effects", RelativeSize = Vector2.One };

    protected override void Layout()
    {
        Object.Name = "SlotScreen";
        Object.Size = GameHost.CanvasSize;
        // Higher than the screen: its horizon lies behind the machine, so that buttons and numbers stand on calm ground.
        var background = new Picture
        {
            Source = "LoadingBackground", Size = new(640, 1380), Anchor = Place.Top, Pivot = Place.Top, Position = new(0, -150),
        };
        var shelf = new Panel
        {
            Name = "EnergyShelf", Color = PanelColor.Plum, Radius = 34, EdgeDepth = 10, HasHighlight = false,
            Size = new(430, 150), Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 664),
        };
        var machine = new SlotMachineController { Object = { Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 104) } };
        var spinButton = new PlayButtonController
        {
            SpinAction = machine.OnButtonClickSpin,
            Object = { Name = "SpinButton", Anchor = Place.Top, Position = new(0, 924) },
        };
        Object.Components.Add(new CoreSpriteController { Background = background });
        Object.Components.Add(new WebSpinManager());
        Object.Children.Add(background, BehindMachine, shelf, machine, InfoBar, BetPlace, spinButton, ChefPlace, TopBar, Effects);
        machine.Object.Children.Add(OutcomeBoard);
        TopBar.Children.Add(new PanelHandlerTopBar());
        InfoBar.Children.Add(new SlotMachineInfoBarController { BetPlace = BetPlace });
        var sign = new RestaurantSign();
        OutcomeBoard.Children.Add(sign, new OutcomeUIAnimationController { Sign = sign });
        var party = new WinParty { Machine = machine, BehindMachine = BehindMachine };
        Effects.Children.Add(
            new CoinBurstAnimationController { Reels = machine.ColumnsBase, Party = party }, party,
            new EnergyOutcomeAnimationController(), new SlotOutcomeShieldAnimationController());
    }
}
