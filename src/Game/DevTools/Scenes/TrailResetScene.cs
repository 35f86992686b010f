/*
 * Tries out the milestone bar of the trail game without a board. The spin button calls Walk, which
 * moves the step in TrailConfig, copies it to the step variable and the status line, and then
 * raises the event for the movement. TestTrailGame resets the config and the bar separately, so
 * that each reset can be seen alone.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Shows the milestones of the trail game without its board. The spin button moves the player along them.</summary>
public sealed class TrailResetScene : ToolScene
{
    private const int Missions = 6, StepsToMilestone = 40, Stride = 25;

    public TrailConfig TrailConfig = null!;
    public IntVariable TrailPiggyTrailStepNumber = null!;

    protected override SceneObject[] Compose()
    {
        // The goals count steps from the start of the trail: 40, 80 and so on up to 240.
        MadeUp.FillMissions(TrailConfig, Missions, static i => (i + 1) * StepsToMilestone, Trigger.TrailGameMilestoneReward);
        var test = Script(new TestTrailGame { ProgressBar = new() });
        var key = new TrailButtonController { ButtonActions = Walk, Object = { Position = new(120, 380) } };
        Ground.Children.Add(test.ProgressBar, key);
        Script(new TestSceneBaseScript { Actions = test.SetProgressBarToInitial });
        // The joined action of "Reset config" runs in order: FollowConfig comes second and so
        // reports step 0. The bar isn't reset by it.
        return
        [
            Controls.Button("Reset config", (Action)test.ResetConfig + FollowConfig),
            Controls.Button("Reset bar", test.SetProgressBarToInitial),
        ];
    }

    private void Walk()
    {
        // The last goal is the limit: after nine moves the step is 225, and the tenth stops at 240
        // instead of 250.
        TrailConfig.CurrentTrailStep = Math.Min(TrailConfig.CurrentTrailStep + Stride, Missions * StepsToMilestone);
        // The step variable must be up to date before the event, because listeners may read it.
        FollowConfig();
        Raises("StewardMovementOnTrailUpdated")();
    }

    private void FollowConfig()
    {
        TrailPiggyTrailStepNumber.Value = TrailConfig.CurrentTrailStep;
        Status.Value = $"Step {TrailConfig.CurrentTrailStep}";
    }
}

public sealed class TestTrailGame : Component
{
    public TrailConfig TrailConfig = null!;

    public required TrailGameProgressBarController ProgressBar { get; init; }

    public void ResetConfig() =>
        (TrailConfig.CurrentTrailStep, TrailConfig.CurrentMilestoneIndex, TrailConfig.CurrentMissionIndex) = (0, 0, 0);

    public void SetProgressBarToInitial() => ProgressBar.InitialProgressBarUpdate();
}
