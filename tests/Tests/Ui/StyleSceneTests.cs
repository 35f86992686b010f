using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Tests.Ui;

public class StyleSceneTests
{
    [Fact]
    public void EveryCommonPartLooksAsItShould()
    {
        using var game = new TestGame();
        StyleScene.Define(game.Host);
        game.Host.Scenes.Load("Style");
        game.Advance(seconds: 0.1);
        game.Press(game.Find("Spin").CanvasPosition);

        using var screenshot = game.Screenshot(width: 256);
        screenshot.AssertLooksLike("StyleScene");
    }

    [Fact]
    public void AScreenOnWhichNothingHappensCostsNoMemory()
    {
        using var game = new TestGame();
        StyleScene.Define(game.Host);
        game.Host.Scenes.Load("Style");
        using var screen = new SKBitmap(128, 230);
        using var canvas = new SKCanvas(screen);
        Play(frames: 60);

        long before = GC.GetAllocatedBytesForCurrentThread();
        Play(frames: 60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Play(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                game.Host.Frame(1 / 60.0);
                game.Host.Draw(canvas, screen.Width, screen.Height);
            }
        }
    }
}
