using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using SkiaSharp;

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

    [Theory]
    [InlineData(0, 6)]
    [InlineData(0, -3)]
    [InlineData(6, 0)]
    public void NoEdgeOfThePictureComesIntoSight(float x, float y)
    {
        using var game = new TestGame();
        game.Show(new Panel { Color = PanelColor.White, Size = GameHost.CanvasSize, Radius = 0, EdgeDepth = 0, HasShadow = false });
        game.Host.Jolt = new(x, y);
        using var picture = game.Screenshot();
        Assert.DoesNotContain(SKColors.Black,
            new[] { picture.GetPixel(320, 0), picture.GetPixel(320, 1379), picture.GetPixel(0, 690), picture.GetPixel(639, 690) });
    }
}
