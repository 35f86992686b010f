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

    /// Room for energy and refill time, under the machine.
    public readonly SceneObject InfoBar = new()
    {
        Name = "InfoBar", Size = new(600, 76), Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 716),
    };

    /// Room for the bet, left of the spin button.
    public readonly SceneObject BetPlace = new()
    {
        Name = "BetPlace", Size = new(120, 120), Anchor = Place.TopLeft, Position = new(82, 896),
    };

    /// The chef stands here, right of the spin button: his feet are at the lower edge.
    public readonly SceneObject ChefPlace = new()
    {
        Name = "ChefPlace", Size = new(205, 290), Anchor = Place.TopLeft, Position = new(545, 892),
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
        var background = new Picture { Source = "LoadingBackground", Fit = PictureFit.Cover, RelativeSize = Vector2.One };
        var machine = new SlotMachineController { Object = { Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 104) } };
        var spinButton = new PlayButtonController
        {
            SpinAction = machine.OnButtonClickSpin,
            Object = { Name = "SpinButton", Anchor = Place.Top, Position = new(0, 896) },
        };
        Object.Components.Add(new CoreSpriteController { Background = background });
        Object.Components.Add(new WebSpinManager());
        Object.Children.Add(background, BehindMachine, machine, InfoBar, BetPlace, spinButton, ChefPlace, TopBar, Effects);
        machine.Object.Children.Add(OutcomeBoard);
        TopBar.Children.Add(new PanelHandlerTopBar());
        InfoBar.Children.Add(new SlotMachineInfoBarController { BetPlace = BetPlace });
        OutcomeBoard.Children.Add(new OutcomeUIAnimationController());
        var party = new WinParty { Machine = machine, BehindMachine = BehindMachine };
        Effects.Children.Add(
            new CoinBurstAnimationController { Reels = machine.ColumnsBase, Party = party }, party,
            new EnergyOutcomeAnimationController(), new SlotOutcomeShieldAnimationController());
    }
}
