using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The step bar of the shell and the eagle game. It has a section for each step, so that it only ever grows,
/// with a mark at each bonus step that is still to come.
/// </summary>
public sealed class ShellGameProgressBarController(bool isEagleGame) : Component
{
    private const float Length = 3.6f * YUp.Unit;

    public ShellGameData ShellGameData = null!;
    public EagleGameConfig EagleGameConfig = null!;

    private readonly ProgressBar progressBarFill = new() { Name = "StepBar", Size = new(Length, 34), Color = ButtonColor.Green };
    private readonly SceneObject frameSeparatorParent = new(), progressBarBonusStepParent = new();
    private readonly Text progressText = new()
    {
        Name = "StepText", Size = new(110, 36), FontSize = 28, Style = PanelColor.Night.TextStyle,
    };
    private readonly ShellGameProgressBarBonusStepObject grandPrizeGiftBox = new() { Scale = new(1.25f) };

    private int sectionCount;

    /// <summary>By the number of their step.</summary>
    public Dictionary<int, ShellGameProgressBarBonusStepObject> BonusStepObjects { get; } = [];

    public void CreateProgressBarShellGame()
    {
        CreateProgressBar(ShellGameData.LastStep, ShellGameData.BonusSteps);
        ProgressBarStepShellGame();
    }

    /// <summary>This game's lists count from 0.</summary>
    public void CreateProgressBarEagleGame()
    {
        CreateProgressBar(EagleGameConfig.Steps.Count, EagleGameConfig.BonusSteps.Select(index => index + 1));
        ProgressBarStepEagleGame();
    }

    public void ProgressBarStepShellGame()
    {
        if (!ShellGameData.IsLastStep) ProgressBarStep(ShellGameData.CurrentStepIndex + 1);
    }

    public void ProgressBarStepEagleGame()
    {
        if (!EagleGameConfig.IsAtTop) ProgressBarStep(EagleGameConfig.CurrentStepData.Index + 1);
    }

    protected override void Layout()
    {
        progressBarFill.Rotation = isEagleGame ? -90 : 0;
        progressText.Position = TrackPoint(0) + (isEagleGame ? new Vector2(0, 24) : new Vector2(44, 38));
        grandPrizeGiftBox.Position = TrackPoint(1);
        Object.Children.Add(progressBarFill, frameSeparatorParent, progressBarBonusStepParent, grandPrizeGiftBox, progressText);
    }

    /// <summary>The eagle's bar stands upright, like his climb.</summary>
    private Vector2 TrackPoint(float share) => (isEagleGame ? -Vector2.UnitY : Vector2.UnitX) * Length * (share - 0.5f);

    private void CreateProgressBar(int lastStep, IEnumerable<int> bonusSteps)
    {
        if (sectionCount != 0) return;
        sectionCount = lastStep;
        grandPrizeGiftBox.SetText($"{lastStep}");
        for (int step = 1; step < lastStep; step++)
        {
            frameSeparatorParent.Children.Add(new Panel
            {
                Color = PanelColor.White, Position = TrackPoint((float)step / lastStep), Size = new(3, 20), Radius = 1.5f,
                Rotation = progressBarFill.Rotation, EdgeDepth = 0, HasShadow = false, Alpha = 0.4f,
            });
        }
        // The grand prize at the end stands for the last step.
        foreach (int step in bonusSteps.Where(step => step < lastStep))
        {
            var marker = BonusStepObjects[step] = new() { Position = TrackPoint((float)step / lastStep) };
            marker.SetText($"{step}");
            progressBarBonusStepParent.Children.Add(marker);
        }
    }

    /// <summary>The player stands before that step, and has reached its mark and all earlier ones.</summary>
    private void ProgressBarStep(int step)
    {
        progressText.Value = $"{step}/{sectionCount}";
        progressBarFill.FillTo((float)step / sectionCount, 0.5f);
        foreach (int reached in BonusStepObjects.Keys.Where(bonus => bonus <= step).ToList())
            if (BonusStepObjects.Remove(reached, out var marker)) NewSequence().Call(0.5, marker.ScaleDown);
    }
}

/// <summary>The mark of a bonus step: a gift box and the step's number.</summary>
public sealed class ShellGameProgressBarBonusStepObject : Picture
{
    private readonly Text stepText = new() { Position = new(0, 18), Size = new(60, 34), FontSize = 26, Style = PanelColor.Night.TextStyle };

    public ShellGameProgressBarBonusStepObject()
    {
        (Source, Size) = ("GiftBox", new Vector2(66));
        Children.Add(stepText);
    }

    public void SetText(string text) => stepText.Value = text;

    public void ScaleDown() => this.ScaleTo(0, 0.2f).Ease(Ease.InBack).OnComplete(Destroy);
}
