using SkiaSharp;

namespace Bistro.Game.Cards;

/// <summary>The colour of each deck, for its cover and the ribbons of its cards. After nine decks the colours repeat.</summary>
public static class DeckColors
{
    private static readonly SKColor[] All =
    [
        new(0xFFFF5A4D), new(0xFF4CC94A), new(0xFFFF9A36), new(0xFF46A2FF), new(0xFFFF84B0),
        new(0xFFFFCB33), new(0xFF2CCDBE), new(0xFFA6DC46), new(0xFFAE68EE),
    ];

    public static SKColor Of(int deckNumber) => All[Math.Max(0, deckNumber - 1) % All.Length];
}
