using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

/// <summary>The login screen, for players whom this device doesn't know yet.</summary>
public sealed partial class PanelHandlerLogin : Component
{
    public LocalizationManager LocalizationManager = null!;
    public ServerConnection ServerConnection = null!;
    public VisiblePanels VisiblePanels = null!;
    public DeviceGuest DeviceGuest = null!;
    public GuestRestart GuestRestart = null!;
    public PlayerPictures PlayerPictures = null!;
    public StringVariable PlayerId = null!;
    public BoolVariable SkipFirstLoginPopupQueue = null!;
    public GameEvent ShowAreYouSurePopUp = null!, LoginFacebook = null!, StartImpersonateLogin = null!;

    private const float PopSeconds = 0.45f, BreathSeconds = 1.8f, ButtonFadeSeconds = 0.15f;

    private SceneObject panel = null!, emblem = null!, buttons = null!;

    /// <summary>Whether a known guest must first be asked if he wants to continue his saved game.</summary>
    private bool isQuestionDue;

    protected override void Start() => isQuestionDue = DeviceGuest.IsKnown && !GuestRestart.IsChoiceDue;

    /// <summary>Shows the login buttons, at the start or after a login has failed.</summary>
    [Hears("ShowLoginPanels"), Hears("ServerLoginFailed"), Hears("AppleUnauthorized")]
    public void ShowLoginPanels()
    {
        buttons.IsActive = true;
        if (panel.IsActive) return;
        panel.IsActive = true;
        (panel.Alpha, emblem.Scale) = (0, new Vector2(0.5f));
        StartRoutine(Appear());
    }

    /// <summary>Hides the buttons of the login. The picture stays until the loading screen has covered it.</summary>
    [Hears("ResponsePlayerLogin")]
    public void HideLoginPanels() => buttons.IsActive = false;

    public void GuestButtonClicked()
    {
        ShowAreYouSurePopUp.Raise();
        isQuestionDue = false;
    }

    public void ToggleSkipClicked() => SkipFirstLoginPopupQueue.Value = ToggleSkipPopupQueue.IsOn;

    public void ImpersonateLoginClicked()
    {
        PlayerId.Value = ImpersonateLoginInputField.Value.Trim();
        StartImpersonateLogin.Raise();
    }

    /// <summary>
    /// Hides the login buttons while a popup is open, also the waiting circle. The question to a guest has the same two buttons, and these
    /// would show between its own.
    /// </summary>
    protected override void Update()
    {
        bool isAnswerWanted = !isQuestionDue && VisiblePanels.Top == null;
        float step = Game.Time.Delta / ButtonFadeSeconds;
        buttons.Alpha = Math.Clamp(buttons.Alpha + (isAnswerWanted ? step : -step), 0, 1);
    }

    private IEnumerator<Wait> Appear()
    {
        while (!panel.IsDrawn()) yield return Wait.Frame;
        panel.FadeTo(1, SplashView.DoorSeconds);
        emblem.ScaleTo(1, PopSeconds).Ease(Ease.OutBack).OnComplete(
            () => emblem.ScaleTo(1.02f, BreathSeconds).Ease(Ease.InOutSine).Loop(kind: LoopKind.Yoyo));
        yield return Wait.Seconds(SplashView.DoorSeconds);
        // The player may still have to read a message about his save, or another popup.
        while (VisiblePanels.Top != null) yield return Wait.Frame;
        if (isQuestionDue && buttons.IsActive) GuestButtonClicked();
    }
}
