using Bistro.Engine;

namespace Bistro.Game.Ui;

/// The game waits for the server: taps are held off at once, and after a moment the player sees why.
public sealed class PanelHandlerWaitingCircle : PanelHandler
{
    private readonly SceneObject PanelContentWaitingCircleDefault = new WaitingDots { Size = new(130) };
    private readonly SceneObject PanelContentWaitingCircleCorgi = new()
    {
        Children =
        {
            new Skeleton("Corgi") { Position = new(0, -90), Size = new(210, 260), Animation = "Idle" },
            new WaitingDots { Position = new(0, 100), Size = new(70) },
        },
    };

    protected internal override bool IsBackButtonFunctional => false;
    protected override bool IsSilent => true;
    protected override byte BackgroundImageMaxAlphaValue => 110;

    /// Most replies come sooner, and a circle that flashes up only makes the game look slow.
    protected override float MoveInDelay => 0.4f;

    [Hears("ShowWaitingCircle")]
    public void ShowWaitingCircleDefault() => Show(isCorgi: false);

    [Hears("ShowWaitingCircleCorgi")]
    public void ShowWaitingCircleCorgi() => Show(isCorgi: true);

    [Hears("HideWaitingCircle")]
    public void HidePanelWaitingCircle() => HidePanel();

    protected override SceneObject CreatePanel() =>
        new() { Size = new(200), Children = { PanelContentWaitingCircleDefault, PanelContentWaitingCircleCorgi } };

    private void Show(bool isCorgi)
    {
        PanelContentWaitingCircleDefault.IsActive = !isCorgi;
        PanelContentWaitingCircleCorgi.IsActive = isCorgi;
        ShowPanel();
    }
}
