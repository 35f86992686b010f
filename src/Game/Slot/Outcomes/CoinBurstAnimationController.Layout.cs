using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Slot;

public sealed partial class CoinBurstAnimationController
{
    private static readonly string[] TurningCoin = ["Coin", "CoinSide1", "CoinSide2", "CoinSide3", "CoinSide4"];

    private readonly Particles rain = new()
    {
        Sources = TurningCoin, Tumble = new(0.8f, 2.2f), PictureSize = new(34, 56), Speed = new(420, 900), Direction = -90, Spread = 70,
        Gravity = new(0, 1700), Lifetime = new(1, 1.5f), Spin = new(-160, 160), PlaysWhenShown = false, StaysBehind = true,
    };

    private RewardFlight flight = null!;

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        flight = new() { Views = TurningCoin, Target = CoinTarget, LandingSound = CoinLand, Landed = CountLandingCoins };
        Object.Children.Add(rain, flight);
    }
}
