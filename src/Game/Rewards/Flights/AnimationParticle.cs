/*
 * Draws one reusable token that seems to turn while it flies. SetReward prepares it for a flight,
 * and must come before Advance, which picks the drawing for the current angle and extends the
 * trail.
 */
using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Rewards;

/// <summary>A token that flies over the screen. While it is inactive, it can be used for the next flight.</summary>
internal sealed class AnimationParticle : Picture
{
    private const float TurnsASecond = 1.3f;
    public static readonly Vector2 FullSize = new(108);

    private string[] views = [];
    private Drawing[] drawings = [];
    private Drawing? view;
    private float turns;
    private bool hasTrail;
    private Vector2 trailEnd;

    public AnimationParticle() => Size = FullSize;

    public void SetReward(ParticleHandler flight, Vector2 canvasPoint, float scale)
    {
        // Loads the drawings again only if the last flight had other views.
        if (!views.AsSpan().SequenceEqual(flight.Views))
            drawings = Array.ConvertAll(flight.Views, source => Game.Pictures.FromFile(source));
        views = flight.Views;
        hasTrail = flight.HasTrailAnimation;
        turns = Game.Random.NextSingle();
        IsActive = true;
        Alpha = 1;
        Scale = new Vector2(scale);
        CanvasPosition = canvasPoint;
        // Without this, the trail would begin where the token's last flight ended.
        trailEnd = canvasPoint;
        Set(ref view, drawings[0]);
    }

    public void Advance(float seconds, Particles trail)
    {
        if (hasTrail) trailEnd = trail.LeaveTrail(trailEnd, CanvasPosition);
        turns += seconds * TurnsASecond;
        float facing = Math.Abs(MathF.Cos(turns * 2 * MathF.PI));
        // With 4 drawings, the front (facing 1) gives 0 and the edge (facing 0) gives 3.99, so
        // index 3. Without the 0.01 the edge would give 4, past the end.
        Set(ref view, drawings[(int)((1 - facing) * (drawings.Length - 0.01f))]);
    }

    protected override Drawing? CreateDrawing() => view;
}
