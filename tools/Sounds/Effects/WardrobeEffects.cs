/*
 * Holds the recipes for the chefs' page and outfits. Levelling up and winning an outfit share
 * Fanfare and differ only in the tune they pass, while Munching times its own bites, gulp and
 * closing notes.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The chefs' page, new outfits and the wardrobe.</summary>
public sealed class WardrobeEffects : Effects
{
    public override Effect[] All =>
    [
        new("ChefButtonSfx", Touch, () => Whoosh(900, 2600, 0.2).Volume(0.6).Add(Run(Marimba, "E5", 0), 0.02, 0.6)),
        new("ChefSelectSfx", Touch, () => Whoosh(2600, 1200, 0.12).Volume(0.5).Add(Run(Bell, "G5 C6", 0.07), 0.05, 0.6).InRoom(0.2)),
        new("EatFoodSFX", Event, Munching),
        new("ChefLevelUpSFX", Triumph, () => Fanfare("C5 E5 G5 C6 . G5 C6 E6")),
        new("NewOutfitWinSFX", Triumph, () => Fanfare("G4 C5 E5 . D5 G5 A5 . C6")),
        new("ShelfOpenSFX", Win,
            () => Run(Knock, "C4 G4", 0.07).Add(Whoosh(600, 2200, 0.3), 0.1, 0.5).Add(Run(Bell, "E6 G6 C7", 0.08), 0.3, 0.4)),
    ];

    /// <summary>Four bites, a gulp, and it was good.</summary>
    private static Sound Munching() => Run(Shaker, "x x x x", 0.25).LowPass(2400)
        .Add(Run(Knock, "G3 E3 G3 E3", 0.25), volume: 0.6)
        .Add(Drop("G4", "C3", 0.14), 1.15, 0.7)
        .Add(Run(Marimba, "E5 G5 C6", 0.09), 1.45, 0.6);

    /// <summary>
    /// The chord's start is fixed at 0.62 s, whatever the tune. With "C5 E5 G5 C6 . G5 C6 E6" it
    /// meets the E6 at 7 * 0.09 = 0.63 s; in the outfit tune it fills the rest before C6 at 0.72 s.
    /// </summary>
    private static Sound Fanfare(string tune) => Run(Marimba, tune, 0.09)
        .Add(Run(Bell, tune, 0.09), volume: 0.45)
        .Add(Run(Accordion, "C4+E4+G4+C5", 0, 0.8), 0.62, 0.3)
        .InRoom(0.4);
}
