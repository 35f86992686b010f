using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The small world of the shell game, with a ring of numbered steps around it. The current step is at the top.</summary>
public sealed class ShellGameRing : SceneObject
{
    private const int NodeCount = 15, NodesAhead = 11;
    private const float ThetaBase = 360f / NodeCount, Radius = 3.4f * YUp.Unit, WorldRotateDegreeForStep = 60;

    private readonly SceneObject nodeHolder = new();
    private readonly (Picture Plate, Text Number)[] shellNodes = new (Picture, Text)[NodeCount];
    private ShellGameData data = null!;

    public ShellGameRing()
    {
        Children.Add(World, nodeHolder);
        for (int i = 0; i < NodeCount; i++)
        {
            float angle = float.DegreesToRadians(i * ThetaBase);
            var number = new Text { Size = new(80, 56), FontSize = 42, Style = PanelColor.Night.TextStyle };
            var plate = new Picture
            {
                Source = "shell/TourNode", Size = new(106), Position = Radius * new Vector2(MathF.Sin(angle), -MathF.Cos(angle)),
                Rotation = i * ThetaBase, IsActive = false, Children = { number },
            };
            shellNodes[i] = (plate, number);
            nodeHolder.Children.Add(plate);
        }
    }

    public Picture World { get; } = new() { Size = new(1080) };
    public SceneObject FirstNode => shellNodes[0].Plate;

    /// <summary>Shows the last three steps of the game. The opening begins there, to show the player where the jackpot is.</summary>
    public void ShowLastSteps(ShellGameData game)
    {
        data = game;
        for (int back = 0; back < 3; back++) Show((NodeCount - back) % NodeCount, data.LastStep - back);
    }

    public void SpinBack(float seconds)
    {
        foreach (var (plate, _) in shellNodes) plate.IsActive = false;
        World.RotateTo(360, seconds).Ease(Ease.OutSine).OnComplete(() => World.Rotation = 0);
    }

    /// <summary>Turns the ring so that the player's current step is at the top.</summary>
    public void ResetNodeValues()
    {
        nodeHolder.Rotation = -data.CurrentStepIndex * ThetaBase;
        ShowAhead(data.CurrentStepIndex);
    }

    public void MarkPassed(int stepIndex) => shellNodes[stepIndex % NodeCount].Plate.ShownLayers = "passed";

    public void Advance(float seconds)
    {
        nodeHolder.RotateTo(nodeHolder.Rotation - ThetaBase, seconds).Ease(Ease.Linear);
        World.RotateTo(World.Rotation - WorldRotateDegreeForStep, seconds).Ease(Ease.Linear);
    }

    /// <summary>Writes the numbers of the next steps on the ring, from this step on.</summary>
    public void ShowAhead(int stepIndex)
    {
        for (int index = stepIndex; index < stepIndex + NodesAhead; index++) Show(index % NodeCount, index + 1);
    }

    private void Show(int node, int step)
    {
        var (plate, number) = shellNodes[node];
        (plate.IsActive, number.Value) = (step >= 1 && step <= data.LastStep, $"{step}");
        plate.ShownLayers = data.IsCurrentlyOnBonusLevel(step) ? "bonus" : "plain";
    }
}
