using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// Shields that the reels pay fly to their places, one for each unit of the bet. Those that find no place burst there.
public sealed class SlotOutcomeShieldAnimationController : Component
{
    private const int MaxFlying = 5;
    private const float HandOverSeconds = 0.6f;

    public LockStateController LockStateController = null!;
    public IntVariable BetMultiplier = null!, PlayerShield = null!;
    public PlayerShieldConfig PlayerShieldConfig = null!;
    public GameObjectLocator ShieldTarget = null!;
    public GameEvent ShieldFitPlace = null!, AnimationEndShieldOutcome = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ShieldWin = null!;

    private readonly RewardShowcase showcase = new("Shield");
    private readonly Particles splinters = new()
    {
        Sources = ["Confetti1"], PictureSize = new(10, 22), Speed = new(150, 420), Gravity = new(0, 900), Lifetime = new(0.4f, 0.7f),
        Angle = new(0, 360), Spin = new(-500, 500), Palette = [PaletteColors.BlueLight, PaletteColors.Blue, PaletteColors.GreyLight],
        SizeOverLife = static life => 1 - life * life, PlaysWhenShown = false, StaysBehind = true,
    };
    private RewardFlight flight = null!;
    private int currentShieldCount;

    /// The answer to the spin tells only what there will be in the end.
    [Hears("SpinStartEvent")]
    public void SaveCurrentShieldCount() => currentShieldCount = PlayerShield.Value;

    [Hears("SpinResultShield.ResultEvent")]
    public void PlayShieldAnimation()
    {
        LockStateController.PreserveCurrentLockStates(this, LockTypes.Animation);
        AudioSourceHolder.PlaySFX(ShieldWin);
        showcase.Show();
        Invoke(SendShields, HandOverSeconds);
    }

    protected override void Layout()
    {
        flight = new() { Views = ["Shield"], PieceSize = 110, Target = ShieldTarget, Landed = LandShield, Ended = End };
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(showcase, flight, splinters);
    }

    private void SendShields()
    {
        showcase.Burst();
        flight.Send(Math.Clamp(BetMultiplier.Value, 1, MaxFlying), [showcase.CanvasPosition]);
    }

    private void LandShield(int shield)
    {
        if (currentShieldCount++ < PlayerShieldConfig.MaxShield)
        {
            ShieldFitPlace.Raise();
            return;
        }
        splinters.CanvasPosition = ShieldTarget.ObjectHeld!.CanvasPosition;
        splinters.Emit(16);
    }

    private void End()
    {
        LockStateController.RestorePreservedLockStates(this);
        AnimationEndShieldOutcome.Raise();
    }
}
