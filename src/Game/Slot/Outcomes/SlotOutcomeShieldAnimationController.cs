using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>Lets the shields that a spin has won fly to the player's shields. Those for which there is no room burst there.</summary>
public sealed class SlotOutcomeShieldAnimationController : Component
{
    private const int MaxFlying = 5;
    private const float ShieldSize = 68, ShieldInitialScale = 3.1f, ShieldEndScale = 0.5f;

    /// <summary>Seconds for the flight of the shields. The sequence runs faster by AnimationSpeed, so LaunchAt is divided by it.</summary>
    private const float AnimationSpeed = 1.3f, LaunchAt = 1.1f / AnimationSpeed, DelayBetweenShields = 0.2f, PathDuration = 3;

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
    private int currentShieldCount;

    /// <summary>Remembers how many shields the player has before the spin, as the answer only tells how many he has after it.</summary>
    [Hears("SpinStartEvent")]
    public void SaveCurrentShieldCount() => currentShieldCount = PlayerShield.Value;

    [Hears("SpinResultShield.ResultEvent")]
    public void PlayShieldAnimation()
    {
        LockStateController.Lock(this, LockTypes.Animation);
        AudioSourceHolder.PlaySFX(ShieldWin);
        showcase.Show();
        int count = Math.Min(BetMultiplier.Value, MaxFlying);
        double lastLaunch = LaunchAt + DelayBetweenShields * (count - 1);
        var sequence = NewSequence().Call(Math.Max(LaunchAt, lastLaunch), showcase.Burst);
        sequence.TimeScale = AnimationSpeed;
        var path = PathToCounter();
        for (int i = 0; i < count; i++) AddShield(sequence, path, LaunchAt + DelayBetweenShields * i);
        sequence.Call(lastLaunch + PathDuration, End);
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(showcase, splinters);
    }

    /// <summary>The path from the reels to the shields in the top bar. It first swings out to the side.</summary>
    private BezierPath PathToCounter()
    {
        var (start, end, origin) = (showcase.CanvasPosition, ShieldTarget.ObjectHeld!.CanvasPosition, YUp.OnCanvas(0, 0));
        var sum = start + end - 2 * origin;
        return new BezierPath(start, origin + sum * new Vector2(1, 0.25f), origin + sum * new Vector2(1.5f, 0.5f), end);
    }

    private void AddShield(Sequence sequence, BezierPath path, double launch)
    {
        bool pops = currentShieldCount++ >= PlayerShieldConfig.MaxShield;
        var shield = new Picture
        {
            Source = "Shield", Size = new(ShieldSize * ShieldInitialScale), Position = RewardShowcase.Middle, IsActive = false,
        };
        Object.Children.Add(shield);
        sequence
            .Call(LaunchAt, () => shield.IsActive = true)
            .Insert(launch, shield.ScaleTo(ShieldEndScale / ShieldInitialScale, PathDuration).Ease(Ease.InQuad))
            .Insert(launch, shield.MoveAlongCanvas(path, PathDuration).Ease(Ease.InQuart).OnComplete(() => LandShield(shield, pops)));
    }

    private void LandShield(SceneObject shield, bool pops)
    {
        splinters.CanvasPosition = shield.CanvasPosition;
        if (pops) splinters.Emit(16);
        shield.Destroy();
        ShieldFitPlace.Raise();
    }

    private void End()
    {
        LockStateController.Unlock(this);
        AnimationEndShieldOutcome.Raise();
    }
}
