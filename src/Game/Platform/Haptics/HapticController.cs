using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Platform;

/// <summary>Lets the player feel a hit. A desktop has nothing that vibrates, so the whole picture jolts for a moment.</summary>
public sealed class HapticController : Asset
{
    private const float Light = 2, Medium = 4, Heavy = 6, Seconds = 0.08f;
    private const int PlayingHapticType = 1;

    /// <summary>The direction of the jolt, by the type of feedback.</summary>
    private static readonly Vector2[] Ways = [Vector2.UnitX, Vector2.UnitY, Vector2.Normalize(Vector2.One)];

    public BoolVariable IsHapticEnabled = null!;

    /// <summary>The type of the light feedback. Only developers change it, to try the types.</summary>
    public int HapticLightType { get; set; }
    public int HapticMediumType { get; set; }
    public int HapticHeavyType { get; set; }

    public void PlayLightHaptic() => Play(Light);
    public void PlayMediumHaptic() => Play(Medium);
    public void PlayHeavyHaptic() => Play(Heavy);

    /// <summary>Jolts the picture lightly, even if the player has switched haptics off.</summary>
    public void LightFeedback() => Jolt(Light, HapticLightType);
    public void MediumFeedback() => Jolt(Medium, HapticMediumType);
    public void HeavyFeedback() => Jolt(Heavy, HapticHeavyType);

    protected override void OnLoaded() => IsHapticEnabled.Value = Game.Preferences.Get(nameof(IsHapticEnabled), true);

    private void Play(float units)
    {
        if (IsHapticEnabled.Value) Jolt(units, PlayingHapticType);
    }

    /// <summary>Moves the whole picture out, a little beyond its place, and back to rest.</summary>
    private void Jolt(float units, int type) => Game.Scenes.Persistent
        .Animate(Seconds, t => Game.Jolt = t >= 1 ? Vector2.Zero : Ways[type % Ways.Length] * (t < 0.5f ? units : -units / 2))
        .Ease(Ease.Linear);
}
