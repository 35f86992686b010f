using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Tests.Engine.Drawing;

public class ChangesTests
{
    private const int Width = 320, Height = 690;

    private readonly SKBitmap screen = new(Width, Height);

    [Fact]
    public void OnlyWhatHasChangedIsDrawn_AndTheScreenLooksAsIfAllWere()
    {
        using var game = new TestGame();
        var coin = new Picture { Source = "Coin", Position = new(0, -300), Size = new(100) };
        var masked = new Picture { Source = "Star", Size = new(200) };
        var mask = new Mask { Size = new(120, 60), Position = new(-100, 0), Children = { masked } };
        var text = new Text { Value = "7", Position = new(100, 0), Size = new(200, 80), FontSize = 50 };
        var shield = new Picture { Source = "Shield", Size = new(150) };
        var group = new Group { Position = new(0, 300), Size = new(300), Children = { shield } };
        var sparks = new Particles
        {
            Sources = ["Star"], Position = new(0, 150), Size = new(50), Rate = 20, Duration = 0.2f, Lifetime = 0.1f,
        };
        game.Show(new SceneObject { Size = GameHost.CanvasSize, Children = { coin, mask, text, group, sparks } });
        using var surface = SKSurface.Create(screen.Info, screen.GetPixels(), screen.RowBytes);
        Refresh(isLastFrameLost: true);

        Action[] changes =
        [
            () => coin.Position = new(80, -280), () => masked.Position = new(30, 10), () => mask.Size = new(60, 90),
            () => text.Value = "88", () => group.Alpha = 0.5f, () => group.Tint = SKColors.Red, () => coin.BringToFront(),
            () => coin.IsActive = false, () => coin.IsActive = true, coin.Destroy, sparks.Play,
        ];
        foreach (var change in changes)
        {
            change();
            Refresh();
            using var whole = game.Screenshot(Width);
            Assert.Equal(whole.GetPixelSpan(), screen.GetPixelSpan());
        }

        screen.SetPixel(5, 5, SKColors.Lime);
        text.Value = "9";
        Refresh();
        Assert.Equal(SKColors.Lime, screen.GetPixel(5, 5));
        Assert.False(game.Host.Refresh(surface, Width, Height, isLastFrameLost: false));

        void Refresh(bool isLastFrameLost = false)
        {
            for (int frame = 0; frame < 40; frame++)
            {
                game.Advance(1 / 60.0);
                game.Host.Refresh(surface, Width, Height, isLastFrameLost && frame == 0);
            }
        }
    }
}
