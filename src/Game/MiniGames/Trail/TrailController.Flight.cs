using Bistro.Engine;

namespace Bistro.Game.MiniGames;

/// <summary>
/// Plays a very long move of the steward as a flight over the board. Clouds hide how the board changes to the place where he lands.
/// </summary>
public sealed partial class TrailController
{
    private const float FlightStartDelay = 0.4f, SecondsPerBase = 0.625f, LongestFlight = 8, FlightTimeWithoutClouds = 0.2f;
    private const float LandingSwaySeconds = 1, ProgressInterval = 0.1f;

    /// <summary>The part of the flight, from 0 to 1, after which clouds cover the board.</summary>
    private const float RepositionShare = 0.2f;

    public GameEvent StewardMovementOnTrailUpdated = null!;

    private bool isPathAtLandingPlace;

    /// <summary>Draws the pictures of a flight in advance, so that it doesn't stutter.</summary>
    private void PrepareFastForwardingTilesPool()
    {
        trailBasesForFastScrolling[0].PreparePictures();
        sky.Prepare();
        clouds.Prepare();
        steward.PrepareFlight();
    }

    private void PrepareFastForwarding()
    {
        CurrentTrailPathTile.ExtinguishPathTile();
        TrailAudioManager.StartPlayingStewardFastRunning();
        int start = stewardsCurrentTrailStep + 1, passes = shouldDoubleMove ? 2 : 1;
        int steps = Math.Min(TrailOutcomeValue.Value, (TrailConfig.TrailLength - start) / passes);

        // After a double move, the server's step is the one after both moves.
        int landing = TrailConfig.CurrentTrailStep - (shouldDoubleMove ? steps : 0);
        int skippedBases = Math.Max(0, (steps + start % TileCount - TileCount - 1) / TileCount);
        float seconds = Math.Min(SecondsPerBase * skippedBases, LongestFlight);

        isPathAtLandingPlace = false;
        PrepareFastForwardingTiles(start / TileCount, landing / TileCount - 1 - start / TileCount);
        FastForwardPiggyAnimation();
        MoveStewardToFastForwardEndPosition(landing, seconds);
        StartRoutine(UpdateStewardMovementsWithIntervals(seconds));
        StartRoutine(ControlCloudsRegardingFlightDuration(seconds));
        MoveTrailBaseObjectsToFastForwardTarget(start, landing, seconds);
    }

    private void FastForwardPiggyAnimation()
    {
        steward.Face(-steward.Object.Position.X);
        steward.StartFlying();
    }

    private void MoveTrailBaseObjectsToFastForwardTarget(int start, int landing, float seconds)
    {
        Object.Animate(seconds, share =>
        {
            TrailPiggyTrailStepNumber.Value = (int)float.Lerp(start, landing, share);
            if (share >= RepositionShare) RepositionBaseTilesWithDelay(landing);
        }).Delay(FlightStartDelay);
        AdvanceBaseObjects(landing, seconds).Delay(FlightStartDelay).OnComplete(() => EndOfFastScrolling(landing));
    }

    /// <summary>Prepares the sections of the board that a flight shows: half of them at its start, the others at its end.</summary>
    private void PrepareFastForwardingTiles(int firstBase, int tileBaseAmountToFastForward)
    {
        sky.IsActive = true;
        for (int i = 0; i < FlightBaseCount; i++)
        {
            int offset = i < FlightBaseCount / 2 ? i : tileBaseAmountToFastForward - FlightBaseCount + i;
            bool isCoveredByFirstHalf = i >= FlightBaseCount / 2 && offset is >= 0 and < FlightBaseCount / 2;
            if (!isCoveredByFirstHalf) PrepareBaseForFastForwarding(i, firstBase + offset);
        }
    }

    private void PrepareBaseForFastForwarding(int copy, int currentBaseIndexToSet)
    {
        trailBasesForFastScrolling[copy].PlaceAt(currentBaseIndexToSet);
        trailBasesForFastScrolling[copy].Toggle(true);
    }

    private void MoveStewardToFastForwardEndPosition(int landing, float seconds)
    {
        var figure = steward.Object;
        figure.CompleteTweens();
        var (from, to) = (figure.Position, TrailPath.StepPosition(landing));
        int sways = Math.Max(1, (int)((seconds - LandingSwaySeconds) / SecondsPerBase));
        float lastX = sways % 2 == 0 ? from.X : -from.X;
        figure.NewSequence()
            .Insert(FlightStartDelay, figure.Animate(SecondsPerBase, share => SetX(float.Lerp(from.X, -from.X, share)))
                .Ease(Ease.InOutSine).Loop(sways, LoopKind.Yoyo))
            .Append(figure.Animate(LandingSwaySeconds, share => SetX(float.Lerp(lastX, to.X, share))).Ease(Ease.InQuad));
        figure.Animate(seconds, share => figure.Position = figure.Position with { Y = float.Lerp(from.Y, to.Y, share) })
            .Delay(FlightStartDelay);

        void SetX(float x) => figure.Position = figure.Position with { X = x };
    }

    private IEnumerator<Wait> UpdateStewardMovementsWithIntervals(float seconds)
    {
        yield return Wait.Seconds(FlightStartDelay);
        for (int left = (int)(0.9 * seconds / ProgressInterval); left >= 0; left--)
        {
            StewardMovementOnTrailUpdated.Raise();
            yield return Wait.Seconds(ProgressInterval);
        }
    }

    private IEnumerator<Wait> ControlCloudsRegardingFlightDuration(float seconds)
    {
        yield return Wait.Seconds(FlightStartDelay + FlightTimeWithoutClouds);
        clouds.CloudsIn();
        yield return Wait.Seconds(Math.Max(0, seconds - 2 * FlightTimeWithoutClouds));
        clouds.CloudsOut();
    }

    /// <summary>Prepares the two sections of the board where the steward will land.</summary>
    private void RepositionBaseTilesWithDelay(int landing)
    {
        if (!isPathAtLandingPlace) CarryPathFrom(Math.Max(0, landing / TileCount - 1));
        isPathAtLandingPlace = true;
        UpdateBasePositions();
    }

    private void EndOfFastScrolling(int landing)
    {
        DisableFastScrollTiles();
        SetStep(landing);
        RepositionBaseTilesWithDelay(landing);
        currentlyMovedManySteps = totalStepsToMove;
        StewardMovementOnTrailUpdated.Raise();
        steward.StopFlying();
        TrailAudioManager.StopPlayingStewardFastRunning();
        foreach (var section in trailBases) section.CollectGiftBoxesUpTo(landing);
        if (!shouldDoubleMove && CurrentTrailPathTile.IsCurrentTileRewardDoubleMove) CurrentTrailPathTile.SetTileRewardData(null, 1);
        if (landing < TrailConfig.TrailLength) CheckMovementCompleted();
        else
        {
            steward.Stop();
            trailBaseEnding.PlayChestOpeningAnimation();
            Invoke(CheckMovementCompleted, 1.5f);
        }
    }

    private void DisableFastScrollTiles()
    {
        sky.IsActive = false;
        foreach (var section in trailBasesForFastScrolling) section.Toggle(false);
    }
}
