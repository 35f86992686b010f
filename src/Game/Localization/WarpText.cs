using Bistro.Engine;

namespace Bistro.Game.Localization;

/// <summary>Bends its text along an arch while it is enabled.</summary>
public sealed class WarpText : Component
{
    /// <summary>How far the arch rises for a yCurveScaling of 1.</summary>
    public const float Rise = 0.25f;

    public float yCurveScaling;

    /// <summary>Whether short texts are bent less.</summary>
    public bool isScalingReactive;

    private Text Text => (Text)Object;

    protected override void OnEnable() => Bend();

    protected override void LateUpdate() => Bend();

    protected override void OnDisable() => Text.Arch = 0;

    private void Bend() => Text.Arch = Rise * yCurveScaling * (isScalingReactive ? ShareFor(Text.Value.Length) : 1);

    private static float ShareFor(int length) => Math.Clamp((length + 2) / 2 * 0.1f, 0.1f, 1);
}
