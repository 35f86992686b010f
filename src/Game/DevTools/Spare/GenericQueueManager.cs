using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>
/// Shows the player's waiting rewards, one kind after the other. Unlike the game's own PendingRewardsQueueManager, it takes no lock and
/// never pauses.
/// </summary>
public sealed class GenericQueueManager : Component
{
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public BoolVariable InitialPendingRewardsQueueActiveFlag = null!;
    public GameEvent PendingRewardCollectionQueueStarted = null!, PendingRewardCollectionQueueCompleted = null!;

    private readonly List<Trigger> waiting = [];
    private bool areChestsDone;

    public bool IsActive { get; private set; }

    [Hears("FirstTimeSceneOpeningPassedTutorial")]
    public void SetFirstLoginPendingRewardQueue() => StartQueue(Enum.GetValues<Trigger>());

    [Hears("StartArcadePendingRewardQueue")]
    public void StartArcadePendingRewardQueue() => StartQueue(Trigger.ArcadePrize, Trigger.ArcadeMilestone);

    [Hears("StartLevelUpPendingRewardsQueue")]
    public void StartLevelUpPendingRewardsQueue() => StartQueue(Trigger.LevelUpReward);

    public void CheckInsertPendingRewardsForShellGame()
    {
        if (PlayerPendingRewards.Has(Trigger.ShellGameReward)) waiting.Insert(0, Trigger.ShellGameReward);
        ShowNext();
    }

    [Hears("RewardBatchEnded")]
    public void ReceivedPendingRewardStepEvent()
    {
        if (PendingRewardsStateMachine.IsIdle) ShowNext();
    }

    private void StartQueue(params Trigger[] triggers)
    {
        if (IsActive) return;
        IsActive = true;
        waiting.Clear();
        waiting.AddRange(triggers.Where(PlayerPendingRewards.Has));
        PendingRewardCollectionQueueStarted.Raise();
        ShowNext();
    }

    private void ShowNext()
    {
        if (!IsActive) return;
        if (waiting is [var next, ..])
        {
            waiting.RemoveAt(0);
            PendingRewardsStateMachine.Display([next]);
        }
        else if (!areChestsDone)
        {
            areChestsDone = true;
            PendingRewardsStateMachine.CheckIsThereAnyRemainingUncollectedPendingChestReward();
        }
        else
        {
            IsActive = InitialPendingRewardsQueueActiveFlag.Value = false;
            PendingRewardCollectionQueueCompleted.Raise();
        }
    }
}
