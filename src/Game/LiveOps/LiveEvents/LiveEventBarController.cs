using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>
/// The bar under the slot machine: the event's item, the points of the mission and its prizes. It fills when items arrive.
/// </summary>
public sealed partial class LiveEventBarController : Component
{
    private const float FillSeconds = 0.75f, CountSeconds = 0.8f, PopSeconds = 0.2f, PauseSeconds = 0.25f, SwapSeconds = 0.25f;

    public LockStateController LockStateController = null!;
    public AwaitedTap AwaitedTap = null!;
    public LiveEventConfig LiveEventConfig = null!;
    public LiveEventSpriteDataHolder LiveEventSpriteDataHolder = null!;
    public LiveEventAnalytics LiveEventAnalytics = null!;
    public BoosterConfig BoosterConfigEventBlast = null!;
    public IntVariable SpinEventItemAmount = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateWild = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_LiveEventProgressInfo = null!;
    public GameEvent AnimationEndLiveEventProgressBar = null!, LiveEventMissionAccomplished = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ProgressBar_SFX = null!, SFXToPlayOnMissionComplete = null!;

    /// <summary>The mission that the live event's bar shows. Until new items have arrived, it can be earlier than the config's.</summary>
    private Mission? mission;
    private string? shownEventId;
    private int lastMissionIndex, lastMilestoneIndex;
    private long lastPoints;

    private bool isFilling, isRefreshDue, waitingForWild;

    /// <summary>Whether the live event's bar can be shown. After the last mission, it stays until the last progress was seen.</summary>
    public bool CheckBarAvailability() => LiveEventConfig.HasCurrentMission && CurrentGameState.Value != GameStateWild
        && (!LiveEventConfig.IsCompleted || LiveEventConfig.HasProgression);

    /// <summary>Shows or hides the live event's bar. If the bar is just filling, this is done afterwards.</summary>
    [Hears("ResponseConfigLiveEvent", Always = true), Hears("ResponseInitialConfig", Always = true)]
    public void InitialProgressBarUpdate()
    {
        isRefreshDue = isFilling;
        if (isFilling) return;
        if (!CheckBarAvailability())
        {
            HideLiveEventBar(seconds: 0.5f, Ease.OutQuad);
            return;
        }
        if (bar.IsActive && shownEventId != LiveEventConfig.ConfigId && !LiveEventConfig.HasProgression)
        {
            SetProgressBarNoAnimation();
            return;
        }
        if (!LiveEventConfig.HasProgression || mission == null) SetInfo();
        ShowEventSprite();
        ShowLiveEventBar();
    }

    /// <summary>Lets the live event's bar shrink and come back with other points and prizes, as when another event follows.</summary>
    public void SetProgressBarNoAnimation()
    {
        resizing?.Kill();
        resizing = bar.NewSequence().Append(bar.ScaleTo(0, SwapSeconds)).AppendCall(() =>
        {
            if (isFilling || LiveEventConfig.HasProgression || !LiveEventConfig.HasCurrentMission) return;
            SetInfo();
            ShowEventSprite();
        }).Append(bar.ScaleTo(1, SwapSeconds));
    }

    [Hears("GameStateChanged", Always = true)]
    public void DetermineIfLiveEventBarEnabled()
    {
        bool isWild = CurrentGameState.Value == GameStateWild;
        if (isWild == waitingForWild) return;
        waitingForWild = isWild;
        InitialProgressBarUpdate();
    }

    /// <summary>Updates the prizes on the live event's bar, as the event blast may have begun or ended.</summary>
    [Hears("ResponseConfigBoosters", Always = true), Hears("ResponseConfigEventBlast", Always = true)]
    public void ObserveBoosters()
    {
        if (!isFilling && mission != null) SetMilestones();
    }

    /// <summary>Fills the live event's bar when the items of a spin have reached it.</summary>
    [Hears("AnimationEndLiveEventParticle")]
    public void UpdateLiveEventData()
    {
        if (isFilling) return;
        if (mission == null || !LiveEventConfig.HasCurrentMission)
        {
            AnimationEndLiveEventProgressBar.Raise();
            return;
        }
        isFilling = true;
        LockStateController.Lock(this, LockTypes.Animation);
        ShowSpecialItemAmount();
        StartRoutine(Fill([.. LiveEventConfig.Missions.Take(LiveEventConfig.CurrentMissionIndex + 1)]));
    }

    [Hears("RewardBatchEnded")]
    public void ObservePendingRewardCollectionStepCompletedForCurrentRewardType()
    {
        if (LiveEventConfig is { IsCompleted: true, HasProgression: false } && !isFilling) HideLiveEventBar(seconds: 0.3f, Ease.InCirc);
    }

    public void OnButtonClickedLiveEventIconInfo()
    {
        if (AwaitedTap.IsDue(this, OnButtonClickedLiveEventIconInfo)) PopupOpener.Open(ID_Popup_LiveEventProgressInfo);
    }

    protected override void Start() => InitialProgressBarUpdate();

    private void SetInfo()
    {
        shownEventId = LiveEventConfig.ConfigId;
        ShowMission(LiveEventConfig.Missions, LiveEventConfig.CurrentMissionIndex, LiveEventConfig.CurrentMilestoneIndex);
        ShowPoints(LiveEventConfig.CurrentPoint);
    }

    /// <summary>
    /// Fills the live event's bar for the missions that were finished, then for the milestones that were passed, then up to the present
    /// points. The list ends with the current mission, as it was when the items arrived.
    /// </summary>
    private IEnumerator<Wait> Fill(List<Mission> missions)
    {
        var (milestoneIndex, points) = (LiveEventConfig.CurrentMilestoneIndex, LiveEventConfig.CurrentPoint);
        // Meanwhile the server has gone on to the next event.
        if (lastMissionIndex >= missions.Count) ShowMission(missions, missions.Count - 1, 0);
        while (lastMissionIndex < missions.Count - 1)
        {
            yield return Wait.For(StartRoutine(AnimateProgressBar(mission!.PointGoal)));
            ShowMission(missions, lastMissionIndex + 1, 0);
        }
        while (lastMilestoneIndex < Math.Min(milestoneIndex, mission!.Milestones.Count))
            yield return Wait.For(StartRoutine(AnimateProgressBar(mission.Milestones[lastMilestoneIndex].PointGoal)));
        yield return Wait.For(StartRoutine(AnimateProgressBar(points)));

        isFilling = false;
        LockStateController.Unlock(this);
        LiveEventAnalytics.LiveEventProgress();
        if (isRefreshDue) InitialProgressBarUpdate();
        AnimationEndLiveEventProgressBar.Raise();
    }

    /// <summary>Fills the live event's bar up to these points. The prizes that it reaches grow and vanish.</summary>
    private IEnumerator<Wait> AnimateProgressBar(long points)
    {
        long goal = mission!.PointGoal;
        AudioSourceHolder.PlaySFX(ProgressBar_SFX);
        var count = slider.Label.UpdateTextField2ValueWithIncrementalScrambleEffect("V1/V2", lastPoints, points, goal, goal, CountSeconds);
        count.Ease(Ease.InQuart);
        slider.FillTo(FillShaping.Ratio(points, goal), FillSeconds).Ease(Ease.Linear);
        yield return Wait.Seconds(FillSeconds);

        count.Kill();
        ShowPoints(points);
        Shine();
        int passed = lastMilestoneIndex;
        while (lastMilestoneIndex < mission.Milestones.Count && mission.Milestones[lastMilestoneIndex].PointGoal <= points)
            milestonePool[lastMilestoneIndex++].Pop(PopSeconds);
        if (lastMilestoneIndex > passed) AudioSourceHolder.PlaySFX(SFXToPlayOnMissionComplete);
        yield return Wait.Seconds(PauseSeconds);

        if (points >= goal) LiveEventMissionAccomplished.Raise();
    }

    private void ShowMission(List<Mission> missions, int missionIndex, int milestoneIndex)
    {
        mission = missions[missionIndex];
        lastMissionIndex = missionIndex;
        lastMilestoneIndex = milestoneIndex;
        SetMilestones();
        ShowPoints(0);
    }

    private void ShowPoints(long points)
    {
        lastPoints = points;
        slider.KillTweens();
        (slider.Value, slider.Text) = (FillShaping.Ratio(points, mission!.PointGoal), $"{points}/{mission.PointGoal}");
    }
}
