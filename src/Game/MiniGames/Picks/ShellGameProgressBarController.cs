using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The progress bar of the shell game and the eagle game. It shows five steps at a time. With each step the filled part grows, and then the
/// bar moves on, until the last steps are shown.
/// </summary>
public sealed class ShellGameProgressBarController(bool isEagleGame) : Component
{
    private const int ProgressBarSectionCount = 5;
    private const float Length = 3.6f * YUp.Unit, SectionLength = Length / ProgressBarSectionCount, MoveSeconds = 0.5f;

    public ShellGameData ShellGameData = null!;
    public EagleGameConfig EagleGameConfig = null!;

    private readonly ProgressBar progressBarFill = new() { Name = "StepBar", Size = new(Length, 34), Color = ButtonColor.Green };
    private readonly SceneObject frameSeparatorParent = new(), progressBarBonusStepParent = new();
    private readonly Text progressText = new()
    {
        Name = "StepText", Size = new(110, 36), FontSize = 28, Style = PanelColor.Night.TextStyle,
    };
    private readonly ShellGameProgressBarBonusStepObject grandPrizeGiftBox = new() { Scale = new(1.25f) };

    /// <summary>The number of the first step in the game's data: 0 in the eagle game, 1 in the shell game.</summary>
    private readonly int firstStep = isEagleGame ? 0 : 1;

    private List<int> bonusSteps = [];
    private int lastStep;

    /// <summary>The step up to which the bar is filled, and the first of the five steps that it shows. Both change smoothly.</summary>
    private float filledTo, windowStart;

    private Sequence? motion;

    /// <summary>The gift boxes on the bar, which mark the bonus steps. The keys are the steps.</summary>
    public Dictionary<int, ShellGameProgressBarBonusStepObject> BonusStepObjects { get; } = [];

    public void CreateProgressBarShellGame()
    {
        CreateProgressBar(ShellGameData.CurrentStepIndex, ShellGameData.LastStep, ShellGameData.BonusSteps);
        ProgressBarStepShellGame();
    }

    public void CreateProgressBarEagleGame() =>
        CreateProgressBar(EagleGameConfig.CurrentStepData.Index, EagleGameConfig.Steps.Count - 1, EagleGameConfig.BonusSteps);

    public void ProgressBarStepShellGame()
    {
        if (!ShellGameData.IsLastStep) ProgressBarStep(ShellGameData.CurrentStepIndex + 1);
    }

    public void ProgressBarStepEagleGame()
    {
        if (!EagleGameConfig.IsAtTop) ProgressBarStep(EagleGameConfig.CurrentStepData.Index);
    }

    protected override void Layout()
    {
        // The bar of the eagle game is vertical, as the eagle climbs up.
        var track = new SceneObject { Rotation = isEagleGame ? -90 : 0 };
        var window = new Mask { Size = progressBarFill.Size, Radius = progressBarFill.Size.Y / 2, Children = { frameSeparatorParent } };
        // There is one more than can be seen. It comes into sight when the bar moves on.
        for (int section = 1; section <= ProgressBarSectionCount + 1; section++)
        {
            frameSeparatorParent.Children.Add(new Panel
            {
                Color = PanelColor.White, Position = new((section - ProgressBarSectionCount / 2f) * SectionLength, 0), Size = new(8, 26),
                Radius = 0, EdgeDepth = 0, HasShadow = false, HasHighlight = false, Alpha = 0.7f,
            });
        }
        track.Children.Add(progressBarFill, window);
        progressText.Position = TrackPoint(0) + (isEagleGame ? new Vector2(0, 24) : new Vector2(44, 38));
        grandPrizeGiftBox.Position = TrackPoint(ProgressBarSectionCount);
        Object.Children.Add(track, progressBarBonusStepParent, grandPrizeGiftBox, progressText);
    }

    private Vector2 TrackPoint(float section) =>
        (isEagleGame ? -Vector2.UnitY : Vector2.UnitX) * SectionLength * (section - ProgressBarSectionCount / 2f);

    /// <summary>Fills the bar up to the last finished step, and adds the gift boxes that mark bonus steps.</summary>
    private void CreateProgressBar(int finished, int last, List<int> bonuses)
    {
        motion?.Kill();
        foreach (var marker in BonusStepObjects.Values) marker.Destroy();
        BonusStepObjects.Clear();
        (lastStep, bonusSteps) = (last, bonuses);
        (filledTo, windowStart) = (finished, WindowStartAt(finished));
        progressText.Value = $"{finished + 1}/{NumberOf(last)}";
        grandPrizeGiftBox.SetText($"{NumberOf(last)}");
        for (int step = finished + 1; step < windowStart + ProgressBarSectionCount; step++) AddMarker(step);
        ShowWindow();
    }

    private void ProgressBarStep(int step)
    {
        progressText.Value = $"{NumberOf(step)}/{NumberOf(lastStep)}";
        motion = NewSequence().Insert(0, Move(step - 1, step, at => filledTo = at));
        if (BonusStepObjects.Remove(step, out var reached)) motion.Call(0.5, reached.ScaleDown);
        int start = WindowStartAt(step);
        if (start == WindowStartAt(step - 1)) return;
        motion.Insert(0.7, Move(start - 1, start, at => windowStart = at))
            .Call(1.2, () => AddMarker(start + ProgressBarSectionCount - 1)?.ScaleUp());
    }

    private int NumberOf(int step) => step + 1 - firstStep;

    /// <summary>The first of the five steps that the bar shows when the player is at this step.</summary>
    private int WindowStartAt(int step) => Math.Min(Math.Max(0, step - 1), lastStep - ProgressBarSectionCount);

    private Tween Move(int from, int to, Action<float> set) => Object.Animate(MoveSeconds, t =>
    {
        set(float.Lerp(from, to, t));
        ShowWindow();
    });

    /// <summary>Moves the bar's green part, its separators and its gift boxes to where filledTo and windowStart say.</summary>
    private void ShowWindow()
    {
        progressBarFill.Value = (filledTo - windowStart) / ProgressBarSectionCount;
        frameSeparatorParent.Position = new((MathF.Floor(windowStart) - windowStart) * SectionLength, 0);
        foreach (var (step, marker) in BonusStepObjects) marker.Position = TrackPoint(step - windowStart);
    }

    /// <summary>Adds the gift box that marks a bonus step. The last step has none, because the grand prize is shown there.</summary>
    private ShellGameProgressBarBonusStepObject? AddMarker(int step)
    {
        if (step == lastStep || !bonusSteps.Contains(step)) return null;
        var marker = BonusStepObjects[step] = new() { Name = $"BonusStep{NumberOf(step)}", Position = TrackPoint(step - windowStart) };
        marker.SetText($"{NumberOf(step)}");
        progressBarBonusStepParent.Children.Add(marker);
        return marker;
    }
}

/// <summary>The gift box that marks a bonus step on the progress bar, with the number of the step.</summary>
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
