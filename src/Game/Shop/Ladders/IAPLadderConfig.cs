using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>A row of offers that are taken one after the other.</summary>
public sealed class IAPLadderConfig : ConfigWithMissions
{
    public enum DesignTypes { Shift, Page, Triple, Steady, Stable }

    public string Id = "", LadderName = "";
    public int LadderType, Discount;

    /// <summary>The step to take next, from 0.</summary>
    public int CurrentStep;

    public List<Step> Steps = [];
    public bool IsLadderCompleted;
    public DesignTypes DesignType;

    public bool IsRunning => IsAvailable && CountdownData.RemainingTimeCountdown > 0;

    public override bool GetAvailability() => IsAvailable && !IsLadderCompleted;
    public override int GetCount() => CurrentStep;
    public override int GetMaxCount() => Steps.Count;

    /// <summary>Only a paid step has a product.</summary>
    public sealed record Step(LadderStepType StepType, int MissionPoints, RewardData Rewards, PlayerProduct? PlayerProduct);
}

public sealed class LadderConfigHolder : Asset
{
    /// <summary>By the ladder's type.</summary>
    public Dictionary<int, IAPLadderConfig> Ladders { get; } = [];
}
