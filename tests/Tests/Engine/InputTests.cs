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
        var above = new Touch { Size = new(100), Position = new(50, 0), Rotation = 45, Scale = new(0.5f), IsTouchable = true };
        game.Show(new SceneObject { Size = new Vector2(400), Position = new Vector2(-60, 80), Children = { below, above } });

        game.Tap(above);
        game.Tap(above.ToCanvas(new Vector2(-5, -5)));

        Assert.Equal((1, 1), (above.Taps, below.Taps));
        Assert.Equal(new Vector2(310, 770), above.CanvasPosition);
    }

    [Fact]
    public void TypingKeepsItsKeysFromTheGameUntilThePlayerTurnsElsewhere()
    {
        using var game = new TestGame();
        var field = game.Show(new TextField { Size = new Vector2(300, 60) });
        var input = game.Host.Input;
        Assert.True(Presses(Key.Space));

        foreach (var turnElsewhere in new Action[] { () => game.Tap(new Vector2(10, 10)), () => game.PressKey(Key.Back), field.Destroy })
        {
            game.Tap(field);
            Assert.False(Presses(Key.Space));
            turnElsewhere();
            game.Advance(0.02);
            Assert.True(Presses(Key.Space));
        }

        bool Presses(Key key)
        {
            input.KeyDown(key);
            game.Advance(0.01);
            bool isPressed = input.IsPressed(key);
            input.KeyDown(key);
            game.Advance(0.01);
            Assert.False(input.IsPressed(key), "a key that is held repeats itself");
            input.KeyUp(key);
            return isPressed;
        }
    }

    private sealed class Touch : SceneObject
    {
        public int Taps { get; private set; }
        protected override void OnPointerDown(Pointer pointer) => Taps++;
    }
}
