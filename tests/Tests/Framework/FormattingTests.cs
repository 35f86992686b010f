/*
 * Checks how numbers, durations and names are turned into text, and how this follows the language
 * of the device or the one chosen in the game. The culture is state shared with other code, so the
 * constructor sets it to en-US and Dispose puts the former one back. Tests about the device's
 * language set the culture before they create a TestGame, which may then adapt it.
 */
using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Tests.Framework;

public sealed class FormattingTests : IDisposable
{
    private readonly CultureInfo culture = CultureInfo.CurrentCulture, uiCulture = CultureInfo.CurrentUICulture;

    public FormattingTests() => CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");

    public void Dispose() => (CultureInfo.CurrentCulture, CultureInfo.CurrentUICulture) = (culture, uiCulture);

    /// <summary>
    /// K has up to one decimal, M two and B three, while the short form has one throughout. The
    /// unit is chosen before rounding, so 999,950 becomes 1000K and not 1M. B is the largest unit,
    /// and the sign is kept.
    /// </summary>
    [Theory]
    [InlineData(999, "999", "999")]
    [InlineData(1000, "1K", "1K")]
    [InlineData(1050, "1.1K", "1.1K")]
    [InlineData(999_950, "1000K", "1000K")]
    [InlineData(1_234_567, "1.23M", "1.2M")]
    [InlineData(1_235_000, "1.24M", "1.2M")]
    [InlineData(1_234_567_890, "1.235B", "1.2B")]
    [InlineData(12_345_678_901_234, "12345.679B", "12345.7B")]
    [InlineData(-1500, "-1.5K", "-1.5K")]
    public void LargeNumbersAreShortened(long number, string text, string shortText) =>
        Assert.Equal((text, shortText), (number.ToKMB(), number.ToKMBOneFraction()));

    [Fact]
    public void NumbersFollowTheDevice()
    {
        Assert.Equal("1,234,567", 1_234_567.ToPrice());
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE");
        Assert.Equal(("1,5K", "1.234.567"), (1500.ToKMB(), 1_234_567.ToPrice()));
    }

    [Theory]
    [InlineData("en", "300%", "1,900")]
    [InlineData("de", "300\u00A0%", "1.900")]
    [InlineData("tr", "%300", "1.900")]
    public void NumbersFollowTheChosenLanguage(string locale, string percent, string price)
    {
        using var game = new TestGame();
        game.Asset<LocalizationManager>().SelectLocale(locale);
        Assert.Equal((percent, price), (300.ToPercent(), 1900.ToPrice()));
    }

    /// <summary>
    /// Swedish and the invariant culture, whose name is empty, both fall back to English.
    /// </summary>
    [Theory]
    [InlineData("sv-SE"), InlineData("")]
    public void OnADeviceWhoseLanguageTheGameDoesntSpeakNumbersAreEnglishToo(string device)
    {
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(device);
        using var game = new TestGame();
        Assert.Equal("en", game.Asset<LocalizationManager>().SelectedLocale);
        Assert.Equal(("300%", "1,900"), (300.ToPercent(), 1900.ToPrice()));
    }

    /// <summary>
    /// These regions differ from their language's usual form, or may use a narrow space. The
    /// expected separator is the plain no-break space, U+00A0.
    /// </summary>
    [Theory]
    [InlineData("fr-FR", "1\u00A0900")]
    [InlineData("de-AT", "1\u00A0900")]
    [InlineData("en-ZA", "1\u00A0900")]
    public void ADeviceOfTheSameLanguageKeepsItsHabitsInLettersThatTheGameHas(string device, string price)
    {
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = CultureInfo.GetCultureInfo(device);
        using var game = new TestGame();
        Assert.Equal(price, 1900.ToPrice());
    }

    /// <summary>
    /// Hours run on past a day, so 360,000 seconds are 100 hours. Negative times show as zero.
    /// </summary>
    [Theory]
    [InlineData(0, "00", "00:00")]
    [InlineData(59, "59", "00:59")]
    [InlineData(60, "01:00", "01:00")]
    [InlineData(3600, "01:00:00", "01:00:00")]
    [InlineData(360_000, "100:00:00", "100:00:00")]
    [InlineData(-5, "00", "00:00")]
    public void ClocksShowThePartsTheyNeed(long seconds, string clock, string withMinutes) =>
        Assert.Equal((clock, withMinutes), (TimeFormat.ToHMS(seconds), TimeFormat.ToHMS(seconds, shouldAlwaysDisplayMinutes: true)));

    [Fact]
    public void TimesReadInThePlayersLanguage()
    {
        using var game = new TestGame();
        var texts = game.Asset<LocalizationManager>();
        texts.SelectLocale("en");
        // One second below 48 hours is still a clock, and from 48 hours on days are shown.
        Assert.Equal(["47:59:59", "2d"], [texts.ToDH(172_799), texts.ToDH(172_800)]);
        // 90,061 is 86,400 + 3,600 + 60 + 1. Parts that are zero are left out, so 0 gives an empty
        // text.
        Assert.Equal(["1h1s", "1d1h1m1s", ""], [texts.ToDHMS(3601), texts.ToDHMS(90_061), texts.ToDHMS(0)]);
        Assert.Equal(["0s", "1m"], [texts.ToDHM(0), texts.ToDHM(90)]);
        // These times are in milliseconds, unlike those above.
        Assert.Equal(["< 1m ago", "1m ago", "23h ago", "1d ago"],
            [texts.ElapsedTime(59_999), texts.ElapsedTime(60_000), texts.ElapsedTime(86_399_999), texts.ElapsedTime(86_400_000)]);
        // Only two minutes lie between the times, but midnight does too, and calendar days are
        // counted.
        Assert.Equal(1, TimeFormat.DaysBetweenTime(new(2027, 1, 1, 23, 59, 0), new(2027, 1, 2, 0, 1, 0)));
    }

    [Fact]
    public void AmountsCountToTheirNewValue()
    {
        using var game = new TestGame();
        var text = game.Show(new Text());
        text.UpdateTextFieldWithIncrementalScrambleEffect(1_000, 3_000, seconds: 1, prefix: "+").Delay(1);
        // The first value is there at once, even though the counting waits for its delay.
        Assert.Equal("+1,000", text.Value);
        game.Advance(1.5);
        // Halfway through the count, after 1 second of delay and 0.5 of counting. The texts are
        // compared as strings, which works because they have the same length.
        Assert.InRange(text.Value, "+1,900", "+2,100");
        game.Advance(1);
        Assert.Equal("+3,000", text.Value);
    }

    /// <summary>
    /// Joined emoji, skin tones, flags and keycaps go as a whole, without leaving parts behind. A
    /// plain digit stays, but the 1 of a keycap goes with it.
    /// </summary>
    [Theory]
    [InlineData("Ana 1", "Ana 1")]
    [InlineData("a\u00A9\uFE0Fb 1\uFE0F\u20E3", "ab ")]
    [InlineData("👩‍🍳 Chef 👍🏽🇵🇱", " Chef ")]
    [InlineData("❤️‍🔥!", "!")]
    public void EmojiLeaveNames(string text, string plain) => Assert.Equal(plain, text.ReplaceEmojis(""));
}
