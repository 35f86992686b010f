/*
 * Draws one wedge of the wheel with its reward, and animates the two glows that lie over it. The
 * wheel first sets the number and the colour of the wedge, then calls the glow methods as it turns
 * and stops. Each glow is a picture with alpha 0 that Glow fades in and Fade takes away again. A
 * bonus glow has no end of its own and stays until it is turned off.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.MiniGames;

/// <summary>A slice of the trail game's wheel. It is drawn upright, and the wheel turns it to its place.</summary>
public sealed class TrailWheelSlice : SceneObject
{
    private static readonly SKColor Teal = new(51, 255, 204);
    private static readonly TextStyle PlainStyle = PanelColor.Night.TextStyle;
    private static readonly TextStyle BonusStyle =
        TextStyle.Outlined(PaletteColors.GoldLight, PaletteColors.Gold, PaletteColors.BlueEdge) with { OutlineWidth = 0.24f };

    private readonly Picture sliceSpriteRenderer = Wedge("even", alpha: 1);
    private readonly Picture spriteRendererSliceGlowInner = Wedge("inner", alpha: 0);
    private readonly Picture spriteRendererSliceGlowOuter = Wedge("outer", alpha: 0);
    /// <summary>
    /// The text stands well above the wedge's lower tip, which is the point the slice turns around,
    /// so it moves with the slice near the rim.
    /// </summary>
    private readonly Text rewardText = new() { Size = new(66, 70), Position = new(0, -134) };

    public TrailWheelSlice() =>
        Children.Add(sliceSpriteRenderer, spriteRendererSliceGlowInner, spriteRendererSliceGlowOuter, rewardText);

    /// <summary>
    /// The asset is found by the name of its class, so renaming the class also changes the key that
    /// is looked up.
    /// </summary>
    private LocalizationManager Texts => Game.Assets.Get<LocalizationManager>(nameof(LocalizationManager));

    public void PrepareGlows()
    {
        spriteRendererSliceGlowInner.Prepare();
        spriteRendererSliceGlowOuter.Prepare();
    }

    /// <summary>Shows how many steps the slice gives. A 6 or a 9 gets a dot, because they look the same upside down.</summary>
    public void SetRewardValue(int value) =>
        (rewardText.Value, rewardText.Style, rewardText.FontSize, rewardText.MaxLines) =
            (value is 6 or 9 ? $"{value}." : $"{value}", PlainStyle, 42, 1);

    /// <summary>
    /// The base size is 22, and only the multiplier is enlarged to 33. For 5, the part "X5" of the
    /// translated words is wrapped in the size tag. A translation without "X5" stays as it is, all
    /// in the small size.
    /// </summary>
    public void SetRewardValueBonus(int value) =>
        (rewardText.Value, rewardText.Style, rewardText.FontSize, rewardText.MaxLines) =
            (Texts.TrailWheelBonus(value).Replace($"X{value}", $"<size=33>X{value}</size>"), BonusStyle, 22, 2);

    /// <summary>
    /// Neighbouring slices get different shades, since even and odd indexes alternate.
    /// </summary>
    public void ChangeSliceSpriteToNormal(int idx) => sliceSpriteRenderer.ShownLayers = idx % 2 == 0 ? "even" : "odd";

    public void ChangeSliceSpriteToPurple() => sliceSpriteRenderer.ShownLayers = "purple";

    public void ScaleUpNewRewardValue()
    {
        // A running tween is stopped first, because it would go on changing the scale that is set
        // to zero here.
        rewardText.KillTweens();
        rewardText.Scale = Vector2.Zero;
        rewardText.ScaleTo(1, 0.2f).Delay(0.05f).Ease(Ease.OutBack);
    }

    public void OuterGlowSlice()
    {
        // Glow has to come first, because it kills the tweens of this picture and would also kill
        // the fade. Together they make a flash of half a second: in for 0.2, out from 0.25 to 0.5.
        Glow(spriteRendererSliceGlowOuter, SKColors.White);
        Fade(spriteRendererSliceGlowOuter);
    }

    public void SliceOuterGlowOnBonus() => Glow(spriteRendererSliceGlowOuter, Teal);

    public void TurnOffSliceOuterGlowOnBonus() => Fade(spriteRendererSliceGlowOuter);

    /// <summary>
    /// Unlike the fading methods this takes effect at once, and it also stops a fade that is still
    /// waiting for its delay.
    /// </summary>
    public void DisableWheelGlow()
    {
        spriteRendererSliceGlowOuter.KillTweens();
        spriteRendererSliceGlowOuter.Alpha = 0;
    }

    public void GlowSliceOnResult()
    {
        Glow(spriteRendererSliceGlowInner, SKColors.White);
        Fade(spriteRendererSliceGlowInner);
        // If the number is still growing, it jumps to its full scale first, so that the punch
        // doesn't start from a half-grown text.
        rewardText.CompleteTweens();
        rewardText.PunchScale(1, 0.5f, swings: 1).Ease(Ease.OutQuad);
    }

    private static void Glow(Picture glow, SKColor color)
    {
        glow.KillTweens();
        (glow.Tint, glow.Alpha) = (color, 0);
        glow.FadeTo(1, 0.2f).Ease(Ease.OutQuad);
    }

    /// <summary>
    /// The delay of 0.25 seconds is longer than the 0.2 that Glow needs, so the two tweens on the
    /// same alpha don't overlap.
    /// </summary>
    private static void Fade(Picture glow) => glow.FadeTo(0, 0.25f).Delay(0.25f).Ease(Ease.OutQuad);

    private static Picture Wedge(string layer, float alpha) =>
        new() { Source = "trail/TrailSlice", ShownLayers = layer, Size = new(100, 182), Pivot = Place.Bottom, Alpha = alpha };
}
