using SkiaSharp;

namespace Bistro.Game.Framework;

/// <summary>
/// The hour at which a level shows its look. Sky is a layer of the shared sky, or empty for the look's own. The colours are dyes, and
/// Vividness brings back what they take: light changes the hue and the brightness of a meadow, and leaves it no greyer.
/// </summary>
public sealed record LevelLight(string Sky, SKColor Ground, SKColor Items, float Vividness)
{
    public static readonly LevelLight
        Day = new("", SKColors.White, SKColors.White, 1),
        Sunset = new("sunset", new(0xFFFFC9A0), new(0xFFFFE9D4), 1.3f),
        Moonlight = new("moonlight", new(0xFFA2AEF4), new(0xFFDCE2FF), 1.7f),
        Dawn = new("dawn", new(0xFFFFD6E8), new(0xFFFFF0F6), 1.3f),
        Gala = new("gala", new(0xFFD6D2FF), new(0xFFF8E8FF), 1.5f),
        Aurora = new("aurora", new(0xFF9CD4DE), new(0xFFF6F8FC), 1.4f);
}
