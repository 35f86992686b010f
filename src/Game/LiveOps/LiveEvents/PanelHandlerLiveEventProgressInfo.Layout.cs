/*
 * Builds the live event's popup and fills its mission rows, while the other half of the class
 * decides when to show it and with what data. CreatePanel puts the fields together once and
 * creates the info panel and the explanation lines, so it must run before Fill, which uses all of
 * them. Pictures of the event's item start without a source and get it from ShowLook or
 * MissionRow.Show.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

public sealed partial class PanelHandlerLiveEventProgressInfo
{
    /// <summary>
    /// The rows stack upwards from LowestRow: row 0 is at 432, then come 300, 168 and 36 for row 3.
    /// TrackX is shared by the track and the marks of the rows, so that the crowns and locks sit on
    /// the track.
    /// </summary>
    private const float RowStep = 132, LowestRow = 432, TrackX = -214;

    private readonly PopupFrame frame = new() { Position = new(0, 40), Size = new(570, 1070), TitleArch = 14 };
    private readonly Picture headerImage = new() { Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 14), Size = new(542, 300) };
    private readonly Picture[] headerItems =
    [
        new() { Position = new(-168, 22), Size = new(140), Rotation = -16 },
        new() { Position = new(168, 22), Size = new(140), Rotation = 16 },
        new() { Position = new(0, -12), Size = new(230) },
    ];
    private readonly Panel grandPrizeBackground = new() { Position = new(0, -112), Size = new(520, 140), Radius = 28 };
    private readonly Title grandPrizeTitle = new() { Position = new(-86, -6), Size = new(300, 100), FontSize = 44, MaxLines = 2 };
    private readonly UIRewardBackground uiRewardBackgroundGrandPrize = new()
    {
        Name = "GrandPrize", Position = new(160, -14), CellSize = new(112), HaloSkin = "Yellow",
    };
    /// <summary>
    /// Turned by 90 degrees to run along the rows. Its centre, 432 - 1.5 * 132 = 234, is halfway
    /// between the first and the last row, and its length, 3 * 132 + 30 = 426, reaches 15 past the
    /// centres of both. The factors 1.5 and 3 hold for four rows, so they must change together with
    /// RowCount.
    /// </summary>
    private readonly ProgressBar track = new()
    {
        Position = new(TrackX, LowestRow - 1.5f * RowStep), Size = new(3 * RowStep + 30, 30), Rotation = -90, Color = ButtonColor.Gold,
    };
    private readonly MissionRow[] rows =
    [
        .. Enumerable.Range(0, RowCount)
            .Select(i => new MissionRow { Name = $"MissionRow{i}", Position = new(0, LowestRow - i * RowStep) }),
    ];
    private readonly Panel panelInfoPopup = new()
    {
        Name = "Explanation", Color = ButtonColor.Blue, Pivot = Place.TopLeft, Position = new(-236, -440), Size = new(420, 310),
        Radius = 26,
    };
    /// <summary>
    /// Filled by AddExplanationLine, three icons a line, so nine in all. ShowLook later gives them
    /// their picture.
    /// </summary>
    private readonly List<Picture> panelSmallIcons = [];
    /// <summary>
    /// The text at index 0 belongs to one item on the reels, index 1 to two and index 2 to three,
    /// the same order as SpinRewards. Fill pairs them by index.
    /// </summary>
    private readonly List<Text> spinRewardTexts = [];

    protected override SceneObject CreatePanel()
    {
        frame.Closed = HidePanel;
        // The prize shows no info button but still reacts to a tap.
        uiRewardBackgroundGrandPrize.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        headerImage.Children.Add(headerItems);
        grandPrizeBackground.Children.Add(grandPrizeTitle, uiRewardBackgroundGrandPrize);
        frame.Content.Children.Add(
            headerImage, grandPrizeBackground, new TimeLeft(LiveEventConfig.CountdownData, TimerType.Hms) { Position = new(0, -222) }, track);
        frame.Content.Children.Add(rows);
        // Assigned here and not in a field initializer, so the info methods and Fill can't be
        // called before the panel exists.
        frame.Components.Add(info = new() { PanelBase = panelInfoPopup });
        frame.Content.Children.Add(panelInfoPopup, new FlatButton
        {
            Name = "Info", Anchor = Place.TopLeft, Position = new(54, 54), Size = new(64), Clicked = OnButtonClickedInfo,
            Children = { new Picture { Source = "Info", RelativeSize = Vector2.One } },
        });
        // Must count upwards, because the order of the calls decides the order of spinRewardTexts.
        for (int count = 1; count <= 3; count++) AddExplanationLine(count);
        return frame;
    }

    /// <summary>
    /// Only the big item in the middle pulses, growing by 5 percent in 1.2 seconds and shrinking
    /// back without end.
    /// </summary>
    protected override void Start() => headerItems[^1].ScaleTo(1.05f, 1.2f).Ease(Ease.InOutSine).Loop(kind: LoopKind.Yoyo);

    /// <summary>Adds a line that explains the points: three reels, of which "count" show the event's item, and what that brings.</summary>
    private void AddExplanationLine(int count)
    {
        float y = (count - 2) * 90 - 6;
        for (int reel = 0; reel < 3; reel++)
        {
            panelSmallIcons.Add(new Picture { Position = new(-150 + reel * 82, y), Size = new(78) });
            // Reels without the item are darkened. With a count of 1, reels 1 and 2 turn black and
            // half transparent, and reel 0 stays bright.
            if (reel >= count) (panelSmallIcons[^1].Tint, panelSmallIcons[^1].Alpha) = (SkiaSharp.SKColors.Black, 0.5f);
            panelInfoPopup.Children.Add(panelSmallIcons[^1]);
        }
        spinRewardTexts.Add(new Title { Position = new(150, y), Size = new(90, 70), FontSize = 52 });
        panelInfoPopup.Children.Add(
            new Title { Value = "=", Position = new(88, y), Size = new(50, 70), FontSize = 44 }, spinRewardTexts[^1]);
    }

    private void ShowLook(DesignConfigLiveEvent design, string item)
    {
        // Reads isEventBlastContentSet, so Fill has to set that flag before it calls this method.
        grandPrizeBackground.Color = isEventBlastContentSet ? PanelColor.Plum : design.Color;
        foreach (var picture in headerItems.Concat(panelSmallIcons)) picture.Show(item);
    }

    /// <summary>The row of one live event mission: a crown or a lock, how many items the mission takes, and its first prize.</summary>
    private sealed class MissionRow : SceneObject
    {
        private readonly Panel plate = new() { Position = new(44, 0), Size = new(430, 118), Radius = 24, EdgeDepth = 7, HasShadow = false };
        private readonly Picture mark = new() { Name = "Mark", Position = new(TrackX, -4), Size = new(72) };
        private readonly Picture item = new() { Position = new(-164, -4), Size = new(64) };
        private readonly Text goal = new()
        {
            Position = new(-76, -4), Size = new(104, 50), FontSize = 36, MaxLines = 1, Align = Place.Left,
        };
        private readonly UIRewardBackground reward = NewPrize(), blastReward = NewPrize();
        private readonly Picture plus = new() { Source = "Plus", Position = new(94, -6), Size = new(32) };

        public MissionRow()
        {
            plate.Children.Add(item, goal, reward, plus, blastReward);
            Children.Add(plate, mark);
        }

        public void Show(Mission mission, bool isReached, bool isBlastOn, string eventItem)
        {
            // A row has room for one milestone, so it takes the first. A mission without
            // milestones shows its own point goal and an empty prize.
            var milestone = mission.Milestones.FirstOrDefault();
            // The boost prize needs both a running boost and a reward in the milestone. A missing
            // milestone makes the comparison false, which is why the code below may use milestone!
            // when isBlast is true.
            bool isBlast = isBlastOn && milestone?.BoostRewards.ContainedRewards.Count > 0;
            // The boost color wins over the reached one, so a reached mission with a boost prize
            // is purple and only its crown shows that it was reached.
            plate.Color = isBlast ? ButtonColor.Purple : isReached ? ButtonColor.Gold : ButtonColor.Grey;
            (mark.Source, item.Source) = (isReached ? "Rewards_crown" : "Lock", eventItem);
            (goal.Value, goal.Style) = ($"{milestone?.PointGoal ?? mission.PointGoal}", plate.Color.TextStyle);
            (reward.Position, blastReward.Position) = (new(isBlast ? 32 : 116, -12), new(156, -12));
            // With a boost, the prizes stand at 32 and 156 and the plus at 94, halfway between
            // them. Without one, both are hidden and the single prize moves to 116.
            plus.IsActive = blastReward.IsActive = isBlast;
            reward.SetRewards(LiveEventSpriteDataHolder.FirstOf(milestone?.Rewards));
            if (isBlast) blastReward.SetRewards(LiveEventSpriteDataHolder.FirstOf(milestone!.BoostRewards));
        }

        private static UIRewardBackground NewPrize()
        {
            var prize = new UIRewardBackground { CellSize = new(82), ShouldEnableHalo = false };
            prize.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
            return prize;
        }
    }
}
