using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

/// <summary>Asks who plays, as long as this device doesn't know it yet.</summary>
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

    /// <summary>A guest who comes back is asked at once, so that one tap takes him into his restaurant.</summary>
    private bool isQuestionDue;

    protected override void Start() => isQuestionDue = DeviceGuest.IsKnown && !GuestRestart.IsChoiceDue;

    /// <summary>Also when a login that began by itself was refused.</summary>
    [Hears("ShowLoginPanels"), Hears("ServerLoginFailed"), Hears("AppleUnauthorized")]
    public void ShowLoginPanels()
    {
        buttons.IsActive = true;
        if (panel.IsActive) return;
        panel.IsActive = true;
        (panel.Alpha, emblem.Scale) = (0, new Vector2(0.5f));
        StartRoutine(Appear());
    }

    /// <summary>The kitchen stays until the loading screen has covered it.</summary>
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
    /// The buttons fade away as long as something else is asked or awaited: the question to a guest has the same two, and these would show
    /// between them.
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
        // He may have news of his save to read first, or have been quicker than the question.
        while (VisiblePanels.Top != null) yield return Wait.Frame;
        if (isQuestionDue && buttons.IsActive) GuestButtonClicked();
    }
}
