using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The progress bar of one kind of relic. It shows how far the next milestone is, and the reward there.</summary>
public sealed class TreasureTombRewardBarController(string relicName, UIInventory bag) : Component
{
    private static readonly Vector2 InitialRewardHolderPosition = new(66, -4);

    public TreasureTombConfig TreasureTombConfig = null!;
    public LocalizationManager LocalizationManager = null!;

    private readonly ProgressBar bar = new() { Name = $"{relicName}Bar", Position = new(-2, 0), Size = new(128, 38) };
    private readonly WorldRewardHolder worldRewardHolder = new() { Size = new(56) };
    private int currentId;
    private Standing? shown;

    /// <summary>The picture to which a found relic flies.</summary>
    public Picture TransformIcon { get; } = new() { Source = RewardPictures.Of(relicName), Position = new(-68, -2), Size = new(58) };

    /// <summary>Shows how far the relic with this id is from its next milestone. If the id is null, the bar is hidden.</summary>
    public void InitialProgressBarUpdate(int? id)
    {
        currentId = id ?? -1;
        Show(ReadStanding());
    }

    /// <summary>Fills the bar further when a found relic has arrived. At a milestone, the reward flies into the bag.</summary>
    public void UpdateProgressBar(float animationSpeed)
    {
        if (shown is not { IsCompleted: false } before) return;
        // Read now, because the reply to the next pick may change the numbers before the animation ends.
        var after = ReadStanding();
        int points = before.Points + 1;
        TransformIcon.Bump();
        TransformIcon.PlaySound("ProgressBar_SFX");
        var sequence = NewSequence()
            .Insert(0, bar.FillTo(Share(points, before.Goal), 0.5f).Ease(Ease.OutQuad))
            .Call(0.5, () => bar.Text = $"{points}/{before.Goal}");
        sequence.TimeScale = animationSpeed;
        if (points < before.Goal) sequence.Call(0.5, () => Show(after));
        else PayMilestone(sequence, before.Reward).Call(1.66, () => Show(after));
    }

    public void RewardClicked()
    {
        if (shown?.Reward.ContainedRewards is [{ Name: { } name and not ("chest" or "skin") } item, ..])
            UIRewardContentPanel.Of(Game)?.OnRewardClicked(name, item.Value, worldRewardHolder, isOnWorld: true);
    }

    protected override void Layout() => Object.Children.Add(
        new Panel { Color = DesignConfigTreasureTomb.Sandstone, Position = new(0, 4), Size = new(200, 84), Radius = 22, EdgeDepth = 6 },
        bar, TransformIcon, worldRewardHolder);

    private Sequence PayMilestone(Sequence sequence, RewardData reward)
    {
        reward.ContainedRewards.ForEach(TreasureTombConfig.AddToBag);
        return sequence
            .Call(0.5, () => worldRewardHolder.PlaySound("SFXToPlayOnMissionComplete"))
            .Insert(0.5, worldRewardHolder.MoveToCanvas(bag.Object.CanvasPosition, 0.5f).Ease(Ease.InQuad))
            .Insert(0.5, worldRewardHolder.ScaleTo(0, 0.5f).Ease(Ease.InQuad))
            .Call(1, bag.PlayBounceAnimation)
            .Call(1.66, bag.UpdateCountWithText);
    }

    private Standing? ReadStanding()
    {
        if (TreasureTombConfig.GetCollectible(currentId) is not { } relic) return null;
        var milestones = relic.Mission.Milestones;
        if (milestones.ElementAtOrDefault(relic.CurrentMissionIndex) is not { } milestone) return null;
        bool isCompleted = milestone == milestones[^1] && relic.CurrentMissionPoint >= milestone.PointGoal;
        return new(relic.CurrentMissionPoint, milestone.PointGoal, milestone.Rewards, isCompleted);
    }

    private void Show(Standing? standing)
    {
        Object.IsActive = (shown = standing) != null;
        if (standing == null) return;
        var (points, goal, reward, isCompleted) = standing;
        (bar.Value, bar.Text) = (Share(points, goal), isCompleted ? LocalizationManager.ProgressBarCompletedText() : $"{points}/{goal}");
        (bar.Position, bar.Size) = isCompleted ? (new Vector2(22, 0), new Vector2(140, 38)) : (new Vector2(-2, 0), new Vector2(128, 38));
        (worldRewardHolder.Position, worldRewardHolder.Scale) = (InitialRewardHolderPosition, Vector2.One);
        worldRewardHolder.IsActive = !isCompleted;
        worldRewardHolder.SetRewards(reward);
        worldRewardHolder.ToggleClickableComponentOfWorldRewardObjects(true, RewardClicked);
    }

    private static float Share(int points, long goal) => goal <= 0 ? 0 : (float)points / goal;

    private sealed record Standing(int Points, long Goal, RewardData Reward, bool IsCompleted);
}
