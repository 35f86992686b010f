using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Tests.Engine;

public sealed class TypingTests : IDisposable
{
    private readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(false, "one two", "one two")]
    [InlineData(false, "one\r\ntwo\a", "one two")]
    [InlineData(false, "one\ttwo", "one two")]
    [InlineData(true, "one\r\ntwo", "one\ntwo")]
    [InlineData(false, "123456789😀", "123456789")]
    public void WhatIsPastedIsCutToWhatTheFieldTakes(bool isMultiline, string copied, string expected)
    {
        var field = game.Show(new TextField
        {
            Size = new(300, 90), MaxLength = 10, IsMultiline = isMultiline, Placeholder = "Write here what you need",
        });
        game.Host.Clipboard.Text = copied;
        game.Tap(field);
        game.PressKey(Key.Paste);
        Assert.Equal(expected, field.Value);
    }

    [Fact]
    public void WhoPastesABookGetsItsFirstWordsAtOnce()
    {
        var field = game.Show(new TextField { Size = new(300, 90), MaxLength = 10 });
        game.Host.Clipboard.Text = string.Concat(Enumerable.Repeat("one\ttwo ", 1_000_000));
        game.Tap(field);
        long before = GC.GetAllocatedBytesForCurrentThread();
        game.PressKey(Key.Paste);
        Assert.Equal("one two on", field.Value);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
    }

    [Fact]
    public void WhatIsBeingComposedIsSeenAtTheCaretButIsNoPartOfTheTextYet()
    {
        var changes = new List<string>();
        var field = game.Show(new TextField { Size = new(300, 90), Value = "ab all c" });
        field.Changed = () => changes.Add(field.Value);
        field.Focus();
        foreach (var key in new[] { Key.Left, Key.Left }) game.PressKey(key);
        game.Host.Input.KeyDown(Key.Left, selects: true, goesFar: true);
        game.Advance(0.02);
        float caret = field.CaretPosition.X;
        foreach (string letters in new[] { "m", "mm" })
        {
            game.Host.Input.Compose(letters);
            game.Advance(0.02);
            Assert.True(field.CaretPosition.X > caret);
            caret = field.CaretPosition.X;
        }
        game.Host.Input.Type("M");
        game.Advance(0.02);
        Assert.True(field.CaretPosition.X < caret);
        game.Host.Input.Compose("lost");
        game.PressKey(Key.Back);
        Assert.Equal(["ab  c", "ab M c"], changes);
    }

    [Fact]
    public void TabLeadsToTheNextFieldOrButtonThatATapWouldReach()
    {
        var panel = new SceneObject();
        foreach (var (name, y) in new[] { ("Last", 400f), ("Covered", 200), ("First", 0) })
            panel.Children.Add(new TextField { Name = name, Size = new(300, 90), Position = new(0, y) });
        panel.Children.Add(
            new SceneObject { Size = new(300, 90), Position = new(0, 200), IsTouchable = true },
            new Button { Name = "Button", Size = new(300, 90), Position = new(0, 300) });
        game.Show(panel);
        game.Tap("First");
        var order = new[] { (false, "Button"), (false, "Last"), (false, "First"), (true, "Last"), (true, "Button"), (true, "First") };
        foreach (var (selects, next) in order)
        {
            game.Host.Input.KeyDown(Key.Tab, selects);
            game.Host.Input.KeyUp(Key.Tab);
            game.Advance(0.02);
            Assert.Equal(next, (game.Host.Input.Focus ?? game.Host.Input.Chosen)?.Name);
        }
    }

    /// <summary>
    /// Presses these keys in a text field, whose caret begins at the end. "+" stands for Shift and "^" for Ctrl, and what isn't the name of
    /// a key is typed, with "_" as a space.
    /// </summary>
    [Theory]
    [InlineData("Ciao 👨‍👩‍👧", "Backspace", "Ciao ")]
    [InlineData("🇮🇹🇫🇷e\u0301", "Left Left Delete", "🇮🇹e\u0301")]
    [InlineData("one, don't two", "^Left ^Left +^Left Backspace", "don't two")]
    [InlineData("one, two", "^Home ^Delete ^Backspace", ", two")]
    [InlineData("one two", "SelectAll Cut Paste Paste +Left Copy Home Paste", "oone twoone two")]
    [InlineData("one two", "+^Left Left !", "one !two")]
    [InlineData("one two", "SelectAll Space !", " !")]
    [InlineData("ab\ncd\nef", "+Up +Home x", "ab\nx")]
    [InlineData("ab\ncd\nef", "Up Home +End Backspace Undo !", "ab\n!\nef")]
    [InlineData("Hi", "! _you _there Undo Undo Redo", "Hi! you")]
    [InlineData("1234567890123456789", "SelectAll 👩‍👩 x", "👩‍👩x")]
    [InlineData("one two", "^Left ## and_", "one and two")]
    public void KeysDoToATextWhatTheyDoEverywhere(string text, string strokes, string expected)
    {
        var field = game.Show(new TextField { Size = new(600, 300), MaxLength = 19, IsMultiline = true, Value = text });
        // Some forms take out what they don't allow. This one allows no "#".
        field.Changed = () => field.Value = field.Value.Replace("#", "");
        field.Focus();
        foreach (string stroke in strokes.Split(' '))
        {
            if (Enum.TryParse<Key>(stroke.TrimStart('+', '^'), out var key))
                game.Host.Input.KeyDown(key, selects: stroke.Contains('+'), goesFar: stroke.Contains('^'));
            else game.Host.Input.Type(stroke.Replace('_', ' '));
            if (key == Key.Space) game.Host.Input.Type(" ");
            game.Advance(0.02);
        }
        Assert.Equal(expected, field.Value);
    }

    [Fact]
    public void InHebrewTheCaretGoesToTheLeft()
    {
        var field = game.Show(new TextField { Size = new(300, 90), IsMultiline = true, Value = "אב" });
        field.Focus();
        float end = field.CaretPosition.X;
        game.PressKey(Key.Right);
        float middle = field.CaretPosition.X;
        game.PressKey(Key.Right);
        Assert.True(end < middle && middle < field.CaretPosition.X);

        game.Host.Input.Type("ג");
        game.PressKey(Key.End);
        game.PressKey(Key.NewLine);
        game.Host.Input.Type("דה");
        game.PressKey(Key.Home);
        game.Host.Input.Type("1");
        game.Tap(field.ToCanvas(new(2, 70)));
        game.Host.Input.Type("2");
        game.Advance(0.02);
        Assert.Equal("גאב\n1דה2", field.Value);
    }

    [Fact]
    public void TheMouseSelectsLettersAndWords()
    {
        var field = game.Show(new TextField { Size = new(600, 50), Value = "pizza and pasta" });
        Vector2 left = field.ToCanvas(new(1, 25)), right = field.ToCanvas(new(590, 25));
        game.Drag(right, left);
        game.PressKey(Key.Copy);
        Assert.Equal("pizza and pasta", game.Host.Clipboard.Text);

        game.Tap(left);
        game.Host.Input.PointerDown(game.Host.Input.Viewport.ToWindow(left), clicks: 2);
        game.Release(left);
        game.PressKey(Key.Cut);
        Assert.Equal(("pizza", " and pasta"), (game.Host.Clipboard.Text, field.Value));
    }

    [Fact]
    public void TheCaretGoesFromLineToLineAndEscapeCancels()
    {
        bool isCancelled = false;
        var field = game.Show(new TextField
        {
            Size = new(300, 90), IsMultiline = true, Value = "ab\nab\nab", Cancelled = () => isCancelled = true,
        });
        field.Focus();
        game.PressKey(Key.Up);
        game.Host.Input.Type("!");
        game.PressKey(Key.Back);
        Assert.Equal(("ab\nab!\nab", true, false), (field.Value, isCancelled, field.IsFocused));
    }

    [Fact]
    public void ALongLineScrollsToTheCaret()
    {
        var field = game.Show(new TextField { Size = new(200, 50), Value = "start " + new string('m', 40) });
        field.Focus();
        game.Tap(field.CanvasPosition);
        game.Host.Input.Type("!");
        game.Advance(0.02);
        Assert.InRange(field.Value.IndexOf('!'), 40, 45);
    }

    [Theory]
    [InlineData("https://example.com/rules", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("calculator", false)]
    public void OnlyLinksToWebPagesOpenAndOnlyWhereTheyStand(string address, bool opens)
    {
        var opened = new List<Uri>();
        game.Host.Browser = opened.Add;
        var text = game.Show(new Text { Value = $"Please read <link=\"{address}\">our rules</link>", FitsText = true });
        text.Children.Add(new LinkOpener());
        game.Tap(text.ToCanvas(text.Size * new Vector2(0.1f, 0.5f)));
        game.Tap(text.ToCanvas(text.Size * new Vector2(0.9f, 0.5f)));
        Assert.Equal(opens ? [new Uri(address)] : [], opened);
    }

    [Fact]
    public void SizesAndStylesChangeTheRoomThatWordsTake()
    {
        var styles = new Dictionary<string, NamedStyle> { ["loud"] = new(SKColors.Red, Scale: 2) };
        var twice = new Text { Value = "Word", FontSize = 40 }.Measure();
        foreach (string tagged in (string[])["<size=40>Word</size>", "<style=\"loud\">Word</style>"])
            Assert.True(Vector2.Distance(twice, new Text { Value = tagged, FontSize = 20, NamedStyles = styles }.Measure()) < 0.1f, tagged);
        Assert.Equal(3, new Text { Value = "Word Word Word", FontSize = 40 }.CountLines(twice.X + 1));
    }
}
