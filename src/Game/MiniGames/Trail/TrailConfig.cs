using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The state of the trail game, and the result of the last spin. The goals of missions are counted from the start of the trail.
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

    /// <summary>The number of the current trail, 1 or 2. Each trail has its own item with which the player pays for spins.</summary>
    public int CurrentTrailType;
    public int CurrentTrailStep, TrailLength;

    public List<int> WheelValues = [], Bets = [];
    public int MaxWheelValue, MaxWheelValueIndex;
    public List<BonusData> Bonuses = [];

    /// <summary>
    /// The steps of the trail that have a reward. Each inner list is for the next PatternLength steps, and contains the indices of those
    /// with a reward. After the last list, the first is used again.
    /// </summary>
    public List<List<int>> CoinPatterns = [], EnergyPatterns = [], DoubleMovePatterns = [];
    public int PatternLength, EnergyAmount;
    public long CoinAmount;

    public bool IsSpinSuccess;
    public List<RewardData> MilestoneRewards = [], StepRewards = [];
    public List<int> MilestoneRewardSteps = [];

    public CurtainLook DefaultTransition = CurtainLook.Trail;

    public Dictionary<string, CurtainLook> Transitions { get; } = [];

    /// <summary>The rewards of all milestones. The keys are the steps where the milestones are.</summary>
    public OrderedDictionary<int, List<RewardDataObject>> AllMilestoneRewards { get; private set; } = [];

    /// <summary>Whether the trail can't be played any more, because time is up or the server has removed it.</summary>
    public bool HasEnded => !IsAvailable || CountdownData.RemainingTimeCountdown == 0;

    /// <summary>The event to raise when the player has too few items for a spin with his bet.</summary>
    public GameEvent? OutOfItems => CurrentTrailType switch { 1 => OutOfTrailItem, 2 => OutOfTempleTrailItem, _ => null };

    public override bool GetAvailability() => IsAvailable && !IsCompleted;

    public override long GetCountdownBuffer() => 0;

    /// <summary>How many steps lie between the previous milestone and the next one.</summary>
    public override long GetCurrentPointGoal()
    {
        LastMissionIndex = Math.Min(LastMissionIndex, Missions.Count - 1);
        return GetCurrentPointGoal(LastMissionIndex);
    }

    public long GetCurrentPointGoal(int forMissionIndex) => GoalOf(forMissionIndex) - GoalOf(forMissionIndex - 1);

    /// <summary>The step where this mission's milestone is, from the start of the trail. 0 for a mission below 0.</summary>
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

    /// <summary>Returns an object that finds the reward of any step. Later replies from the server don't change it.</summary>
    public TrailRewards GetTrailRewards() =>
        new(new(PatternLength, CoinPatterns, EnergyPatterns, DoubleMovePatterns), AllMilestoneRewards, CoinAmount, EnergyAmount);

    public sealed record BonusData(int Index, int Value);
}

/// <summary>Finds the reward of any step of the trail. This object never changes, so any thread can use it.</summary>
public sealed record TrailRewards(
    TrailPatterns Patterns, OrderedDictionary<int, List<RewardDataObject>> Milestones, long CoinAmount, int EnergyAmount)
{
    /// <summary>Returns the reward of a step, or null if that step has none.</summary>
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
