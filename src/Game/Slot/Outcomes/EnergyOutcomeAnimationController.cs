using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>
/// Energy that the reels pay: cups that fly into the energy bar. What shields give back when there is no place for them goes there too.
/// </summary>
public sealed class EnergyOutcomeAnimationController : Component
{
    private const int Cups = 7;
    private const float HandOverSeconds = 1.43f, UnlockSeconds = 3;

    /// <summary>When the refund sets out, tells the bar, and has arrived.</summary>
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

    /// <summary>Shields that will find no place come back as energy: into the bar, or to what the player has beyond it.</summary>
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
