using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

public sealed partial class CoinBurstAnimationController
{
    public static readonly string[] TurningCoin = ["Coin", "CoinSide1", "CoinSide2", "CoinSide3", "CoinSide4"];

    private readonly Particles rain = new()
    {
        Sources = TurningCoin, Tumble = new(0.8f, 2.2f), PictureSize = new(34, 56), Speed = new(420, 900), Direction = -90, Spread = 70,
        Gravity = new(0, 1700), Lifetime = new(1, 1.5f), Spin = new(-160, 160), PlaysWhenShown = false, StaysBehind = true,
    };

    private readonly Title bigWinText = new()
    {
        Name = "BigWin", Size = new(600, 160), FontSize = 116, Arch = 30, IsActive = false,
    };
    private readonly Particles bigWinParticle = new()
    {
        Sources = ["Sparkle"], Size = new(520, 180), PictureSize = new(22, 60), Burst = 20, Rate = 40, Duration = 1.8f,
        Speed = new(30, 160), Lifetime = new(0.4f, 0.8f), SizeOverLife = static life => MathF.Sin(life * MathF.PI), PlaysWhenShown = false,
    };

    protected override void Layout()
    {
        bigWinText.Value = LocalizationManager.WildBigWin();
        Object.Children.Add(rain, bigWinText, bigWinParticle);
    }
}
