/*
 * Builds the reward calendar's popup and plays its two animations. CreatePanel puts the parts into
 * one button that covers the screen, so a tap anywhere reaches RewardCalendarClaim.
 * PlayOpeningAnimation runs after the leaves have been filled and holds back taps through
 * isClaimClicked until it ends. PlayRewardCalendarClaimAnimation runs after a granted claim and
 * finishes in EndClaimAnimation, which closes the popup. Both keep their sequence in timeline.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

public sealed partial class PanelHandlerRewardCalendar
{
    /// <summary>The height at which the progress bar stands, and its width. The popup of a milestone begins at the same height.</summary>
    private const float BarY = -406, BarWidth = 460;
    private const float CurvePower = 0.2f, OpeningDelay = 0.2f, OpeningStep = 0.1f;

    private readonly SceneObject top = new() { Name = "CalendarProgress", Position = new(0, BarY) };
    private readonly Picture headerImage = new() { Position = new(0, -190), Size = new(600, 170) };
    private readonly Panel ribbonImage = new() { Position = new(0, -106), Size = new(590, 86), Radius = 26, EdgeDepth = 9 };
    private readonly UIProgressBarController progressBar = new() { Object = { Size = new(BarWidth, 44) } };
    /// <summary>
    /// Six leaves stand in two rows of three, and the seventh is a wide one below them. For i = 4,
    /// the column is 4 % 3 - 1 = 0 and the row is 4 / 3 = 1, which gives the position (0, 54).
    /// </summary>
    private readonly RewardCalendarStreakDayObject[] streakDays =
    [
        .. Enumerable.Range(0, 6).Select(i => new RewardCalendarStreakDayObject
        {
            Name = $"Day{i + 1}", Position = new((i % 3 - 1) * 198, -180 + i / 3 * 234), Size = new(180, 214),
        }),
        new() { Name = "Day7", Position = new(0, 288), Size = new(576, 214) },
    ];

    /// <summary>The check mark that flies to the progress bar. It once was red, as its name says.</summary>
    private readonly Picture redCheckAnimation = new() { Source = "Check", Size = new(116), IsActive = false };
    private readonly Picture waveAnimation = new() { Source = "Glow", Tint = PaletteColors.Gold, Size = new(320), IsActive = false };
    private readonly Title tapToClaimText = new()
    {
        Name = "TapToClaim", Position = new(0, 484), Size = new(560, 70), FontSize = 50, Components = { new SpaceTap() },
    };
    private readonly Text expireTimeText = new()
    {
        Name = "NextGift", Position = new(0, 474), Size = new(560, 56), FontSize = 36, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };
    private readonly CrossButton exitButton = new() { Position = new(272, -590) };

    /// <summary>
    /// The opening or claim sequence. OnPanelPostClose kills it, so its later steps don't run on a
    /// closed popup.
    /// </summary>
    private Sequence? timeline;

    protected override byte BackgroundImageMaxAlphaValue => Dark;
    protected override bool ScaleAnimation => false;
    protected override bool FadeAnimation => true;

    protected override SceneObject CreatePanel()
    {
        (exitButton.Clicked, tapToClaimText.Value) = (HidePanel, LocalizationManager.PopupRewardCalendarTapToClaim());
        ribbonImage.Children.Add(new Title
        {
            Value = LocalizationManager.MapFeatureRewardCalendar(), Position = new(0, -6), Size = new(540, 70), FontSize = 54,
        });
        top.Children.Add(
            new Panel { Color = PanelColor.Plum, Position = new(0, 4), Size = new(576, 184), Radius = 28 }, headerImage, ribbonImage,
            progressBar);
        var screen = new Button
        {
            Name = "Calendar", RelativeSize = Vector2.One, Clicked = RewardCalendarClaim, Children = { top }, Components = { new BackTap() },
        };
        screen.Children.Add(streakDays);
        screen.Children.Add(tapToClaimText, expireTimeText, waveAnimation, redCheckAnimation, exitButton);
        return screen;
    }

    /// <summary>Lets the parts of the reward calendar appear one after the other. The player can tap only after the last one.</summary>
    private void PlayOpeningAnimation()
    {
        // The eight items start 0.1 seconds apart, from 0.2 to 0.9. The last one takes 0.7
        // seconds, so it ends at 1.6.
        SceneObject[] items = [top, .. streakDays];
        isClaimClicked = true;
        // The popup can be filled again while it is open, when a new day begins. An older sequence
        // would then move the same items.
        timeline?.Kill();
        timeline = NewSequence();
        foreach (var (i, item) in items.Index())
        {
            item.Scale = Vector2.Zero;
            timeline.Insert(OpeningDelay + i * OpeningStep, item.ScaleTo(1, item == items[^1] ? 0.7f : 0.5f).Ease(Ease.OutBack));
        }
        tapToClaimText.Scale = Vector2.Zero;
        // The text starts 0.4 seconds before the end and takes 0.4, so it is done together with
        // the last leaf, at 1.6. Only then do taps count.
        timeline.Insert(timeline.Duration - 0.4, tapToClaimText.ScaleTo(1, 0.4f).Ease(Ease.OutBack)).AppendCall(() =>
        {
            isClaimClicked = false;
            // ObserveNewDay ignores a new config while isClaimClicked is set, so one that came
            // during the opening is picked up here.
            ObserveNewDay();
        });
    }

    /// <summary>Gives the claimed day a check mark, which flies to the progress bar and fills it further. Then the popup closes.</summary>
    private void PlayRewardCalendarClaimAnimation()
    {
        // The leaf and the ratio are read once, so that the later steps stay with them even if the
        // config is parsed again meanwhile.
        var day = Today;
        float ratio = RewardCalendarConfig.GetProgressBarRatio();
        var sounds = RewardCalendarAudioManager;
        Action celebrate = RewardCalendarConfig.IndexOfCurrentMilestone >= 0 ? sounds.PlayMagicPrizeSFX : sounds.PlayConfettiSFX;
        sounds.PlaySparklePopSFX();
        tapToClaimText.IsActive = false;
        day.Collect();

        // The ratio counts from the bar's left end, but the position from its centre. A ratio of
        // 0.5 gives the centre, and 1 gives 0.5 * 460 = 230 to the right.
        Vector2 start = day.Check.CanvasPosition, target = progressBar.Object.CanvasPosition + new Vector2((ratio - 0.5f) * BarWidth, 0);
        // The control point lies beside the middle of the way, moved at a right angle by a fifth
        // of half the distance. For a way of (200, -400), half is (100, -200) and the shift is 0.2
        // * (200, 100) = (40, 20).
        Vector2 half = (target - start) / 2, control = start + half + CurvePower * new Vector2(-half.Y, half.X);
        (redCheckAnimation.CanvasPosition, redCheckAnimation.Scale) = (start, Vector2.One);
        (waveAnimation.CanvasPosition, waveAnimation.Scale) = (target, Vector2.Zero);
        // The first step waits one second because Collect needs that long to show the leaf's
        // check, which is then swapped for the flying one. It lands at 1.5, the bar fills from 1.9
        // to 2.4, and the popup ends at 2.7, after the bar has stopped.
        timeline = NewSequence()
            .Call(1, () => (day.Check.IsActive, redCheckAnimation.IsActive, waveAnimation.IsActive) = (false, true, true))
            .Insert(1, redCheckAnimation.CurveTo(control, control, target, 0.5f).Ease(Ease.InQuad))
            .Insert(1, redCheckAnimation.ScaleTo(1.6f, 0.25f).Ease(Ease.InQuad))
            .Insert(1.1, waveAnimation.ScaleTo(1, 0.5f).Ease(Ease.InQuad).Loop(2, LoopKind.Yoyo))
            .Insert(1.25, redCheckAnimation.ScaleTo(0.6f, 0.25f).Ease(Ease.InQuad))
            .Call(1.4, sounds.PlayStarParticleSFX)
            .Insert(1.5, redCheckAnimation.ScaleTo(0.85f, 0.3f).Ease(Ease.OutQuad).Loop(2, LoopKind.Yoyo))
            .Call(1.9, () => progressBar.MoveProgressBarRewardCalendar(ratio, 0.5f))
            .Call(2.3, celebrate)
            .Call(2.7, EndClaimAnimation);
        foreach (var leaf in streakDays) timeline.Insert(1.2, leaf.ScaleTo(0, 0.3f).Ease(Ease.InQuad));
    }

    /// <summary>
    /// The popup has to close itself here, because the exit button was taken away when the claim
    /// was sent.
    /// </summary>
    private void EndClaimAnimation()
    {
        waveAnimation.IsActive = redCheckAnimation.IsActive = false;
        AnimationEndRewardCalendarClaim.Raise();
        HidePanel();
    }
}
