/*
 * Builds a new effect at each call, so callers share no particles, and each must start its own
 * because PlaysWhenShown is false.
 */
using Bistro.Engine;

namespace Bistro.Game.MiniGames;

/// <summary>Particle effects that the shell game and the eagle game share.</summary>
internal static class Bursts
{
    /// <summary>
    /// The size falls as life rises: at 0.25 a particle has 0.75 of its full size.
    /// </summary>
    public static Particles Sparkles() => new()
    {
        Sources = ["Sparkle"], Burst = 16, Duration = 0, PlaysWhenShown = false, PictureSize = new(22, 48), Speed = new(160, 420),
        Spread = 360, Drag = 3, Lifetime = new(0.4f, 0.7f), SizeOverLife = static life => 1 - life,
    };

    public static Particles Dust() => new()
    {
        Sources = ["Smoke"], Burst = 7, Duration = 0, PlaysWhenShown = false, PictureSize = new(36, 60), Speed = new(60, 170),
        Spread = 200, Drag = 3, Lifetime = new(0.3f, 0.5f), SizeOverLife = static life => 1 - life,
    };
}
