using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>Shows one piñata after the other. It answers instead of the server, always with the same rewards.</summary>
public sealed class PinataScene : Component
{
    public RewardDataVariable PinataRewards = null!;
    public GameEvent ResponseGetPinata = null!, ResponseOpenPinata = null!;

    private readonly PushButton next = new() { Name = "NextPinata", Text = "Hang one up", Position = new(0, 540), Size = new(400, 100) };

    [Hears("RequestOpenPinata")]
    public void Open()
    {
        next.IsActive = false;
        PinataRewards.Value = new("Pinata", null, [new("coin", 1_500_000), new("energy", 25)]);
        ResponseOpenPinata.Raise();
    }

    [Hears("PinataOpeningPhaseEnded")]
    public void OfferNext() => next.IsActive = true;

    protected override void Layout()
    {
        Object.Size = GameHost.CanvasSize;
        next.Clicked = ResponseGetPinata.Raise;
        Object.Children.Add(
            new Picture { Source = "chests/PinataStage", RelativeSize = new(1), Fit = PictureFit.Cover }, new PinataController(), next);
    }
}
