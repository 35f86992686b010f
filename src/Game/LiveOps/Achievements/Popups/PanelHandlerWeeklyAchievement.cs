/*
 * Shows a week of missions by day, with a progress track above the day tabs. Fill opens the latest
 * unlocked day, and a tap on another tab changes currentButtonIndex, redraws tabs and rows and
 * replays the rows' entrance. A claim moves the prize and the points, raises the track and then
 * refreshes the rows and the tabs' badges. Tabs are indexed from 0, but Config counts days from 1,
 * hence the + 1 in the calls.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>The week's missions, a tab for each day. Those of later days can be looked at and completed, but not yet claimed.</summary>
public sealed class PanelHandlerWeeklyAchievement : PanelHandlerAchievements
{
    private const int Days = 7, AnimatedRows = 5;
    private const float ClaimSeconds = 1.5f;

    private readonly MissionList missions = new() { Size = new(552, 600) };
    private readonly MilestoneTrack track = new();
    private readonly List<WeeklyAchievementDayObject> dayObjects = [];
    private int currentButtonIndex;

    protected override float Height => 1150;

    /// <summary>
    /// The index of the last unlocked tab. A CompletedDay of 3 unlocks indices 0 to 3, the tabs
    /// Day1 to Day4; from 6 on the limit holds it at the last tab.
    /// </summary>
    private int LastEnabledDay => Math.Min(Config.CompletedDay, Days - 1);

    public void DayButtonClicked(int index)
    {
        // A second tap on the open day would only replay the animation.
        if (index == currentButtonIndex) return;
        currentButtonIndex = index;
        SetDayButtons();
        SetRows();
        PlayBlocking(show => missions.Enter(show, delay: 0, AnimatedRows));
    }

    protected override void CreateContent()
    {
        Put(track, 330);
        // Each pass has its own index, so each tab's Clicked keeps its own day. Days / 2 is 3,
        // which centres the tabs: x runs from -234 to 234.
        foreach (int index in Enumerable.Range(0, Days))
        {
            dayObjects.Add(new() { Name = $"Day{index + 1}", Clicked = () => DayButtonClicked(index) });
            dayObjects[index].SetDayText(LocalizationManager.WeeklyAchievementDay($"{index + 1}"));
            Put(dayObjects[index], 474, x: (index - Days / 2) * 78);
        }
        Put(missions, 822);
    }

    protected override void Fill()
    {
        // Each Fill returns to the latest unlocked day, even if the player had opened another.
        currentButtonIndex = LastEnabledDay;
        track.SetProgressBar(Config);
        SetDayButtons();
        SetRows();
    }

    protected override void CreateRowAnimation(Sequence show) => missions.Enter(show, EntranceDelay, AnimatedRows);

    protected override void ReportClaim()
    {
        AchievementAnalytics.WeeklyAchievementCompleted();
        foreach (int milestone in track.CheckMilestoneComplete()) AchievementAnalytics.WeeklyAchievementMilestoneCompleted(milestone);
    }

    protected override void OnAchievementClaim(Sequence show)
    {
        if (missions.RowOf(Config.ClaimedAchievementId) is { } row)
        {
            show.FlyPrize(row.UIRewardBackground, row.Prize, PrizeTarget, 1)
                .FlyPoints(row.RightIcon, track.ProgressBarIcon, 0.8f, height: 2.5f);
            missions.Sink(show, row, new(Shrink: 0.625f, Move: 0.625f, Grow: 0.875f, OthersRise: 0.75f));
        }
        // Rises even if no row was found for the claim. Its ticks and the redraws below share
        // ClaimSeconds, so that they change together after the row has sunk.
        track.Rise(show, countAt: 0.8f, countSeconds: 0.4f, fillAt: 1, ticksAt: ClaimSeconds);
        show.Call(ClaimSeconds, SetRows).Call(ClaimSeconds, SetDayButtonNotifications);
    }

    private void SetRows() => missions.Show(Config, Config.OfDay(currentButtonIndex + 1));

    private void SetDayButtons()
    {
        foreach (var (i, day) in dayObjects.Index())
        {
            // The lock goes first because SetState picks the colour by IsLocked; the other way
            // round the tab would be painted for its former lock.
            day.SetLockStatus(i > LastEnabledDay);
            day.SetState(isEnabled: i == currentButtonIndex);
        }
        SetDayButtonNotifications();
    }

    private void SetDayButtonNotifications()
    {
        foreach (var (i, day) in dayObjects.Index()) day.SetNotification(Config.GetCollectibleAmountOnDay(i + 1));
    }
}

/// <summary>The tab of one day in the popup of the weekly missions.</summary>
public sealed class WeeklyAchievementDayObject : FlatButton
{
    private static readonly Vector2 EnabledSize = new(76, 90), DisabledSize = new(72, 76);

    private readonly Panel plate = new() { RelativeSize = Vector2.One, Radius = 16, EdgeDepth = 6, HasShadow = false };
    private readonly Text dayText =
        new() { RelativeSize = Vector2.One, Size = new(-8, -10), Position = new(0, -3), FontSize = 21, MaxLines = 2 };
    private readonly Picture padlock = new() { Source = "Lock", Anchor = Place.TopRight, Position = new(-10, 2), Size = new(32) };
    private readonly Badge notification = new() { Position = new(-10, 2) };

    public WeeklyAchievementDayObject()
    {
        Children.Add(plate, dayText, padlock, notification);
        SetState(isEnabled: false);
    }

    public bool IsLocked => padlock.IsActive;

    public void SetDayText(string words) => dayText.Value = words;

    /// <summary>
    /// True shows the padlock. The plate isn't repainted here, so SetState has to follow.
    /// </summary>
    public void SetLockStatus(bool isEnabled) => padlock.IsActive = isEnabled;

    public void SetNotification(int amount) => notification.Count = amount;

    /// <summary>Shows whether this is the day whose missions are listed.</summary>
    public void SetState(bool isEnabled)
    {
        Size = isEnabled ? EnabledSize : DisabledSize;
        // The open day is gold even when locked; among the others, grey means locked and purple
        // unlocked.
        plate.Color = isEnabled ? ButtonColor.Gold : IsLocked ? ButtonColor.Grey : ButtonColor.Purple;
        dayText.Style = plate.Color.TextStyle;
    }
}
