using System.Numerics;
using SkiaSharp;

namespace Bistro.Engine;

/// <summary>
/// Many small pictures that fly off and vanish: coin bursts, sparkles, confetti, the trail of something that flies. They appear anywhere in
/// this object's box. A changed setting counts for the particles that appear from then on.
/// </summary>
public class Particles : SceneObject
{
    /// <summary>Up to this many particles, only the places that they cover are drawn anew. With more, the whole screen is.</summary>
    internal const int FewParticles = 40;

    private readonly ParticleLook look = new();
    private Particle[] particles = new Particle[16];
    private double playedTo, due;
    private int bursts;
    private Vector2 trailEnd;

    public Particles() => Components.Add(new Player(this));

    /// <summary>
    /// The names of the pictures. Every particle takes one of them. With Tumble, they are views of one thing that turns, from the front to
    /// the edge.
    /// </summary>
    public string[] Sources { get; set; } = [];
    public Between PictureSize { get; set; } = 32;

    public Between Lifetime { get; set; } = 1;

    /// <summary>The speed of new particles, in units a second. Direction and Spread say where they fly, in degrees.</summary>
    public Between Speed { get; set; }
    public float Direction { get; set; } = -90;
    public float Spread { get; set; } = 360;

    public Vector2 Gravity { get; set; }

    /// <summary>The share of a particle's speed that is lost in a second, roughly.</summary>
    public float Drag { get; set; }

    /// <summary>The angle of a new particle, in degrees. Spin turns it further.</summary>
    public Between Angle { get; set; }
    public Between Spin { get; set; }

    /// <summary>How many turns a second a particle makes around its upright axis, like a tossed coin.</summary>
    public Between Tumble { get; set; }

    /// <summary>
    /// How many particles appear in a second while the object plays. When the object moves, it also leaves one every TrailStep units.
    /// </summary>
    public float Rate { get; set; }
    public float TrailStep { get; set; }

    /// <summary>How many particles appear at once when the object starts to play.</summary>
    public int Burst { get; set; }

    /// <summary>How many times the burst comes, with BurstInterval seconds between.</summary>
    public int BurstCycles { get; set; } = 1;
    public float BurstInterval { get; set; } = 0.1f;

    /// <summary>For how many seconds new particles appear.</summary>
    public float Duration { get; set; } = float.PositiveInfinity;

    /// <summary>How large a particle is during its life, as a share of its size. With "life => 1 - life" it shrinks to nothing.</summary>
    public Easing? SizeOverLife { get; set; }

    /// <summary>The colours that each particle goes through in its life, evenly spread.</summary>
    public SKColor[] ColorsOverLife { get; set; } = [SKColors.White];

    /// <summary>The colours of which every particle takes one for its whole life.</summary>
    public SKColor[] Palette { get; set; } = [SKColors.White];

    /// <summary>Whether particles stay where they are on the screen when this object moves.</summary>
    public bool StaysBehind { get; set; }

    /// <summary>Whether particles appear as soon as the object is switched on. Otherwise the object waits for Play or Emit.</summary>
    public bool PlaysWhenShown { get; set; } = true;

    public bool IsPlaying { get; private set; }
    public int Count { get; private set; }

    /// <summary>Starts the stream of particles from the beginning. Particles that are still there vanish.</summary>
    public void Restart()
    {
        Count = 0;
        Play();
    }

    public void Play()
    {
        IsPlaying = true;
        playedTo = 0;
        due = 0;
        bursts = 1;
        trailEnd = CanvasPosition;
        Emit(Burst);
    }

    /// <summary>Ends the stream of new particles. Those that fly already go on.</summary>
    public void Stop() => IsPlaying = false;

    public void Emit(int count) => EmitAt(count, Vector2.Zero);

    /// <summary>
    /// Leaves particles along a line on the canvas, TrailStep units apart. Returns the place of the last one, from which the trail can go
    /// on.
    /// </summary>
    public Vector2 LeaveTrail(Vector2 from, Vector2 to)
    {
        if (TrailStep <= 0) return to;
        var step = Vector2.Normalize(to - from) * TrailStep;
        for (float way = Vector2.Distance(from, to); way >= TrailStep; way -= TrailStep) EmitAt(1, (from += step) - CanvasPosition);
        return from;
    }

    protected internal override void Draw(Painter painter)
    {
        if ((Count == 0 && !painter.IsAhead) || Sources.Length == 0) return;
        if (Count <= FewParticles && !look.IsAwaited) painter.Tell(default, 0);
        var canvas = painter.Canvas;
        canvas.Save();
        if (StaysBehind && CanvasMatrix.TryInvert(out var toCanvas)) canvas.Concat(toCanvas);
        look.Draw(this, particles.AsSpan(0, Count), painter, canvas);
        canvas.Restore();
    }

    private void Advance(float seconds)
    {
        // Until their image is ready, nobody would see the first particles.
        if (look.IsAwaited) return;
        Fly(seconds);
        if (!IsPlaying) return;
        playedTo += seconds;
        due += seconds * Rate;
        Emit((int)due);
        due -= (int)due;
        trailEnd = LeaveTrail(trailEnd, CanvasPosition);
        for (; bursts < BurstCycles && playedTo >= bursts * BurstInterval; bursts++) Emit(Burst);
        if (playedTo >= Duration && bursts >= BurstCycles) Stop();
    }

    private void Fly(float seconds)
    {
        float kept = MathF.Exp(-Drag * seconds);
        int left = 0;
        for (int i = 0; i < Count; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Lifetime) continue;
            particle.Speed = (particle.Speed + particle.Gravity * seconds) * kept;
            particle.Place += particle.Speed * seconds;
            particle.Angle += particle.Spin * seconds;
            particles[left++] = particle;
        }
        Count = left;
    }

    private void EmitAt(int count, Vector2 canvasOffset)
    {
        if (Count + count > particles.Length) Array.Resize(ref particles, (int)BitOperations.RoundUpToPowerOf2((uint)(Count + count)));
        var random = Game.Random;
        var toCanvas = StaysBehind ? CanvasMatrix : SKMatrix.Identity;
        for (int i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos((Direction + (random.NextSingle() - 0.5f) * Spread) * MathF.PI / 180);
            var speed = new Vector2(cos, sin) * Speed.Pick(random);
            var place = toCanvas.MapPoint(Size.X * random.NextSingle(), Size.Y * random.NextSingle());
            particles[Count++] = new Particle
            {
                Place = new Vector2(place.X, place.Y) + canvasOffset,
                Speed = speed,
                Gravity = Gravity,
                Size = PictureSize.Pick(random),
                Lifetime = Lifetime.Pick(random),
                Angle = Angle.Pick(random),
                Spin = Spin.Pick(random),
                Tumble = Tumble.Pick(random),
                Color = Palette[random.Next(Palette.Length)],
                Picture = random.Next(Sources.Length),
            };
        }
    }

    private sealed class Player(Particles owner) : Component
    {
        protected override void OnEnable()
        {
            owner.Count = 0;
            if (owner.PlaysWhenShown) owner.Play();
        }

        protected override void OnDisable() => owner.Stop();

        protected override void LateUpdate() => owner.Advance(Game.Time.Delta);
    }
}

internal struct Particle
{
    public Vector2 Place, Speed, Gravity;
    public float Size, Age, Lifetime, Angle, Spin, Tumble;
    public SKColor Color;
    public int Picture;
}

/// <summary>A range of numbers, from which one is chosen at random each time.</summary>
public readonly record struct Between(float From, float To)
{
    public static implicit operator Between(float value) => new(value, value);

    public float Pick(Random random) => From == To ? From : float.Lerp(From, To, random.NextSingle());
}
