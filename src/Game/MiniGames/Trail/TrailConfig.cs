using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The current trail, where the player is on it, and the result of his last spin. Goals are steps from the start of the trail.
/// </summary>
public sealed class TrailConfig : ConfigWithMissions
{
    public const string TempleTrail = "TempleTrail";

    public Seasons Seasons = null!;
    public GameEvent OutOfTrailItem = null!, OutOfTempleTrailItem = null!;

    [Asset("PlayerTrailItem")]
    public IntVariable TrailItems = null!;

    public bool IsActive, IsCompleted;
    public string EventId = "";
    public long EventStartsAt, EventEndsAt;

    /// <summary>The number of the current trail. Each trail has its own item that the player needs for spins.</summary>
    public int CurrentTrailType;
    public int CurrentTrailStep, TrailLength;

    public List<int> WheelValues = [], Bets = [];
    public int MaxWheelValue, MaxWheelValueIndex;
    public List<BonusData> Bonuses = [];

    /// <summary>The patterns in which rewards are placed. A reply brings new lists, so other threads can still read the old.</summary>
    public List<List<int>> CoinPatterns = [], EnergyPatterns = [], DoubleMovePatterns = [];
    public int PatternLength, EnergyAmount;
    public long CoinAmount;

    public bool IsSpinSuccess;
    public List<RewardData> MilestoneRewards = [], StepRewards = [];
    public List<int> MilestoneRewardSteps = [];

    public CurtainLook DefaultTransition = CurtainLook.Trail;

    public Dictionary<string, CurtainLook> Transitions { get; } = [];

    /// <summary>The rewards of the milestones, by their steps.</summary>
    public OrderedDictionary<int, List<RewardDataObject>> AllMilestoneRewards { get; private set; } = [];

    /// <summary>Whether the trail can't be played any more, because time is up or the server has removed it.</summary>
    public bool HasEnded => !IsAvailable || CountdownData.RemainingTimeCountdown == 0;

    /// <summary>The event to raise when the player has too few items for his bet.</summary>
    public GameEvent? OutOfItems => CurrentTrailType switch { 1 => OutOfTrailItem, 2 => OutOfTempleTrailItem, _ => null };

    public override bool GetAvailability() => IsAvailable && !IsCompleted;

    public override long GetCountdownBuffer() => 0;

    /// <summary>How many steps the mission has that the steward has reached.</summary>
    public override long GetCurrentPointGoal()
    {
        LastMissionIndex = Math.Min(LastMissionIndex, Missions.Count - 1);
        return GetCurrentPointGoal(LastMissionIndex);
    }

    public long GetCurrentPointGoal(int forMissionIndex) => GoalOf(forMissionIndex) - GoalOf(forMissionIndex - 1);

    /// <summary>The step where the milestone of that mission is. Before the first mission it is 0.</summary>
    public int GoalOf(int mission) => mission < 0 ? 0 : (int)PointGoalOfMissionMilestone(mission);

    public override int CompletedMilestoneCountRegardingCurrentMissionPoints() =>
        Missions.Sum(mission => mission.Milestones.Count(milestone => milestone.PointGoal <= CurrentTrailStep));

    public string GetCurrentTrailTypeString() => CurrentTrailType == 2 ? TempleTrail : "";

    public CurtainLook GetSeasonalTransition() =>
        Transitions.GetValueOrDefault(GetCurrentTrailTypeString()) ?? Seasons.Choose(Transitions, DefaultTransition);

    public void CalculateWholeTrailRewardsForAllTilesOnPath()
    {
        AllMilestoneRewards = [];
        foreach (var milestone in Missions.SelectMany(mission => mission.Milestones))
            AllMilestoneRewards[(int)milestone.PointGoal] = milestone.Rewards.ContainedRewards;
    }

    /// <summary>Returns the rewards of all steps, as they are now. Later replies don't change this object.</summary>
    public TrailRewards GetTrailRewards() =>
        new(new(PatternLength, CoinPatterns, EnergyPatterns, DoubleMovePatterns), AllMilestoneRewards, CoinAmount, EnergyAmount);

    public sealed record BonusData(int Index, int Value);
}

/// <summary>Finds the reward of a step. It never changes, so any thread can use it.</summary>
public sealed record TrailRewards(
    TrailPatterns Patterns, OrderedDictionary<int, List<RewardDataObject>> Milestones, long CoinAmount, int EnergyAmount)
{
    /// <summary>The reward of a step, or null if there is none.</summary>
    public RewardData? GetRewardForTrailStep(int stepIdx)
    {
        string id = $"TrailGameStepReward_{stepIdx:0000}";
        if (Milestones.TryGetValue(stepIdx, out var items)) return new(id, (int)Trigger.TrailGameMilestoneReward, [.. items]);
        RewardDataObject? item = Patterns.TypeOf(stepIdx) switch
        {
            TrailStepType.DoubleMove => new("double_move", 1),
            TrailStepType.Energy => new("energy", EnergyAmount),
            TrailStepType.Coin => new("coin", CoinAmount),
            _ => null,
        };
        return item == null ? null : new(id, (int)Trigger.TrailGameStepReward, [item]);
    }
}
