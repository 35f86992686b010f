using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Slot;

/// <summary>The content of one slice of the coin slot's bonus wheel: its value, and a light that blinks.</summary>
public sealed class WheelGameSlice : SceneObject
{
    private readonly Text RewardText = new() { Anchor = Place.Top, Position = new(0, 44), Size = new(76, 50), FontSize = 40, MaxLines = 1 };
    private readonly Picture wheelGlow = new() { Source = "coinslot/SliceGlow", RelativeSize = new(0.26f, 0.5f), IsActive = false };

    public WheelGameSlice()
    {
        (RelativeSize, wheelGlow.Pivot) = (Vector2.One, Place.Bottom);
        Children.Add(wheelGlow, RewardText);
    }

    public void SetRewardValueText(string text) => RewardText.Value = text;

    public void SetTextMaterial(TextStyle material) => RewardText.Style = material;

    public void BlinkSlice()
    {
        wheelGlow.KillTweens();
        (wheelGlow.IsActive, wheelGlow.Alpha) = (true, 1);
        wheelGlow.FadeTo(0, 0.5f).Ease(Ease.OutQuad);
    }

    public void DisableWheelGlow()
    {
        wheelGlow.KillTweens();
        wheelGlow.IsActive = false;
    }
}
