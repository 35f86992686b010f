using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

public sealed partial class FriendsWheelController
{
    private const int CellCount = 12, MultiplierCount = 6;
    private const float RingRadius = 246, MultiplierWidth = 80;

    private readonly FriendsWheelCellObject[] cellObjects = new FriendsWheelCellObject[CellCount];
    private readonly Text[] multiplierTexts = new Text[MultiplierCount];
    private readonly Picture[] greenSlices = new Picture[MultiplierCount];
    private readonly WorldRewardHolder worldRewardHolder = new() { Name = "FullBarPrize", Position = new(254, -378), Size = new(116) };
    private readonly PushButton spinButton = new()
    {
        Name = "SpinFriends", Position = new(0, 520), Size = new(340, 124), IsInteractable = false, Components = { new SpaceTap() },
    };
    private readonly CrossButton closeButton = new() { Name = "CloseFriendsWheel", Position = new(264, -535), IsInteractable = false };
    private readonly Title coinText = new() { Name = "Pot", Position = new(0, 104), Size = new(270, 56), FontSize = 44 };
    private readonly Picture hammer = new()
    {
        Source = "FriendsHammer", Size = new(190), Pivot = new(0.7f, 0.85f), Position = new(150, -70), Rotation = 50, Scale = Vector2.Zero,
    };
    private readonly Particles coinBurst = new()
    {
        Sources = CoinBurstAnimationController.TurningCoin, PlaysWhenShown = false, Duration = 0, Burst = 14,
        BurstCycles = 4, BurstInterval = 0.15f, PictureSize = new(44, 70), Speed = new(400, 900), Spread = 140, Gravity = new(0, 1600),
        Lifetime = 1.6f, Tumble = new(1, 2),
    };
    private readonly Animator piggyAnimator = new()
    {
        Controller = new() { new("Idle"), new("Coin") { On = "Coin", Next = "Idle" }, new("Break") { On = "Break" } },
    };

    private PanelHandlerExit panelHandlerExit = null!;

    private DesignConfigFriendsWheel Design => DesignConfigFriendsWheel.GetCurrentDesignConfig();

    protected override void CreateScene()
    {
        spinButton.Text = LocalizationManager.DailySpinSpin();
        (spinButton.Clicked, closeButton.Clicked) = (OnButtonClickedSpin, OnButtonClickedClose);
        panelHandlerExit = new() { Picture = "FriendsPot", Info = LocalizationManager.FriendsWheelExitInfo(), Leaves = Leave };
        Object.Children.Add(
            new Picture { Source = Design.Background, ShownLayers = Design.BackgroundLayers, Size = GameHost.CanvasSize },
            new Title { Value = LocalizationManager.FriendsWheelTitle(), Position = new(0, -530), Size = new(420, 90) },
            CreateBar(), worldRewardHolder, CreateRing(),
            new Panel { Color = PanelColor.Orange, Position = new(0, 522), Size = new(372, 160), Radius = 76, EdgeDepth = 10 }, spinButton,
            new Panel
            {
                Color = PanelColor.Night, Position = new(0, 644), Size = new(610, 76), Radius = 24, EdgeDepth = 4,
                Children =
                {
                    new Text
                    {
                        Value = LocalizationManager.FriendsWheelHammerInfo(), Position = new(0, -2), Size = new(580, 66), FontSize = 24,
                        MaxLines = 2, Style = PanelColor.Night.TextStyle,
                    },
                },
            },
            closeButton, panelHandlerExit);
    }

    private Picture CreateBar()
    {
        var bar = new Picture { Source = Design.MultiplierBar, Position = new(-56, -370), Size = new(500, 88) };
        for (int i = 0; i < MultiplierCount; i++)
        {
            var place = new Vector2((i - (MultiplierCount - 1) / 2f) * MultiplierWidth, -3);
            greenSlices[i] = new() { Source = Design.MultiplierSlice, Position = place, Size = new(76, 58), Alpha = 0 };
            multiplierTexts[i] = new()
            {
                Position = place, Size = new(68, 54), FontSize = 36, MaxLines = 1, Style = PanelColor.Night.TextStyle,
            };
            bar.Children.Add(greenSlices[i], multiplierTexts[i]);
        }
        return bar;
    }

    private Picture CreateRing()
    {
        var ring = new Picture { Source = Design.Circle, Position = new(0, 50), Size = new(636) };
        var piggy = new Skeleton(Design.Piggy) { Position = new(0, -56), Size = new(260), Components = { piggyAnimator } };
        ring.Children.Add(piggy, coinText);
        for (int i = 0; i < CellCount; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / CellCount);
            ring.Children.Add(cellObjects[i] = new()
            {
                Name = $"Cell{i}", Position = RingRadius * new Vector2(sin, -cos), Scale = Vector2.Zero,
            });
        }
        ring.Children.Add(hammer, coinBurst);
        return ring;
    }

    private void SetMultipliers(int current)
    {
        foreach (var (i, multiplier) in Config.Multipliers.Take(MultiplierCount).Index())
            multiplierTexts[i].Value = i == current ? $"x{multiplier}" : $"{multiplier}";
    }

    private void ShowCoins(long coins) => (currentCoin, coinText.Value) = (coins, coins.ToPrice());
}
