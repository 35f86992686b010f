using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

public sealed partial class PinataController
{
    private readonly Skeleton pinata = new("Pinata") { Name = "Pinata", Skin = "Pinata", Size = new(420) };
    private readonly Animator pinataAnimator = new() { Controller = HangingPinata.States };

    // The button ignores the screen lock, because the piñata itself locks the screen while it is open.
    private readonly ClickableObject buttonPinata = new()
    {
        Name = "ButtonPinata", Size = new(560, 700), ObeysScreenChangeLock = false, HasScaleAnimation = false,
    };
    private readonly Picture rewardIconCoin = new() { Name = "PinataCoin", Source = "Coin", Size = new(260) };
    private readonly Picture rewardIconEnergy = new() { Name = "PinataEnergy", Source = "Energy", Size = new(260) };
    private readonly Title rewardTextCoin = Amount(), rewardTextEnergy = Amount();
    private readonly SceneObject leaks = new();
    private readonly Particles coinParticles = ChestShow.Fountain(["Coin"], new(34, 50));
    private readonly Particles energyParticles = ChestShow.Fountain(["Energy"], new(40, 56));
    private readonly Particles pinataParticles = HangingPinata.NewConfetti(), smokeParticles = HangingPinata.NewSmoke();
    private readonly Particles particleBase = Confetti.New();

    protected override void Layout()
    {
        pinata.Components.Add(pinataAnimator);
        buttonPinata.Clicked = HitPinata;
        coinParticles.BurstCycles = energyParticles.BurstCycles = pinataParticles.BurstCycles = 3;
        rewardIconCoin.Children.Add(rewardTextCoin);
        rewardIconEnergy.Children.Add(rewardTextEnergy);
        leaks.Children.Add(coinParticles, energyParticles, pinataParticles);
        Object.Children.Add(pinata, smokeParticles, leaks, particleBase, rewardIconCoin, rewardIconEnergy, buttonPinata);
    }

    private static Title Amount() => new() { Position = new(0, 170), Size = new(400, 110), FontSize = 90 };
}
