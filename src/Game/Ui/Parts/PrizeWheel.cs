using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Ui;

/// <summary>How a wheel gets to its slice: it gathers speed, runs, slows down to a little past the slice, and settles back.</summary>
public sealed record WheelSpin(float StartSeconds, float FastSeconds, float StopSeconds)
{
    /// <summary>Whole turns in each of the three phases.</summary>
    public int StartTurns { get; init; } = 1;
    public int FastTurns { get; init; } = 2;
    public int StopTurns { get; init; }

    /// <summary>The last part of a turn, up to the slice, adds its share of this to the stop.</summary>
    public float SecondsPerTurn { get; init; } = 1;

    /// <summary>Degrees past the slice; below 0 the wheel stops short of it and creeps on.</summary>
    public float Overshoot { get; init; } = 10;
    public float SettleSeconds { get; init; } = 0.5f;
}

/// <summary>
/// A wheel under a pointer, in a frame with lamps. It turns clockwise to a slice. Give it a square size, and put the prizes on Slices.
/// </summary>
public sealed class PrizeWheel : SceneObject
{
    private const int LampCount = 12;
    private const float DiscShare = 0.86f, LampRing = 0.458f, ShortestTick = 0.07f;

    /// <summary>Slices a second at which they begin to run into each other, and from which on no more than a glimpse of them is left.</summary>
    private const float FirstBlur = 2, FullBlur = 5, MostBlur = 0.94f;

    /// <summary>
    /// How fast the blur comes and goes, in shares a second. Between two turns of one spin a wheel may stand for a picture, which would flash.
    /// </summary>
    private const float BlurringPace = 6;

    private readonly Face sharp, blurred;
    private readonly SceneObject lamps = new() { RelativeSize = Vector2.One, IsActive = false };
    private readonly float direction;

    /// <summary>The disc's angle in the last frame, from which the blur is measured.</summary>
    private float lastRotation;
    private int sliceUnderPointer;
    private double lastTickAt;

    /// <summary>The colours go round in turn. Slice 1 comes to the pointer next, unless the slices are counted clockwise.</summary>
    public PrizeWheel(int sliceCount, SurfaceColor[] colors, bool countsClockwise = false)
    {
        IsOnePicture = true;
        direction = countsClockwise ? 1 : -1;
        sharp = new(new WheelDrawing(sliceCount, colors, direction, IsBlurred: false)) { RelativeSize = Vector2.One };
        blurred = new(new WheelDrawing(sliceCount, colors, direction, IsBlurred: true)) { RelativeSize = Vector2.One, Alpha = 0 };
        Slices = new SceneObject[sliceCount];
        for (int i = 0; i < sliceCount; i++) Slices[i] = new() { RelativeSize = Vector2.One, Rotation = direction * 360 * i / sliceCount };
        Disc.Children.Add(sharp);
        Disc.Children.Add(Slices);
        Disc.Children.Add(blurred);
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

    /// <summary>What turns.</summary>
    public SceneObject Disc { get; } = new() { Name = "WheelDisc", RelativeSize = new(DiscShare) };

    /// <summary>Each is as large as the disc and turned to its slice: what stands at its top lies on the slice.</summary>
    public SceneObject[] Slices { get; }

    /// <summary>Ring and hub.</summary>
    public Picture Frame { get; } = new() { Source = "WheelFrame", RelativeSize = Vector2.One };

    public Picture Pointer { get; } = new()
    {
        Source = "WheelPointer", RelativeSize = new(0.19f), Anchor = Place.Top, Pivot = new(0.5f, 0.3f),
    };

    /// <summary>From 0, sharp, to 1.</summary>
    public float Blur => blurred.Alpha;

    public int SliceUnderPointer =>
        ((int)MathF.Round(-direction * Disc.Rotation * Slices.Length / 360) % Slices.Length + Slices.Length) % Slices.Length;

    /// <summary>Pictures in place of the colours, with slice 0 at the top.</summary>
    public void SetPictures(string wheel, string blurredWheel) => (sharp.Source, blurred.Source) = (wheel, blurredWheel);

    public void SetLights(bool areOn) => lamps.IsActive = areOn;

    /// <summary>Puts the slice under the pointer at once. The wheel hasn't turned then, so nothing blurs.</summary>
    public void ShowSlice(int slice)
    {
        Disc.Rotation = lastRotation = AngleOf(slice);
        sliceUnderPointer = slice % Slices.Length;
    }

    /// <summary>
    /// From wherever it stands, in the time that it takes from slice 0: what it has turned already, it need not turn while it runs fast.
    /// The caller adds his own calls to the sequence, or inserts it into one of his.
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

    /// <summary>One turn between two angles, in either direction, for a caller who composes the spin himself.</summary>
    public Tween TurnBetween(float from, float to, float seconds) => Disc.Animate(seconds, t =>
    {
        Disc.Rotation = float.Lerp(from, to, t);
        if (SliceUnderPointer != sliceUnderPointer) Tick(Math.Sign(to - from));
    });

    private float AngleOf(int slice) => (-direction * 360 * (slice % Slices.Length) / Slices.Length + 360) % 360;

    private void Tick(int clockwise)
    {
        sliceUnderPointer = SliceUnderPointer;
        if (Game.Time.RealNow - lastTickAt < ShortestTick) return;
        lastTickAt = Game.Time.RealNow;
        Pointer.KillTweens();
        Pointer.Rotation = -22 * clockwise;
        Pointer.RotateTo(0, 0.2f).Ease(Ease.OutBack);
        this.PlaySound("WheelTick");
    }

    /// <summary>The eye can't follow a fast wheel and sees rings, however it was set in motion. Slices would flicker.</summary>
    private sealed class MotionBlur(PrizeWheel wheel) : Component
    {
        protected override void LateUpdate()
        {
            if (Game.Time.Delta <= 0) return;
            float turned = Math.Abs(MathF.IEEERemainder(wheel.Disc.Rotation - wheel.lastRotation, 360)) / 360;
            float slicesPerSecond = turned * wheel.Slices.Length / Game.Time.Delta;
            float blur = MostBlur * Math.Clamp((slicesPerSecond - FirstBlur) / (FullBlur - FirstBlur), 0, 1);
            float step = BlurringPace * Game.Time.Delta;
            wheel.blurred.Alpha = Math.Clamp(blur, wheel.blurred.Alpha - step, wheel.blurred.Alpha + step);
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
                // Each point of a fast wheel shows all slices at once. Rings look the same however they are turned, so nothing flickers.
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

        /// <summary>As the eye mixes light.</summary>
        private static SKColor Mean(SKColor[] colors)
        {
            return new(Mix(static color => color.Red), Mix(static color => color.Green), Mix(static color => color.Blue));

            byte Mix(Func<SKColor, int> part) => (byte)Math.Sqrt(colors.Average(color => part(color) * part(color)));
        }

        private SurfaceColor ColorAt(int slice) => Colors[slice % Count % Colors.Length];
    }
}
