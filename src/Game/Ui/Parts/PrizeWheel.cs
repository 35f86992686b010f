using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>How a prize wheel turns to a slice: it gets faster, turns fast, slows down a little past the slice, and moves back.</summary>
public sealed record WheelSpin(float StartSeconds, float FastSeconds, float StopSeconds)
{
    /// <summary>How many whole turns the wheel makes in each of the three phases: start, fast and stop.</summary>
    public int StartTurns { get; init; } = 1;
    public int FastTurns { get; init; } = 2;
    public int StopTurns { get; init; }

    /// <summary>The seconds for one slow turn. The last part of a turn, up to the slice, takes its share of them.</summary>
    public float SecondsPerTurn { get; init; } = 1;

    /// <summary>How many degrees the wheel turns too far before it moves back. If negative, the wheel first stops too early.</summary>
    public float Overshoot { get; init; } = 10;
    public float SettleSeconds { get; init; } = 0.5f;
}

/// <summary>
/// A prize wheel with a pointer and a frame with lamps. It turns clockwise to a slice. It needs a square size; add the prizes to Slices.
/// </summary>
public sealed class PrizeWheel : SceneObject
{
    private const int LampCount = 12;
    private const float DiscShare = 0.86f, LampRing = 0.458f;

    /// <summary>How many seconds lie at least between two ticks, and at most between two slices of the same turn.</summary>
    private const float ShortestTick = 0.07f, SlowestTick = 0.5f;

    /// <summary>The slices a second at which the wheel begins to blur and is fully blurred, and the strength of the blur then.</summary>
    private const float FirstBlur = 2, FullBlur = 5, MostBlur = 0.94f;

    /// <summary>The same for a wheel with a smear, which needs the blur only at full speed.</summary>
    private const float FirstBlurOfSmear = 4, FullBlurOfSmear = 20;

    /// <summary>The degrees a second up to which a wheel stays sharp, and the seconds of its turn that it is smeared beyond that.</summary>
    private const float SharpPace = 40, Exposure = 0.25f;

    /// <summary>How fast the wheel's blur comes and goes: the share of the full blur by which it can change in a second.</summary>
    private const float BlurringPace = 6;

    private readonly Face sharp, blurred;
    private readonly Smear smear = new() { RelativeSize = Vector2.One };
    private readonly SceneObject lamps = new() { RelativeSize = Vector2.One, IsActive = false };
    private readonly float direction;

    /// <summary>The disc's angle in the last frame, from which the blur is measured.</summary>
    private float lastRotation;
    private int sliceUnderPointer;
    private double lastSliceAt, lastTickAt;

    /// <summary>Creates a wheel. Its slices take the colours in turn, and are counted anticlockwise if countsClockwise is false.</summary>
    public PrizeWheel(int sliceCount, SurfaceColor[] colors, bool countsClockwise = false)
    {
        IsOnePicture = true;
        direction = countsClockwise ? 1 : -1;
        sharp = new(new WheelDrawing(sliceCount, colors, direction, IsBlurred: false)) { RelativeSize = Vector2.One };
        blurred = new(new WheelDrawing(sliceCount, colors, direction, IsBlurred: true)) { RelativeSize = Vector2.One, Alpha = 0 };
        Slices = new SceneObject[sliceCount];
        for (int i = 0; i < sliceCount; i++) Slices[i] = new() { RelativeSize = Vector2.One, Rotation = direction * 360 * i / sliceCount };
        smear.Children.Add(sharp);
        smear.Children.Add(Slices);
        Disc.Children.Add(smear, blurred);
        for (int i = 0; i < LampCount; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / LampCount);
            lamps.Children.Add(new Picture
            {
                Source = "WheelLamp", RelativeSize = new(0.13f), Anchor = Place.Center + LampRing * new Vector2(sin, cos),
            });
        }
        Children.Add(Disc, Frame, lamps, Pointer);
        Components.Add(new MotionBlur(this));
    }

    /// <summary>The part of the wheel that turns.</summary>
    public SceneObject Disc { get; } = new() { Name = "WheelDisc", RelativeSize = new(DiscShare) };

    /// <summary>One object for each slice, as large as the wheel and turned with its slice. Its top is on the slice.</summary>
    public SceneObject[] Slices { get; }

    /// <summary>The picture of the wheel's frame and its middle, which don't turn.</summary>
    public Picture Frame { get; } = new() { Source = "WheelFrame", RelativeSize = Vector2.One };

    public Picture Pointer { get; } = new()
    {
        Source = "WheelPointer", RelativeSize = new(0.19f), Anchor = Place.Top, Pivot = new(0.5f, 0.3f),
    };

    /// <summary>Whether the slices are smeared along the turn, so that one sees them go by, instead of vanishing in the blur.</summary>
    public bool IsSmeared { get; init; }

    /// <summary>The layers of the blurred wheel's picture that are shown, as in Picture.ShownLayers. Empty shows all.</summary>
    public string BlurredLayers { set => blurred.ShownLayers = value; }

    /// <summary>How strongly the wheel is blurred, from 0 to 1.</summary>
    public float Blur => blurred.Alpha;

    public int SliceUnderPointer =>
        ((int)MathF.Round(-direction * Disc.Rotation * Slices.Length / 360) % Slices.Length + Slices.Length) % Slices.Length;

    /// <summary>Shows pictures instead of coloured slices. Slice 0 must be at their top.</summary>
    public void SetPictures(string wheel, string blurredWheel) => (sharp.Source, blurred.Source) = (wheel, blurredWheel);

    public void SetLights(bool areOn) => lamps.IsActive = areOn;

    /// <summary>Puts the slice under the pointer at once. The wheel hasn't turned then, so nothing blurs.</summary>
    public void ShowSlice(int slice)
    {
        Disc.Rotation = lastRotation = AngleOf(slice);
        sliceUnderPointer = slice % Slices.Length;
    }

    /// <summary>
    /// Turns the wheel to a slice. This takes the same time from wherever the wheel stands. The caller can add calls to the returned
    /// sequence, or insert it into another one.
    /// </summary>
    public Sequence SpinTo(int slice, WheelSpin spin)
    {
        float from = Disc.Rotation % 360, lastShare = AngleOf(slice) + spin.Overshoot, slow = 360 * (spin.StartTurns + spin.FastTurns);
        float fast = Math.Min(from + 360 * spin.StartTurns, slow), past = slow + 360 * spin.StopTurns + lastShare;
        return this.NewSequence()
            .Append(TurnBetween(from, fast, spin.StartSeconds).Ease(Ease.InQuad))
            .Append(TurnBetween(fast, slow, spin.FastSeconds))
            .Append(TurnBetween(slow, past, spin.StopSeconds + lastShare / 360 * spin.SecondsPerTurn).Ease(Ease.OutQuad))
            .Append(TurnBetween(past, past - spin.Overshoot, spin.SettleSeconds).Ease(Ease.OutQuad));
    }

    /// <summary>Turns the wheel between two angles, in either direction, for callers who compose the movement themselves.</summary>
    public Tween TurnBetween(float from, float to, float seconds) => Disc.Animate(seconds, t =>
    {
        Disc.Rotation = float.Lerp(from, to, t);
        if (SliceUnderPointer != sliceUnderPointer) Tick(Math.Sign(to - from));
    });

    private float AngleOf(int slice) => (-direction * 360 * (slice % Slices.Length) / Slices.Length + 360) % 360;

    private void Tick(int clockwise)
    {
        sliceUnderPointer = SliceUnderPointer;
        double now = Game.Time.RealNow, gap = now - lastSliceAt;
        lastSliceAt = now;
        if (now - lastTickAt < ShortestTick) return;
        lastTickAt = now;
        Pointer.KillTweens();
        Pointer.Rotation = -22 * clockwise;
        Pointer.RotateTo(0, 0.2f).Ease(Ease.OutBack);
        // The slower the slices pass, the higher the wheel ticks. At the first slice of a turn, the gap is the rest before it.
        float pitch = gap > SlowestTick ? 1 : 1 + 2 * Math.Max(0, (float)gap - ShortestTick);
        Game.Assets.Get<AudioSourceHolder>(nameof(AudioSourceHolder)).PlaySFX(Game.Assets.Get<AudioClip>("WheelTick"), pitch: pitch);
    }

    /// <summary>Blurs the wheel while it turns fast, because its slices would flicker.</summary>
    private sealed class MotionBlur(PrizeWheel wheel) : Component
    {
        protected override void LateUpdate()
        {
            if (Game.Time.Delta <= 0) return;
            float turned = Math.Abs(MathF.IEEERemainder(wheel.Disc.Rotation - wheel.lastRotation, 360)) / 360;
            float slicesPerSecond = turned * wheel.Slices.Length / Game.Time.Delta;
            var (first, full) = wheel.IsSmeared ? (FirstBlurOfSmear, FullBlurOfSmear) : (FirstBlur, FullBlur);
            float blur = MostBlur * Math.Clamp((slicesPerSecond - first) / (full - first), 0, 1);
            float step = BlurringPace * Game.Time.Delta;
            wheel.blurred.Alpha = Math.Clamp(blur, wheel.blurred.Alpha - step, wheel.blurred.Alpha + step);
            if (wheel.IsSmeared) wheel.smear.Degrees = Exposure * Math.Max(0, 360 * turned / Game.Time.Delta - SharpPace);
            wheel.lastRotation = wheel.Disc.Rotation;
        }
    }

    private sealed class Face(Drawing colored) : Picture
    {
        protected override Drawing? CreateDrawing() => Source == "" ? colored : base.CreateDrawing();
    }

    private sealed record WheelDrawing(int Count, SurfaceColor[] Colors, float Direction, bool IsBlurred) : Drawing
    {
        public override void Draw(SKCanvas canvas, SKSize size)
        {
            float radius = Math.Min(size.Width, size.Height) / 2, step = 360f / Count;
            var circle = new SKRect(-radius, -radius, radius, radius);
            using var paint = new SKPaint { IsAntialias = true };
            using var line = new SKPaint
            {
                IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = radius * 0.016f, Color = PaletteColors.GoldLight,
            };
            canvas.Translate(size.Width / 2, size.Height / 2);
            canvas.RotateDegrees(-90);
            if (IsBlurred)
            {
                // In a fast wheel, each point shows all slices at once. That gives rings, which look the same at every angle and don't
                // flicker.
                SKColor[] slices = [.. Enumerable.Range(0, Count).Select(ColorAt).Select(Middle)], rings = [Mean(slices), .. slices.Distinct()];
                for (int i = 1; i < rings.Length; i++) rings[i] = Engine.Colors.Mix(rings[0], rings[i], 0.5f);
                using (paint.Shader = SKShader.CreateRadialGradient(default, radius, rings, SKShaderTileMode.Clamp))
                    canvas.DrawOval(circle, paint);
                return;
            }
            for (int i = 0; i < Count; i++)
            {
                using (paint.Shader = SKShader.CreateRadialGradient(default, radius, [ColorAt(i).Dark, ColorAt(i).Light], [0.25f, 1],
                    SKShaderTileMode.Clamp))
                    canvas.DrawArc(circle, Direction * i * step - step / 2, step, useCenter: true, paint);
            }
            for (int i = 0; i < Count; i++) canvas.DrawArc(circle, i * step - step / 2, step, useCenter: true, line);
        }

        private static SKColor Middle(SurfaceColor color) => Engine.Colors.Mix(color.Light, color.Dark, 0.4f);

        /// <summary>The average of the colours, mixed as the eye mixes light.</summary>
        private static SKColor Mean(SKColor[] colors)
        {
            return new(Mix(static color => color.Red), Mix(static color => color.Green), Mix(static color => color.Blue));

            byte Mix(Func<SKColor, int> part) => (byte)Math.Sqrt(colors.Average(color => part(color) * part(color)));
        }

        private SurfaceColor ColorAt(int slice) => Colors[slice % Count % Colors.Length];
    }
}
