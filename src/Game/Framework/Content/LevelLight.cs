using SkiaSharp;

namespace Bistro.Game.Framework;

/// <summary>
/// The light in which a level's pictures are shown, such as sunset. Sky names a picture of the sky, or is empty for the level's own. Ground
/// and Items are colours that tint the pictures; Vividness makes their colours stronger again, as tinting makes them grey.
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
