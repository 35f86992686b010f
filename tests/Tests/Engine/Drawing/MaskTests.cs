using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Tests.Engine;

public sealed class MaskTests : IDisposable
{
    private readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APictureDecidesWhatIsSeenWhereverItsWindowGoes(bool isInverted)
    {
        var mask = game.Show(Masked(isInverted));
        mask.Window.CanvasPosition = new Vector2(200, 300);

        using var picture = game.Screenshot();
        Assert.Equal((!isInverted, isInverted), (picture.GetPixel(200, 300).Red > 200, picture.GetPixel(456, 300).Red > 200));
        Assert.Equal(0, TestGame.BytesOfFrames(game.Host, 5));
    }

    [Fact]
    public void OnlyTheHoleLetsTapsThrough()
    {
        int clicks = 0;
        game.Show(new Button { RelativeSize = Vector2.One, Clicked = () => clicks++ });
        var mask = game.Show(Masked(isInverted: true));
        mask.LetsTapsThrough = true;

        game.Tap(new Vector2(50, 50));
        Assert.Equal(0, clicks);
        game.Tap(mask.Window);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void SoftEdgesFade()
    {
        var mask = game.Show(new Mask { Size = new(400), Softness = new(0, 100), Children = { Paper() } });
        using var picture = game.Screenshot();
        var (x, y) = ((int)mask.CanvasPosition.X, (int)mask.CanvasPosition.Y);
        Assert.InRange(picture.GetPixel(x, y - 150).Red, 100, 150);
        Assert.InRange(picture.GetPixel(x, y + 150).Red, 100, 150);
        Assert.InRange(picture.GetPixel(x - 190, y).Red, 230, 255);
    }

    private static AlphaMask Masked(bool isInverted) => new()
    {
        MainTex = "MaskStandard", IsInverted = isInverted, ClampAlphaHorizontally = true, ClampAlphaVertically = true,
        Children = { Paper() },
    };

    private static Panel Paper() => new()
    {
        Color = PanelColor.White, RelativeSize = Vector2.One, Size = new(100), Radius = 4, IsTouchable = true,
    };
}
