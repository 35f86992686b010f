using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// The week's missions, a tab for each day. Those of later days can be looked at and completed, but not yet claimed.
public sealed class PanelHandlerWeeklyAchievement : PanelHandlerAchievements
{
    private const int Days = 7, AnimatedRows = 5;
    private const float ClaimSeconds = 1.5f;

    private readonly MissionList missions = new() { Size = new(552, 600) };
    private readonly MilestoneTrack track = new();
    private readonly List<WeeklyAchievementDayObject> dayObjects = [];
    private int shownDay;

    protected override float Height => 1150;

    public void DayButtonClicked(int day)
    {
        if (day == shownDay) return;
        shownDay = day;
        SetDay();
        PlayBlocking(show => missions.Enter(show, delay: 0, AnimatedRows));
    }

    protected override void CreateContent()
    {
        Put(track, 330);
        foreach (int day in Enumerable.Range(1, Days))
        {
            dayObjects.Add(new()
            {
                Name = $"Day{day}",
                Text = LocalizationManager.WeeklyAchievementDay($"{day}"),
                Clicked = () => DayButtonClicked(day),
            });
            Put(dayObjects[^1], 474, x: (day - 4) * 78);
        }
        Put(missions, 822);
    }

    protected override void Fill()
    {
        shownDay = Math.Min(Config.CurrentDay, Days);
        track.Show(Config);
        SetDay();
    }

    protected override void CreateRowAnimation(Sequence show) => missions.Enter(show, EntranceDelay, AnimatedRows);

    protected override void OnAchievementClaim(Sequence show)
    {
        AchievementAnalytics.WeeklyAchievementCompleted();
        foreach (int milestone in track.NewlyReached()) AchievementAnalytics.WeeklyAchievementMilestoneCompleted(milestone);
        if (missions.RowOf(Config.ClaimedAchievementId) is { } row)
        {
            show.FlyPrize(row.UIRewardBackground, row.Prize, PrizeTarget, 1)
                .FlyPoints(row.RightIcon, track.ProgressBarIcon, 0.8f, height: 2.5f);
            missions.Sink(show, row, new(Shrink: 0.625f, Move: 0.625f, Grow: 0.875f, OthersRise: 0.75f));
        }
        track.Rise(show, countAt: 0.8f, countSeconds: 0.4f, fillAt: 1, ticksAt: ClaimSeconds);
        show.Call(ClaimSeconds, SetDay);
    }

    private void SetDay()
    {
        missions.Show(Config, Config.OfDay(shownDay));
        for (int day = 1; day <= Days; day++)
            dayObjects[day - 1].SetState(day == shownDay, isLocked: day > Config.CurrentDay, Config.GetCollectibleAmountOnDay(day));
    }
}

/// The tab of one day.
public sealed class WeeklyAchievementDayObject : Button
{
    private readonly Panel plate = new() { RelativeSize = Vector2.One, Radius = 16, EdgeDepth = 6, HasShadow = false };
    private readonly Text dayText =
        new() { RelativeSize = Vector2.One, Size = new(-8, -10), Position = new(0, -3), FontSize = 22, MaxLines = 2 };
    private readonly Picture padlock = new() { Source = "Lock", Anchor = Place.TopRight, Position = new(-10, 2), Size = new(32) };
    private readonly Badge notification = new() { Position = new(-10, 2) };

    public WeeklyAchievementDayObject()
    {
        Children.Add(plate, dayText, padlock, notification);
        SetState(isSelected: false, isLocked: false, collectible: 0);
    }

    public string Text { set => dayText.Value = value; }

    public void SetState(bool isSelected, bool isLocked, int collectible)
    {
        Size = isSelected ? new(76, 90) : new(72, 76);
        plate.Color = isSelected ? ButtonColor.Gold : isLocked ? ButtonColor.Grey : ButtonColor.Purple;
        (dayText.Style, padlock.IsActive, notification.Count) = (plate.Color.TextStyle, isLocked, collectible);
    }
}
