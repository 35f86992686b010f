/*
 * Builds the vertical progress bar with its scrolling column of milestones, the fixed grand prize
 * on top and the bubble that explains a tapped milestone. Places are worked out in world units
 * from a mission's index, so milestones, green fill and scrolling share one scale. The fill and
 * the milestones hang on one parent inside a mask, and moving that parent scrolls them together.
 * Layout puts the fixed parts in place first, and SetMilestones then adds a holder for each
 * mission but the last and fills them all.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

public sealed partial class TrailGameProgressBarController
{
    /// <summary>The place of the first milestone, the distance between two, and the gap below the grand prize, in world units.</summary>
    private const float MilestoneStartBaseY = -0.5f, MilestoneMovementAmount = 1, GrandRewardGap = 0.345f;

    /// <summary>How many milestones can be seen. The last of them is below the grand prize.</summary>
    private const int MilestonesInView = 3;

    /// <summary>
    /// Index and mission are the same here. The last mission has no entry, because the grand
    /// prize's own holder stands for it.
    /// </summary>
    private readonly List<WorldRewardHolder> milestonePool = [];
    private readonly SceneObject milestoneParent = new();
    /// <summary>
    /// It doesn't scroll with the column. Place 2 is the highest of the three in view, and the last
    /// mission's place when the column is scrolled to its end.
    /// </summary>
    private readonly WorldRewardHolder grandRewardMilestone = new()
    {
        Name = "GrandMilestone", Size = new(112), Position = MilestonePosition(2),
    };

    /// <summary>
    /// Its pivot is at the top, so its position is the upper end of the green part, and the rest
    /// hangs down and is cut off by the mask.
    /// </summary>
    private readonly Panel progressBarFill = new()
    {
        Color = ButtonColor.Green, Size = new(22, 560), Pivot = Place.Top, Radius = 9, EdgeDepth = 0, HasShadow = false,
    };

    private readonly Text milestoneProgressText = new()
    {
        Name = "MilestoneCount", Size = new(84, 40), Position = new(0, -2), FontSize = 26, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };

    /// <summary>
    /// The pivot on the right makes the bubble grow to the left, away from the milestone it belongs
    /// to.
    /// </summary>
    private readonly Panel infoPopupTrailProgress = new()
    {
        Size = new(330, 160), Pivot = Place.Right, Radius = 26, EdgeDepth = 8, IsActive = false,
    };

    private readonly WorldRewardHolder infoPopupWorldRewardHolder = new() { Size = new(96), Position = new(0, 16) };
    private readonly Text infoPopupTrailProgressText = new()
    {
        Name = "StepsToMilestone", Size = new(300, 40), Position = new(0, -52), FontSize = 28, MaxLines = 1,
        Style = TextStyle.Plain(PaletteColors.Night, isBold: true),
    };

    protected override void Layout()
    {
        Object.Position = YUp.World(1.9f, 0.5f);
        // The fill goes in before any milestone, so that the milestones added later lie over it.
        milestoneParent.Children.Add(progressBarFill);
        infoPopupTrailProgress.Children.Add(infoPopupWorldRewardHolder, infoPopupTrailProgressText);
        // The mask sits 14 lower than the bar, and the object inside it moves back by 14, so
        // positions in the column match those outside. The count stands at place -1, one step
        // below the first milestone. The burst comes before the grand prize to lie behind it, and
        // the bubble comes last to lie over everything.
        Object.Children.Add(
            new Panel { Color = PanelColor.Night, Size = new(34, 414), Radius = 14, EdgeDepth = 0, HasHighlight = false },
            new Mask
            {
                Size = new(120, 356), Position = new(0, 14),
                Children = { new SceneObject { Position = new(0, -14), Children = { milestoneParent } } },
            },
            new Panel
            {
                Color = PanelColor.Night, Size = new(98, 58), Position = MilestonePosition(-1) - new Vector2(0, 14), EdgeDepth = 4,
                Children = { milestoneProgressText },
            },
            new Picture { Source = "trail/TrailBurst", Size = new(116), Position = grandRewardMilestone.Position },
            grandRewardMilestone, infoPopupTrailProgress);
    }

    /// <summary>
    /// Mission 0 is at -0.5 + 1 * 0 = -0.5, mission 2 at 1.5. The argument is a float, so the fill
    /// can end between milestones: mission 2 at a ratio of 0.5 gives place 1.5, a height of 1.
    /// </summary>
    private static Vector2 MilestonePosition(float mission) => YUp.World(0, MilestoneStartBaseY + MilestoneMovementAmount * mission);

    /// <summary>The position of the upper end of the progress bar's green part.</summary>
    private Vector2 FillPosition(int mission, float ratio) =>
        MilestonePosition(Math.Min(mission - 1 + ratio, MissionCount - 1 - GrandRewardGap / MilestoneMovementAmount));

    /// <summary>The position to which the column of milestones scrolls, so that this mission's milestone is the lowest in sight.</summary>
    private Vector2 RowPosition(int mission) =>
        YUp.World(0, -MilestoneMovementAmount * Math.Clamp(mission, 0, Math.Max(0, MissionCount - MilestonesInView)));

    private void SetMilestones()
    {
        // The pool is filled up, not rebuilt, so another call reuses its holders. Eight missions
        // need seven of them.
        while (milestonePool.Count < MissionCount - 1)
        {
            int mission = milestonePool.Count;
            milestonePool.Add(new() { Name = $"Milestone{mission}", Size = new(80), Position = MilestonePosition(mission) });
            milestoneParent.Children.Add(milestonePool[^1]);
        }
        foreach (int mission in Enumerable.Range(0, MissionCount))
        {
            var holder = HolderOf(mission);
            holder.SetShowRewardAsGiftbox(true, mission);
            holder.SetRewards(TrailConfig.GetRewardData(mission, 0));

            // The tick is drawn in advance too, because a flight shows it suddenly.
            holder.TickAllObjects();
            // The tick has to be on while this runs, and it is taken off again right after. The
            // rewards must be set before, because the next line needs a first item.
            holder.DrawAhead();
            holder.Items[0].ToggleTickObject(false);
            UpdateMilestoneClickability(holder, mission);
        }
    }

    /// <summary>
    /// The grand prize is recognised by its holder and gets an action without an index. For the
    /// others, the lambda captures the index of this very call, so each tap asks about its own
    /// milestone.
    /// </summary>
    private void UpdateMilestoneClickability(WorldRewardHolder holder, int index) => holder.ToggleClickableComponentOfWorldRewardObjects(
        true, holder == grandRewardMilestone ? ShowInfoPopupRemainingStepsGrandPrize : () => ShowInfoPopupRemainingSteps(index));

    /// <summary>
    /// Fills the bubble and opens it beside the target, 0.27 world units to the left. The rewards
    /// are set first, since the scale and the places depend on how many reward objects are active.
    /// </summary>
    private void ShowBubble(WorldRewardHolder target, RewardData rewards)
    {
        var bubble = infoPopupTrailProgress;
        infoPopupWorldRewardHolder.SetRewards(rewards);
        infoPopupWorldRewardHolder.SetScaleForCurrentlyActiveWorldRewardObjectsCount();
        infoPopupWorldRewardHolder.RepositionForCurrentlyActiveWorldRewardObjectsCount(0.72f);
        (bubble.IsActive, bubble.Scale, bubble.CanvasPosition) = (true, Vector2.One, target.CanvasPosition + YUp.World(-0.27f, 0));
        // The bubble is placed at full scale and only then shrunk to nothing, from where the
        // sequence lets it grow.
        bubble.Scale = Vector2.Zero;
        // It grows until 0.3 seconds, stays until 1.3, and is gone at 1.6. Only then does the
        // appended call switch it off, so the shrinking can be seen.
        bubble.NewSequence()
            .Insert(0, bubble.ScaleTo(1, 0.3f).Ease(Ease.OutQuad))
            .Insert(1.3, bubble.ScaleTo(0, 0.3f).Ease(Ease.InQuad))
            .AppendCall(() => bubble.IsActive = false);
    }
}
