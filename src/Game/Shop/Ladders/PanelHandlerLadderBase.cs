using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>
/// What all ladder popups do with a step: they ask for it, collect its rewards, let its points fly into the bar, move the row on, pay a
/// milestone, and open the next step. They differ in where the steps stand and how they move.
/// </summary>
public abstract partial class PanelHandlerLadderBase : PanelHandlerSteppingAside
{
    public LocalizationManager LocalizationManager = null!;
    public PendingRewardsController PendingRewardsController = null!;
    public StringVariableConfigDictionary StringVariableConfigDictionary = null!;
    public DesignConfigHolderV2 DesignConfigHolderV2 = null!;
    public StringBoolDictionary DisplayedConfigDictionary = null!;
    public StringVariable CurrentLadderId = null!;
    public IntVariable CurrentLadderType = null!;
    public BoolVariable IsLadderStepSuccess = null!;
    public AudioClip ProgressParticleSFX = null!;
    public GameEvent OnButtonClickedLadderStepFree = null!, OnButtonClickedLadderStepIAP = null!;
    public GameEvent LadderStepLock = null!, LadderStepScale = null!, LadderCompleted = null!, LadderMissionCompleted = null!;

    private Phase phase;
    private string currentLadderId = "";
    private int previousMissionIndex;

    private enum Phase { Idle, Asking, StepReward, Points, Moving, MilestoneReward }

    protected IAPLadderConfig Ladder => (IAPLadderConfig)StringVariableConfigDictionary.Elements[PopupTypeID!];
    protected DesignConfigLadder Design { get; private set; } = null!;

    /// <summary>The index of the ladder's step that is shown as the next one. It changes only when the steps move on.</summary>
    protected int CurrentStep { get; private set; }

    protected bool IsComplete => CurrentStep >= Ladder.Steps.Count;
    protected abstract float AnimationSpeed { get; }
    protected abstract string LadderTitle { get; }

    /// <summary>The index of the ladder's step that stands in the first place.</summary>
    protected abstract int FirstShownStep { get; }

    private bool IsOver => !Ladder.IsRunning || Ladder.Id != currentLadderId;

    public override bool CheckQueueAvailability() => Ladder.IsRunning && Ladder.CurrentStep < Ladder.Steps.Count;

    public override void ShowPanel() => ShowWhenReady(
        wait =>
        {
            var products = Ladder.Steps.Select(step => step.PlayerProduct).OfType<PlayerProduct>().ToList();
            if (!CheckQueueAvailability()) wait.GiveUp();
            else if (products.Count > 0) wait.ForPrices(products);
        },
        Fill);

    /// <summary>Closes the popup of the ladder, unless a step is being taken.</summary>
    public override void HidePanel()
    {
        if (phase is not (Phase.Idle or Phase.MilestoneReward)) return;
        if (CurrentPanelStatus == PanelStatus.Visible) PlayMoveOut();
        phase = Phase.Idle;
        base.HidePanel();
    }

    public override void SetIsPopupDisplayedBefore() => DisplayedConfigDictionary.Mark(Ladder.Id);

    [Hears("ResponseLadderStepFree")]
    public void ResponseLadderStep()
    {
        if (phase != Phase.Asking) return;
        if (CurrentLadderId.Value != currentLadderId && CurrentLadderId.Value != "")
        {
            // This is another ladder's answer. The right one may still come, and an empty one doesn't say whose it is.
            (CurrentLadderId.Value, IsLadderStepSuccess.Value) = (currentLadderId, false);
        }
        else if (IsLadderStepSuccess.Value)
        {
            phase = Phase.StepReward;
            PendingRewardsController.CheckPendingRewardsLadderStep();
        }
        else Close();
    }

    [Hears("RewardBatchEnded")]
    public void ReceivedPendingRewardCollectionStepCompleted()
    {
        if (phase == Phase.StepReward) LadderStep();
        else if (phase == Phase.MilestoneReward) AllowNextStep();
    }

    [Hears("UIProgressBarFilled")]
    public void ObserveUIProgressBarFilledLadder()
    {
        if (phase != Phase.Points) return;
        progressBar.SetRewards(Ladder.CurrentRewardData);
        if (Ladder.CurrentMissionIndex > previousMissionIndex) LadderMissionCompleted.Raise();
        previousMissionIndex = Ladder.CurrentMissionIndex;
        MoveOn();
    }

    [Hears("CountdownTimerTicked")]
    public void CloseWhenOver()
    {
        if (CurrentPanelStatus == PanelStatus.Visible && phase == Phase.Idle && IsOver) HidePanel();
    }

    /// <summary>Adds to the sequence how the steps move on after one was taken. Returns how many seconds this takes.</summary>
    protected abstract double DetermineLadderStepAnimation(Sequence sequence, LadderStepObject taken);

    protected abstract void PlayMoveIn();

    protected virtual void PlayMoveOut()
    {
    }

    protected virtual void OnLadderCompleted() => LadderCompleted.Raise();

    protected LadderStepObject? StepObjectOf(int step) => StepObjects.Find(view => view.IsActive && view.StepIndex == step);

    protected void ScaleDownStepButton(LadderStepObject taken, float seconds)
    {
        taken.ScaleDownStepButton(seconds);
        LadderStepScale.Raise();
    }

    /// <summary>Unlocks the ladder's next step. Null means that there is none: after the last step, or at the end of a page.</summary>
    protected void PlayUnlockAnimation(LadderStepObject? next)
    {
        if (next == null) return;
        next.PlayUnlockAnimation(AnimationSpeed);
        LadderStepLock.Raise();
    }

    protected void Bind(LadderStepObject view, int step)
    {
        view.SetStepData(Ladder, step, CurrentStep);
        view.IsClickable &= phase == Phase.Idle;
    }

    /// <summary>Puts the visible steps in their places, and fills in their data.</summary>
    protected void SetLadderData()
    {
        foreach (var (i, view) in StepObjects.Index())
        {
            view.KillTweens();
            (view.Position, view.Scale) = (Design.StepPositions[i], Vector2.One);
            view.TakesPresses = false;
            Bind(view, FirstShownStep + i);
        }
    }

    private void Fill()
    {
        Design = DesignConfigHolderV2.Get<DesignConfigLadder>(PopupTypeID!)!.GetCurrentDesignConfig();
        phase = Phase.Idle;
        currentLadderId = Ladder.Id;
        CurrentStep = Ladder.CurrentStep;
        previousMissionIndex = Ladder.CurrentMissionIndex;
        Dress();
        SetLadderData();
        SetIsPopupDisplayedBefore();
        PlayMoveIn();
    }

    private void OnStepStarted(LadderStepObject view)
    {
        (phase, view.IsClickable) = (Phase.Asking, false);
        (CurrentLadderId.Value, CurrentLadderType.Value) = (currentLadderId, Ladder.LadderType);
        if (view.StepType == LadderStepType.Free) OnButtonClickedLadderStepFree.Raise();
        else if (view.StepType == LadderStepType.Paid) OnButtonClickedLadderStepIAP.Raise();
    }

    /// <summary>Takes the ladder's step after its video or purchase. A purchase brings its rewards by itself.</summary>
    private void OnStepEnded(LadderStepObject view, bool isDone)
    {
        if (phase != Phase.Asking) return;
        if (!isDone) AllowNextStep();
        else if (view.StepType == LadderStepType.Paid) phase = Phase.StepReward;
    }

    private void LadderStep()
    {
        UIRewardContentPanel.Of(Game)?.CloseChestContentIfVisible();
        if (IsOver) Close();
        else if (Ladder.HasMission) ProgressBarAnimation();
        else MoveOn();
    }

    private void ProgressBarAnimation()
    {
        float seconds = 0.5f / AnimationSpeed;
        phase = Phase.Points;
        AudioSourceHolder.PlaySFX(ProgressParticleSFX);
        StepObjectOf(CurrentStep)!.FlyPointsTo(progressBar.Object.ToCanvas(new(0, progressBar.Object.Size.Y / 2)), seconds);
        Invoke(() =>
        {
            progressBar.SetSliderValueWithConfig(seconds);
            progressBar.SetSliderTextScramble(seconds);
        }, seconds);
    }

    private void MoveOn()
    {
        var taken = StepObjectOf(CurrentStep++)!;
        (phase, Ladder.IsLadderCompleted) = (Phase.Moving, IsComplete);
        var sequence = NewSequence();
        sequence.TimeScale = AnimationSpeed;
        sequence.Call(DetermineLadderStepAnimation(sequence, taken), EndStep);
    }

    private void EndStep()
    {
        phase = Phase.MilestoneReward;
        if (Ladder.HasMission) PendingRewardsController.CheckPendingRewardsLadderMilestone();
        else AllowNextStep();
        if (!IsComplete) return;
        OnLadderCompleted();
        HidePanel();
    }

    private void AllowNextStep()
    {
        phase = Phase.Idle;
        if (IsOver) HidePanel();
        else if (!IsComplete) SetLadderData();
    }

    private void Close()
    {
        phase = Phase.Idle;
        HidePanel();
    }
}
