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

        foreach (var turnElsewhere in new Action[] { () => game.PressKey(Key.Enter), () => game.PressKey(Key.Back), field.Destroy })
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

    [Fact]
    public void EnterAndEscapeMeanThePopupThatHasComeUpOverTheField()
    {
        using var game = new TestGame();
        var field = game.Show(new TextField { Size = new Vector2(300, 60), Value = "half a" });
        field.Done = field.Cancelled = () => field.Value = "";
        field.Focus();
        game.Host.Input.Compose("wor");
        game.Advance(0.01);
        var popup = game.Show(new SceneObject { Size = new(600), IsTouchable = true });
        // He types on, although a popup has opened over his text.
        game.Host.Input.Type(" word");
        foreach (var key in new[] { Key.Enter, Key.Back })
        {
            game.Host.Input.KeyDown(key);
            game.Advance(0.01);
            Assert.True(game.Host.Input.IsPressed(key));
            game.Host.Input.KeyUp(key);
        }
        popup.Destroy();
        game.Host.Input.Type("!");
        game.Advance(0.01);
        Assert.Equal("half a word!", field.Value);
    }

    /// <summary>
    /// Somebody presses a button while he is typing, for instance to choose a picture. What he types next must still go into the text
    /// field. A popup that the button has opened gets the space bar, but not the first space after a word.
    /// </summary>
    [Fact]
    public void WhoPressesAButtonBesideHisFieldWritesOn()
    {
        using var game = new TestGame();
        var field = new TextField { Size = new Vector2(300, 60) };
        var arrow = new Button { Position = new(0, 200), Size = new(80) };
        game.Show(new SceneObject { Children = { field, arrow } });
        field.Focus();
        game.Host.Input.Type("one");
        game.Tap(arrow);
        Assert.False(SpaceIsPressed());
        game.Host.Input.Type("two");
        game.Tap(arrow);
        var popup = game.Show(new SceneObject { Size = new(900), IsTouchable = true });
        Assert.False(SpaceIsPressed());
        Assert.True(SpaceIsPressed());
        game.Host.Input.Type("three");
        popup.Destroy();
        game.Advance(0.01);
        Assert.Equal("one two three", field.Value);

        bool SpaceIsPressed()
        {
            game.Host.Input.KeyDown(Key.Space);
            game.Host.Input.Type(" ");
            game.Advance(0.01);
            game.Host.Input.KeyUp(Key.Space);
            return game.Host.Input.IsPressed(Key.Space);
        }
    }

    [Fact]
    public void SpacePressesWhatTabHasChosenInAPopupOverAHalfWrittenText()
    {
        using var game = new TestGame();
        int presses = 0;
        game.Show(new TextField { Size = new(300, 60), Value = "half a" }).Focus();
        game.Show(new SceneObject
        {
            Size = new(600), IsTouchable = true, Children = { new Button { Size = new(80), Clicked = () => presses++ } },
        });
        game.PressKey(Key.Tab);
        game.PressKey(Key.Space);
        Assert.Equal(1, presses);
    }

    /// <summary>
    /// The text field closes while somebody is typing. A space that follows a letter must then press no
    /// button, because it still belongs to his text.
    /// </summary>
    [Fact]
    public void WhoWritesOnWithoutAFieldPressesNoButtonBetweenTheWords()
    {
        using var game = new TestGame();
        var field = game.Show(new TextField { Size = new Vector2(300, 60) });
        var input = game.Host.Input;
        game.Tap(field);
        input.Type("one");
        field.Destroy();
        Assert.False(SpaceIsPressed());
        input.KeyOfLetter();
        Assert.False(SpaceIsPressed());
        Assert.True(SpaceIsPressed());
        // Two spaces in a row have ended the typing. Even after another letter, the space bar presses a button again.
        input.KeyOfLetter();
        Assert.True(SpaceIsPressed());

        bool SpaceIsPressed()
        {
            input.KeyDown(Key.Space);
            game.Advance(0.01);
            bool isPressed = input.IsPressed(Key.Space);
            input.KeyUp(Key.Space);
            return isPressed;
        }
    }

    [Fact]
    public void TheSecondOfTwoClicksSpendsNothingThatHasComeUpUnderIt()
    {
        using var game = new TestGame();
        int paid = 0;
        var pay = new Button { Costs = true, IsActive = false, Size = new(80), Clicked = () => paid++ };
        game.Show(new SceneObject { Children = { new Button { Size = new(80), Clicked = () => pay.IsActive = true }, pay } });
        var place = game.Host.Input.Viewport.ToWindow(pay.ToCanvas(pay.Size / 2));
        foreach (int clicks in new[] { 1, 2, 1, 2 })
        {
            game.Host.Input.PointerDown(place, clicks);
            game.Host.Input.PointerUp(place);
            game.Advance(0.02);
        }
        Assert.Equal(2, paid);
    }

    /// <summary>
    /// The first click brings up another button in the same place, as in a chain of popups. The second click of a double click mustn't
    /// press that one, but a third click does, since whoever goes on clicking wants to get on.
    /// </summary>
    [Fact]
    public void TheSecondOfTwoClicksPressesNothingThatTheFirstHasBroughtUp()
    {
        using var game = new TestGame();
        var pressed = new List<string>();
        var next = new Button { IsActive = false, Size = new(80), Clicked = () => pressed.Add("next") };
        var door = new Button { Size = new(80), Clicked = () => (next.IsActive, pressed) = (true, [.. pressed, "door"]) };
        game.Show(new SceneObject { Children = { door, next } });
        foreach (int clicks in new[] { 1, 2, 3 })
        {
            game.Host.Input.PointerDown(game.Host.Input.Viewport.ToWindow(next.CanvasPosition), clicks);
            game.Host.Input.PointerUp(game.Host.Input.Viewport.ToWindow(next.CanvasPosition));
            game.Advance(0.02);
        }
        Assert.Equal(["door", "next"], pressed);
    }

    /// <summary>
    /// A finger taps several buttons one after the other. Each must be pressed, although the window system counts quick taps as a double
    /// click, wherever they are.
    /// </summary>
    [Fact]
    public void QuickTapsOfAFingerPressOneButtonAfterTheOther()
    {
        using var game = new TestGame();
        var pressed = new List<int>();
        Button[] buttons =
        [
            .. Enumerable.Range(0, 4).Select(number => new Button
            {
                Costs = number == 1, Position = new(number * 90 - 135, 0), Size = new(80), Clicked = () => pressed.Add(number),
            }),
        ];
        game.Show(new SceneObject { Children = { buttons } });
        foreach (int i in new[] { 0, 1, 2, 3, 3, 1 })
        {
            var place = game.Host.Input.Viewport.ToWindow(buttons[i].CanvasPosition);
            game.Host.Input.PointerDown(place, clicks: pressed.Count + 1);
            game.Host.Input.PointerUp(place);
            game.Advance(0.02);
        }
        Assert.Equal([0, 1, 2, 3, 3, 1], pressed);
    }

    [Fact]
    public void TabLeadsTheKeysToWhatAFingerCouldPress_ButToNothingThatCosts()
    {
        using var game = new TestGame();
        var pressed = new List<string>();
        game.Show(new SceneObject { Children = { New("left", -150), New("free", 0), New("dear", 100, costs: true), New("right", 220) } });
        foreach (var key in new[] { Key.Space, Key.Tab, Key.Space, Key.Tab, Key.Enter, Key.Tab, Key.Space }) game.PressKey(key);
        game.Tap(new Vector2(10, 10));
        game.PressKey(Key.Space);
        Assert.Equal(["free", "right", "left"], pressed);

        Button New(string name, float x, bool costs = false) =>
            new() { Costs = costs, Position = new(x, 0), Size = new(80), Clicked = () => pressed.Add(name) };
    }

    [Fact]
    public void KeysLeaveWhatHasAPriceByNow_AndAreTheGamesAgainOnceThePlayerTurnsThePageOrGoesBack()
    {
        using var game = new TestGame();
        int presses = 0;
        var offer = new Button { Position = new(0, 100), Size = new(80) };
        offer.Clicked = () => (presses, offer.Costs) = (presses + 1, true);
        var dear = new Button { Costs = true, Size = new(80), Clicked = () => presses += 100 };
        game.Show(new SceneObject { Children = { new Button { Size = new(300, 90), Children = { dear } }, offer } });
        game.PressKey(Key.Tab);
        game.PressKey(Key.Space);
        game.PressKey(Key.Space);
        Assert.Equal(1, presses);

        offer.Costs = false;
        foreach (var key in new[] { Key.Right, Key.Back })
        {
            game.PressKey(Key.Tab);
            game.PressKey(key);
            Assert.True(game.Host.Input.IsPressed(key));
            game.PressKey(Key.Space);
            Assert.Equal((1, null), (presses, game.Host.Input.Chosen));
        }
    }

    [Fact]
    public void WhoTakesTheMouseAgainHasNothingChosen()
    {
        using var game = new TestGame();
        var button = game.Show(new Button { Size = new(80) });
        var mouse = Vector2.Zero;
        game.PressKey(Key.Tab);
        Move(by: 5);
        Assert.Equal(button, game.Host.Input.Chosen);
        // The space bar presses the button in its middle. This must not count as a movement of the mouse to that place.
        game.PressKey(Key.Space);
        game.PressKey(Key.Tab);
        Move(by: 5);
        Assert.Equal(button, game.Host.Input.Chosen);
        Move(by: 50);
        Assert.Null(game.Host.Input.Chosen);
        game.PressKey(Key.Tab);
        game.Host.Input.Wheel(new(0, -1));
        game.Advance(0.1);
        Assert.Null(game.Host.Input.Chosen);

        void Move(float by)
        {
            mouse.X += by;
            game.Host.Input.PointerMove(game.Host.Input.Viewport.ToWindow(mouse));
            game.Advance(0.1);
        }
    }

    [Fact]
    public void TheWheelScrollsTheListAndSidewaysTurnsOnePageInIt()
    {
        using var game = new TestGame();
        var pages = new Scroll
        {
            IsHorizontal = true, PageLength = 300, Anchor = Place.Top, Pivot = Place.Top, Size = new(300, 300),
            Content = new SceneObject { Size = new(900, 300) },
        };
        var list = game.Show(new Scroll { Size = new(300, 400), Content = new SceneObject { Size = new(300, 2000), Children = { pages } } });
        game.Tap(pages);

        Turn(new(0, -1));
        Assert.Equal((0, true), (pages.Page, list.Offset > 50));
        for (int i = 0; i < 30; i++) Turn(new(0.4f, 0.1f), seconds: 0.02);
        Assert.Equal(1, pages.Page);
        game.Advance(1);
        list.IsEnabled = false;
        Turn(new(0, -1));
        Assert.Equal(2, pages.Page);

        void Turn(Vector2 amount, double seconds = 1)
        {
            game.Host.Input.Wheel(amount);
            game.Advance(seconds);
        }
    }

    /// <summary>
    /// A touchpad reports a stroke as many uneven turns, some of them backwards, and on some systems it then glides on for a second. All of
    /// that must turn just one page, and the trembling of a resting finger none.
    /// </summary>
    [Fact]
    public void EachStrokeOfATouchpadTurnsOnePageAndARestingFingerNone()
    {
        using var game = new TestGame();
        var pages = game.Show(new Scroll
        {
            IsHorizontal = true, PageLength = 300, Size = new(300, 300), Content = new SceneObject { Size = new(1500, 300) },
        });
        game.Tap(pages);
        for (int i = 0; i < 300; i++) Turn(new(i % 2 == 0 ? 0.05f : -0.048f, 0));
        Assert.Equal(0, pages.Page);
        game.Advance(1);
        foreach (var (way, page) in new[] { (1, 1), (1, 2), (-1, 1) })
        {
            for (int i = 0; i < 70; i++) Turn(way * new Vector2(i % 7 == 0 ? -0.1f : 0.2f, i % 3 * 0.1f));
            for (float speed = 1; speed > 0.02f; speed *= 0.94f) Turn(new(way * speed, 0));
            game.Advance(0.3);
            Assert.Equal(page, pages.Page);
        }

        void Turn(Vector2 amount)
        {
            game.Host.Input.Wheel(amount);
            game.Advance(1 / 60.0);
        }
    }

    private sealed class Touch : SceneObject
    {
        public int Taps { get; private set; }
        protected override void OnPointerDown(Pointer pointer) => Taps++;
    }
}
