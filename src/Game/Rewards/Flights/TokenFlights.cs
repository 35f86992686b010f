using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Rewards;

/// <summary>
/// Moves tokens over the screen. Each has a trail, and where it lands there are sparks and the target bounces. Tokens are created once and
/// reused. A flight without a target ends in the upper right corner.
/// </summary>
internal sealed class TokenFlights : Component
{
    private const float UITargetPathDuration = 0.8f, CoinParticlePathDelay = 0.05f, BurstPause = 0.55f, SoundDelay = 0.15f;
    private const float ShortestSoundGap = 0.06f, FadeShare = 0.05f;

    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ParticleSFX = null!, CoinLand = null!, RewardPop = null!;

    private readonly List<AnimationParticle> particleObjectPool = [];
    private readonly Particles trail = new()
    {
        Sources = ["Glow"], PictureSize = new(30, 42), Lifetime = new(0.14f, 0.22f), SizeOverLife = static life => 1 - life,
        Palette = [PaletteColors.GoldLight, PaletteColors.Gold], PlaysWhenShown = false, StaysBehind = true, TrailStep = 14,
    };
    private readonly Particles sparks = new()
    {
        Sources = ["Sparkle"], PictureSize = new(14, 30), Speed = new(60, 220), Drag = 3, Lifetime = new(0.25f, 0.45f),
        SizeOverLife = static life => 1 - life, PlaysWhenShown = false, StaysBehind = true,
    };
    private double lastSound;

    public static Vector2 Middle => GameHost.CanvasSize / 2;

    public static Vector2 PlaceOf(SceneObject? target) =>
        target?.ToCanvas(target.Size / 2) ?? new Vector2(GameHost.CanvasSize.X - 50, 50);

    /// <summary>Flies small pictures of a reward from one point in a curve through the middle of the screen to their target.</summary>
    public Sequence FlyFromTo(ParticleHandler flight, Vector2 start, SceneObject? target)
    {
        var timeline = NewTimeline(flight, flight.HasExplosionAnimation ? BurstPause + SoundDelay : SoundDelay);
        var end = PlaceOf(target);
        float leaves = flight.HasExplosionAnimation ? BurstPause : 0;
        for (int i = 0; i < flight.ParticleCount; i++)
        {
            var token = Take(flight, start, flight.ParticleScale);
            if (flight.HasExplosionAnimation)
                timeline.Insert(0, token.MoveToCanvas(GetExplosionPosition(flight, Middle), 0.5f).Ease(Ease.OutQuart));
            var bend = new Vector2(Middle.X + GetRandomRange(1), (Middle.Y + end.Y) / 2);
            var way = token.CurveTo(Middle, bend, end, CurveSeconds(i)).Ease(Ease.InQuad);
            Fly(timeline, leaves, way, flight, i, target);
        }
        return timeline;
    }

    /// <summary>Lets small pictures of a reward appear one by one around a point, and then fly together.</summary>
    public Sequence FlyCustom(ParticleHandler flight, Vector2 start, SceneObject? target)
    {
        var timeline = NewTimeline(flight, flight.HasExplosionAnimation ? BurstPause + SoundDelay : SoundDelay);
        Vector2 end = PlaceOf(target), centre = start + YUp.World(flight.StartOffset.X, flight.StartOffset.Y);
        // At the left edge of the screen there is no room beside a counter, so the tokens gather on its other side.
        if (centre.X < AnimationParticle.FullSize.X / 2) centre.X = 2 * start.X - centre.X;
        float allThere = flight.ParticleAppearDuration + flight.ParticleAppearDelay * flight.ParticleCount;
        float range = flight.RandomOffsetRange;
        for (int i = 0; i < flight.ParticleCount; i++)
        {
            var token = Take(flight, centre + new Vector2(GetRandomRange(range), GetRandomRange(range)), scale: 0);
            timeline.Insert(flight.ParticleAppearDelay * i,
                token.ScaleTo(flight.ParticleScale, flight.ParticleAppearDuration).Ease(Ease.OutQuad));
            if (flight.HasExplosionAnimation)
                timeline.Insert(allThere, token.MoveToCanvas(GetExplosionPosition(flight, centre), 0.33f).Ease(Ease.InOutQuad));
            var way = flight.ControlPoints is var (first, second)
                ? token.CurveTo(first, second + new Vector2(GetRandomRange(range), 0), end, CurveSeconds(i)).Ease(Ease.InQuad)
                : token.MoveToCanvas(end, UITargetPathDuration + flight.CoinParticlePathDelay * i).Ease(Ease.InBack);
            Fly(timeline, flight.HasExplosionAnimation ? allThere + BurstPause : allThere, way, flight, i, target);
        }
        return timeline;
    }

    public AnimationParticle Take(ParticleHandler flight, Vector2 canvasPoint, float scale)
    {
        var token = particleObjectPool.Find(static token => !token.IsActive);
        if (token == null)
        {
            particleObjectPool.Add(token = new AnimationParticle());
            Object.Children.Add(token);
        }
        token.SetReward(flight, canvasPoint, scale);
        return token;
    }

    public void Land(SceneObject token, SceneObject? target)
    {
        token.IsActive = false;
        sparks.CanvasPosition = token.CanvasPosition;
        sparks.Emit(2);
        if (Game.Time.Now - lastSound >= ShortestSoundGap)
        {
            lastSound = Game.Time.Now;
            AudioSourceHolder.PlaySFXVaried(CoinLand);
        }
        if (target is { IsLive: true }) target.Bump();
    }

    public void PlaySFXWithDelay() => AudioSourceHolder.PlaySFXVaried(ParticleSFX);

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(trail, sparks);
    }

    protected override void Update()
    {
        foreach (var token in particleObjectPool)
            if (token.IsActive) token.Advance(Game.Time.Delta, trail);
    }

    /// <summary>How many seconds a token flies. All start together, and each takes a little longer than the one before.</summary>
    private static float CurveSeconds(int index) => UITargetPathDuration + CoinParticlePathDelay * index;

    private Sequence NewTimeline(ParticleHandler flight, float soundAt)
    {
        var timeline = NewSequence();
        timeline.TimeScale = flight.AnimationSpeed;
        if (flight is { HasSound: true, HasExplosionAnimation: true }) AudioSourceHolder.PlaySFX(RewardPop);
        return flight.HasSound ? timeline.Call(soundAt, PlaySFXWithDelay) : timeline;
    }

    private void Fly(Sequence timeline, float at, Tween way, ParticleHandler flight, int index, SceneObject? target)
    {
        var token = way.Target;
        float seconds = (float)way.Duration;
        timeline.Insert(at, way);
        if (flight.ScaleDownValue is { } scale) timeline.Insert(at, token.ScaleTo(scale, seconds).Ease(Ease.InQuad));
        if (flight.HasFadeAwayAnimation) timeline.Insert(at + seconds * (1 - FadeShare), token.FadeTo(0, seconds * FadeShare * 0.99f));
        timeline.Call((double)at + seconds, () =>
        {
            Land(token, target);
            if (index == flight.ParticleIndexToTriggerSpecialEvent) flight.SpecialTriggerEvent?.Raise();
        });
    }

    private Vector2 GetExplosionPosition(ParticleHandler flight, Vector2 centre)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Game.Random.Next(flight.MinAngle, flight.MaxAngle)));
        return centre + YUp.World(cos, sin) * flight.ExplosionPower.Pick(Game.Random);
    }

    private float GetRandomRange(float worldUnits) => new Between(-worldUnits, worldUnits).Pick(Game.Random) * YUp.Unit;
}
