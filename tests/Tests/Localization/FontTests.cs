/*
 * Checks how titles are drawn: which text layers a look switches on, and how far a title bends.
 * Each test shows its texts in a TestGame and, where the bend is worked out during a frame,
 * advances the game before reading Arch.
 */
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using static Bistro.Game.Localization.FontConfig;

namespace Bistro.Tests.Localization;

public class FontTests
{
    [Fact]
    public void ATitleShowsOneLayerForEachStyleOfItsLook()
    {
        using var game = new TestGame();
        var layers = new[] { new Text(), new Text() };
        var title = new FontWrapper { Texts = [.. layers] };
        game.Show(new SceneObject { Components = { title }, Children = { layers[0], layers[1] } });
        title.SetTextString("HELLO");

        title.SetFontType(FontType.Simple_Pink);
        Assert.Equal((true, false), (layers[0].IsActive, layers[1].IsActive));
        // The layer that is switched off still gets the text, so a look with more styles can show
        // it at once.
        Assert.Equal("HELLO", layers[1].Value);

        title.FontConfig.FontTypes.Remove(FontType.Simple_Pink);
        title.SetFontType(FontType.Simple_Pink);
        // A look without an entry in the configuration shows no layer, not even the one from
        // before.
        Assert.False(layers[0].IsActive);
        Assert.Equal(48, Enum.GetValues<FontType>().Length);
    }

    [Fact]
    public void ATitleThatIsGivenALookKeepsItsBowUntilItsDesignHasAnother()
    {
        using var game = new TestGame();
        var title = game.Show(new Title { Value = "HELLO", Arch = 14 });
        title.FontWrapper.SetFontType(FontType.Simple_Pink);
        game.Advance(seconds: 0.1);
        Assert.Equal(14, title.Arch);

        title.FontWrapper.SetWarp(0);
        game.Advance(seconds: 0.1);
        Assert.Equal(0, title.Arch);
    }

    /// <summary>
    /// The expected shares follow the length: a tenth for each character, up to the full bend, so
    /// 20 characters give 1 and not 2.
    /// </summary>
    [Theory]
    [InlineData("A", 0.1f)]
    [InlineData("AB", 0.2f)]
    [InlineData("TWENTY LETTERS LONG!", 1f)]
    public void ShortTitlesBendLess(string value, float share)
    {
        using var game = new TestGame();
        var warp = new WarpText { yCurveScaling = 100 };
        var text = game.Show(new Text { Value = value, Components = { warp } });
        game.Advance(seconds: 0.1);
        // The bend without scaling is the measure for the share below.
        float full = text.Arch;

        warp.isScalingReactive = true;
        game.Advance(seconds: 0.1);
        Assert.Equal(full * share, text.Arch, 0.001f);

        warp.Enabled = false;
        Assert.Equal(0, text.Arch);
    }
}
