using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Ui;

namespace Bistro.Game.Tutorial;

/// <summary>
/// Shows a step of the tutorial: the dark screen with its hole, and the chef with his text. It also blocks all other taps.
/// </summary>
public sealed partial class TutorialUIController : Component
{
    public LocalizationManager LocalizationManager = null!;
    public LockStateController LockStateController = null!;
    public TopBarLocator TopBarLocator = null!;
    public BoolVariable IsMusicEnabled = null!, IsAudioEnabled = null!, IsFirstTutorialSkipActive = null!;
    public BoolVariable HasOtherGames = null!;
    public GameChoice GameChoice = null!;
    public GameEvent RefreshAudioSettings = null!, OnButtonClickedSkipTutorial = null!;

    /// <summary>For how many tutorial steps the player can still choose another saved game. If he goes on, he has the right one.</summary>
    private const int StepsWithChoice = 4;

    private TutorialStep? shown;
    private int stepsSeen;
    private Routine? appearance;

    /// <summary>Called when the player has tapped the OK button of a tutorial step.</summary>
    public Action? Confirmed { get; set; }

    public bool IsShowing => shown != null;

    /// <summary>Blocks all taps that the tutorial step doesn't allow, even before it is shown. Popups can usually be tapped.</summary>
    public void Guard(TutorialStep? step)
    {
        (guard.Step, guard.IsActive) = (step, step != null);
        if (++stepsSeen > StepsWithChoice) buttonOtherGame.IsActive = false;
    }

    public void ShowTutorialPanels(TutorialStep step)
    {
        appearance?.Stop();
        shown = step;
        appearance = Invoke(() => Appear(step), step.InfoPanelDelay);
    }

    /// <summary>Hides the tutorial step's panels and releases their lock. Panels that were still to appear don't.</summary>
    public void HideTutorialPanels()
    {
        appearance?.Stop();
        shown = null;
        UnlockTutorialUI();
        Disappear();
    }

    public void HideTutorialElementsKeepBackground()
    {
        appearance?.Stop();
        (shown, info.IsActive) = (null, false);
        spotlight.HideHole();
    }

    public void LockForUI() => LockStateController.Lock(this, LockTypes.Popup);

    public void UnlockTutorialUI() => LockStateController.Unlock(this);

    public void TogglePanelBaseTopBar(bool isShown) => TopBarLocator.ObjectHeld!.ToggleBase(isShown);

    public void EnableTutorialInteractionButtonsWithDelay(float delay) => Invoke(() => ToggleTutorialInteractionButtons(true), delay);

    public void DisableTutorialInteractionButtonsWithDelay(float delay) => Invoke(() => ToggleTutorialInteractionButtons(false), delay);

    public void ToggleTutorialInteractionButtons(bool isShown)
    {
        (buttonToggleMusic.IsActive, buttonSkipTutorial.IsActive) = (isShown, isShown && IsFirstTutorialSkipActive.Value);
        buttonOtherGame.IsActive = isShown && HasOtherGames.Value && stepsSeen <= StepsWithChoice;
        ShowSoundSwitch();
    }

    public bool IsOnCornerButtons(Vector2 point) =>
        (buttonToggleMusic.IsActive && buttonToggleMusic.Contains(point))
        || (buttonSkipTutorial.IsActive && buttonSkipTutorial.Contains(point))
        || (buttonOtherGame.IsActive && buttonOtherGame.Contains(point));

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
        if (shown is { MaskDeltaSize: { } size, HolePlace: { } middle }) spotlight.ShowHole(middle, size);
        else spotlight.HideHole();
    }

    private void Appear(TutorialStep step)
    {
        Dim(step.IsDimmed);
        if (step.InfoPanelType == InfoPanelType.None) return;
        LockForUI();
        string text = step.InfoTextIdentifier == ""
            ? LocalizationManager.AssetTutorialStep(step.InfoSpriteIndex)
            : LocalizationManager.AssetTutorialStep(step.InfoTextIdentifier);
        string title = step.DoesInfoTextHasTitle ? LocalizationManager.AssetTutorialStep($"Tutorial_Step{step.InfoSpriteIndex:D2}_T") : "";
        ShowInfo(step, title, text);
    }

    /// <summary>Takes all taps, except on the object that the step lets the player reach.</summary>
    private sealed class TapGuard : SceneObject
    {
        public TutorialStep? Step { get; set; }

        public override bool Contains(Vector2 canvasPoint) =>
            !(Step?.Reachable?.Invoke() is { IsLive: true } reachable && reachable.Contains(canvasPoint));
    }
}
