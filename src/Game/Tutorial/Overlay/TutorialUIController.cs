using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Tutorial;

/// What a step shows: dimming, hole, hand and the chef with his words. It also keeps taps from all that the step doesn't offer.
public sealed partial class TutorialUIController : Component
{
    private static readonly Vector2 ExtraVectorPadding = new(50);

    public LocalizationManager LocalizationManager = null!;
    public LockStateController LockStateController = null!;
    public BoolVariable IsMusicEnabled = null!, IsAudioEnabled = null!, IsFirstTutorialSkipActive = null!;
    public GameEvent RefreshAudioSettings = null!, OnButtonClickedSkipTutorial = null!;

    private TutorialStep? shown;
    private Routine? appearance;
    private float secondsShown;

    /// The popup's OK button was tapped.
    public Action? Confirmed { get; set; }

    public bool IsShowing => shown != null;

    /// From the moment a step is current, shown or not. Popups stay within reach unless the step dims them.
    public void Guard(TutorialStep? step) => (guard.Step, guard.IsActive) = (step, step != null);

    public void ShowTutorialPanels(TutorialStep step)
    {
        appearance?.Stop();
        (shown, secondsShown) = (step, 0);
        appearance = Invoke(() => Appear(step), step.InfoPanelDelay);
    }

    /// Also calls off what has yet to appear, and its lock with it.
    public void HideTutorialPanels()
    {
        appearance?.Stop();
        shown = null;
        LockStateController.RestorePreservedLockStates(this);
        Disappear();
    }

    public void ToggleTutorialInteractionButtons(bool isShown)
    {
        (buttonToggleMusic.IsActive, buttonSkipTutorial.IsActive) = (isShown, isShown && IsFirstTutorialSkipActive.Value);
        ShowSoundSwitch();
    }

    public bool IsOnCornerButtons(Vector2 point) =>
        (buttonToggleMusic.IsActive && buttonToggleMusic.Contains(point))
        || (buttonSkipTutorial.IsActive && buttonSkipTutorial.Contains(point));

    public void ToggleIsMusicAndAudioEnabled()
    {
        (IsMusicEnabled.Value, IsAudioEnabled.Value) = (!IsMusicEnabled.Value, !IsAudioEnabled.Value);
        ShowSoundSwitch();
        Game.Preferences.Set("IsMusicEnabled", IsMusicEnabled.Value);
        Game.Preferences.Set("IsAudioEnabled", IsAudioEnabled.Value);
        Game.Preferences.Save();
        RefreshAudioSettings.Raise();
    }

    protected override void LateUpdate()
    {
        if (shown == null) return;
        secondsShown += Game.Time.Delta;
        var target = TargetOf(shown);
        if (target is { } middle && shown.MaskDeltaSize is { } size) spotlight.ShowHole(middle, size + ExtraVectorPadding);
        else spotlight.HideHole();

        float handSeconds = secondsShown - shown.PointerDelay;
        hand.IsActive = handSeconds > 0 && (target != null || shown.SwipeDirection != 0);
        swipeTrail.IsActive = hand.IsActive && target == null;
        if (!hand.IsActive) return;
        if (target is { } point) Point(point, handSeconds);
        else Swipe(shown.SwipeDirection, handSeconds);
    }

    private static Vector2? TargetOf(TutorialStep step) =>
        step.TargetObject?.Invoke() is { IsLive: true } target ? target.ToCanvas(target.Size / 2) : null;

    private void Appear(TutorialStep step)
    {
        Dim(step.IsDimmed);
        if (step.InfoPanelType == InfoPanelType.None) return;
        LockStateController.PreserveCurrentLockStates(this, LockTypes.Popup);
        string text = step.InfoTextIdentifier == ""
            ? LocalizationManager.AssetTutorialStep(step.InfoSpriteIndex)
            : LocalizationManager.AssetTutorialStep(step.InfoTextIdentifier);
        string title = step.DoesInfoTextHasTitle ? LocalizationManager.AssetTutorialStep($"Tutorial_Step{step.InfoSpriteIndex:D2}_T") : "";
        ShowInfo(step, title, text);
    }

    /// Takes every tap but those on what the step leaves within reach.
    private sealed class TapGuard : SceneObject
    {
        public TutorialStep? Step { get; set; }

        public override bool Contains(Vector2 canvasPoint) =>
            !(Step?.Reachable?.Invoke() is { IsLive: true } reachable && reachable.Contains(canvasPoint));
    }
}
