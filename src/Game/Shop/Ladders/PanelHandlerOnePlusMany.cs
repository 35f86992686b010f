using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>A ladder as one row: a paid step, and then free ones. If the row is longer than its window, it slides through it.</summary>
public sealed class PanelHandlerOnePlusMany : PanelHandlerLadderBase
{
    private const float SlideSeconds = 0.3f;

    protected override float AnimationSpeed => 1;
    protected override string LadderTitle =>
        $"1+{Design.StepPositions.Length - 1} {LocalizationManager.PopupOnePlusManyTitleTitle(PopupTypeID!.Value)}";
    protected override string DiscountText => Ladder.Discount.ToPercent();
    protected override string InfoText => LocalizationManager.PopupOnePlusManyPromotionTitle($"{Design.StepPositions.Length - 1}");
    protected override int FirstShownStep => IsSteady ? 0 : Math.Clamp(Ladder.Steps.Count - StepObjects.Count, 0, CurrentStep);

    private bool IsSteady => Ladder.DesignType == IAPLadderConfig.DesignTypes.Steady;

    protected override void PlayMoveIn()
    {
        GrowStepObjects(from: 0.25f, AnimationSpeed);
        ScaleArrowObjects(1, 0.3f, delay: 0.55f);
    }

    protected override double DetermineLadderStepAnimation(Sequence sequence, LadderStepObject taken)
    {
        var next = StepObjectOf(CurrentStep);
        ScaleDownStepButton(taken, 0.3f);
        sequence.Call(0.3, taken.PlayTickAnimation);
        bool doesWindowMove = FirstShownStep != StepObjects[0].StepIndex;
        sequence.Call(doesWindowMove ? 1.9 : 0.3, () => PlayUnlockAnimation(next));
        if (!doesWindowMove) return IsSteady ? 1.3 : 2.1;
        MoveWindow(sequence, taken);
        return 3;
    }

    /// <summary>Slides the row of the ladder's steps on. The taken one leaves on the left, and its object returns on the right.</summary>
    private void MoveWindow(Sequence sequence, LadderStepObject taken)
    {
        var places = Design.StepPositions;
        var away = 2 * (places[1] - places[0]);
        sequence.Call(1, () => ScaleArrowObjects(0, 0.2f))
            .Insert(1.2, taken.MoveTo(places[0] - away, SlideSeconds).Ease(Ease.OutQuart))
            .Call(1.55, () =>
            {
                taken.Position = places[^1] + away;
                Bind(taken, CurrentStep + StepObjects.Count - 1);
            })
            .Call(1.6, () =>
            {
                for (int k = 1; k <= places.Length; k++)
                    StepObjects[k % places.Length].MoveTo(places[k - 1], SlideSeconds).Ease(Ease.OutQuart);
                Object.PlaySound("LadderStepSlide");
            })
            .Call(1.9, () => ScaleArrowObjects(1, 0.2f));
    }
}
