using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>A speech bubble that explains something when the player taps a button. It closes by itself.</summary>
public sealed class UIGenericInfoPanel : Component
{
    private const float MoveSeconds = 0.3f, InfoPanelHideCountdownDuration = 3;

    private Routine? infoPanelHideCountdown;
    private Tween? infoPanelAnim;

    public required SceneObject PanelBase { get; init; }

    public void OnButtonClickedDisplayInfoPanel()
    {
        if (PanelBase.IsActive)
        {
            CloseInfoPanelIfVisible();
            return;
        }
        PanelBase.Scale = Vector2.Zero;
        PanelBase.IsActive = true;
        infoPanelAnim = PanelBase.ScaleTo(1, MoveSeconds).Ease(Ease.OutBack);
        infoPanelHideCountdown = Invoke(CloseInfoPanelIfVisible, InfoPanelHideCountdownDuration);
    }

    public void CloseInfoPanelIfVisible()
    {
        if (!PanelBase.IsActive || infoPanelAnim is { IsEnded: false }) return;
        infoPanelHideCountdown?.Stop();
        infoPanelAnim = PanelBase.ScaleTo(0, MoveSeconds).Ease(Ease.InBack).OnComplete(() => PanelBase.IsActive = false);
    }

    /// <summary>Hides the speech bubble at once, for example when its popup gets new content.</summary>
    public void Hide()
    {
        infoPanelHideCountdown?.Stop();
        PanelBase.IsActive = false;
    }

    protected override void Awake() => Hide();
}
