using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;

namespace Bistro.Game.Ui;

/// <summary>The progress bar of a tournament. It shows the points between two goals, and then those up to the next goal.</summary>
public sealed partial class UIProgressBarController
{
    private const float AnimationSpeed = 1.5f, TextAnimDuration = 0.8f, ProgressBarAnimDuration = 1;
    private const int TournamentGiftBox = 2;

    public LockStateController LockStateController = null!;
    public ContentStore ContentStore = null!;
    public GameObjectLocator GameObjectLocatorUIRewardContentPanel = null!;
    public GameEvent CheckPendingRewardsTournamentMilestoneSingle = null!;

    private long prevPoint;
    private float lastFillRatio;
    private bool isSentRequestWaitingForResponse;
    private Tween? counting;

    public ProgressionType CurrentProgressionType { get; set; } = ProgressionType.WaitForWholeCompletion;

    private bool CollectsAtEachGoal => CurrentProgressionType == ProgressionType.CollectRewardAtEachMilestoneReached;

    /// <summary>The index of the mission that the progress bar shows. After the last goal, it stays full on the last mission.</summary>
    private int ShownMission => Math.Min(lastMissionIndex, ProgressConfig.Missions.Count - 1);
    private long StretchStart => ShownMission > 0 ? ProgressConfig.MissionMilestonePointGoal(ShownMission - 1, 0) : 0;
    private long StretchLength => ProgressConfig.MissionMilestonePointGoal(ShownMission, 0) - StretchStart;

    public void UpdateProgressBarInitialWithTournamentConfig()
    {
        (lastMissionIndex, lastMilestoneIndex) = (ProgressConfig.CurrentMissionIndex, ProgressConfig.CurrentMilestoneIndex);
        prevPoint = InStretch(ProgressConfig.CurrentPoint);
        lastFillRatio = FillShaping.Ratio(prevPoint, StretchLength);
        SetGiftBoxSkinNumber(TournamentGiftBox);
        ShowPoints(prevPoint, StretchLength);
        SetSliderValue(lastFillRatio);
        LoadTournamentIcon(((TournamentConfig)ProgressConfig).Type);
    }

    /// <summary>Shows an empty progress bar with the reward of the tournament's first goal.</summary>
    public void ResetTournamentProgress()
    {
        lastMissionIndex = 0;
        lastMilestoneIndex = 0;
        prevPoint = 0;
        lastFillRatio = 0;
        SetRewards(ProgressConfig.GetRewardData(0, 0));
        SetSliderValue(0);
        SetSliderText("");
    }

    /// <summary>Moves the tournament's progress bar until it has reached the config's points. The player can't act meanwhile.</summary>
    public void UpdateProgressBarWithTournamentConfig(Action? progressEndCallback = null)
    {
        SetSliderValue(lastFillRatio);
        ActivateAnimationLock();
        lastMissionIndex = Math.Min(lastMissionIndex, ProgressConfig.CurrentMissionIndex);
        SetGiftBoxSkinNumber(TournamentGiftBox);
        SetInfoButton();
        SetRewards(ProgressConfig.GetRewardData(ShownMission, 0));

        bool isReached = lastMissionIndex < ProgressConfig.CurrentMissionIndex;
        long goal = StretchLength, points = isReached ? goal : InStretch(ProgressConfig.CurrentPoint);
        if (!isReached) prevPoint = InStretch(ProgressConfig.PreviousPoint);
        SetSliderValueWithDuration(FillShaping.Ratio(points, goal), ProgressBarAnimDuration / AnimationSpeed, () =>
        {
            if (isReached) CelebrateGoal(progressEndCallback);
            else CatchUp(points, progressEndCallback);
        });
        counting?.Kill();
        ShowPoints(prevPoint, goal);
        counting = Object.Count(prevPoint, points, TextAnimDuration, shown => ShowPoints(shown, goal)).Ease(Ease.InQuart);
    }

    [Hears("RewardBatchEnded", Always = true)]
    public void ReceivedPendingRewardsCollectionCompleted()
    {
        if (!isSentRequestWaitingForResponse) return;
        isSentRequestWaitingForResponse = false;
        UpdateProgressBarWithTournamentConfig();
    }

    public void ActivateAnimationLock() => LockStateController.Lock(this, LockTypes.Animation);

    /// <summary>Lets a tap on the progress bar's reward show what the current mission gives.</summary>
    public void SetInfoButton() => UIRewardBackground.ToggleInfoButtonVisibilityAndClickability(false, true, () =>
    {
        int mission = Math.Min(ProgressConfig.CurrentMissionIndex, ProgressConfig.Missions.Count - 1);
        GameObjectLocatorUIRewardContentPanel.ObjectHeld?.Get<UIRewardContentPanel>()
            ?.GiftBoxClicked(ProgressConfig.GetRewardData(mission, 0), UIRewardBackground);
    });

    public void BlinkProgressBar(float speed, Action onCompletion) => NewSequence()
        .Insert(0, ProgressBarSlider.Flash(true, 0.15f))
        .Insert(0.5, ProgressBarSlider.Flash(false, 0.15f))
        .Call(1.4, onCompletion)
        .TimeScale = speed;

    public void AnimateLastMilestone() => UIRewardBackground.ScaleTo(1.2f, 0.25f).Ease(Ease.InOutQuad).Loop(2, LoopKind.Yoyo)
        .OnComplete(() => UIRewardBackground.Scale = Vector2.One);

    protected override void OnDestroy() => LockStateController.Unlock(this);

    private long InStretch(long points) => Math.Max(0, Math.Min(points - StretchStart, StretchLength));

    private void CelebrateGoal(Action? ended)
    {
        ProgressConfig.LastMissionIndex = ++lastMissionIndex;
        (prevPoint, lastFillRatio) = (0, 0);
        AudioSourceHolder.PlaySFX(SFXToPlayOnMissionComplete);
        AnimateLastMilestone();
        BlinkProgressBar(AnimationSpeed, () =>
        {
            if (!CollectsAtEachGoal)
            {
                UpdateProgressBarWithTournamentConfig(ended);
                return;
            }
            isSentRequestWaitingForResponse = true;
            CheckPendingRewardsTournamentMilestoneSingle.Raise();
            ended?.Invoke();
        });
    }

    private void CatchUp(long points, Action? ended)
    {
        (prevPoint, lastFillRatio) = (points, ProgressBarSlider.Value);
        LockStateController.Unlock(this);
        UIProgressBarFilled.Raise();
        if (CollectsAtEachGoal) CheckPendingRewardsTournamentMilestoneSingle.Raise();
        ended?.Invoke();
    }

    private void LoadTournamentIcon(int type) => ContentStore.LoadAssetAsync(
        TournamentConfig.PictureOf(type, "Icon"), picture =>
        {
            if (picture != "") SetFrameIcon(picture);
        });
}
