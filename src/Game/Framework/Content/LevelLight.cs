using SkiaSharp;

namespace Bistro.Game.Framework;

/// <summary>
/// The hour at which a level shows its look. Sky is a layer of the shared sky, or empty for the look's own; the colours are tints.
/// </summary>
public sealed record LevelLight(string Sky, SKColor Ground, SKColor Items)
{
    public static readonly LevelLight
        Day = new("", SKColors.White, SKColors.White),
        Sunset = new("sunset", new(0xFFFFC9A0), new(0xFFFFE9D4)),
        Moonlight = new("moonlight", new(0xFFA2AEF4), new(0xFFDCE2FF)),
        Dawn = new("dawn", new(0xFFFFD6E8), new(0xFFFFF0F6)),
        Gala = new("gala", new(0xFFD6D2FF), new(0xFFF8E8FF)),
        Aurora = new("aurora", new(0xFF9CD4DE), new(0xFFE2FAF4));
}
