/*
 * Tries out two things on the slot screen: the bar of the live event, and rewards placed in the
 * world. MakeUp gives the event its missions and end time and then resets it, and "Add points"
 * raises the event for the particle animation. TestSceneWorldObjects puts the event's progress
 * back to the start. The rewards are independent of this: Deal replaces them at the beginning and
 * at each click.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Shows the progress bar of the live event on the slot screen, and rewards as objects of the world.</summary>
public sealed class WorldObjectsScene : FeatureScene
{
    private const int Missions = 5, Goal = 100, Points = 30;

    public LiveEventConfig LiveEventConfig = null!;
    public IntVariable SpinEventItemAmount = null!;

    private readonly TestSceneWorldObjects objects = new();
    private readonly WorldRewardHolder rewards = new() { Size = new(200), Position = new(0, -500), Layer = ControlsLayer };

    protected override SceneObject[] Compose()
    {
        Ground.IsActive = false;
        Object.Children.Add(rewards);
        Script(objects);
        return
        [
            Controls.Button("Add points", WhenFree(AddPoints)), Controls.Button("Reset", WhenFree(Reset)), Controls.Button("Rewards", Deal),
        ];
    }

    protected override void MakeUp()
    {
        MadeUp.FillMissions(LiveEventConfig, Missions, static _ => Goal, Trigger.EventReward);
        LiveEventConfig.IsAvailable = true;
        LiveEventConfig.SetEndTime(MockPlayerData.Tomorrow);
        // Comes last, because it announces the config that the lines above fill.
        Reset();
    }

    protected override void Begin() => Deal();

    private void Reset()
    {
        // The progress is set back before the response is raised, so that listeners read the new
        // values.
        objects.SetLiveEventConfig();
        Raises("ResponseConfigLiveEvent")();
    }

    /// <summary>Adds points to the live event, but never completes a mission, because that needs a real spin.</summary>
    private void AddPoints()
    {
        // Stops one point short of the goal. From 0 the clicks add 30, 30, 30 and then 9, which
        // makes 99; the next amount is 0, and the method ends without an animation.
        SpinEventItemAmount.Value = (int)Math.Min(Points, Goal - 1 - LiveEventConfig.CurrentPoint);
        if (SpinEventItemAmount.Value <= 0) return;
        // The points are added before the event is raised, so listeners find the new total in the
        // config and the gain in SpinEventItemAmount.
        LiveEventConfig.CurrentPoint += SpinEventItemAmount.Value;
        Raises("PlayLiveEventParticleAnimation")();
    }

    private void Deal()
    {
        // The upper bound is exclusive, so one to three rewards are made up.
        var items = Enumerable.Range(0, Game.Random.Next(1, 4)).Select(_ => MadeUp.RandomizeReward(Game.Random));
        rewards.SetRewards(new(null, null, [.. items]));
        rewards.SetScaleForCurrentlyActiveWorldRewardObjectsCount();
        rewards.RepositionForCurrentlyActiveWorldRewardObjectsCount();
    }
}

public sealed class TestSceneWorldObjects : Component
{
    public LiveEventConfig LiveEventConfig = null!;

    /// <summary>
    /// Clears the progress but keeps the missions, their goals and the end time, so the same event
    /// can be played again.
    /// </summary>
    public void SetLiveEventConfig()
    {
        (LiveEventConfig.CurrentPoint, LiveEventConfig.CurrentMissionIndex, LiveEventConfig.CurrentMilestoneIndex) = (0, 0, 0);
        (LiveEventConfig.EventIndex, LiveEventConfig.IsCompleted) = (1, false);
    }
}
