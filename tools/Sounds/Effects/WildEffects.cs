/*
 * Combines fixed recipes for the wild game with one generated for each entry of RowTunes. The
 * row's index sets both the effect's name and its bell volume, so reordering the tunes changes
 * which name plays what.
 */
using static Bistro.Sounds.Instruments;

namespace Bistro.Sounds;

/// <summary>The wild game.</summary>
public sealed class WildEffects : Effects
{
    /// <summary>A tune for each row of the pay table, longer and higher from row to row.</summary>
    private static readonly string[] RowTunes = ["C5 E5", "D5 G5 A5", "E5 G5 A5 C6", "G5 A5 C6 D6 E6", "G5 C6 D6 E6 G6 A6 C7"];

    /// <summary>
    /// Bells grow with the row: 0.12 * 0 leaves PrizeRowSFX0 to the marimba alone, and row 4 gets
    /// 0.48.
    /// </summary>
    public override Effect[] All =>
    [
        new("CoinBagSFX", Win, () => Kick(0, 0).Volume(0.5).Add(Coins(5, 0.2), 0.02).InRoom(0.15)),
        new("CashMachineSFX", Win,
            () => Run(Knock, "G4 G4 C5", 0.06).Add(Run(Bell, "C6+G6", 0, 0.6), 0.22).Add(Coins(8, 0.4), 0.3, 0.4).InRoom(0.3)),
        new("WildShockWaveSFX", Event, ShockWave),
        new("FreeSpinPopSFX", Win, () => Drop("C5", "C6", 0.09).Add(Run(Bell, "G6", 0), 0.07, 0.4).InRoom(0.2)),
        new("CoinCollectSFX", Win, () => Coins(18, 0.8).InRoom(0.2)),
        new("CloudTransitionSFX", Turn, () => Whoosh(500, 2400, 0.6).Fade(0.1, 0.3)),
        .. RowTunes.Select((tune, row) =>
            new Effect($"PrizeRowSFX{row}", Win,
                () => Run(Marimba, tune, 0.06).Add(Run(Bell, tune, 0.06), volume: 0.12 * row).InRoom(0.3))),
    ];

    /// <summary>
    /// Accordion and bells both start at 0.15 s with different steps, yet end together: 0.15 + 5 *
    /// 0.13 = 0.80 s and 0.15 + 6 * 0.11 = 0.81 s.
    /// </summary>
    private static Sound ShockWave() => Whoosh(3600, 300, 0.6).Volume(0.5)
        .Add(Kick(0, 0), volume: 1.5)
        .Add(Run(Accordion, "C4+E4+G4 . C4+E4+G4 D4+G4+A4 . E4+G4+C5", 0.13, 0.5), 0.15, 0.45)
        .Add(Run(Bell, "C5 E5 G5 C6 . E6 G6", 0.11), 0.15, 0.6)
        .Add(Coins(26, 1.8), 0.3, 0.25)
        .InRoom(0.4);
}
