/*
 * Animates the energy that a spin has brought to the piggy bank. CheckProgress chooses between a
 * pooled energy particle and the piggy itself by the intro flag in the preferences. Both flights
 * use Fly and end in Arrive, whose second event makes PiggyBankIcon set that flag, so the next
 * spin sends a particle. PiggyBankIcon must have put itself into PiggyBankTarget before a flight
 * starts.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>
/// Lets energy fly to the piggy bank's icon after a spin that has filled it. The first time, the piggy itself flies there.
/// </summary>
public sealed class PiggyBankAnimationController : Component
{
    /// <summary>
    /// Speed shortens all times given in the sequences: the piggy's arrival at 3.2 comes after
    /// about 2.1 real seconds.
    /// </summary>
    private const float Speed = 1.5f, FlightSeconds = 0.7f;

    public LocalizationManager LocalizationManager = null!;
    public LockStateController LockStateController = null!;
    public PiggyBankConfig PiggyBankConfig = null!;
    public DesignConfigPiggyBank DesignConfigPiggyBankDefault = null!;
    public GameObjectLocator PiggyBankTarget = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip PiggyAppearSFX = null!, PiggyEnergyHitSFX = null!;
    public GameEvent PiggyBankProgressionCompleted = null!, AnimationEndPiggyBankParticle = null!;

    private PiggyFigure? introPiggy;

    public List<ParticleObject> ParticlePool { get; } = [];

    [Hears("SpinPhaseEnd")]
    public void CheckProgress()
    {
        // Wasted energy counts as well, so a full bank with NewFill 0 and Wasted 5 still gets its
        // animation.
        if (!PiggyBankConfig.IsProgress) return;
        var sequence = NewSequence();
        sequence.TimeScale = Speed;
        if (Game.Preferences.GetProtected(PiggyBankConfig.IntroShownKey, false)) FlyParticle(sequence);
        else FlyPiggy(sequence);
    }

    protected override void Layout() => Object.Layer = Layers.Flights;

    private void FlyParticle(Sequence sequence)
    {
        var particle = GetFreeRewardObjectFromPool();
        var (visual, text) = (particle.Visual, particle.EnergyText);
        particle.IsActive = true;
        particle.Position = YUp.World(0, 1);
        visual.IsActive = true;
        // A pooled particle still has the scales of its last flight.
        visual.Scale = default;
        text.Scale = default;
        // Being full takes precedence over the amount, even if this spin added some.
        text.Value = PiggyBankConfig.IsPiggyFull ? LocalizationManager.PiggyBankFull()
            : PiggyBankConfig.NewFill > 0 ? $"+{PiggyBankConfig.NewFill}" : "";
        // The picture flies from 0.7 to 1.4 and is hidden on arrival, before its shrinking would
        // end at 1.7. The text then grows until 1.9 and is gone at 2.6.
        sequence.Insert(0, visual.ScaleTo(1, 0.2f)).Insert(0.7, Fly(particle)).Insert(1, visual.ScaleTo(0.4f, FlightSeconds))
            .Call(1.4, () =>
            {
                visual.IsActive = false;
                AudioSourceHolder.PlaySFX(PiggyEnergyHitSFX);
                Arrive();
            })
            .Insert(1.4, text.ScaleTo(1, 0.5f).Ease(Ease.OutBack)).Insert(2.1, text.ScaleTo(0, 0.5f).Ease(Ease.InBack))
            .Call(2.6, () => particle.IsActive = false);
    }

    private void FlyPiggy(Sequence sequence)
    {
        if (introPiggy == null) Object.Children.Add(introPiggy = new() { Name = "IntroPiggy", Size = new(260) });
        var piggy = introPiggy;
        // Held until the piggy arrives at 3.2, which is 2.5 plus FlightSeconds.
        LockStateController.Lock(this, LockTypes.Animation);
        (piggy.IsActive, piggy.Position, piggy.Scale) = (true, default, default);
        piggy.Show(PiggyBankConfig, DesignConfigPiggyBankDefault);
        AudioSourceHolder.PlaySFX(PiggyAppearSFX);
        sequence.Insert(0, piggy.ScaleTo(1, 0.1f)).Insert(2.5, Fly(piggy)).Insert(2.8, piggy.ScaleTo(0.4f, FlightSeconds)).Call(3.2, () =>
        {
            piggy.IsActive = false;
            LockStateController.Unlock(this);
            Arrive();
        });
    }

    private Tween Fly(SceneObject traveller)
    {
        var (from, to) = (traveller.CanvasPosition, PiggyBankTarget.ObjectHeld!.CanvasPosition);
        // Pushes both control points sideways, away from the target. From (300, 0) to (100, 400)
        // the swing is 200, which gives (400, 200) and (350, 300), so the path bulges outwards
        // before it turns in.
        var swing = new Vector2(from.X - to.X, 0);
        var path = new BezierPath(from, Vector2.Lerp(from, to, 0.5f) + swing, Vector2.Lerp(from, to, 0.75f) + swing, to);
        return traveller.MoveAlongCanvas(path, FlightSeconds).Ease(Ease.InQuart);
    }

    private void Arrive()
    {
        PiggyBankProgressionCompleted.Raise();
        AnimationEndPiggyBankParticle.Raise();
    }

    /// <summary>Returns a particle that isn't in use. A particle is in use until its text has disappeared.</summary>
    private ParticleObject GetFreeRewardObjectFromPool()
    {
        if (ParticlePool.Find(static particle => !particle.IsActive) is { } free) return free;
        // The pool grows only when flights overlap. The caller must activate what it gets, as
        // IsActive alone marks a particle as taken.
        ParticlePool.Add(new());
        Object.Children.Add(ParticlePool[^1]);
        return ParticlePool[^1];
    }

    public sealed class ParticleObject : SceneObject
    {
        public ParticleObject() => Children.Add(Visual, EnergyText);

        public Picture Visual { get; } = new() { Source = "Energy", Size = new(96) };
        public Title EnergyText { get; } = new() { Position = new(0, -34), Size = new(140, 50), FontSize = 38 };
    }
}
