/*
 * Makes the short sounds of the interface, mostly a glide or whoosh with a few quiet notes on top.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>Buttons, popups and messages.</summary>
public sealed class UiEffects : Effects
{
    /// <summary>
    /// PopupOpen and PopupClose are a pair: the whoosh and its two notes rise in one and fall in
    /// the other, so change them together.
    /// </summary>
    public override Effect[] All =>
    [
        new("ButtonClick", Touch, () => Drop("G4", "G5", 0.06).Add(Knock(Notes.Hz("C4"), 0), volume: 0.5).Fade(0.001, 0.06)),
        new("PopupOpen", Touch, () => Whoosh(400, 1800, 0.28).Add(Run(Marimba, "C5 G5", 0.07), 0.08, 0.4).InRoom(0.2)),
        new("PopupClose", Touch, () => Whoosh(1500, 350, 0.24).Add(Run(Marimba, "G5 C5", 0.06), 0.02, 0.3).Fade(0.001, 0.25)),
        new("PageSwipe", Turn, () => Whoosh(450, 1500, 0.24).Fade(0.03, 0.16)),
        new("Toast", Touch, () => Run(Bell, "G5 E6", 0.11).LowPass(4000).InRoom(0.3)),
        new("Switch", Touch, () => Run(Knock, "G4 C5", 0.05).Add(Drop("C5", "G5", 0.05), 0.05, 0.3)),
    ];
}
