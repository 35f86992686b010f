using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.DevTools;

/// <summary>A bar with five tabs for five pages. It starts with the third. The first two tabs don't open their pages.</summary>
public sealed partial class PanelHandlerBottomTabBar : Component
{
    private const int BasePageIndex = 2, MetaPageIndex = 3;
    private const float IconSeconds = 0.3f, ShiftSeconds = 0.5f, HiddenDepth = 150;

    public IntVariable ScreenIndex = null!, PlayerLevel = null!;
    public FloatVariable BaseAnimationDuration = null!, ChangeToMetaHeistSabotageDuration = null!;
    public BoolVariable IsScreenChanging = null!, IsScreenChangeLocked = null!, IsScreenChangedLocally = null!, IsAutoSpinEnabled = null!;
    public GameEvent ScreenStateChanged = null!, TurnOffAutoSpin = null!;
    public LockStateController LockStateController = null!;

    private Sequence? change;

    public required SceneObject PagesScrollBase { get; init; }

    /// <summary>The current page. It needs a state for each page.</summary>
    public required StateVariableHolder CurrentScreenState { get; init; }

    public void OnClickButtonIndex(int index)
    {
        if (index < BasePageIndex && PlayerLevel.Value == 1) tabs[index].PlayLocked();
        else Navigate(index, waitsForAutoSpin: false);
    }

    public void OnClickButtonCornerNavigation(int index) => Navigate(index, waitsForAutoSpin: true);

    public void SwipeChangeScreen() => ChangeScreenToIndex(ScreenIndex.Value);

    public void ChangeScreenToIndex(int index)
    {
        if (index >= BasePageIndex) Change(index, BaseAnimationDuration.Value, IconSeconds);
    }

    public void ChangeScreenToIndexWithoutAnim(int index) => Change(index, 0, 0).Complete();

    public void ChangeScreenToMainForGameStart()
    {
        ShiftUpwards();
        ChangeScreenToIndexWithoutAnim(BasePageIndex);
    }

    public void ChangeToMainWithoutDelayWithoutAnimation(bool shouldKeepScreenChangeLock)
    {
        IsScreenChangeLocked.Value = false;
        ChangeScreenToMainForGameStart();
        IsScreenChangeLocked.Value = shouldKeepScreenChangeLock;
    }

    public void ChangeToMetaForContest(float delay)
    {
        IsScreenChangedLocally.Value = false;
        LockStateController.Lock(this, LockTypes.ScreenChangeContest);
        Invoke(ChangeToMeta, delay);
    }

    public void ChangeToMeta() => ChangeScreenToIndex(MetaPageIndex);

    public void ChangeToMainFromMetaContest(float delay) => Invoke(ChangeToMain, delay);

    public void ChangeToMain()
    {
        IsScreenChangedLocally.Value = true;
        LockStateController.Unlock(this);
        ChangeScreenToIndex(BasePageIndex);
    }

    public void ChangeScreenToIndexWithDuration(int index) =>
        Invoke(() => ChangeScreenToIndex(index), ChangeToMetaHeistSabotageDuration.Value);

    public void SetAllButtonColoursToWhite() => SetButtonColourToSelected(BasePageIndex);

    public void SetButtonColourToSelected(int index)
    {
        for (int i = 0; i < tabs.Length; i++) tabs[i].Icon.Tint = i == index && i != BasePageIndex ? ColorPressed : ColorNormal;
    }

    public void DisableButtonFunctionalities() => Array.ForEach(tabs, static tab => tab.IsInteractable = false);

    public void EnableButtonFunctionalities() => Array.ForEach(tabs, static tab => tab.IsInteractable = true);

    public void ShiftUpwards() => panelBottomBarBase.MoveTo(Vector2.Zero, ShiftSeconds);

    public void ShiftDownwards() => panelBottomBarBase.MoveTo(new(0, HiddenDepth), ShiftSeconds);

    public void BottomBarForceHide()
    {
        panelBottomBarBase.KillTweens();
        panelBottomBarBase.Position = new Vector2(0, HiddenDepth);
    }

    private void Navigate(int index, bool waitsForAutoSpin)
    {
        IsScreenChangedLocally.Value = true;
        TurnOffAutoSpin.Raise();
        if (!IsScreenChangeLocked.Value && !(waitsForAutoSpin && IsAutoSpinEnabled.Value)) ChangeScreenToIndex(index);
    }

    private Sequence Change(int index, float seconds, float iconSeconds)
    {
        change?.Kill();
        IsScreenChanging.Value = true;
        CurrentScreenState.Value = CurrentScreenState.Enums[index];
        var stripPlace = PagesScrollBase.Position with { X = (BasePageIndex - index) * GameHost.CanvasSize.X };
        change = NewSequence()
            .Insert(0, hoverPanelToMove.MoveTo(new((index - BasePageIndex) * TabStep, 0), seconds))
            .Insert(0, PagesScrollBase.MoveTo(stripPlace, seconds).OnComplete(() =>
            {
                (ScreenIndex.Value, IsScreenChanging.Value) = (index, false);
                ScreenStateChanged.Raise();
            }));
        for (int i = 0; i < tabs.Length; i++) tabs[i].Select(i == index, change, seconds, iconSeconds);
        return change;
    }
}
