using SkiaSharp;

namespace Bistro.Game.Platform;

/// <summary>
/// An ad for something that doesn't exist. Hero is the picture in the middle, and Garnish the picture that flies around it.
/// </summary>
public sealed record AdClip(string Name, string Hero, string Garnish, SKColor Sky, SKColor Ground)
{
    public static readonly AdClip[] All =
    [
        new("Lucky Slice", "Pizza", "Star", new(0xFFD92B2B), new(0xFFFFC34F)),
        new("Sunny Acres", "Farm", "Sparkle", new(0xFF1E74E8), new(0xFF7BE24B)),
        new("Glitter Cove", "Chest", "Diamond", new(0xFF3B1C6B), new(0xFFEE4F9B)),
    ];
}
