using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Tests.Engine;

public class TextTests
{
    private const char RunsRight = '\u200e';

    private const string Long = "Shields protect your restaurant from your friends. Yes, especially from your friends.";

    [Fact]
    public void ATextThatHadToMakeRoomForOthersComesBackAsItWas()
    {
        using var game = new TestGame();
        var first = game.Show(new Text { Value = "W", FontSize = 900 });
        using var before = game.Screenshot();
        first.IsActive = false;
        for (int i = 0; i < 4; i++)
        {
            var other = game.Show(new Text { Value = "M", FontSize = 900 });
            game.Screenshot().Dispose();
            other.IsActive = false;
            game.Advance(0.05);
        }

        first.IsActive = true;
        using var after = game.Screenshot();
        Assert.True(before.GetPixelSpan().SequenceEqual(after.GetPixelSpan()));
    }

    [Fact]
    public void TextsWrapAtTheirWidthAndTagsTakeNoRoom()
    {
        var text = new Text { FontSize = 30, Value = Long };
        var (line, wrapped) = (text.Measure(), text.Measure(400));
        Assert.InRange(line.X, 1000, 1500);
        Assert.InRange(wrapped.X, 300, 400);
        Assert.InRange(wrapped.Y / line.Y, 3, 5);

        var plain = new Text { Value = "a b & <3 <i>" };
        var tagged = new Text { Value = "a <color=#FF0000>b</color> & <3 <i>" };
        Assert.Equal(plain.Measure(), tagged.Measure());
        Assert.True(new Text { Value = "<b>x</b>", IsRich = false }.Measure().X > 2 * new Text { Value = "<b>x</b>" }.Measure().X);
    }

    [Fact]
    public void ALongPathBreaksWhereItMayInsteadOfShrinking()
    {
        var (word, path) = (new Text { Value = "home/restaurant" }, new Text { Value = "home/\u200brestaurant" });
        Assert.Equal(word.Measure(), path.Measure());
        word.Size = path.Size = new(200, 100);
        Assert.Equal((true, path.FontSize), (word.MeasureLetters() < word.FontSize, path.MeasureLetters()));
    }

    [Fact]
    public void ALongWordOfAPlayerBreaksInsteadOfMakingHisWholeTextTiny()
    {
        var text = new Text { Value = $"S{new string('o', 50)} good", Size = new(358, 104), FontSize = 24, IsRich = false, Align = Place.TopLeft };
        Assert.Equal(24, text.MeasureLetters());
    }

    [Fact]
    public void AFrenchExclamationMarkStaysWithItsWord()
    {
        var (tight, french, wide) = (new Text { Value = "Oh!" }, new Text { Value = "Oh\u202f!" }, new Text { Value = "Oh !" });
        Assert.InRange(french.Measure().X, tight.Measure().X + 1, wide.Measure().X - 1);

        float room = new Text { Value = "Oh oh" }.Measure().X;
        Assert.InRange(new Text { Value = "Oh oh\u202f!" }.Measure(room + 1).X, 1, room - 1);
    }

    /// <summary>
    /// A name with a line break must fit one line. This once made the game shrink its letters for ever, so that it stood still for
    /// everybody who met that player.
    /// </summary>
    [Theory]
    [InlineData("Mia\nLee")]
    [InlineData("\n")]
    public async Task ALineBreakInATextOfOneLineIsNoReasonToShrinkForEver(string value)
    {
        using var game = new TestGame();
        var name = game.Show(new Text { Value = value, FontSize = 28, Size = new(300, 200), MaxLines = 1, IsRich = false });
        Assert.Equal(28, await Task.Run(name.MeasureLetters).WaitAsync(TimeSpan.FromSeconds(30)));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void WhateverIsWrittenStaysInItsBox(int maxLines, bool shrinks)
    {
        using var game = new TestGame();
        game.Show(new Text { Value = Long, FontSize = 60, Size = new(300, 150), MaxLines = maxLines, Shrinks = shrinks });

        using var screen = game.Screenshot();
        var ink = InkOf(screen);
        Assert.InRange(ink.Width, maxLines == 1 ? 280 : 200, 304);
        Assert.InRange(ink.Height, 5, 150);
    }

    [Fact]
    public void NoWordIsLeftAloneOnTheLastLine()
    {
        using var game = new TestGame();
        float room = new Text { Value = "Swipe left to see your", FontSize = 40 }.Measure().X + 1;
        var text = game.Show(new Text { Value = "Swipe left to see your restaurant", FontSize = 40, Size = new(room, 200) });

        using var screen = game.Screenshot();
        Assert.InRange(InkOf(screen).Width, room / 2, room * 0.9f);
        Assert.Equal(2, text.CountLines(room));
    }

    /// <summary>
    /// Where a text needs several lines anyway, a new sentence begins on a new line. The point after a number such as "12." ends no
    /// sentence, and no text gets an additional line for this.
    /// </summary>
    [Theory]
    [InlineData("You have beaten them all! A new contest is coming soon.", "You have beaten them all!\nA new contest is coming soon.")]
    [InlineData("12. Pizza Palazzo at the foot of the volcano", "12. Pizza Palazzo at\nthe foot of the volcano")]
    [InlineData("Oh! Your wheel stands still, and nobody turns it", "Oh! Your wheel stands\nstill, and nobody turns it")]
    public void ASentenceBeginsOnALineOfItsOwnWhereThereIsRoom(string value, string lines)
    {
        Assert.Equal(PixelsOf(lines), PixelsOf(value));

        static byte[] PixelsOf(string value)
        {
            using var game = new TestGame();
            game.Show(new Text { Value = value, FontSize = 32, Size = new(500, 200) });
            using var screen = game.Screenshot();
            return screen.Bytes;
        }
    }

    /// <summary>
    /// Hebrew is read from right to left, but not the numbers and Latin words within it. The second text shows all letters as they must
    /// stand on the screen, from left to right.
    /// </summary>
    [Theory]
    [InlineData("שלום 1,250!", "!1,250 םולש", false)]
    [InlineData("-5% (אבג) [a]", "[a] (גבא) 5%-", false)]
    [InlineData("Mia: אבג דה 7, ok", "Mia: 7 הד גבא, ok", false)]
    [InlineData("אבג would like to join the team.", "גבא would like to join the team.", true)]
    [InlineData("<b>אבג</b> joined (דה)!", "<b>גבא</b> joined (הד)!", true)]
    public void HebrewRunsToTheLeftAndItsNumbersDoNot(string value, string seen, bool isOurs)
    {
        // An invisible mark after each Hebrew letter keeps the expected text in this order.
        string placed = string.Concat(seen.Select(static letter => letter is >= 'א' and <= 'ת' ? $"{letter}{RunsRight}" : $"{letter}"));
        Assert.Equal(PixelsOf(placed, isRich: true), PixelsOf(value, isOurs));

        static byte[] PixelsOf(string value, bool isRich)
        {
            using var game = new TestGame();
            game.Show(new Text { Value = value, FontSize = 32, Size = new(600, 200), IsRich = isRich });
            using var screen = game.Screenshot();
            return screen.Bytes;
        }
    }

    /// <summary>
    /// An emoji that shows a key with a digit must be as wide as any other. A row of emoji that is cut off must end
    /// in "…", which the font of the emoji lacks.
    /// </summary>
    [Fact]
    public void EmojiHaveKeysAndEndInDotsWhereTheyAreCut()
    {
        using var game = new TestGame();
        EmojiFont.Register(Path.Combine(AppContext.BaseDirectory, "content/bundles/Fonts/Emoji.ttf.gz"));
        Assert.Equal(new Text { Value = "😀" }.Measure(), new Text { Value = "1\ufe0f\u20e3" }.Measure());
        var name = game.Show(new Text { Value = "😀😀😀😀😀", MaxLines = 1, Shrinks = false, Size = new(120, 50) });
        using var cut = game.Screenshot();
        (name.Value, name.Size) = ("😀😀…", new(120, 50));
        using var whole = game.Screenshot();
        Assert.Equal(whole.Bytes, cut.Bytes);
    }

    [Fact]
    public void ATextShowsItsNewWordsAtOnce()
    {
        using var game = new TestGame();
        var text = game.Show(new Text { Value = "I", FontSize = 80 });
        game.Screenshot().Dispose();
        game.Advance(seconds: 1);

        text.Value = "WIDER";
        using var screen = game.Screenshot();
        Assert.True(InkOf(screen).Width > 150);
    }

    [Fact]
    public void ANumberThatCountsLooksTheSameAsOneThatStands()
    {
        using var game = new TestGame();
        var style = TextStyle.Outlined(SKColors.White, SKColors.Gold, SKColors.Brown);
        var number = game.Show(new Text { Value = "1", FontSize = 80, Alpha = 0.5f, Style = style });
        for (int i = 2; i <= 12; i++)
        {
            number.Value = $"{i}";
            game.Advance(seconds: 0.01);
            game.Screenshot().Dispose();
        }
        using var counting = game.Screenshot();
        game.Advance(seconds: 1);
        using var standing = game.Screenshot();

        Assert.InRange(InkOf(standing).Width - InkOf(counting).Width, -1, 1);
        var (a, b) = (counting.GetPixel(320, 690), standing.GetPixel(320, 690));
        Assert.InRange(a.Red - b.Red, -8, 8);
    }

    [Fact]
    public void ATextFieldTakesWhatIsTypedUpToItsLimit()
    {
        using var game = new TestGame();
        string? done = null;
        var field = new TextField { Size = new Vector2(300, 60), MaxLength = 8 };
        field.Done = () => done = field.Value;
        game.Show(field);

        Type("lost");
        game.Tap(field);
        Type("Pizza😀");
        game.PressKey(Key.Left);
        Type("s");
        Type("!");
        Assert.Equal("Pizzas😀", field.Value);
        game.PressKey(Key.End);
        game.PressKey(Key.Backspace);
        game.PressKey(Key.Enter);
        Type("lost");
        Assert.Equal(("Pizzas", "Pizzas"), (field.Value, done));

        void Type(string text)
        {
            game.Host.Input.Type(text);
            game.Advance(seconds: 0.02);
        }
    }

    /// <summary>Returns the smallest rectangle around everything on the screen that isn't black.</summary>
    private static SKRectI InkOf(SKBitmap screen)
    {
        var ink = SKRectI.Empty;
        for (int y = 0; y < screen.Height; y++)
            for (int x = 0; x < screen.Width; x++)
                if (screen.GetPixel(x, y).Red > 40)
                    ink = ink.IsEmpty ? SKRectI.Create(x, y, 1, 1) : SKRectI.Union(ink, SKRectI.Create(x, y, 1, 1));
        return ink;
    }
}
