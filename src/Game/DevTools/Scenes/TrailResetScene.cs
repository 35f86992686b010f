using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.Game.DevTools;

/// <summary>The trail's column of milestones, without the board. The key walks along it.</summary>
public sealed class TrailResetScene : ToolScene
{
    private const int Missions = 6, StepsToMilestone = 40, Stride = 25;

    public VizivUrizConfig VizivUrizConfig = null!;
    public IntVariable VizivUrizPiggyTrailStepNumber = null!;

    protected override SceneObject[] Compose()
    {
        MadeUp.FillMissions(VizivUrizConfig, Missions, static i => (i + 1) * StepsToMilestone, Trigger.TrailGameMilestoneReward);
        var test = Script(new TestVizivUrizGame { ProgressBar = new() });
        var key = new VizivUrizButtonController { ButtonActions = Walk, Object = { Position = new(120, 380) } };
        Ground.Children.Add(test.ProgressBar, key);
        Script(new TestSceneBaseScript { Actions = test.SetProgressBarToInitial });
        return
        [
            Controls.Button("Reset config", (Action)test.ResetConfig + FollowConfig),
            Controls.Button("Reset bar", test.SetProgressBarToInitial),
        ];
    }

    private void Walk()
    {
        VizivUrizConfig.CurrentTrailStep = Math.Min(VizivUrizConfig.CurrentTrailStep + Stride, Missions * StepsToMilestone);
        FollowConfig();
        Raises("StewardMovementOnTrailUpdated")();
    }

    private void FollowConfig()
    {
        VizivUrizPiggyTrailStepNumber.Value = VizivUrizConfig.CurrentTrailStep;
        Status.Value = $"Step {VizivUrizConfig.CurrentTrailStep}";
    }
}

public sealed class TestVizivUrizGame : Component
{
    public VizivUrizConfig VizivUrizConfig = null!;

    public required VizivUrizGameProgressBarController ProgressBar { get; init; }

    public void ResetConfig() =>
        (VizivUrizConfig.CurrentTrailStep, VizivUrizConfig.CurrentMilestoneIndex, VizivUrizConfig.CurrentMissionIndex) = (0, 0, 0);

    public void SetProgressBarToInitial() => ProgressBar.InitialProgressBarUpdate();
}
