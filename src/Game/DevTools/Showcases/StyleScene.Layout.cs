using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

public sealed partial class StyleScene
{
    protected override void Layout()
    {
        Object.Size = GameHost.CanvasSize;
        Object.Children.Add(Sky(), Counters(), Popup(), Colors(), States());
    }

    private static RayBackground Sky() => new();

    private static Row Counters() => new()
    {
        Anchor = Place.Top, Position = new(14, 52), Size = new(600, 60), Spacing = 44,
        Children =
        {
            new Counter { Icon = "Coin", Text = "12,450,300", Size = new(220, 54) },
            new Counter { Icon = "Shield", Text = "3 / 5", Size = new(170, 54) },
            new ToggleSwitch { IsOn = true },
        },
    };

    private static PopupFrame Popup() => new()
    {
        Title = "BON APPÉTIT!", TitleArch = 26, Anchor = Place.Top, Position = new(0, 520), Size = new(548, 430), Closed = () => { },
        Content =
        {
            Children =
            {
                Prizes(),
                new Text
                {
                    Value = "Words on paper are plain, dark and easy to read. <b>Some matter more.</b>", FontSize = 24,
                    Style = TextStyle.Plain(PaletteColors.Night), Anchor = Place.Top, Position = new(0, 230), Size = new(460, 70),
                },
                new ProgressBar { Value = 0.62f, Text = "62 / 100", Anchor = Place.Top, Position = new(0, 300), Size = new(440, 46) },
                new PriceTag { Amount = "1,200,000", Anchor = Place.Top, Position = new(-110, 364) },
                new PriceTag { Amount = "9,900,000", Anchor = Place.Top, Position = new(120, 364) },
            },
        },
    };

    private static UIRewardBackground Prizes()
    {
        var grid = new UIRewardBackground { Anchor = Place.Top, Position = new(0, 106), Size = new(500, 150), ShouldEnableHalo = false };
        grid.SetRewards(new(null, null, [new("chef_food", 2), new("diamond", 5), new("energy", 30), new("coin", 50_000)]));
        return grid;
    }

    private static Row Colors() => new()
    {
        Anchor = Place.Top, Position = new(0, 850), Size = new(620, 90), Spacing = 14,
        Children =
        {
            new PushButton { Text = "x5", Color = ButtonColor.Gold, Size = new(88, 80) },
            new PushButton { Text = "!", Color = ButtonColor.Red, Size = new(88, 80) },
            new PushButton { Icon = "Shield", Color = ButtonColor.Blue, Size = new(88, 80) },
            new PushButton { Text = "+", Color = ButtonColor.Purple, Size = new(88, 80) },
            new PushButton { Icon = "Coin", Text = "50K", Costs = true, Size = new(176, 80) },
        },
    };

    private static Column States() => new()
    {
        Anchor = Place.Top, Position = new(0, 1120), Size = new(620, 320), Spacing = 12,
        Children =
        {
            new Row
            {
                Size = new(620, 100), Spacing = 24,
                Children =
                {
                    new PushButton { Name = "Collect", Text = "COLLECT", Size = new(250, 100) },
                    new PushButton { Text = "COLLECT", IsInteractable = false, Size = new(250, 100) },
                },
            },
            new PushButton { Name = "Spin", Text = "SPIN", Size = new(320, 126) },
            new ToastPlate { Text = "Not enough energy" },
        },
    };
}
