using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

public sealed partial class SlotWildController
{
    public CoreSpriteData CurrentCoreSpriteData = null!;

    private readonly WildAudioManager wildAudioManager = new();
    private readonly Picture wildBackground = new() { RelativeSize = Vector2.One };
    private readonly SlotMachineControllerWild machine = new() { Object = { Position = new(0, 190) } };
    private readonly PlayButtonWild playButtonWild = new()
    {
        IsSpinButtonActive = false, Object = { Name = "WildSpinButton", Position = new(0, 535) },
    };
    private readonly List<WildRowPrize> wildPrizeRows = [];
    private readonly Picture foodOnPlate = new() { Size = new(84), Position = new(0, -22) };
    private readonly Title specialItemCountText = new()
    {
        Name = "WildDishes", Size = new(90, 70), Position = new(-112, -38), FontSize = 56,
    };
    private readonly Title wildCoinText = new() { Name = "WildCoins", Size = new(236, 56), Position = new(24, -3), FontSize = 40 };
    private readonly Particles badgeSparkle = Sparkle(), multiplierSparkle = Sparkle();
    private readonly Text freeSpinCountText = new()
    {
        Name = "FreeSpins", Size = new(300, 50), Position = new(0, -3), FontSize = 34, MaxLines = 1, Style = PanelColor.Plum.TextStyle,
    };

    private readonly Picture freeSpinBadge = new()
    {
        Source = "WildBadge", Size = new(300), Scale = Vector2.Zero,
        Children = { new Title { Value = $"{WildRules.Spins}", Size = new(200), FontSize = 150, Position = new(0, -6) } },
    };

    private readonly Group wildTicketSlot = new();
    private readonly Picture wildAnnouncement = new() { Source = "WildBanner", Size = new(560, 210), Position = new(0, -560) };
    private WildOutcome outcome = null!;

    protected override void CreateScene()
    {
        foodOnPlate.Source = CurrentCoreSpriteData.WildFoodIcon is not "" and var dish ? dish : "Reel_Food";
        playButtonWild.ButtonActions = machine.OnButtonClickSpin;
        outcome = new WildOutcome { WildAudioManager = wildAudioManager };
        wildAnnouncement.Children.Add(new Title
        {
            Value = LocalizationManager.SplashWildTitle(), Size = new(380, 84), FontSize = 62, Arch = 14, Position = new(0, 20),
        });
        wildTicketSlot.Children.Add(
            machine,
            new Panel
            {
                Color = PanelColor.Plum, Size = new(340, 66), EdgeDepth = 7, Position = new(0, 372),
                Children = { freeSpinCountText, badgeSparkle },
            },
            playButtonWild);
        Object.Components.Add(wildAudioManager);
        Object.Children.Add(
            new RayBackground(), wildBackground, PayTable(), wildAnnouncement,
            new Picture { Source = "WildPlate", Size = new(150, 75), Position = new(-222, -16), Children = { foodOnPlate } },
            specialItemCountText,
            new Panel
            {
                Color = PanelColor.Night, Size = new(320, 68), EdgeDepth = 5, Position = new(118, -34),
                Children = { new Picture { Source = "Coin", Size = new(72), Position = new(-134, -3) }, wildCoinText, multiplierSparkle },
            },
            wildTicketSlot, freeSpinBadge, outcome);
    }

    /// <summary>Builds the wild game's pay table. The best row is at the top.</summary>
    private Panel PayTable()
    {
        var table = new Panel { Color = PanelColor.Plum, Size = new(520, 372), Radius = 30, EdgeDepth = 12, Position = new(0, -278) };
        for (int row = 0; row < WildRules.RowThresholds.Length; row++)
        {
            wildPrizeRows.Add(new(foodOnPlate.Source, LocalizationManager.WildAtTheEnd())
            {
                Name = $"WildRow{row}", Position = new(0, 136 - row * 68),
            });
            table.Children.Add(wildPrizeRows[row]);
        }
        return table;
    }

    private static Particles Sparkle() => new()
    {
        Sources = ["Sparkle"], Size = new(240, 30), Burst = 26, Duration = 0, PictureSize = new(22, 56), Speed = new(80, 380), Drag = 2,
        Lifetime = new(0.4f, 0.8f), SizeOverLife = static life => 1 - life * life, PlaysWhenShown = false,
    };
}
