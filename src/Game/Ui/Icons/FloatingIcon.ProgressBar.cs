using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>The progress bar of a tournament's icon. It slides in from the right whenever the player has won points.</summary>
public sealed partial class FloatingIcon
{
    /// <summary>Where the bar's right end is while shown and hidden, from the middle of the icon, and how long the bar moves.</summary>
    private const float ProgressBarShowPosX = -92.1f, ProgressBarHidePosX = 520, BarSlideSeconds = 0.5f, BarLeavesAfter = 0.3f;

    /// <summary>The highest place of the icon's progress bar. Higher up, it would cover the restaurant's name.</summary>
    private const float ProgressBarHighestPosY = 412;

    private bool shouldProgressBarSlideIn = true;
    private Tween? barSlide;

    /// <summary>The progress bar beside the icon. Null if the icon's design has none.</summary>
    public UIProgressBarController? UIProgressBarController { get; private set; }

    public void UpdateProgressBarInitial()
    {
        if (UIProgressBarController is not { } bar || !Config.GetAvailability()) return;
        bar.UpdateProgressBarInitialWithTournamentConfig();
        shouldProgressBarSlideIn = !bar.ProgressConfig.IsLastMissionCompleted();
    }

    /// <summary>Slides the bar in and fills it, but not again after the last mission. In the end, raises UIProgressBarFilled.</summary>
    public void UpdateProgressBar()
    {
        if (UIProgressBarController is not { } bar || !Config.GetAvailability() || !shouldProgressBarSlideIn)
        {
            Game.Assets.Get<GameEvent>("UIProgressBarFilled").Raise();
            return;
        }
        shouldProgressBarSlideIn = !bar.ProgressConfig.IsLastMissionCompleted();
        bar.ActivateAnimationLock();
        barSlide?.Kill();
        bar.Object.IsActive = true;
        bar.SetRewards(bar.ProgressConfig.PreviousRewardData);
        bar.Object.CanvasPosition = bar.Object.CanvasPosition with { Y = Math.Max(Object.CanvasPosition.Y, ProgressBarHighestPosY) };
        barSlide = SlideBar(bar, ProgressBarShowPosX);
        Invoke(() => bar.UpdateProgressBarWithTournamentConfig(), BarSlideSeconds);
    }

    [Hears("UIProgressBarFilled", Always = true)]
    public void HideProgressBar()
    {
        if (UIProgressBarController is not { Object.IsActive: true } bar) return;
        barSlide?.Kill();
        barSlide = SlideBar(bar, ProgressBarHidePosX).Delay(BarLeavesAfter).OnComplete(() => bar.Object.IsActive = false);
    }

    private static Tween SlideBar(UIProgressBarController bar, float x) =>
        bar.Object.MoveTo(bar.Object.Position with { X = x }, BarSlideSeconds).Ease(Ease.OutQuad);

    private void SetProgressBar()
    {
        if (!Design.HasProgressBar || Config is not ConfigWithMissions missions) return;
        Object.Children.Add(UIProgressBarController = new()
        {
            ProgressConfig = missions, Object = { Size = new(340, 46), Pivot = Place.Right, Position = new(ProgressBarHidePosX, 0) },
        });
        UIProgressBarController.Object.IsActive = false;
        UpdateProgressBarInitial();
    }
}
