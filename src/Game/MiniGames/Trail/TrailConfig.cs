using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The trail that runs, where the player stands on it, and what his last spin has brought. Goals are steps from the trail's start.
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

    /// <summary>Which of the trails runs. Each has an item of its own to move with.</summary>
    public int CurrentTrailType;
    public int CurrentTrailStep, TrailLength;

    public List<int> WheelValues = [], Bets = [];
    public int MaxWheelValue, MaxWheelValueIndex;
    public List<BonusData> Bonuses = [];

    /// <summary>The positions within an interval. A reply brings new lists, so other threads may read the old ones.</summary>
    public List<List<int>> CoinPatterns = [], EnergyPatterns = [], DoubleMovePatterns = [];
    public int PatternLength, EnergyAmount;
    public long CoinAmount;

    public bool IsSpinSuccess;
    public List<RewardData> MilestoneRewards = [], StepRewards = [];
    public List<int> MilestoneRewardSteps = [];

    public CurtainLook DefaultTransition = CurtainLook.Trail;

    public Dictionary<string, CurtainLook> Transitions { get; } = [];

    /// <summary>The rewards of each milestone, by its step.</summary>
    public OrderedDictionary<int, List<RewardDataObject>> AllMilestoneRewards { get; private set; } = [];

    /// <summary>The time is up, or the server has taken the trail away.</summary>
    public bool HasEnded => !IsAvailable || CountdownData.RemainingTimeCountdown == 0;

    /// <summary>What to raise when the items don't cover the bet.</summary>
    public GameEvent? OutOfItems => CurrentTrailType switch { 1 => OutOfTrailItem, 2 => OutOfTempleTrailItem, _ => null };

    public override bool GetAvailability() => IsAvailable && !IsCompleted;

    public override long GetCountdownBuffer() => 0;

    /// <summary>The steps of the mission that the board has reached.</summary>
    public override long GetCurrentPointGoal()
    {
        LastMissionIndex = Math.Min(LastMissionIndex, Missions.Count - 1);
        return GetCurrentPointGoal(LastMissionIndex);
    }

    public long GetCurrentPointGoal(int forMissionIndex) => GoalOf(forMissionIndex) - GoalOf(forMissionIndex - 1);

    /// <summary>The step of that mission's milestone; before the first mission lies the start.</summary>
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

    /// <summary>What the steps carry now, in a form that no later reply changes.</summary>
    public TrailRewards GetTrailRewards() =>
        new(new(PatternLength, CoinPatterns, EnergyPatterns, DoubleMovePatterns), AllMilestoneRewards, CoinAmount, EnergyAmount);

    public sealed record BonusData(int Index, int Value);
}

/// <summary>Looks up what a step carries. It changes nothing, so any thread may ask.</summary>
public sealed record TrailRewards(
    TrailPatterns Patterns, OrderedDictionary<int, List<RewardDataObject>> Milestones, long CoinAmount, int EnergyAmount)
{
    /// <summary>Null for an empty step.</summary>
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
