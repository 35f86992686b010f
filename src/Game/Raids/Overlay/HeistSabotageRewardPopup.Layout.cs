using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

public sealed partial class HeistSabotageRewardPopup
{
    private static readonly Vector2 FirstLine = new(0, 46), SecondLine = new(0, 206);

    private readonly Picture hero = new() { Position = new(0, -290), Size = new(330) };
    private readonly Skeleton halo = new("Halo") { Skin = "Yellow", Animation = "Loop", Position = new(0, -290), Size = new(680) };
    private readonly Title title = new() { Position = new(0, -104), Size = new(510, 110), FontSize = 80, Arch = 16 };
    private readonly Text firstLineEntryText = EntryText(-18), secondLineEntryText = EntryText(142);
    private readonly PriceTag amount = new() { Name = "RaidAmount", Icon = "Coin", FontSize = 64 };
    private readonly Text sumText = new()
    {
        Name = "RaidSum", Size = new(510, 36), FontSize = 28, MaxLines = 1, Style = TextStyle.Plain(Lit, isBold: true),
    };
    private readonly Text nameText = new()
    {
        Size = new(480, 72), FontSize = 54, MaxLines = 1, IsRich = false, Style = PanelColor.Plum.TextStyle,
    };

    private readonly PushButton betMultiplierItem = Item(ButtonColor.Gold), otherMultiplierItem = Item(ButtonColor.Green);
    private readonly Picture boostItem = new() { Source = "Rewards_coin_craze", Size = new(190), IsActive = false };

    protected override void Layout() => Object.Children.Add(
        halo,
        new Panel { Color = PanelColor.Plum, Position = new(0, 99), Size = new(550, 416), Radius = 48, EdgeDepth = 18 },
        hero, title, firstLineEntryText, secondLineEntryText, nameText, amount, sumText, otherMultiplierItem, betMultiplierItem, boostItem);

    private static Text EntryText(float y) =>
        new() { Position = new(0, y), Size = new(480, 46), FontSize = 34, Style = TextStyle.Plain(PaletteColors.Cream, isBold: true) };

    private static PushButton Item(SurfaceColor color) => new()
    {
        Color = color, Size = new(400, 104), IsTouchable = false, IsActive = false,
    };
}
