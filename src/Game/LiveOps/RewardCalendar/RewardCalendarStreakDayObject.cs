/*
 * Draws one leaf of the streak and moves it between its states: waiting, claimable and collected.
 * Show fills the leaf and resets what the animations change, so ShowAsClaimable must come after
 * it. ShowAsClaimable starts endless tweens, which run until StopPulsing; Show and Collect call
 * that first. Collect plays the change from claimable to collected and ends in the look that Show
 * gives a collected day, apart from the gift's text and halo.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>One day of the streak: a leaf of the calendar with its gift.</summary>
public sealed class RewardCalendarStreakDayObject : SceneObject
{
    private const float MaskAlpha = 0.3f;

    /// <summary>
    /// The glow is 20 units larger than the leaf in both directions, so it shows as a rim: 200 by
    /// 234 around a leaf of 180 by 214.
    /// </summary>
    private readonly Panel streakGlow = new()
    {
        Color = ButtonColor.Gold, RelativeSize = Vector2.One, Size = new(20), Radius = 32, EdgeDepth = 3,
    };
    private readonly Panel streakRow = new() { RelativeSize = Vector2.One, Radius = 24, EdgeDepth = 9 };
    private readonly Panel tab = new()
    {
        Anchor = Place.Top, Pivot = Place.Top, RelativeSize = new(1, 0), Size = new(0, 54), Radius = 22, EdgeDepth = 4, HasShadow = false,
    };
    private readonly Text streakFrameText = new() { RelativeSize = Vector2.One, Size = new(-20, -8), FontSize = 30, MaxLines = 1 };
    private readonly UIRewardBackground rewards = new() { Position = new(0, 12), CellSize = new(108), CellSpacing = new(52, 0) };
    private readonly Panel collectedMask = new()
    {
        Color = PanelColor.Night, RelativeSize = Vector2.One, Radius = 24, EdgeDepth = 3, HasShadow = false, HasHighlight = false,
    };
    private readonly Particles streakStarBurstAnimation = new()
    {
        Sources = ["Star5", "Sparkle"], PictureSize = new(22, 44), Speed = new(260, 560), Drag = 3, Lifetime = new(0.5f, 0.9f),
        Spin = new(-300, 300), SizeOverLife = static life => 1 - life, Palette = [PaletteColors.Gold, PaletteColors.GoldLight],
        PlaysWhenShown = false,
    };

    public RewardCalendarStreakDayObject()
    {
        tab.Children.Add(streakFrameText);
        rewards.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true);
        Children.Add(streakGlow, streakRow, tab, rewards, collectedMask, Check, streakStarBurstAnimation);
    }

    /// <summary>
    /// Public because the popup's claim animation reads its place on the canvas, where the flying
    /// check starts, and then hides it.
    /// </summary>
    public Picture Check { get; } = new() { Name = "Collected", Source = "Check", Position = new(0, 16), Size = new(116) };

    public void Show(string day, RewardData? gift, SurfaceColor color, SurfaceColor ribbon, bool isCollected)
    {
        StopPulsing();
        streakFrameText.Value = day;
        streakRow.Color = color;
        tab.Color = ribbon;
        streakFrameText.Style = ribbon.TextStyle;
        collectedMask.IsActive = isCollected;
        // Collect animates the mask's alpha and the check's scale from 0, so both are set back to
        // their final values here.
        collectedMask.Alpha = MaskAlpha;
        Check.IsActive = isCollected;
        Check.Scale = Vector2.One;
        rewards.TextVisibilityType = isCollected ? TextVisibility.Disabled : TextVisibility.RegardingRewardType;
        rewards.ShouldEnableHalo = !isCollected;
        rewards.DisableAllRewards();
        rewards.SetRewards(gift);
    }

    /// <summary>Makes today's leaf green and lets it glow. After "pulseDelay" seconds it also begins to pulse.</summary>
    public void ShowAsClaimable(float pulseDelay)
    {
        (tab.Color, streakFrameText.Style) = (ButtonColor.Green, ButtonColor.Green.TextStyle);
        (streakGlow.IsActive, streakGlow.Alpha) = (true, 0);
        streakGlow.FadeTo(1, 0.5f).Loop(kind: LoopKind.Yoyo);
        // The tween belongs to the glow but scales the whole leaf, so stopping the glow's tweens
        // stops the pulse too. The scale runs from 0.97 to 1.05, with 1.01 at a share of 0.5. The
        // popup passes a delay of 2 seconds, which lets the opening animation finish scaling the
        // leaf by 1.6.
        streakGlow.Animate(0.5f, share => Scale = new Vector2(float.Lerp(0.97f, 1.05f, share)))
            .Delay(pulseDelay).Ease(Ease.OutQuad).Loop(kind: LoopKind.Yoyo);
    }

    /// <summary>
    /// The pulse can stop at any size, so the scale is put back to 1. Otherwise the leaf would stay
    /// slightly too large or too small.
    /// </summary>
    public void StopPulsing()
    {
        streakGlow.KillTweens();
        (streakGlow.IsActive, Scale) = (false, Vector2.One);
    }

    public void Collect()
    {
        StopPulsing();
        collectedMask.IsActive = true;
        // The mask and the check are made active but start unseen, at alpha 0 and scale 0. The
        // mask darkens during the first second, and the check grows from 0.5 to 1, so both are
        // done when the popup's claim animation takes over the check.
        collectedMask.Alpha = 0;
        Check.IsActive = true;
        Check.Scale = Vector2.Zero;
        streakStarBurstAnimation.Emit(22);
        collectedMask.FadeTo(MaskAlpha, 1);
        Check.ScaleTo(1, 0.5f).Delay(0.5f).Ease(Ease.OutBack);
    }
}
