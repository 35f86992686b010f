using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// A bubble that explains something when its button is tapped, and goes away by itself.
public sealed class UIGenericInfoPanel : Component
{
    private const float MoveSeconds = 0.3f, InfoPanelHideCountdownDuration = 3;

    private Routine? infoPanelHideCountdown;
    private Tween? motion;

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
        motion = PanelBase.ScaleTo(1, MoveSeconds).Ease(Ease.OutBack);
        infoPanelHideCountdown = Invoke(CloseInfoPanelIfVisible, InfoPanelHideCountdownDuration);
    }

    public void CloseInfoPanelIfVisible()
    {
        if (!PanelBase.IsActive || motion is { IsEnded: false }) return;
        infoPanelHideCountdown?.Stop();
        motion = PanelBase.ScaleTo(0, MoveSeconds).Ease(Ease.InBack).OnComplete(() => PanelBase.IsActive = false);
    }

    protected override void Awake() => PanelBase.IsActive = false;
}
