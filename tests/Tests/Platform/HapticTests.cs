using System.Numerics;
using Bistro.Game.Platform;

namespace Bistro.Tests.Platform;

public sealed class HapticTests
{
    [Theory]
    [InlineData(true, 4)]
    [InlineData(false, 0)]
    public void AHitJoltsThePictureForAMomentUnlessThatIsSwitchedOff(bool isEnabled, float units)
    {
        using var game = new TestGame();
        var haptics = game.Asset<HapticController>();
        haptics.IsHapticEnabled.Value &= isEnabled;
        haptics.PlayMediumHaptic();
        game.Advance(0.03);
        Assert.Equal(units, game.Host.Jolt.Length());
        game.Advance(0.1);
        Assert.Equal(Vector2.Zero, game.Host.Jolt);
    }
}
