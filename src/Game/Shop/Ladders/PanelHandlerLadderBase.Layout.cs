using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

public abstract partial class PanelHandlerLadderBase
{
    private const int MostSteps = 6;

    /// <summary>
    /// The heights at which the last steps of a ladder end, in units: the first if six steps are shown, else the second. So no button is at
    /// the place where players tap SPIN on the slot screen.
    /// </summary>
    private const float LowestStepEnd = SpinPlace.Bottom + 99, HighestStepEnd = SpinPlace.Top + 9;

    protected static readonly Easing Settle = Ease.OutBackBy(0.7f);

    private readonly UIProgressBarController progressBar = new() { Object = { Position = new(0, -212), Size = new(440, 44) } };
    private readonly OfferHeader header = new() { Position = new(0, -466) };
    private readonly Sticker discount = new() { Name = "Discount", Position = new(-226, -500) };
    private readonly Text textInfo = OfferFrame.Label("Info", -212, 32);
    private readonly TimeLeft timer = new();
    private readonly List<LadderStepObject> allStepObjects = [];
    private readonly Picture[] arrowObjects =
        [.. Enumerable.Range(1, MostSteps - 1).Select(_ => new Picture { Source = "offers/StepArrow", Size = new(50) })];

    /// <summary>The objects that show the ladder's steps, in the order of their places. When the steps move on, they change.</summary>
    protected List<LadderStepObject> StepObjects { get; private set; } = [];

    /// <summary>Holds everything that stands above the steps of the ladder.</summary>
    protected SceneObject Head { get; } = new();
    protected SceneObject Foot { get; } = new();

    protected abstract string DiscountText { get; }

    /// <summary>Says what the ladder is about. Shown only if the ladder has no progress bar.</summary>
    protected abstract string InfoText { get; }

    private readonly SceneObject ladder = new();

    protected override byte BackgroundImageMaxAlphaValue => Dark;

    protected override SceneObject CreatePanel()
    {
        var closeButton = new CrossButton { Position = new(268, -520) };
        var row = new SceneObject();
        closeButton.Clicked = HidePanel;
        for (int i = 0; i < MostSteps; i++) allStepObjects.Add(new(OnStepStarted, OnStepEnded));
        foreach (var view in allStepObjects) row.Children.Add(view);
        Head.Children.Add(header, discount, progressBar, textInfo, closeButton);
        Foot.Children.Add(timer);
        ladder.Children.Add(Head, row, Foot);
        foreach (var arrow in arrowObjects) ladder.Children.Add(arrow);
        return new SceneObject { Name = "Ladder", Size = new(640, 1340), Children = { ladder } };
    }

    protected void ScaleArrowObjects(float scale, float seconds, float delay = 0)
    {
        foreach (var arrow in arrowObjects)
        {
            arrow.KillTweens();
            arrow.Scale = new(1 - scale);
            arrow.ScaleTo(scale, seconds).Delay(delay).Ease(scale > 0 ? Settle : Ease.InBackBy(0.7f));
        }
    }

    protected void GrowStepObjects(float from, float speed)
    {
        foreach (var (i, view) in StepObjects.Index())
        {
            view.Scale = default;
            view.ScaleTo(1, 0.3f / speed).Delay((from + i * 0.06f) / speed).Ease(Settle);
        }
    }

    private void Dress()
    {
        var places = Design.StepPositions;
        float stepEnd = places[^1].Y + Design.StepSize.Y / 2;
        ladder.Position = new(0, (places.Length == MostSteps ? LowestStepEnd : HighestStepEnd) - stepEnd);
        header.Show(Design.Look, LadderTitle);
        (discount.IsActive, discount.Words) =
            (Ladder.Discount > 0, LocalizationManager.PopupGeneralDiscount(DiscountText));
        (timer.Countdown, timer.Position) = (Ladder.CountdownData, new(0, stepEnd + 50));
        textInfo.IsActive = !Ladder.HasMission;
        textInfo.Value = InfoText;
        progressBar.Object.IsActive = Ladder.HasMission;
        if (Ladder.HasMission) ShowMission();
        StepObjects = allStepObjects[..places.Length];
        foreach (var view in allStepObjects)
        {
            view.IsActive = false;
            view.Size = Design.StepSize;
            view.Color = Design.Look.Color;
            view.StepPointImage.Source = Design.Look.Hero;
        }
        foreach (var (i, arrow) in arrowObjects.Index())
        {
            arrow.IsActive = Design.EnableArrows && i + 1 < places.Length;
            if (!arrow.IsActive) continue;
            var way = places[i + 1] - places[i];
            (arrow.Position, arrow.Rotation) = (places[i] + way / 2, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
        }
    }

    private void ShowMission()
    {
        progressBar.ProgressConfig = Ladder;
        progressBar.SetSliderValueInstantFromConfig(Ladder.CurrentPointGoalRatio);
        progressBar.SetSliderText(Ladder.CurrentRatioText);
        progressBar.SetFrameIcon(Design.Look.Hero);
        progressBar.ToggleProgressBarRewardsInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        progressBar.SetRewards(Ladder.CurrentRewardData);
    }
}
