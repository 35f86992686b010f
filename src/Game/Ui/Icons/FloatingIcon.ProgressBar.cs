using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>A tournament's icon has a bar that comes in from the right edge whenever points were won.</summary>
public sealed partial class FloatingIcon
{
    /// <summary>From the icon's middle to the bar's right end.</summary>
    private const float ProgressBarShowPosX = -92.1f, ProgressBarHidePosX = 520, BarSlideSeconds = 0.5f, BarLeavesAfter = 0.3f;

    /// <summary>Beside an icon further up the bar hangs lower, clear of the restaurant's name over the slot machine.</summary>
    private const float ProgressBarHighestPosY = 412;

    private bool shouldProgressBarSlideIn = true;
    private Tween? barSlide;

    /// <summary>Null unless the design has one.</summary>
    public UIProgressBarController? UIProgressBarController { get; private set; }

    public void UpdateProgressBarInitial()
    {
        if (UIProgressBarController is not { } bar || !Config.GetAvailability()) return;
        bar.UpdateProgressBarInitialWithTournamentConfig();
        shouldProgressBarSlideIn = !bar.ProgressConfig.IsLastMissionCompleted();
    }

    /// <summary>Always ends with UIProgressBarFilled. The points that complete the last mission are the last that are shown.</summary>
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
