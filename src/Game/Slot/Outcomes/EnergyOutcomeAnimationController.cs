using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>
/// Shows the energy that a spin has won: cups of coffee fly to the energy bar. Shields for which there is no room also come as energy.
/// </summary>
public sealed class EnergyOutcomeAnimationController : Component
{
    private const int Cups = 7;
    private const float HandOverSeconds = 1.43f, UnlockSeconds = 3;

    /// <summary>Seconds at which the energy for a shield starts to fly, updates the energy bar, and disappears.</summary>
    private const float RefundLeavesAt = 0.8f / 1.5f, RefundEndAt = 0.9f / 1.5f, RefundGoneAt = 1 / 1.5f;

    public LockStateController LockStateController = null!;
    public IntVariable SpinEnergyAmount = null!, PlayerEnergy = null!;
    public PlayerEnergyConfig PlayerEnergyConfig = null!;
    public GameObjectLocator EnergyTarget = null!, ExtraEnergyTarget = null!;
    public GameEvent EnergyLanding = null!, AnimationEndEnergyParticle = null!, AnimationEndEnergyRefund = null!;
    public GameEvent PlayEnergyParticleAnimation = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip EnergyWin = null!, CoinLand = null!;

    private readonly RewardShowcase showcase = new("Energy");
    private readonly PriceTag refund = new() { Name = "Refund", Icon = "Energy", FontSize = 64, Size = new(300, 100), IsActive = false };
    private RewardFlight flight = null!;
    private Sequence? energySequence, energyRefundSequence;

    [Hears("SpinResultEnergy.ResultEvent")]
    public void PlayEnergyAnimation()
    {
        LockStateController.Lock(this, LockTypes.Animation);
        AudioSourceHolder.PlaySFX(EnergyWin);
        showcase.Amount = $"{SpinEnergyAmount.Value}";
        showcase.Show();
        energySequence?.Kill();
        energySequence = NewSequence()
            .Call(HandOverSeconds, SendCups)
            .Call(UnlockSeconds, () => LockStateController.Unlock(this));
    }

    /// <summary>Shows the energy that the player gets for shields for which he has no room.</summary>
    [Hears("SpinResultShield.ResultEvent")]
    public void CheckEnergyRefund()
    {
        if (SpinEnergyAmount.Value <= 0) return;
        bool isExtra = PlayerEnergy.Value > PlayerEnergyConfig.MaxEnergy;
        var target = (isExtra ? ExtraEnergyTarget : EnergyTarget).ObjectHeld!;
        refund.Amount = $"+{SpinEnergyAmount.Value}";
        (refund.IsActive, refund.Position, refund.Scale) = (true, RewardShowcase.Middle + new Vector2(0, 190), Vector2.Zero);
        var (start, end) = (refund.CanvasPosition, target.CanvasPosition);
        energyRefundSequence?.Kill();
        energyRefundSequence = NewSequence()
            .Insert(0, refund.ScaleTo(1, 0.25f).Ease(Ease.OutBack))
            .Insert(RefundLeavesAt, refund.ScaleTo(0, 0.27f).Ease(Ease.InBack))
            .Insert(RefundLeavesAt, refund.CurveTo(start + new Vector2(50, 20), end + new Vector2(60, -40), end, 0.13f).Ease(Ease.InQuad))
            .Call(RefundEndAt, AnimationEndEnergyRefund.Raise)
            .Call(RefundGoneAt, () => refund.IsActive = false);
        if (isExtra) energyRefundSequence.Insert(RefundGoneAt, target.ScaleTo(1.3f, 0.2f).Ease(Ease.InOutQuad).Loop(2, LoopKind.Yoyo));
    }

    protected override void Layout()
    {
        flight = new()
        {
            Views = ["Energy"], PieceSize = 84, Target = EnergyTarget, LandingSound = CoinLand, Landed = CountLandingCups,
            Ended = AnimationEndEnergyParticle.Raise,
        };
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(showcase, flight, refund);
    }

    private void SendCups()
    {
        showcase.Burst();
        flight.Send(Cups, [showcase.CanvasPosition]);
        PlayEnergyParticleAnimation.Raise();
    }

    private void CountLandingCups(int cup)
    {
        if (cup == 0) EnergyLanding.Raise();
    }
}
