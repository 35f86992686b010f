using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// A bubble that explains something when its button is tapped, and goes away by itself.
public sealed class UIGenericInfoPanel : Component
{
    private const float MoveSeconds = 0.3f, InfoPanelHideCountdownDuration = 3;

    private Routine? infoPanelHideCountdown;
    private bool isInfoPanelVisible, isInfoPanelAnimationPlaying;

    public required SceneObject PanelBase { get; init; }

    public void OnButtonClickedDisplayInfoPanel()
    {
        if (isInfoPanelVisible) CloseInfoPanelIfVisible();
        else if (!isInfoPanelAnimationPlaying)
        {
            PanelBase.Scale = Vector2.Zero;
            PanelBase.IsActive = true;
            Move(isVisible: true);
            infoPanelHideCountdown = Invoke(CloseInfoPanelIfVisible, InfoPanelHideCountdownDuration);
        }
    }

    public void CloseInfoPanelIfVisible()
    {
        if (!isInfoPanelVisible || isInfoPanelAnimationPlaying) return;
        infoPanelHideCountdown?.Stop();
        Move(isVisible: false);
    }

    protected override void Awake() => PanelBase.IsActive = false;

    private void Move(bool isVisible)
    {
        isInfoPanelAnimationPlaying = true;
        PanelBase.ScaleTo(isVisible ? 1 : 0, MoveSeconds).Ease(isVisible ? Ease.OutBack : Ease.InBack).OnComplete(() =>
        {
            isInfoPanelAnimationPlaying = false;
            PanelBase.IsActive = isInfoPanelVisible = isVisible;
        });
    }
}
