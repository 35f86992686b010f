using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// Moves the top bar out of sight for other screens, and back with the counters that are needed there. It also moves when the page changes.
/// </summary>
public sealed partial class PanelHandlerTopBar
{
    /// <summary>How far the top bar moves up to be out of sight: on the chefs' page, and behind a curtain.</summary>
    private const float TopPoint = 100, HiddenHeight = 200;
    private const float SlideSeconds = 0.5f, SlideDelay = 0.4f;

    public LockStateController LockStateController = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateCore = null!, GameStateMetaBuilding = null!;

    /// <summary>How far the chefs' page has moved in from the side, in canvas units.</summary>
    public FloatVariable PanelPageScrollerSwipePositionX = null!;

    private bool isHidden, isInTutorial;
    private float followedPageX;
    private Routine? nextMove;

    [Hears("SceneTransitionToDisplaySide")]
    public void ObserveSceneTransitionToDisplaySide()
    {
        ShiftUpwardsInstant();
        if (TransitionStateMachine.IsTransitionDailySpin) SetTopBarToDailySpin();
        if (TransitionStateMachine.IsTransitionTrail) SetTopBarToTrail();
        if (TransitionStateMachine.IsTransitionCoinSlot) SetTopBarToCoinSlot();
        if (TransitionStateMachine.IsIn(TransitionGroups.Trail | TransitionGroups.CoinSlot)) ShiftDownwardsWithDelay(SlideDelay);
    }

    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide()
    {
        ShiftUpwardsInstant();
        SetTopBarToDefault();
        if (TransitionStateMachine.IsTransitionEnemySceneExit) UpdateAll();
        ShiftDownwardsWithDelay(SlideDelay);
    }

    public void ShiftUpwards() => Shift(hides: true);

    [Hears("TopBarShiftDownwards"), Hears("DailySpinWheelAnimationStarted")]
    public void ShiftDownwards() => Shift(hides: false);

    public void ShiftUpwardsWithDelay(float delay) => Later(ShiftUpwards, delay);

    public void ShiftDownwardsWithDelay(float delay) => Later(ShiftDownwards, delay);

    public void ShiftUpwardsInstant()
    {
        nextMove?.Stop();
        panelTopBarBase.KillTweens();
        (isHidden, panelTopBarBase.Position) = (true, new Vector2(0, -HiddenHeight));
    }

    public void ToggleBase(bool isShown) => panelTopBarBase.IsActive = isShown;

    /// <summary>Prepares the top bar for the tutorial, in which it shows only what the tutorial asks for.</summary>
    public void TopbarInitializationForTutorial()
    {
        ShiftUpwardsInstant();
        DisableHamburgerMenu();
        Enabled = false;
        plusIconTopBar.IsActive = false;
        isInTutorial = true;
        PlayerShield.Value = 0;
        Start();
        ShiftDownwards();
    }

    public void TopbarInitializationForTutorialEnd()
    {
        (Enabled, isInTutorial) = (true, false);
        SetTopBarToDefault();
        EnableHamburgerMenu();
    }

    protected override void Update() => UpdateTopBarPosition();

    /// <summary>Moves the top bar up as the chefs' page comes in.</summary>
    private void UpdateTopBarPosition()
    {
        float x = Math.Clamp(PanelPageScrollerSwipePositionX.Value, 0, Object.Size.X);
        if (x == followedPageX) return;
        followedPageX = x;
        if (!isHidden) panelTopBarBase.Position = RestingPlace;
    }

    private Vector2 RestingPlace => new(0, -followedPageX / Object.Size.X * TopPoint);

    private void Shift(bool hides)
    {
        if (isHidden == hides) return;
        isHidden = hides;
        panelTopBarBase.KillTweens();
        panelTopBarBase.MoveTo(hides ? new Vector2(0, -HiddenHeight) : RestingPlace, SlideSeconds).Ease(Ease.OutQuad);
        if (!hides) Invoke(BreakLostShields, SlideSeconds);
    }

    /// <summary>Moves the top bar after a delay in seconds. An earlier move that still waits is dropped.</summary>
    private void Later(Action move, float delay)
    {
        nextMove?.Stop();
        nextMove = Invoke(move, delay);
    }
}
