using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

public sealed partial class WildOutcome
{
    private readonly Backdrop backdrop = new() { IsActive = false };
    private readonly Skeleton winSkeletal = new("WildWin")
    {
        Name = "WildWin", Size = new(640), Position = new(0, -110), Scale = Vector2.Zero,
    };
    private readonly Title winTitle = new() { Size = new(420, 100), FontSize = 76, Arch = 16 };
    private readonly Title finalPrizeAmount = new() { Name = "FinalPrize", Size = new(380, 76), FontSize = 60 };
    private readonly Picture coinCrazeIcon = new()
    {
        Source = "Rewards_coin_craze", Size = new(190), Position = YUp.World(0, -15), IsActive = false,
    };

    /// <summary>The button that leaves the wild game. It is not where the slot machine's button is, which a late tap would press.</summary>
    private readonly PushButton buttonContinue = new()
    {
        Name = "WildContinue", Size = new(320, 92), Position = new(0, 553), IsInteractable = false,
    };

    private readonly Particles wildCoinAnimation = new()
    {
        Sources = CoinBurstAnimationController.TurningCoin, Size = new(640, 10), Anchor = Place.Top, Position = new(0, -40),
        Tumble = new(0.6f, 1.8f), PictureSize = new(38, 70), Speed = new(150, 420), Direction = 90, Spread = 20, Gravity = new(0, 800),
        Lifetime = 1.8f, Spin = new(-160, 160),
    };

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        (winSkeletal.OnBones["forTitle"], winSkeletal.OnBones["forText"]) = (winTitle, finalPrizeAmount);
        (buttonContinue.Text, buttonContinue.Clicked) = (LocalizationManager.WildContinue(), CompleteOutcomeAnimation);
        backdrop.Children.Add(wildCoinAnimation, winSkeletal, coinCrazeIcon, buttonContinue);
        Object.Children.Add(backdrop);
    }
}
