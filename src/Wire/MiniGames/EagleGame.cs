namespace Bistro.Wire;

public sealed class StartNewEagleGameResponse
{
    public bool IsSuccess { get; set; }
    public PlayerEagleGameConfig? PlayerEagleGameConfig { get; set; }
}

public sealed class PlayerEagleGameConfig
{
    public int Step { get; set; }

    /// <summary>The step was left at a snake that isn't paid. Picking again brings it back, with its price and the winnings.</summary>
    public bool IsSnake { get; set; }
    public EagleGameCurrentStep CurrentStep { get; set; } = new();
    public List<EagleGameStep> Steps { get; set; } = [];
    public RewardDataObject? Jackpot { get; set; }
}

public sealed class EagleGameCurrentStep
{
    public bool IsSafe { get; set; }

    /// <summary>One for each cup.</summary>
    public List<RewardDataObject> Choices { get; set; } = [];
    public RewardDataObject? MaxReward { get; set; }
}

public sealed class EagleGameStep
{
    public bool IsSafe { get; set; }
    public int ChoiceCount { get; set; }
}

public sealed class EagleGameStepResponse
{
    public bool IsSuccess { get; set; }
    public EagleGameStepResult? EagleGameStepResult { get; set; }
}

public sealed class EagleGameStepResult
{
    /// <summary>The step to play next, counted from 0. None, or 0, after a snake.</summary>
    public int? Step { get; set; }
    public bool IsSnake { get; set; }
    public long? Offer { get; set; }
    public long? DiamondOffer { get; set; }
    public RewardDataObject? ChoiceReward { get; set; }
    public List<RewardDataObject>? OtherRewards { get; set; }

    /// <summary>All that was won so far.</summary>
    public List<RewardDataObject>? Rewards { get; set; }
    public bool? AdAvailable { get; set; }
    public EagleGameCurrentStep? CurrentStep { get; set; }
}

public sealed class EagleGamePayOfferResponse
{
    public bool IsSuccess { get; set; }
    public StateDto? State { get; set; }
}

public sealed class EagleGameQuitResponse
{
    public bool IsSuccess { get; set; }
    public StateDto? State { get; set; }
}
