using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// The bar makes way for other screens and comes back with what is needed there. When the pages are turned it goes along.
public sealed partial class PanelHandlerTopBar
{
    /// How far it rises to be out of sight: beside the slot machine's page, and behind a curtain.
    private const float TopPoint = 100, HiddenHeight = 200;
    private const float SlideSeconds = 0.5f, SlideDelay = 0.4f;

    public LockStateController LockStateController = null!;
    public TransitionStateMachine TransitionStateMachine = null!;

    /// How far the chef's page has come in from the side, in canvas units.
    public FloatVariable PanelPageScrollerSwipePositionX = null!;
    public GameEvent OnButtonClickedTopBarBack = null!;

    [Hears("SceneTransitionToDisplaySide")]
    public void ObserveSceneTransitionToDisplaySide()
    {
        ShiftUpwardsInstant();
        if (!TransitionStateMachine.IsTransitionVizivUriz && !TransitionStateMachine.IsTransitionDailySpin) return;
        SetTopBarToSide(hasBackButton: TransitionStateMachine.IsTransitionVizivUriz);
        if (TransitionStateMachine.IsTransitionVizivUriz) Invoke(ShiftDownwards, SlideDelay);
    }

    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide()
    {
        ShiftUpwardsInstant();
        SetTopBarToDefault();
        UpdateUI();
        Invoke(ShiftDownwards, SlideDelay);
    }

    protected override void Update()
    {
        if (!LockStateController.IsPageTurning()) return;
        float x = PanelPageScrollerSwipePositionX.Value, width = Object.Size.X;
        if (x >= 0 && x <= width) panelTopBarBase.Position = new Vector2(0, -x / width * TopPoint);
    }

    private void OnButtonClickReceivedTopBarBack()
    {
        if (!LockStateController.IsPlayerInteractionLocked()) OnButtonClickedTopBarBack.Raise();
    }

    private void ShiftUpwardsInstant()
    {
        panelTopBarBase.KillTweens();
        panelTopBarBase.Position = new Vector2(0, -HiddenHeight);
    }

    private void ShiftDownwards() => panelTopBarBase.MoveTo(Vector2.Zero, SlideSeconds).Ease(Ease.OutBack);
}
