using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>One step of a ladder with its rewards and its button. Before its turn the step has a lock, and after it a tick.</summary>
public sealed class LadderStepObject : Panel
{
    private const float ButtonPositionMission = -29, ButtonY = -54;

    private readonly UIRewardBackground rewards = new() { Position = new(0, -42) };
    private readonly PriceButton stepButton = new() { Anchor = Place.Bottom };
    private readonly Skeleton lockAnimationObject = new("StepLock")
    {
        Name = "Lock", Anchor = Place.BottomLeft, Size = new(84),
    };
    private readonly Skeleton tickAnimationObject = new("StepTick")
    {
        Name = "Tick", Anchor = Place.Bottom, Position = new(0, ButtonY), Size = new(84),
    };
    private readonly Text textStepPoint = new()
    {
        Position = new(0, 20), Size = new(56, 34), FontSize = 26, Style = PanelColor.Night.TextStyle,
    };
    private readonly SceneObject pointObject = new() { Anchor = Place.BottomRight, Position = new(-38, ButtonY) };

    /// <summary>Darkens the step of the ladder until the player can take it.</summary>
    private readonly Panel shade = new()
    {
        Color = new(PaletteColors.NightDark, PaletteColors.NightDark, PaletteColors.NightDark), RelativeSize = Vector2.One, Radius = 26,
        EdgeDepth = 0, HasShadow = false, HasHighlight = false,
    };

    /// <summary>Lies over the button while the ladder's step can't be taken, and answers the taps.</summary>
    private readonly Button guard = new()
    {
        Anchor = Place.Bottom, Position = new(0, ButtonY), RelativeSize = new(1, 0), Size = new(0, 90),
    };

    /// <summary>Started is called when the player takes the ladder's step, and ended when its video or its purchase is over.</summary>
    public LadderStepObject(Action<LadderStepObject> started, Action<LadderStepObject, bool> ended)
    {
        (Radius, EdgeDepth) = (26, 10);
        (stepButton.Started, stepButton.Ended) = (() => started(this), isDone => ended(this, isDone));
        guard.Clicked = () => lockAnimationObject.ShakeLock();
        pointObject.Children.Add(StepPointImage, textStepPoint);
        Children.Add(rewards, stepButton, pointObject, tickAnimationObject, shade, lockAnimationObject, guard);
    }

    public Picture StepPointImage { get; } = new() { Size = new(54) };
    public int StepIndex { get; private set; }
    public LadderStepType StepType { get; private set; }
    public bool IsClickable { get => !guard.IsActive; set => guard.IsActive = !value; }

    /// <summary>Shows a step of the ladder as taken, current or locked. If there is no step with this index, nothing is shown.</summary>
    public void SetStepData(IAPLadderConfig ladder, int index, int currentStep)
    {
        StepIndex = index;
        Name = $"Step{index}";
        IsActive = index < ladder.Steps.Count;
        if (!IsActive) return;
        var step = ladder.Steps[index];
        bool isTaken = index < currentStep;
        SetStepRewards(step.Rewards);
        SetStepPoint(step.MissionPoints, isTaken);
        SetStepButton(step);
        (stepButton.IsActive, tickAnimationObject.IsActive) = (!isTaken, isTaken);
        (lockAnimationObject.IsActive, IsClickable) = (index > currentStep, index == currentStep);
        shade.KillTweens();
        (shade.IsActive, shade.Alpha) = (index > currentStep, 0.45f);
        tickAnimationObject.Play("Shown", mix: 0);
        lockAnimationObject.Play("Closed", mix: 0);
    }

    public void ScaleDownStepButton(float seconds) => stepButton.ScaleTo(0, seconds).Ease(Ease.InBack);

    public void PlayTickAnimation()
    {
        (stepButton.IsActive, tickAnimationObject.IsActive) = (false, true);
        tickAnimationObject.Play("Appear", mix: 0);
    }

    public void PlayUnlockAnimation(float speed)
    {
        shade.FadeTo(0, 0.5f / speed);
        lockAnimationObject.Speed = speed;
        lockAnimationObject.Play("Open", mix: 0);
        this.PlaySound("LadderStepUnlock");
    }

    /// <summary>Lets the icon of the step's mission points fly to the target in a curve, while their number shrinks.</summary>
    public void FlyPointsTo(Vector2 target, float seconds)
    {
        var start = StepPointImage.CanvasPosition;
        var (middle, side) = ((start + target) / 2, new Vector2(start.X - target.X, 0));
        BringToFront();
        textStepPoint.ScaleTo(0, seconds);
        StepPointImage.MoveAlongCanvas(new BezierPath(start, middle - 0.6f * side, middle - 0.375f * side, target), seconds)
            .Ease(Ease.InQuad).OnComplete(() => StepPointImage.IsActive = false);
    }

    private void SetStepRewards(RewardData bundle)
    {
        rewards.Size = Size - new Vector2(28, 120);
        bool isTall = rewards.Size.Y > rewards.Size.X;
        // The lock is in the upper corner, where it hides no price.
        lockAnimationObject.Position = new(24, 30 - Size.Y);
        int count = Math.Max(1, bundle.ContainedRewards.Count);
        var room = rewards.Size / (isTall ? new Vector2(1, count) : new Vector2(count, 1));
        (rewards.ColumnCount, rewards.CellSpacing) = (isTall ? 1 : count, new(10, 22));
        rewards.SetCellSize(Math.Min(130, Math.Min(room.X, room.Y) - 8));
        OfferFrame.Fill(rewards, bundle);
    }

    private void SetStepPoint(int points, bool isTaken)
    {
        pointObject.IsActive = points > 0;
        StepPointImage.IsActive = !isTaken;
        StepPointImage.Position = new(0, -10);
        (textStepPoint.Value, textStepPoint.Scale) = ($"{points}", new(isTaken ? 0 : 1));
    }

    private void SetStepButton(IAPLadderConfig.Step step)
    {
        float shift = pointObject.IsActive ? ButtonPositionMission : 0;
        stepButton.KillTweens();
        StepType = step.StepType;
        stepButton.Scale = Vector2.One;
        stepButton.Position = new(shift, ButtonY);
        stepButton.Size = new(Size.X - 24 + 2 * shift, 72);
        if (step.PlayerProduct is { } product) stepButton.ShowPrice(product);
        else if (step.StepType == LadderStepType.Video) stepButton.ShowVideo(AdPlacements.IapLadder);
        else stepButton.ShowFree(stepButton.Started!);
    }
}
