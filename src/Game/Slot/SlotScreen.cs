using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Slot;

/// <summary>
/// The page on which the player spins: the slot machine in front of his restaurant, and everything around it. There is room for icons on
/// both sides, and for the live event's progress bar below the machine.
/// </summary>
public sealed class SlotScreen : Component
{
    public MetaLevelMapDictionary MetaLevelMapDictionary = null!;

    protected override void Layout()
    {
        (Object.Size, Object.IsOpaque) = (GameHost.CanvasSize, true);
        var background = new Landscape(width: 640, isStreet: true) { Name = "Street", RelativeSize = Vector2.One };
        background.Show("LoadingBackground", LevelLight.Day);
        var machine = new SlotMachineController { Object = { Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 256) } };
        var party = new WinParty { Machine = machine };

        var fireflies = Fireflies();
        var traveller = new SkyTraveller();
        Object.Components.Add(new CoreSpriteController { Background = background });
        Object.Components.Add(new StreetLife { Street = background, Traveller = traveller });
        Object.Components.Add(new CoreAnimationController(fireflies, MetaLevelMapDictionary.LevelsIn(LevelLight.Moonlight)));
        Object.Children.Add(
            background, traveller, fireflies, party.Rays, machine,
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

    private static Particles Fireflies() => new()
    {
        Name = "Fireflies", IsActive = false, Sources = ["Glow"], Position = new(0, 130), Size = new(620, 620), Rate = 5,
        PictureSize = new(36, 64), Speed = new(12, 34), Lifetime = new(3, 5), Gravity = new(0, -4),
        ColorsOverLife = [PaletteColors.GoldLight.WithAlpha(0), PaletteColors.GoldLight, PaletteColors.GoldLight.WithAlpha(0)],
    };
}
