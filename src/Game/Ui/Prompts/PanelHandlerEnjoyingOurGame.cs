using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;

namespace Bistro.Game.Ui;

/// <summary>The popup that asks the player to rate the game with stars. If he gives many, it opens the game's page in the store.</summary>
public sealed partial class PanelHandlerEnjoyingOurGame : PanelHandler
{
    internal const string CanShowKey = "CanShowEnjoyingOurGamePanel";

    private const int LevelToShowPanel = 6, StarCount = 5, LeastHighRating = 4;
    private const float StarStep = 0.1f, LightSeconds = 0.3f;

    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public ScreenAnalytics ScreenAnalytics = null!;
    public OutsideLinks OutsideLinks = null!;
    public IntVariable PlayerLevel = null!;
    public AudioClip StarLit = null!;

    private Sequence? starAnimationSequence;
    private int clickedStar;

    public override bool CheckQueueAvailability() =>
        Game.Preferences.GetProtected(CanShowKey, true) && (PlayerLevel.Value == LevelToShowPanel || PlayerLevel.Value % 10 == 0);

    public override void ShowPanel()
    {
        if (CurrentPanelStatus == PanelStatus.Visible) return;
        clickedStar = 0;
        Game.Preferences.SetProtected(CanShowKey, false);
        Game.Preferences.Save();
        base.ShowPanel();
        StartStarAnimation();
    }

    public void OnButtonClickRate(int point)
    {
        if (clickedStar > 0) return;
        clickedStar = point;
        // The popup may close soon, but the player must be able to read the thanks.
        NotificationControllerLocator.ObjectHeld?.DisplayNotification(LocalizationManager.EnjoyingOurGameThanks(), isSilent: true);
        FullStars[point - 1].Parent!.Bump();
        ScreenAnalytics.RateGame(point);
    }

    protected override void OnPanelPostClose() => starAnimationSequence?.Kill();

    /// <summary>Lets light run over the stars, again and again, until the player has tapped a star to rate the game.</summary>
    private void StartStarAnimation()
    {
        starAnimationSequence?.Kill();
        starAnimationSequence = NewSequence();
        foreach (var (i, star) in FullStars.Index())
        {
            (star.Alpha, star.Scale) = (0, Vector2.One);
            starAnimationSequence.Insert(StarStep * i, star.FadeTo(1, LightSeconds))
                .Insert(0.6, star.ScaleTo(1.1f, 0.3f)).Insert(0.9, star.ScaleTo(1, 0.5f)).Insert(1.4, star.FadeTo(0, 0.5f));
        }
        starAnimationSequence.OnComplete(() =>
        {
            if (clickedStar == 0) StartStarAnimation();
            else StartRateRoutine();
        });
    }

    private void StartRateRoutine()
    {
        starAnimationSequence = NewSequence();
        for (int i = 0; i < clickedStar; i++)
        {
            starAnimationSequence.Insert(StarStep * i, FullStars[i].FadeTo(1, LightSeconds));
            AudioSourceHolder.PlaySFX(StarLit, StarStep * i);
        }
        starAnimationSequence.OnComplete(() =>
        {
            bool isHigh = clickedStar >= LeastHighRating;
            if (isHigh && OutsideLinks.HasAddress(OutsideLink.StorePage)) OutsideLinks.Open(OutsideLink.StorePage);
            HidePanel();
        });
    }
}
