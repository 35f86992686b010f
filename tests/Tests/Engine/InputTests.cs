using System.Numerics;
using Bistro.Engine;

namespace Bistro.Tests.Engine;

public class InputTests
{
    [Fact]
    public void TheTopmostTouchableObjectGetsThePointerWhereverItIsPlaced()
    {
        using var game = new TestGame();
        var below = new Touch { Size = new Vector2(300), IsTouchable = true };
        var above = new Touch { Size = new Vector2(100), Position = new Vector2(50, 0), Rotation = 45, Scale = new Vector2(0.5f), IsTouchable = true };
        game.Show(new SceneObject { Size = new Vector2(400), Position = new Vector2(-60, 80), Children = { below, above } });

        game.Tap(above);
        game.Tap(above.ToCanvas(new Vector2(-5, -5)));

        Assert.Equal((1, 1), (above.Taps, below.Taps));
        Assert.Equal(new Vector2(310, 656), above.CanvasPosition);
    }

    private sealed class Touch : SceneObject
    {
        public int Taps { get; private set; }
        protected override void OnPointerDown(Pointer pointer) => Taps++;
    }
}
