using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using static Bistro.Game.Shop.IAPLadderConfig.DesignTypes;

namespace Bistro.Game.Shop;

/// <summary>The popup of most ladders. By the ladder's design, its steps move on one by one, change page by page, or stand still.</summary>
public sealed class PanelHandlerLadder : PanelHandlerLadderBase
{
    private const int PageSize = 6;
    private const float ScreenHeight = 1380, DelayBetweenSteps = 0.14f, SlideSeconds = 0.35f, PageTurnSeconds = 0.2f;

    public GameEvent LadderStepShift = null!, RequestConfigIAPLadder = null!;

    protected override float AnimationSpeed => 1.4f;
    protected override bool ScaleAnimation => false;
    protected override float MoveOutAnimationDuration => 0.6f;
    protected override string LadderTitle => LocalizationManager.PopupLadderTitle(Ladder.LadderType);
    protected override string DiscountText => $"<color=#FFCC2F>{Ladder.Discount.ToPercent()}</color>";
    protected override string InfoText => LocalizationManager.PopupOfferBody("ladder");

    protected override int FirstShownStep => Ladder.DesignType switch
    {
        Page => CurrentStep / PageSize * PageSize,
        Stable => 0,
        _ => CurrentStep,
    };

    protected override double DetermineLadderStepAnimation(Sequence sequence, LadderStepObject taken)
    {
        // When no further step can come in, the row stands still.
        if (Ladder.DesignType == Shift && taken.StepIndex + PageSize >= Ladder.Steps.Count) Ladder.DesignType = Page;
        return Ladder.DesignType switch
        {
            Shift => MoveRow(sequence, taken, pause: 0),
            Triple => MoveRow(sequence, taken, pause: 0.2f),
            Page => MoveLadderStepTypePage(sequence, taken),
            _ => MoveLadderStepTypeStable(sequence, taken),
        };
    }

    protected override void OnLadderCompleted()
    {
        base.OnLadderCompleted();
        if (Ladder.DesignType == Stable) RequestConfigIAPLadder.Raise();
    }

    protected override void PlayMoveIn()
    {
        float seconds = 0.3f / AnimationSpeed, stagger = 0.06f / AnimationSpeed, headDelay = (StepObjects.Count - 1) * stagger;
        if (Ladder.DesignType == Stable)
        {
            GrowStepObjects(from: 0.1f, AnimationSpeed);
            headDelay += 0.26f / AnimationSpeed;
        }
        else
        {
            foreach (var (i, view) in StepObjects.Index())
            {
                view.TakesPresses = true;
                Enter(view, view.Position, ScreenHeight).Delay(i * stagger).Ease(Settle).OnComplete(() => view.TakesPresses = false);
            }
        }
        ScaleArrowObjects(1, 0.3f, delay: 0.3f);
        Enter(Head, default, -ScreenHeight / 2).Delay(headDelay).Ease(Ease.OutBackBy(0.9f));
        Enter(Foot, default, ScreenHeight / 2).Delay(headDelay).Ease(Ease.OutBackBy(0.9f));

        Tween Enter(SceneObject part, Vector2 place, float offset)
        {
            part.KillTweens();
            part.Position = place + new Vector2(0, offset);
            return part.MoveTo(place, seconds);
        }
    }

    protected override void PlayMoveOut()
    {
        foreach (var view in StepObjects) Leave(view, ScreenHeight);
        Leave(Head, -ScreenHeight / 2);
        Leave(Foot, ScreenHeight / 2);
        ScaleArrowObjects(0, 0.1f);

        static void Leave(SceneObject part, float offset) => part.MoveTo(part.Position + new Vector2(0, offset), 0.5f).Ease(Ease.OutQuad);
    }

    /// <summary>Moves the ladder's steps on. The taken one vanishes, the others follow one by one, and a new one comes last.</summary>
    private double MoveRow(Sequence sequence, LadderStepObject taken, float pause)
    {
        var (next, places) = (StepObjectOf(CurrentStep), Design.StepPositions);
        sequence.Insert(0, taken.ScaleTo(0, SlideSeconds).Ease(Ease.InBack)).Call(0, () => ScaleArrowObjects(0, 0.1f));
        for (int k = 1; k < StepObjects.Count; k++)
        {
            double at = DelayBetweenSteps * (k + 1) + pause;
            sequence.Insert(at, StepObjects[k].MoveTo(places[k - 1], SlideSeconds).Ease(Ease.OutBack)).Call(at, AnnounceShift);
        }
        double back = DelayBetweenSteps * (StepObjects.Count + 1) + pause;
        sequence.Call(back, () =>
        {
            taken.Position = places[^1];
            Bind(taken, CurrentStep + StepObjects.Count - 1);
            taken.ScaleTo(1, SlideSeconds).Ease(Ease.OutBack);
        });
        sequence.Call(back + 0.5, () =>
        {
            PlayUnlockAnimation(next);
            ScaleArrowObjects(1, 0.1f);
        });
        return back + 1.5;
    }

    private double MoveLadderStepTypePage(Sequence sequence, LadderStepObject taken)
    {
        var next = StepObjectOf(CurrentStep);
        ScaleDownStepButton(taken, 0.5f / AnimationSpeed);
        sequence.Call(0.5, taken.PlayTickAnimation).Call(0.5, () => PlayUnlockAnimation(next));
        if (next != null || IsComplete) return 1.5 + PageTurnSeconds;
        sequence.Insert(1.5, PanelContent.ScaleTo(0, PageTurnSeconds).Ease(Ease.InBack)).Call(1.5 + PageTurnSeconds, () =>
        {
            SetLadderData();
            PanelContent.ScaleTo(1, MoveInAnimationDuration).Ease(Ease.OutBack);
        });
        return 1.5 + PageTurnSeconds;
    }

    private double MoveLadderStepTypeStable(Sequence sequence, LadderStepObject taken)
    {
        sequence.Call(0.2, taken.PlayTickAnimation).Call(0.7, () => PlayUnlockAnimation(StepObjectOf(CurrentStep)));
        return 1.7;
    }

    private void AnnounceShift()
    {
        Object.PlaySound("LadderStepSlide");
        LadderStepShift.Raise();
    }
}
