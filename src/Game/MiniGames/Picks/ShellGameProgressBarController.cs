using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The step bar of the shell and the eagle game. It is a window of five sections that slides along with the player,
/// until the last steps are in view and the fill runs to the end.
/// </summary>
public sealed class ShellGameProgressBarController(bool isEagleGame) : Component
{
    private const int ProgressBarSectionCount = 5;
    private const float Length = 3.6f * YUp.Unit, SlideSeconds = 0.5f;

    public ShellGameData ShellGameData = null!;
    public EagleGameConfig EagleGameConfig = null!;

    private readonly ProgressBar progressBarFill = new() { Size = new(Length, 34), Color = ButtonColor.Green };
    private readonly SceneObject frameSeparatorParent = new(), progressBarBonusStepParent = new();
    private readonly Text progressText = new()
    {
        Name = "StepText", Size = new(110, 36), FontSize = 28, Style = PanelColor.Night.TextStyle,
    };
    private readonly ShellGameProgressBarBonusStepObject grandPrizeGiftBox = new() { Scale = new(1.25f) };

    /// <summary>Leftmost first.</summary>
    public List<ShellGameProgressBarBonusStepObject> BonusStepObjects { get; } = [];

    /// <summary>The eagle's bar stands upright, like his climb.</summary>
    private Vector2 FrameShiftAmount => (isEagleGame ? -Vector2.UnitY : Vector2.UnitX) * Length / ProgressBarSectionCount;

    public void CreateProgressBarShellGame() =>
        CreateProgressBar(ShellGameData.CurrentStepIndex, ShellGameData.LastStep, ShellGameData.BonusSteps, firstStep: 1);

    public void CreateProgressBarEagleGame() =>
        CreateProgressBar(EagleGameConfig.CurrentStepData.Index, EagleGameConfig.Steps.Count, EagleGameConfig.BonusSteps, firstStep: 0);

    public void ProgressBarStepShellGame()
    {
        var game = ShellGameData;
        if (!game.IsLastStep) ProgressBarStep(game.CurrentStepIndex + 1, game.LastStep, game.BonusSteps, firstStep: 1);
    }

    public void ProgressBarStepEagleGame()
    {
        var game = EagleGameConfig;
        if (!game.IsAtTop) ProgressBarStep(game.CurrentStepData.Index, game.Steps.Count, game.BonusSteps, firstStep: 0);
    }

    protected override void Layout()
    {
        progressBarFill.Rotation = isEagleGame ? -90 : 0;
        progressText.Position = isEagleGame ? TrackPoint(0) + new Vector2(0, 24) : TrackPoint(0) + new Vector2(44, 38);
        grandPrizeGiftBox.Position = TrackPoint(ProgressBarSectionCount);
        for (int section = 1; section <= ProgressBarSectionCount; section++)
        {
            frameSeparatorParent.Children.Add(new Panel
            {
                Color = PanelColor.White, Position = TrackPoint(section), Size = new(6, 24), Rotation = progressBarFill.Rotation,
                Radius = 3, EdgeDepth = 0, HasShadow = false, Alpha = 0.6f,
            });
        }
        Object.Children.Add(progressBarFill, frameSeparatorParent, progressBarBonusStepParent, grandPrizeGiftBox, progressText);
    }

    private static float Share(int sections) => (float)sections / ProgressBarSectionCount;

    private Vector2 TrackPoint(int section) => FrameShiftAmount * (section - ProgressBarSectionCount / 2f);

    /// <summary>firstStep is the number by which the game's lists call their first step.</summary>
    private void CreateProgressBar(int finished, int lastStep, List<int> bonusSteps, int firstStep)
    {
        progressText.Value = $"{finished + 1}/{lastStep}";
        grandPrizeGiftBox.SetText($"{lastStep}");
        // A resumed game finds the window where it was left.
        int slid = Math.Clamp(finished - 1, 0, Math.Max(0, lastStep - ProgressBarSectionCount));
        foreach (int bonus in bonusSteps.Where(bonus => bonus > finished && bonus - slid < ProgressBarSectionCount))
            AddMarker(bonus - slid, bonus + 1 - firstStep);
    }

    private void ProgressBarStep(int step, int lastStep, List<int> bonusSteps, int firstStep)
    {
        int lastSliding = lastStep - ProgressBarSectionCount + firstStep;
        bool slides = step > 1 && step <= lastSliding;
        progressText.Value = $"{step - firstStep + 1}/{lastStep}";
        progressBarFill.FillTo(Share(step == 1 ? 1 : slides ? 2 : step - lastSliding + 1), SlideSeconds);

        var sequence = NewSequence();
        if (bonusSteps.Contains(step)) sequence.Call(0.5, RemoveFirstMarker);
        if (slides) sequence.Call(0.7, Slide);
        int comingIntoView = step + ProgressBarSectionCount - 2, number = comingIntoView + 1 - firstStep;
        // The grand prize at the end stands for the last step.
        if (bonusSteps.Contains(comingIntoView) && number < lastStep)
            sequence.Call(1.2, () => AddMarker(ProgressBarSectionCount - 1, number).ScaleUp());
    }

    private void Slide()
    {
        progressBarFill.FillTo(Share(1), SlideSeconds);
        frameSeparatorParent.MoveTo(-FrameShiftAmount, SlideSeconds).Ease(Ease.Linear)
            .OnComplete(() => frameSeparatorParent.Position = default);
        foreach (var marker in BonusStepObjects) marker.MoveTo(marker.Position - FrameShiftAmount, SlideSeconds).Ease(Ease.Linear);
    }

    private ShellGameProgressBarBonusStepObject AddMarker(int section, int number)
    {
        var marker = new ShellGameProgressBarBonusStepObject { Position = TrackPoint(section) };
        marker.SetText($"{number}");
        progressBarBonusStepParent.Children.Add(marker);
        BonusStepObjects.Add(marker);
        return marker;
    }

    private void RemoveFirstMarker()
    {
        if (BonusStepObjects is not [var first, ..]) return;
        first.ScaleDown();
        BonusStepObjects.Remove(first);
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

    public void ScaleUp()
    {
        Scale = Vector2.Zero;
        this.ScaleTo(1, 0.2f).Ease(Ease.OutBack);
    }
}
