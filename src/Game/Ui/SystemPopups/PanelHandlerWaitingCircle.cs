using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>The waiting circle, which is shown while the game waits for the server. The player can't tap anything meanwhile.</summary>
public sealed class PanelHandlerWaitingCircle : PanelHandler
{
    private readonly SceneObject PanelContentWaitingCircleDefault = new WaitingDots { Size = new(130) };
    private readonly SceneObject panel = new() { Size = new(200) };

    /// <summary>The waiting circle with the chef. Created when it is first needed, as that would delay the start of the game.</summary>
    private SceneObject? PanelContentWaitingCircleCorgi;

    protected internal override bool IsBackButtonFunctional => false;
    protected internal override bool IsSilent => true;
    protected override byte BackgroundImageMaxAlphaValue => 110;

    /// <summary>Seconds until the waiting circle becomes visible. Most replies arrive earlier, and then it would only flash.</summary>
    protected override float MoveInDelay => 0.4f;

    [Hears("ShowWaitingCircle")]
    public void ShowWaitingCircleDefault() => Show(isCorgi: false);

    [Hears("ShowWaitingCircleCorgi")]
    public void ShowWaitingCircleCorgi() => Show(isCorgi: true);

    [Hears("HideWaitingCircle")]
    public void HidePanelWaitingCircle() => HidePanel();

    /// <summary>Hides the waiting circle while the player chooses how to pay, as it would show behind the payment window.</summary>
    protected override void Update() => panel.Alpha = VisiblePanels.Top is { Object.Layer: Layers.Sheets } ? 0 : 1;

    protected override SceneObject CreatePanel()
    {
        panel.Children.Add(PanelContentWaitingCircleDefault);
        return panel;
    }

    private void Show(bool isCorgi)
    {
        PanelContentWaitingCircleDefault.IsActive = !isCorgi;
        if (isCorgi && PanelContentWaitingCircleCorgi == null) panel.Children.Add(PanelContentWaitingCircleCorgi = CreateCorgi());
        PanelContentWaitingCircleCorgi?.IsActive = isCorgi;
        ShowPanel();
    }

    private static SceneObject CreateCorgi() => new()
    {
        Children =
        {
            new Skeleton("Corgi") { Position = new(0, -90), Size = new(210, 260), Animation = "Idle" },
            new WaitingDots { Position = new(0, 100), Size = new(70) },
        },
    };
}
