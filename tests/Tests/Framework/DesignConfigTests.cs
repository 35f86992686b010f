/*
 * Checks which seasonal variant of a design is chosen when several fit. Each case registers
 * variants whose background is their own name, so the result shows which one was taken.
 */
using Bistro.Game.Framework;

namespace Bistro.Tests.Framework;

public sealed class DesignConfigTests
{
    /// <summary>
    /// The order is group with subseason, subseason, group with season, season. Without a group the
    /// prefixed variants are passed over, and if nothing fits, the design itself is used.
    /// </summary>
    [Theory]
    [InlineData("B_xmas xmas B_winter winter", "B", "B_xmas")]
    [InlineData("xmas B_winter winter", "B", "xmas")]
    [InlineData("B_winter winter", "B", "B_winter")]
    [InlineData("B_xmas B_winter winter", null, "winter")]
    [InlineData("summer", "B", "Base")]
    public void TheNarrowestVariantIsChosen(string variants, string? group, string expected)
    {
        using var game = new TestGame();
        (game.Asset<StringVariable>("CurrentSeason").Value, game.Asset<StringVariable>("CurrentSubSeason").Value) = ("winter", "xmas");
        var design = game.Asset<Design>();
        foreach (string name in variants.Split(' ')) design.SeasonalDesignConfigs[name] = new() { Background = name };
        if (group != null) design.ABGroup = new() { Value = group };

        Assert.Equal(expected, design.GetCurrentDesignConfig().Background);
        // The skin's name is looked up separately and has to agree, down to the fallback.
        Assert.Equal(expected, design.GetSeasonalSkinName());
    }

    private sealed class Design : SeasonalDesignConfig<Design>
    {
        public string Background { get; init; } = "Base";
    }
}
