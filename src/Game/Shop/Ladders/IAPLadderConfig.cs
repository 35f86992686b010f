using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>A ladder: a row of offers that the player takes one after the other.</summary>
public sealed class IAPLadderConfig : ConfigWithMissions
{
    public enum DesignTypes { Shift, Page, Triple, Steady, Stable }

    public string Id = "", LadderName = "";
    public int LadderType, Discount;

    /// <summary>The index of the ladder's step to take next, from 0.</summary>
    public int CurrentStep;

    public List<Step> Steps = [];
    public bool IsLadderCompleted;
    public DesignTypes DesignType;

    public bool IsRunning => IsAvailable && CountdownData.RemainingTimeCountdown > 0;

    public override bool GetAvailability() => IsAvailable && !IsLadderCompleted;
    public override int GetCount() => CurrentStep;
    public override int GetMaxCount() => Steps.Count;

    /// <summary>One step of a ladder. Its product is null unless the step costs money.</summary>
    public sealed record Step(LadderStepType StepType, int MissionPoints, RewardData Rewards, PlayerProduct? PlayerProduct);
}

public sealed class LadderConfigHolder : Asset
{
    /// <summary>All ladders, by their types.</summary>
    public Dictionary<int, IAPLadderConfig> Ladders { get; } = [];
}
