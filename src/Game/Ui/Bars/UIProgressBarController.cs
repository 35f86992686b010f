using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.Ui;

/// <summary>
/// The progress bar of popups and icons, with an icon at its start, a reward at its end and more rewards between them. It shows what its
/// owner sets, or the missions of ProgressConfig. It is as large as its object.
/// </summary>
public sealed partial class UIProgressBarController : Component
{
    public LocalizationManager LocalizationManager = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip SFXToPlayOnMissionComplete = null!;
    public GameEvent UIProgressBarFilled = null!;

    private readonly Text CompletionText = new() { RelativeSize = Vector2.One, MaxLines = 1, Style = Title.Golden, IsActive = false };
    private readonly Picture BarIcon = new() { Anchor = Place.Left, Position = new(0, -2) };
    private readonly UIRewardBackground UIRewardBackground = new() { Anchor = Place.Right, Position = new(0, -4) };

    /// <summary>The mission and milestone that the bar shows. They are behind those of the config until the bar has moved there.</summary>
    private int lastMissionIndex, lastMilestoneIndex;
    private Tween? filling;

    public ProgressBar ProgressBarSlider { get; } = new() { Size = default, RelativeSize = Vector2.One };
    public ConfigWithMissions ProgressConfig { get; set; } = null!;

    public float GetSliderFillAmount() => ProgressBarSlider.Value;

    public void SetSliderValue(float value)
    {
        filling?.Kill();
        ProgressBarSlider.Value = value;
    }

    public void SetSliderValueWithDuration(float value, float duration, Action? ended = null)
    {
        filling = ProgressBarSlider.FillTo(value, duration);
        if (ended != null) filling.OnComplete(ended);
    }

    public void SetSliderText(string text) =>
        (ProgressBarSlider.Text, ProgressBarSlider.Label.IsActive, CompletionText.IsActive) = (text, true, false);

    public void SetFrameIcon(string picture) => BarIcon.Source = picture;

    public void ToggleFrameIcon(bool isVisible) => BarIcon.IsActive = isVisible;

    public void SetProgressBarTextCompleted()
    {
        CompletionText.Value = LocalizationManager.ProgressBarCompletedText();
        CompletionText.IsActive = true;
        ProgressBarSlider.Label.IsActive = false;
        UIRewardBackground.IsActive = false;
    }

    public UIRewardBackground GetUIRewardBackground() => UIRewardBackground;

    public void SetRewards(RewardData rewards)
    {
        UIRewardBackground.IsActive = true;
        UIRewardBackground.SetRewards(rewards);
        UIRewardBackground.SetRewardGridCellSizesAutomatically();
    }

    public void ToggleProgressBarRewardsInfoButtonVisibilityAndClickability(bool isVisible, bool isClickable) =>
        UIRewardBackground.ToggleInfoButtonVisibilityAndClickability(isVisible, isClickable);

    public void ToggleChestInfoPopups(bool isVisible) => UIRewardBackground.ToggleInfoButtonVisibilityAndClickability(isVisible, true);

    public void SetGiftBoxSkinNumber(int skin) => UIRewardBackground.SetGiftBoxSkinIndex(skin);

    public void SetSliderValueInstantFromConfig(float value)
    {
        lastMissionIndex = ProgressConfig.CurrentMissionIndex;
        SetSliderValue(value);
    }

    /// <summary>
    /// Fills the progress bar up to the points in the config. If a mission was completed, the bar first gets full and then starts from 0.
    /// </summary>
    public void SetSliderValueWithConfig(float duration)
    {
        float ratio = ProgressConfig.CurrentPointGoalRatio;
        if (lastMissionIndex >= ProgressConfig.CurrentMissionIndex)
        {
            SetSliderValueWithDuration(ratio, duration, UIProgressBarFilled.Raise);
            return;
        }
        NewSequence()
            .Insert(0, ProgressBarSlider.FillTo(1, duration))
            .Call(duration, () => AudioSourceHolder.PlaySFX(SFXToPlayOnMissionComplete))
            .Call(duration + 0.01, () => ProgressBarSlider.Value = 0)
            .Insert(duration + 0.02, ProgressBarSlider.FillTo(ratio, duration))
            .Call(2 * duration + 0.03, () =>
            {
                lastMissionIndex = ProgressConfig.CurrentMissionIndex;
                UIProgressBarFilled.Raise();
            });
    }

    /// <summary>Lets the numbers on the progress bar count while it moves. Call it in the same frame as SetSliderValueWithConfig.</summary>
    public void SetSliderTextScramble(float duration)
    {
        int mission = lastMissionIndex;
        if (mission >= ProgressConfig.CurrentMissionIndex)
        {
            Count(ProgressConfig.PreviousPoint, ProgressConfig.CurrentPoint, Goal(mission));
            return;
        }
        Count(ProgressConfig.PreviousPoint, Goal(mission), Goal(mission)).OnComplete(() =>
        {
            lastMissionIndex = Math.Max(lastMissionIndex, mission + 1);
            Count(0, ProgressConfig.CurrentPoint, Goal(mission + 1));
        });

        long Goal(int index) =>
            ProgressConfig.MissionMilestonePointGoal(Math.Min(index, ProgressConfig.Missions.Count - 1), lastMilestoneIndex);

        Tween Count(long from, long to, long goal) =>
            Object.Count(from, to, duration, points => ShowPoints(points, goal)).Ease(Ease.OutQuad);
    }

    protected override void Layout()
    {
        if (Object.Size == default) Object.Size = new Vector2(UsualWidth, 46);
        float height = Object.Size.Y;
        BarIcon.Size = new(height * 1.6f);
        UIRewardBackground.Size = new(height * 2);
        CompletionText.FontSize = height * 0.58f;
        Object.Children.Add(ProgressBarSlider, CompletionText, BarIcon, UIRewardBackground, MilestonesBase);
    }

    private void ShowPoints(long points, long goal) => SetSliderText($"{points}/{goal}");
}
