using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>
/// Chooses which of the waiting rewards come next as a batch. While a batch is running, the next one waits. Each batch ends with
/// RewardBatchEnded, at once if it is empty.
/// </summary>
public sealed partial class PendingRewardsStateMachine
{
    public PendingRewards PendingRewardsToBeCollectedForAnalytics = null!;
    public ChestRewards PendingChestRewardsToBeCollected = null!;
    public GameEvent DisplayQueuedPendingRewardsEvent = null!;

    private readonly Queue<Action> waitingForTurn = new();

    /// <summary>Whether the player sees a batch of rewards that he hasn't claimed yet.</summary>
    private bool isShowing;

    /// <summary>Whether no batch of rewards is being shown or collected.</summary>
    public bool IsIdle => !isShowing && Awaited == RewardSteps.None && interrupted.Count == 0;

    private bool IsBusy => isShowing || (Awaited & ~RewardSteps.Excursions) != 0;

    public bool PendingRewardsHasTeamTournamentEndRewards() =>
        CheckIfPendingRewardsHasRewardOfType(Trigger.TeamTournamentPlayerRankReward, Trigger.TeamTournamentTeamRankReward);

    public bool PendingRewardsHasContestRewards() => CheckIfPendingRewardsHasRewardOfType(Trigger.ContestReward, Trigger.ContestReward2);
    public bool PendingRewardsHasTournamentEndRewards() => PlayerPendingRewards.Has(Trigger.TournamentEndReward);
    public bool PendingRewardsHasCoinSlotMissionRewards() => PlayerPendingRewards.Has(Trigger.CoinSlotMission);
    public bool CheckHasCardDeckCompletedPendingRewards() => PlayerPendingRewards.Has(Trigger.CardDeckComplete);
    public bool CheckIfPendingRewardsHasRewardOfType(params Trigger[] triggers) => Array.Exists(triggers, PlayerPendingRewards.Has);
    public int GetCountOfPendingRewardsOfType(Trigger trigger) => PlayerPendingRewards.WithTrigger(trigger).Count();
    public bool CheckPendingChestsHasAnyTypeRewards() => PendingChestRewards.ChestRewardsList.Count > 0;

    /// <summary>Shows the waiting rewards that the player got for this reason (trigger). They are collected when he taps.</summary>
    public void ClearCheckListAndDisplayPendingRewardsForType(Trigger trigger) => Display([trigger]);

    /// <summary>Collects the waiting rewards that the player got for these reasons (triggers), without showing them first.</summary>
    public void ClearCheckListAndAutoCollectPendingRewardsForType(params Trigger[] triggers) => WhenFree(() =>
    {
        Select(triggers, int.MaxValue);
        StartPendingRewardsCollection();
    });

    /// <summary>
    /// Shows the rewards with these triggers together, named after the first trigger. CountOfEach limits the bundles of each trigger.
    /// </summary>
    public void Display(Trigger[] triggers, int countOfEach = int.MaxValue) => WhenFree(() =>
    {
        Select(triggers, countOfEach);
        DisplayQueuedPendingRewards();
    });

    public void AddPendingRewardsOfTypeToCollectionList(Trigger trigger, int count = int.MaxValue) =>
        Batch.List.AddRange(PlayerPendingRewards.WithTrigger(trigger).Take(Math.Max(1, count)));

    public void AddPendingChestOfTypeToCollectionList(Trigger trigger)
    {
        foreach (var (id, chest) in PendingChestRewards.ChestRewardsList)
            if (chest.RewardTrigger == (int)trigger) PendingChestRewardsToBeCollected.ChestRewardsList[id] = chest;
    }

    public void AddFakeChestOpeningRewardsToCollectedPendingRewards(List<RewardDataObject> items) =>
        Batch.List.Add(new RewardData("fakeChestReward", CurrentRewardType, items));

    private void DisplayQueuedPendingRewards()
    {
        isShowing = Batch.List.Count > 0;
        if (isShowing) DisplayQueuedPendingRewardsEvent.Raise();
        else EndBatch();
    }

    private void Select(Trigger[] triggers, int countOfEach)
    {
        if (Awaited != RewardSteps.None) Interrupt();
        TriggeredPendingRewardAnimationType.Value = (int)triggers[0];
        Batch.List.Clear();
        foreach (var trigger in triggers) AddPendingRewardsOfTypeToCollectionList(trigger, countOfEach);
        PendingRewardsToBeCollectedForAnalytics.Set(
            Batch.List.Select(static bundle => new RewardData(bundle.Id, bundle.RewardTrigger, [.. bundle.ContainedRewards])));
    }

    private void WhenFree(Action action)
    {
        if (IsBusy) waitingForTurn.Enqueue(action);
        else action();
    }

    private void RunWhatWaited()
    {
        while (!IsBusy && waitingForTurn.TryDequeue(out var action)) action();
    }
}
