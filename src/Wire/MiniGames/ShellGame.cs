namespace Bistro.Wire;

public sealed class GetShellGameResponse
{
    public bool IsSuccess { get; set; } = true;

    /// <summary>How many steps of the shell game are finished.</summary>
    public int CurrentStep { get; set; }

    /// <summary>Whether the player left the shell game at a bomb without paying. His next pick shows it again, with its price.</summary>
    public bool IsBomb { get; set; }
    public int LastStep { get; set; }

    /// <summary>The steps of the shell game that have no bomb, counted from 1.</summary>
    public List<int>? BonusSteps { get; set; }
    public RewardDataObject? Jackpot { get; set; }
    public int ProgressBarSectionCount { get; set; } = 5;
    public int Status { get; set; }
    public RewardDataObject? CurrentStepMaxReward { get; set; }

    /// <summary>The tier of the shell game, from 1 to 4. A higher tier has better prizes.</summary>
    public int Type { get; set; }
}

public sealed class StepResponseV2Dto
{
    public bool IsSuccess { get; set; }

    /// <summary>The step of the shell game that was just answered, counted from 1.</summary>
    public int CurrentStep { get; set; }

    /// <summary>The best prize of the shell game's coming step.</summary>
    public RewardDataObject? CurrentStepMaxReward { get; set; }
    public bool IsLastStep { get; set; }
    public bool IsBomb { get; set; }

    /// <summary>All that the player has won in this run of the shell game so far.</summary>
    public List<RewardDataObject>? Rewards { get; set; }

    /// <summary>How many coins the player must pay to go on with the shell game after a bomb.</summary>
    public long? Offer { get; set; }
    public bool AdOffer { get; set; }
    public RewardDataObject? ChosenCard { get; set; }
    public RewardDataObject[]? OtherCards { get; set; }
}

public sealed class ShellQuitResponse
{
    public bool IsSuccess { get; set; }
    public StateDto? State { get; set; }
}

public sealed class PayOfferResponse
{
    public bool IsSuccess { get; set; }
    public bool IsPaid { get; set; }
    public StateDto? State { get; set; }
}
