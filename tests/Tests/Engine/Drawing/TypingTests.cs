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
    [InlineData(true, "one\r\ntwo", "one\ntwo")]
    [InlineData(false, "123456789😀", "123456789")]
    public void WhatIsPastedIsCutToWhatTheFieldTakes(bool isMultiline, string copied, string expected)
    {
        var field = game.Show(new TextField { Size = new(300, 90), MaxLength = 10, IsMultiline = isMultiline });
        game.Host.Clipboard.Text = copied;
        game.Tap(field);
        game.PressKey(Key.Paste);
        Assert.Equal(expected, field.Value);
    }

    [Fact]
    public void TheCaretGoesFromLineToLineAndEscapeCancels()
    {
        var told = new List<string>();
        var field = game.Show(new TextField
        {
            Size = new(300, 90), IsMultiline = true, Value = "ab\nab\nab",
            Cancelled = () => told.Add("cancelled"), Left = () => told.Add("left"),
        });
        field.Focus();
        game.PressKey(Key.Up);
        game.Host.Input.Type("!");
        game.PressKey(Key.Back);
        Assert.Equal("ab\nab!\nab", field.Value);
        Assert.Equal(["left", "cancelled"], told);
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
