namespace Bistro.Wire;

public sealed class StartNewEagleGameResponse
{
    public bool IsSuccess { get; set; }
    public PlayerEagleGameConfig? PlayerEagleGameConfig { get; set; }
}

public sealed class PlayerEagleGameConfig
{
    public int Step { get; set; }

    /// <summary>Whether the player left the eagle game at a snake without paying. His next pick shows it again, with its price.</summary>
    public bool IsSnake { get; set; }
    public EagleGameCurrentStep CurrentStep { get; set; } = new();
    public List<EagleGameStep> Steps { get; set; } = [];
    public RewardDataObject? Jackpot { get; set; }
}

public sealed class EagleGameCurrentStep
{
    public bool IsSafe { get; set; }

    /// <summary>The possible rewards of this step of the eagle game, one for each cup.</summary>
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
    /// <summary>The step of the eagle game to play next, from 0. After a snake it is null or 0.</summary>
    public int? Step { get; set; }
    public bool IsSnake { get; set; }
    public long? Offer { get; set; }
    public long? DiamondOffer { get; set; }
    public RewardDataObject? ChoiceReward { get; set; }
    public List<RewardDataObject>? OtherRewards { get; set; }

    /// <summary>All that the player has won in this run of the eagle game so far.</summary>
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
