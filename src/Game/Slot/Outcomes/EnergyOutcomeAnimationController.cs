using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// Energy that the reels pay: cups that fly into the energy bar. What shields give back when there is no place for them goes there too.
public sealed class EnergyOutcomeAnimationController : Component
{
    private const int Cups = 7;
    private const float HandOverSeconds = 0.75f;

    public LockStateController LockStateController = null!;
    public IntVariable SpinEnergyAmount = null!;
    public GameObjectLocator EnergyTarget = null!;
    public GameEvent EnergyLanding = null!, AnimationEndEnergyParticle = null!, AnimationEndEnergyRefund = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip EnergyWin = null!, CoinLand = null!;

    private readonly RewardShowcase showcase = new("Energy");
    private readonly PriceTag refund = new() { Name = "Refund", Icon = "Energy", FontSize = 64, Size = new(300, 100), IsActive = false };
    private RewardFlight flight = null!;

    [Hears("SpinResultEnergy.ResultEvent")]
    public void PlayEnergyAnimation()
    {
        LockStateController.PreserveCurrentLockStates(this, LockTypes.Animation);
        AudioSourceHolder.PlaySFX(EnergyWin);
        showcase.Show();
        Invoke(PlayEnergyParticleAnimation, HandOverSeconds);
    }

    /// The shields have landed. Those that found no place come back as energy; the next spin needn't wait for that.
    [Hears("AnimationEndShieldOutcome")]
    public void CheckEnergyRefund()
    {
        if (SpinEnergyAmount.Value <= 0) return;
        refund.Amount = $"+{SpinEnergyAmount.Value}";
        refund.KillTweens();
        (refund.IsActive, refund.Position, refund.Scale) = (true, RewardShowcase.Middle, Vector2.Zero);
        var start = refund.CanvasPosition;
        var end = EnergyTarget.ObjectHeld!.CanvasPosition;
        NewSequence()
            .Insert(0, refund.ScaleTo(1, 0.25f).Ease(Ease.OutBack))
            .Insert(0.55f, refund.CurveTo(start + new Vector2(120, 20), end + new Vector2(160, -40), end, 0.3f).Ease(Ease.InQuad))
            .Insert(0.55f, refund.ScaleTo(0.3f, 0.3f).Ease(Ease.InQuad))
            .AppendCall(() =>
            {
                refund.IsActive = false;
                AnimationEndEnergyRefund.Raise();
            });
    }

    protected override void Layout()
    {
        flight = new()
        {
            Views = ["Energy"], PieceSize = 84, Target = EnergyTarget, LandingSound = CoinLand, Landed = CountLandingCups, Ended = End,
        };
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(showcase, flight, refund);
    }

    private void PlayEnergyParticleAnimation()
    {
        showcase.Burst();
        flight.Send(Cups, [showcase.CanvasPosition]);
    }

    private void CountLandingCups(int cup)
    {
        if (cup == 0) EnergyLanding.Raise();
    }

    private void End()
    {
        LockStateController.RestorePreservedLockStates(this);
        AnimationEndEnergyParticle.Raise();
    }
}
