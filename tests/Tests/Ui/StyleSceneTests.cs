namespace Bistro.Tests.Ui;

public class StyleSceneTests
{
    [Fact]
    public void EveryCommonPartLooksAsItShould()
    {
        using var game = new TestGame();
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
        game.Host.Scenes.Load("Style");
        Assert.Equal(0, TestGame.BytesOfFrames(game.Host, 60));
    }
}
