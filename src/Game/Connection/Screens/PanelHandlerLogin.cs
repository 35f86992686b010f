using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Connection;

/// Asks who plays, as long as this device doesn't know it yet.
public sealed partial class PanelHandlerLogin : Component
{
    public LocalizationManager LocalizationManager = null!;
    public GameEvent GuestLoginConfirmed = null!;

    private const float PopSeconds = 0.45f, BreathSeconds = 1.8f;

    private SceneObject panel = null!, emblem = null!;

    /// Also when a login that began by itself was refused.
    [Hears("ShowLoginPanels"), Hears("ServerLoginFailed")]
    public void ShowLoginPanels()
    {
        if (panel.IsActive) return;
        panel.IsActive = true;
        (panel.Alpha, emblem.Scale) = (0, new Vector2(0.5f));
        panel.FadeTo(1, SplashView.DoorSeconds);
        emblem.ScaleTo(1, PopSeconds).Ease(Ease.OutBack).OnComplete(
            () => emblem.ScaleTo(1.02f, BreathSeconds).Ease(Ease.InOutSine).Loop(kind: LoopKind.Yoyo));
    }
}
