using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Shop;

public sealed partial class PanelHandlerLuckySpin
{
    /// <summary>The colours of the Lucky Spin's slices. The best slice is golden.</summary>
    private static readonly SurfaceColor[] Colors =
    [
        ButtonColor.Gold, ButtonColor.Blue, ButtonColor.Green, ButtonColor.Blue, ButtonColor.Purple, ButtonColor.Blue,
        ButtonColor.Red, ButtonColor.Blue, ButtonColor.Green, ButtonColor.Blue, ButtonColor.Purple, ButtonColor.Green,
    ];

    private readonly PrizeWheel wheel = new(SliceCount, Colors) { Name = "LuckyWheel", Position = new(0, -130), Size = new(600) };
    private readonly Text[] rewardTexts = new Text[SliceCount];
    private readonly UIRewardBackground goods = new()
    {
        Position = new(-90, -6), Size = new(200, 130), CellSize = new(120), ShouldEnableHalo = false,
    };
    private readonly Title multiplier = new() { Name = "LuckyPrize", Position = new(102, -6), Size = new(216, 110), FontSize = 88 };
    private readonly Text advertisement = new()
    {
        Style = PanelColor.Orange.TextStyle, FontSize = 28, Position = new(0, 436), Size = new(440, 76),
    };
    private readonly PriceButton spinButton = new() { Position = new(0, 540), Size = new(380, 116) };

    /// <summary>Closes the Lucky Spin. The player then loses the offer for good, so the back key doesn't close it.</summary>
    private readonly CrossButton closeButton = new() { Anchor = Place.TopRight, Position = new(-56, 70) };
    private readonly ChefView chef = ChefView.Animated();
    private readonly PrizeCelebration celebration = new() { Position = new(0, 290) };

    /// <summary>Whether the back key closes the Lucky Spin. It does once the prize has been won and waits to be collected.</summary>
    protected internal override bool IsBackButtonFunctional => isFromPurchase;
    protected override bool FadeAnimation => true;
    protected override float ScaleUpStartScaleSize => 0.8f;

    protected override SceneObject CreatePanel()
    {
        for (int i = 0; i < SliceCount; i++)
        {
            wheel.Slices[i].Children.Add(rewardTexts[i] = new()
            {
                Anchor = Place.Top, Position = new(0, 62), Size = new(96, 60), FontSize = 50, MaxLines = 1, Style = Colors[i].TextStyle,
            });
        }
        (chef.Position, chef.Size) = (new(-256, 560), new(126, 170));
        (closeButton.Clicked, spinButton.Ended) = (HidePanel, LeaveIfPutOff);
        advertisement.Value = LocalizationManager.PopupShopLuckySpinInfo();
        return new Group
        {
            Size = GameHost.CanvasSize,
            Children =
            {
                new RayBackground { Sun = new(0.5f, 0.405f) },
                new Title
                {
                    Value = LocalizationManager.PopupShopLuckySpinTitle(), Position = new(0, -530), Size = new(580, 110), FontSize = 84,
                    Arch = 18,
                },
                new Picture { Source = "shop/WheelStand", Position = new(0, 190), Size = new(420, 160) },
                wheel, celebration,
                new Panel
                {
                    Color = PanelColor.Night, Position = new(0, 312), Size = new(460, 160), Radius = 36, Children = { goods, multiplier },
                },
                advertisement, spinButton, chef, closeButton,
            },
        };
    }
}
