using System.Numerics;
using Bistro.Engine;

namespace Bistro.Tests.Engine;

public class ControlTests
{
    [Fact]
    public void AButtonClicksWhenTheFingerLetsGoInsideOfIt()
    {
        using var game = new TestGame();
        int clicks = 0;
        var button = game.Show(new Button { Size = new Vector2(200, 80), Clicked = () => clicks++ });
        var (inside, outside) = (button.CanvasPosition, button.CanvasPosition + new Vector2(0, 200));

        game.Tap(button);
        game.Drag(inside, outside);
        game.Drag(outside, inside);
        Assert.Equal(1, clicks);

        button.IsInteractable = false;
        game.Tap(button);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void AListFollowsTheFingerInsteadOfClickingAndComesBackFromItsEnd()
    {
        using var game = new TestGame();
        int clicks = 0;
        var list = game.Show(new Scroll { Size = new Vector2(400, 300) });
        for (int i = 0; i < 10; i++) list.Content.Children.Add(new Button { Size = new Vector2(400, 100), Clicked = () => clicks++ });
        Assert.Equal(700, list.MaxOffset);

        game.Drag(list.CanvasPosition, list.CanvasPosition - new Vector2(0, 120));
        Assert.InRange(list.Offset, 100, 700);
        game.Drag(list.CanvasPosition, list.CanvasPosition + new Vector2(0, 800));
        game.Advance(seconds: 2);
        Assert.Equal((0, 0), (list.Offset, clicks));

        int touches = 0;
        list.Touched = () => touches++;
        game.Tap(list);
        game.Tap(new Vector2(5, 5));
        Assert.Equal((1, 1), (clicks, touches));

        // The first tap only stops the rolling list.
        game.Drag(list.CanvasPosition, list.CanvasPosition - new Vector2(0, 120), seconds: 0.05);
        game.Tap(list);
        Assert.Equal((1, false), (clicks, list.IsMoving));
        game.Tap(list);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void ARowMakesRoomForWhatComesAndClosesTheGapOfWhatGoes()
    {
        var first = new SceneObject { Size = new Vector2(100, 50) };
        var second = new SceneObject { Size = new Vector2(60, 50), Pivot = Place.TopLeft };
        var row = new Row { Size = new Vector2(300, 50), Spacing = 20, Children = { first, second } };
        Assert.Equal((60, 180), (row.ToLocal(first.ToCanvas(default)).X, row.ToLocal(second.ToCanvas(default)).X));

        first.IsActive = false;
        Assert.Equal(120, row.ToLocal(second.ToCanvas(default)).X);
    }
}
