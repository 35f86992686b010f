using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>
/// Turns the main screen's pages by swiping. The pages follow the player's finger; at the end, either the next page or the old one is
/// shown. A swipe that begins on a button or a list turns no page, unless the button has YieldsToSwipe.
/// </summary>
public sealed class PanelHandlerSwipeSelection : Component
{
    /// <summary>How far the pointer must move before the pages move. A shorter swipe turns no page.</summary>
    private static readonly float DeadZone = GameHost.CanvasSize.X * 0.05f;

    public GameEvent ScreenStateChangedSwipe = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public IntVariable ScreenIndex = null!;
    public StateVariableHolder CurrentGameState = null!;
    public BoolVariable IsSwiping = null!, IsPanelsMovingBySwipe = null!, IsScreenChanging = null!, IsTutorialActive = null!;
    public BoolVariable IsSwipeLocked = null!, IsScreenChangeLocked = null!, IsScreenChangeLockedByButtonPress = null!;
    public BoolVariable IsAutoSpinEnabled = null!;

    /// <summary>How far the swipe has moved the pages, positive towards the next page, and the position of the pages.</summary>
    public FloatVariable ScreenPageSwipedAmount = null!, PanelPageScrollerSwipePositionX = null!;

    private bool isSwipeInitiallyActivated, isPointerPressed;
    private float firstPressX, difference;

    public required SceneObject Strip { get; init; }

    private int MinPageIndex => (int)(FeatureUnlockController.IsCollectibleSkinsEnabled() ? GamePage.Chefs : GamePage.Slot);

    private bool IsInputAllowed => !IsSwipeLocked.Value && !IsScreenChangeLocked.Value && !IsAutoSpinEnabled.Value
        && !IsScreenChangeLockedByButtonPress.Value && !IsScreenChanging.Value && !IsTutorialActive.Value;

    /// <summary>The number of the page that would be shown if the swipe ended now.</summary>
    private int Target => Math.Abs(difference) <= DeadZone
        ? ScreenIndex.Value
        : Math.Clamp(ScreenIndex.Value + Math.Sign(difference), Math.Min(MinPageIndex, ScreenIndex.Value), (int)GamePage.Restaurant);

    [Hears("FirstTimeSceneOpeningPassedTutorial")]
    public void InitiallyActivateSwipeAfterPassingMainSceneInstantiation() => isSwipeInitiallyActivated = true;

    /// <summary>
    /// Allows swipes again when another page or screen is shown, unless something still locks the pages. A button that was pressed
    /// meanwhile may have missed its release.
    /// </summary>
    [Hears("ScreenStateChanged")]
    public void OnScreenStateChanged()
    {
        if (!IsTutorialActive.Value && !IsScreenChangeLocked.Value && !IsScreenChanging.Value) IsSwipeLocked.Value = false;
    }

    protected override void Update()
    {
        var pointer = Game.Input.Pointer;
        bool isFree = pointer.Owner == null || pointer.Owner.Get<YieldsToSwipe>() != null;
        if (pointer.IsDown && !isPointerPressed && isFree && isSwipeInitiallyActivated && CurrentGameState.IsOnAPage)
            (IsSwiping.Value, firstPressX) = (true, pointer.Start.X);
        isPointerPressed = pointer.IsDown;
        if (!IsSwiping.Value)
        {
            if (Game.Input.PageTurn != 0) Turn(Game.Input.PageTurn, from: pointer.Position);
            else if (Game.Input.Arrow != 0) Turn(Game.Input.Arrow, from: GameHost.CanvasSize / 2);
            return;
        }

        Follow(pointer.Position.X);
        if (!pointer.IsDown) CancelSwiping();
    }

    protected override void LateUpdate() => PanelPageScrollerSwipePositionX.Value = Strip.Position.X;

    protected override void OnApplicationPause(bool isPaused)
    {
        difference = 0;
        CancelSwiping();
    }

    private void Follow(float pointerX)
    {
        if (!IsInputAllowed)
        {
            // If the pages are locked during a swipe, they move back. When they are free again, the swipe counts from where the pointer is
            // then.
            (firstPressX, difference) = (pointerX, 0);
            if (IsPanelsMovingBySwipe.Value) CancelSwiping();
            return;
        }
        float width = GameHost.CanvasSize.X;
        difference = firstPressX - pointerX;
        ScreenPageSwipedAmount.Value =
            Target == ScreenIndex.Value ? 0 : Math.Clamp(difference - Math.Sign(difference) * DeadZone, -width, width);
        IsPanelsMovingBySwipe.Value |= ScreenPageSwipedAmount.Value != 0;
        if (IsPanelsMovingBySwipe.Value && Game.Input.Pointer.Owner != null) Game.Input.Pointer.Capture(Strip);
        Strip.Position = new Vector2(-width * ScreenIndex.Value - ScreenPageSwipedAmount.Value, 0);
    }

    /// <summary>
    /// Turns the page by the mouse wheel or the arrow keys: back if "way" is -1. Nothing may cover the page at the point "from".
    /// </summary>
    private void Turn(int way, Vector2 from)
    {
        bool isOnPage = Game.Scenes.Pick(from) is not { } touched || touched.IsBelow(Strip);
        if (!isOnPage || !isSwipeInitiallyActivated || !CurrentGameState.IsOnAPage || !IsInputAllowed) return;
        difference = way * GameHost.CanvasSize.X;
        IsPanelsMovingBySwipe.Value = Target != ScreenIndex.Value;
        CancelSwiping();
    }

    private void CancelSwiping()
    {
        bool hasMoved = IsPanelsMovingBySwipe.Value;
        if (hasMoved && Target != ScreenIndex.Value) Object.PlaySound("PageSwipe");
        if (hasMoved) ScreenIndex.Value = Target;
        IsSwiping.Value = false;
        IsPanelsMovingBySwipe.Value = false;
        ScreenPageSwipedAmount.Value = 0;
        difference = 0;
        // Another class may have begun to turn the page.
        if (hasMoved && !IsScreenChanging.Value) ScreenStateChangedSwipe.Raise();
    }
}
