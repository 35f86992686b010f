using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>
/// Lets what the reels have won fly to its counter, one piece after the other. Each piece bursts out, stays in the air for a moment, and
/// flies on a curve with a trail. At each landing, the counter jumps and a sound is played, a little higher each time.
/// </summary>
public sealed class RewardFlight : Component
{
    private const float BurstSeconds = 0.24f, FlightSeconds = 0.42f, RowSeconds = 0.55f, ShortestSoundGap = 0.04f;
    private const float TurnsASecond = 1.3f;

    /// <summary>The pitches of the landing sounds: the notes of the C major pentatonic scale, which all sounds of the game use.</summary>
    private static readonly float[] Pitches = [1, 9 / 8f, 5 / 4f, 3 / 2f, 5 / 3f, 2];

    public AudioSourceHolder AudioSourceHolder = null!;

    /// <summary>The pictures of a piece as it turns, from its front to its edge. With a single picture, the piece doesn't turn.</summary>
    public required string[] Views;
    public required GameObjectLocator Target;
    public float PieceSize = 66;

    public AudioClip? LandingSound;

    /// <summary>Called for each won piece that lands at its counter, with its number from 0. Ended is called after the last one.</summary>
    public Action<int> Landed = static _ => { };
    public Action Ended = static () => { };

    private readonly Particles trail = new()
    {
        Sources = ["Glow"], PictureSize = new(38, 50), Lifetime = new(0.18f, 0.28f), SizeOverLife = static life => 1 - life,
        Palette = [PaletteColors.GoldLight, PaletteColors.Gold], PlaysWhenShown = false, StaysBehind = true, TrailStep = 9,
    };
    private readonly Particles sparks = new()
    {
        Sources = ["Sparkle"], PictureSize = new(14, 30), Speed = new(60, 220), Drag = 3, Lifetime = new(0.25f, 0.45f),
        SizeOverLife = static life => 1 - life, PlaysWhenShown = false, StaysBehind = true, Anchor = Place.TopLeft,
    };
    private readonly List<Piece> pieces = [];
    private Drawing[] views = [];
    private int flying, landed;
    private double lastSound;

    public bool IsOn => flying > 0;

    /// <summary>Sends "count" pieces, divided evenly among these places on the canvas. Pieces that still fly land at once.</summary>
    public void Send(int count, ReadOnlySpan<Vector2> places)
    {
        Finish();
        (flying, landed) = (count, 0);
        while (pieces.Count < count) AddPiece();
        var random = Game.Random;
        var target = Object.ToLocal(Target.ObjectHeld!.CanvasPosition);
        for (int i = 0; i < count; i++)
        {
            var piece = pieces[i];
            piece.Start = Object.ToLocal(places[i % places.Length]);
            // The pieces spread evenly around the symbol, a little more upwards than downwards.
            var (sin, cos) = MathF.SinCos((i + random.NextSingle()) * 2 * MathF.PI / count);
            piece.Top = piece.Start + new Vector2(cos * 150, sin * 130 - 50) * (0.7f + 0.5f * random.NextSingle());
            piece.Top.X = Math.Clamp(piece.Top.X, PieceSize / 2, GameHost.CanvasSize.X - PieceSize / 2);
            piece.Target = target;
            piece.TrailEnd = Object.ToCanvas(piece.Top);
            // Each piece flies in a curve on its own side, so that the paths spread like a fountain.
            float side = Math.Sign(piece.Top.X - target.X) * (60 + 90 * random.NextSingle());
            piece.Bend = Vector2.Lerp(piece.Top, target, 0.35f) + new Vector2(side, 70);
            piece.Bend.X = Math.Clamp(piece.Bend.X, 0, GameHost.CanvasSize.X);
            piece.Leaves = BurstSeconds + RowSeconds * i / count;
            piece.Turn = random.NextSingle();
            (piece.Age, piece.IsActive, piece.Scale) = (0, true, Vector2.Zero);
        }
    }

    /// <summary>Lets all flying pieces land at their counter at once.</summary>
    public void Finish()
    {
        if (flying == 0) return;
        foreach (var piece in pieces) piece.IsActive = false;
        while (landed < flying) Landed(landed++);
        flying = 0;
        Ended();
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(trail, sparks);
        views = Array.ConvertAll(Views, source => Game.Pictures.FromFile(source));
        foreach (var view in views) Game.Pictures.Prepare(view, new Vector2(PieceSize));
    }

    protected override void Update()
    {
        if (flying == 0) return;
        for (int i = 0; i < pieces.Count && flying > 0; i++)
            if (pieces[i].IsActive) Move(pieces[i]);
    }

    private void Move(Piece piece)
    {
        piece.Age += Game.Time.Delta;
        float way = (piece.Age - piece.Leaves) / FlightSeconds;
        if (way >= 1)
        {
            Land(piece);
            return;
        }
        if (way <= 0)
        {
            float burst = Ease.OutCubic(Math.Min(1, piece.Age / BurstSeconds));
            piece.Position = Vector2.Lerp(piece.Start, piece.Top, burst) + new Vector2(0, 5 * MathF.Sin((piece.Age + piece.Turn) * 9));
            piece.Scale = new Vector2(Math.Min(1, 0.3f + burst));
        }
        else
        {
            float t = Ease.InQuad(way), rest = 1 - t;
            piece.Position = rest * rest * piece.Top + 2 * rest * t * piece.Bend + t * t * piece.Target;
            piece.Scale = new Vector2(1 - 0.25f * t);
            piece.TrailEnd = trail.LeaveTrail(piece.TrailEnd, piece.CanvasPosition);
        }
        piece.Show(views, piece.Turn + piece.Age * TurnsASecond);
    }

    private void Land(Piece piece)
    {
        piece.IsActive = false;
        Target.ObjectHeld!.Bump();
        sparks.Position = piece.Target;
        sparks.Emit(2);
        PlayLanding();
        Landed(landed++);
        if (landed < flying) return;
        flying = 0;
        Ended();
    }

    private void PlayLanding()
    {
        if (LandingSound == null || Game.Time.Now - lastSound < ShortestSoundGap) return;
        lastSound = Game.Time.Now;
        AudioSourceHolder.PlaySFX(LandingSound, pitch: Pitches[landed * Pitches.Length / flying]);
    }

    private void AddPiece()
    {
        var piece = new Piece { Size = new Vector2(PieceSize), Anchor = Place.TopLeft, IsActive = false };
        pieces.Add(piece);
        Object.Children.Add(piece);
    }

    private sealed class Piece : Picture
    {
        public Vector2 Start, Top, Bend, Target, TrailEnd;
        public float Age, Leaves, Turn;

        private Drawing? view;

        public void Show(Drawing[] views, float turns)
        {
            float facing = MathF.Cos(turns * 2 * MathF.PI);
            Set(ref view, views[(int)((1 - Math.Abs(facing)) * (views.Length - 0.01f))]);
            if (views.Length > 1 && facing < 0) Scale *= new Vector2(-1, 1);
        }

        protected override Drawing? CreateDrawing() => view;
    }
}
