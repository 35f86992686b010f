using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Rewards;

/// <summary>The flights of stars. The stars of a new card or outfit fly to the top bar one after the other.</summary>
public sealed partial class RewardParticleHandler
{
    private const float SecondsBetweenStars = 0.2f, StarSeconds = 1, StarsEndAfter = 1.75f, HurriedStarSpeed = 1.25f, StarScale = 0.7f;
    private const int MostStars = 50;

    public IntVariable ParticleCountToAnimate = null!;

    /// <summary>Where the stars come from, in world units. Only the first point counts. Without one it is the screen's middle.</summary>
    public ListVariable<Vector2> ParticleStartPositions = null!;
    public GameEvent StarFitPlace = null!, AnimationEndStarParticles = null!;

    private Sequence? ongoingStarParticleSequences;
    private int starFlights;

    private BaseObjectID StarLock => new($"{((BaseObjectID)this).ID} stars");

    [Hears("PlayStarParticleAnimation")]
    public void PlayStarParticleAnimation()
    {
        int count = Math.Min(ParticleCountToAnimate.Value, MostStars);
        if (count < 1)
        {
            AnimationEndStarParticles.Raise();
            return;
        }
        starFlights++;
        LockStateController.Lock(StarLock, LockTypes.Animation);
        var origin = ParticleStartPositions.Value.FirstOrDefault();
        ongoingStarParticleSequences = NewSequence();
        for (int i = 0; i < count; i++)
            FlyStar(ongoingStarParticleSequences, i * SecondsBetweenStars, YUp.OnCanvas(origin.X, origin.Y + 0.8f));
        ongoingStarParticleSequences.Call((count - 1) * SecondsBetweenStars + StarsEndAfter, EndStars);
    }

    [Hears("SpeedUpStarParticleAnimation")]
    public void SpeedUpStarParticleAnimations() => ongoingStarParticleSequences?.TimeScale = HurriedStarSpeed;

    /// <summary>Adds the flight of a star to the sequence. The star first dips, as if to take a run-up.</summary>
    private void FlyStar(Sequence timeline, float leaves, Vector2 start)
    {
        var target = RewardFlights.Shown(RewardFlights.Targets["star"]);
        var end = TokenFlights.PlaceOf(target);
        var star = tokens.Take(RewardFlights.StringAnimationDataHolder["star"], start, scale: 0);
        Vector2 dip = new((start.X + end.X) / 2, start.Y + 2 * YUp.Unit), below = new(end.X, (start.Y + end.Y + TokenFlights.Middle.Y) / 3);
        timeline
            .Call(leaves, () => star.Scale = new Vector2(StarScale))
            .Insert(leaves, star.CurveTo(dip, below, end, StarSeconds).Ease(Ease.InQuad))
            .Call((double)leaves + StarSeconds, () =>
            {
                tokens.Land(star, target);
                StarFitPlace.Raise();
            });
    }

    private void EndStars()
    {
        if (--starFlights == 0) LockStateController.Unlock(StarLock);
        AnimationEndStarParticles.Raise();
    }
}
