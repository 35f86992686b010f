/*
 * Compares the progress bars side by side by driving them from one count of points. Layout creates
 * the world bars and places everything, and Start gives the bars their configs, icons and rewards.
 * AddPoints raises the count, writes it to two shared configs that count in different ways, and
 * then tells the bars to update. The plain, calendar and achievement bars have no config here, so
 * ShowPlainBars works out their values directly.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Shows both kinds of progress bars in every mode. One button adds points to all of them.</summary>
public sealed class BarsPage : Component
{
    /// <summary>
    /// Six missions of 100 make 600 points in total. A step of 70 doesn't divide the goal, so the
    /// bars also stop between milestones.
    /// </summary>
    private const int Goal = 100, Step = 70, MissionCount = 6;

    public LockStateController LockStateController = null!;

    /// <summary>Two ways to count a progress bar's points. In totals the goals add up; in missions every mission starts at 0.</summary>
    private readonly TournamentConfig totals = Missions(mission => Goal * (mission + 1)), missions = Missions(_ => Goal);

    private readonly UIProgressBarController plain = new(), mission = new(), calendar = new(), achievements = new();
    private readonly UIProgressBarController[] tournaments =
        [new(), new() { CurrentProgressionType = ProgressionType.CollectRewardAtEachMilestoneReached }];
    private WorldProgressBarController[] worldBars = [];
    /// <summary>
    /// The total over all missions, from 0 to 600. Both configs are worked out from it.
    /// </summary>
    private int points;

    /// <summary>
    /// Plays the part of the reward popup: it reports at once that the collection has ended, so
    /// that the first world bar can go on. Only that bar is answered.
    /// </summary>
    [Hears("RequestRewardCollectionForProgressCompletion")]
    public void CollectWorldReward() => worldBars[0].ReceivedProgressRewardCollectionEnd();

    protected override void Layout()
    {
        // Makes one bar per progression type, in the order of the enum's values. The titles below
        // and CollectWorldReward count on this order and on at least two types.
        worldBars = [.. Enum.GetValues<ProgressionType>().Select(type =>
            new WorldProgressBarController { Config = missions, CurrentProgressionType = type, Object = { Size = new(495, 46) } })];
        Object.Children.Add(new Column
        {
            RelativeSize = new(1, 1), Align = Place.Top,
            Children =
            {
                Titled("Plain", plain), Titled("Missions", mission),
                Titled("Tournament", tournaments[0]), Titled("Tournament, collects at each goal", tournaments[1]),
                Titled("Calendar", calendar, below: 44), Titled("Achievements", achievements, below: 74),
                Titled("In a scene, collects at each goal", worldBars[0]), Titled("In a scene, runs through", worldBars[1]),
                Controls.Button("Add points", AddPoints, new(300, 84)),
            },
        });
    }

    protected override void Start()
    {
        plain.SetFrameIcon("Star");
        plain.SetRewards(Prize("coin", 50_000));
        mission.ProgressConfig = missions;
        mission.SetRewards(Prize("energy", 30));
        mission.SetSliderTextScramble(0);
        foreach (var bar in tournaments)
        {
            // The config must be set before the initial update at the end of the loop, which reads
            // it.
            bar.ProgressConfig = totals;
            bar.SetFrameIcon("MenuLeaderboard");
            bar.SetRewards(Prize("energy", 10));
            bar.UpdateProgressBarInitialWithTournamentConfig();
        }
        // Takes the first four goals of the running totals: 100, 200, 300 and 400. ShowPlainBars
        // uses the same four goals as its scale.
        achievements.UpdateProgressBarMilestonesAchievement([.. totals.Missions.Take(4).Select(step => step.Milestones[0])],
            hangsLow: false);
        achievements.SetRewards(Prize("coin", 900_000));
        foreach (var bar in worldBars) bar.InitialProgressBarUpdate();
        worldBars[1].SetMilestones();
        ShowPlainBars();
    }

    private static RewardData Prize(string name, long amount) => new() { ContainedRewards = [new(name, amount)] };

    /// <summary>
    /// Builds six missions with one milestone each. The function gets the index from 0, so totals
    /// has goals of 100 to 600, while missions has 100 throughout. The rewards grow from 10 to 60
    /// energy.
    /// </summary>
    private static TournamentConfig Missions(Func<int, long> goal)
    {
        var config = new TournamentConfig { Type = 1 };
        for (int i = 0; i < MissionCount; i++)
            config.Missions.Add(new() { Milestones = [new() { PointGoal = goal(i), Rewards = Prize("energy", 10 * (i + 1)) }] });
        return config;
    }

    /// <summary>
    /// The extra height makes room under the bar for its milestones. The bar moves up by half of
    /// it: with 74 the box is 194 high and the bar sits at -27.
    /// </summary>
    private static SceneObject Titled(string title, SceneObject bar, float below = 0)
    {
        bar.Position = new(0, 10 - below / 2);
        var caption = new Text { Value = title, FontSize = 22, Anchor = Place.Top, Position = new(0, 14) };
        return new SceneObject { Size = new(600, 120 + below), Children = { caption, bar } };
    }

    private void AddPoints()
    {
        // The click is ignored while something holds a lock, so that points aren't added in the
        // middle of a running collection.
        if (LockStateController.IsAnyObjectIdLocking()) return;
        points = Math.Min(points + Step, Goal * MissionCount);
        // At 210 points, reached is 2: totals gets 210, and missions gets 210 - 200 = 10. At 600
        // the division gives 6, which is limited to the last index 5, so missions gets 100 and its
        // last mission is full.
        int reached = Math.Min(points / Goal, MissionCount - 1);
        (totals.CurrentMissionIndex, totals.CurrentPoint) = (reached, points);
        (missions.CurrentMissionIndex, missions.CurrentPoint) = (reached, points - reached * Goal);
        // The bars from here on read the configs, so the new points must already be in them.
        mission.SetSliderValueWithConfig(0.5f);
        mission.SetSliderTextScramble(0.5f);
        foreach (var bar in tournaments) bar.UpdateProgressBarWithTournamentConfig();
        foreach (var bar in worldBars) bar.CheckForChangeInProgress();
        ShowPlainBars();
    }

    private void ShowPlainBars()
    {
        const int All = Goal * MissionCount;
        // Whole-number division rounds down: 210 points give day 10, not 10.5. Multiplying first
        // matters, because points / All alone would be 0 until the end.
        int day = 30 * points / All;
        plain.SetSliderValueWithDuration((float)points / All, 0.5f);
        plain.SetSliderText($"{points}/{All}");
        // Must follow SetSliderText, which would otherwise write the numbers over the completed
        // text.
        if (points == All) plain.SetProgressBarTextCompleted();
        calendar.UpdateProgressBarMilestonesRewardCalendar(day,
            [.. new[] { 7, 14, 22, 30 }.Select(date => (date, Prize("coin", date * 1000)))]);
        calendar.MoveProgressBarRewardCalendar(0.95f * day / 30, 0.5f);
        // The scale is four goals, or 400 points, with a small shift to the right: 210 points give
        // 0.525 + 0.04 = 0.565.
        achievements.SetSliderValueWithDuration(points / (4f * Goal) + 0.04f, 0.5f);
    }
}
