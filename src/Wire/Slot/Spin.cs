using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>One pull of the slot machine.</summary>
public sealed class RequestSpinData
{
    public int Bet { get; set; }
    public bool AutoSpin { get; set; }
}

/// <summary>What the reels can show, by the numbers that client and server know it by.</summary>
public static class Symbol
{
    public const int Coin = 0, Sack = 1, Shield = 2, Energy = 3, Heist = 4, Sabotage = 5, MegaSabotage = 6, Food = 7, SpecialItem = 8;
}

/// <summary>What a spin can end in, by the number that client and server know it by.</summary>
public enum SpinOutcome
{
    None = 0,
    Coin = 1,
    CoinAndEvent = 2,
    Shield = 3,
    Energy = 4,
    Heist = 5,
    Sabotage = 6,
    MegaSabotage = 7,
    Wild = 8,
    Event = 9,
    NoReward = 10,
    SabotageAndEvent = 11,
    HeistAndEvent = 12,
    WildAndEvent = 13,
}

/// <summary>Where the reels stop and what that brings. The state is the one after the spin.</summary>
public sealed class SpinPlayResponseV6
{
    public bool IsSuccess { get; set; }

    /// <summary>Three symbols, from left to right.</summary>
    public int[] Reels { get; set; } = [];
    public SpinPiggyConfig? PiggyBank { get; set; }

    public SpinOutcome Code { get; set; }

    [JsonConverter(typeof(MinusOneWhenNull))]
    public int ResultIndex { get; set; } = -1;

    public List<RewardDataObject> Rewards { get; set; } = [];
    public SabotageTargetDto? Sabotage { get; set; }
    public SabotageTargetDto? MegaSabotage { get; set; }
    public Heist? Heist { get; set; }
    public WildResultDto? Wild { get; set; }
    public PlayerLiveEventProgressDto? Event { get; set; }
    public Boosts? Boosts { get; set; }

    /// <summary>Of the match that runs: its first spin has set it.</summary>
    public long? ContestGoal { get; set; }
    public StateDto? State { get; set; }
}

/// <summary>How much of the spin went into the piggy bank.</summary>
public sealed class SpinPiggyConfig
{
    public int NewFill { get; set; }
    public int TotalFill { get; set; }
    public int Wasted { get; set; }
}

public sealed class Heist
{
    public HeistTargetResponseDto? Target { get; set; }
}

/// <summary>The player whose safes are opened.</summary>
public sealed class HeistTargetResponseDto
{
    public string? Id { get; set; }
    public string? Name { get; set; }
    public string? Image { get; set; }

    /// <summary>What lies in the cases together.</summary>
    public long HeistAmount { get; set; }

    /// <summary>All that he owns.</summary>
    public long Coins { get; set; }
    public Kitchen? Kitchen { get; set; }

    /// <summary>Three; true for one that is open already.</summary>
    public bool[] Safes { get; set; } = [];
}

/// <summary>The player whose restaurant is attacked.</summary>
public sealed class SabotageTargetDto
{
    public string? Id { get; set; }
    public string? Name { get; set; }
    public string? Image { get; set; }
    public Kitchen? Kitchen { get; set; }

    /// <summary>More than 1 while the ultra attack is in play.</summary>
    public int Hits { get; set; }
}

/// <summary>Somebody else's restaurant.</summary>
public sealed class Kitchen
{
    [JsonConverter(typeof(MinusOneWhenNull))]
    public int ActualLevel { get; set; } = -1;

    public int Level { get; set; }
    public StructuresStringDto? Structures { get; set; }
}

/// <summary>The four items as codes: "0" when not built, else stars, a 2, and the condition ("322").</summary>
public sealed class StructuresStringDto
{
    public string? Building { get; set; }
    public string? Farm { get; set; }
    public string? Statue { get; set; }
    public string? Vehicle { get; set; }
}

/// <summary>The five spins of the wild game.</summary>
public sealed class WildResultDto
{
    /// <summary>Five times three symbols.</summary>
    public int[][] Reels { get; set; } = [];
    public long[] ReelCoins { get; set; } = [];
    public int TotalFood { get; set; }
    public int FoodBonusLevel { get; set; }
    public long FoodBonusCoin { get; set; }
    public long TotalCoin { get; set; }
    public int BetMultiplier { get; set; }
    public long MultipliedTotalCoin { get; set; }
    public long MultipliedWildReward { get; set; }
    public List<WildBooster> Boosters { get; set; } = [];
}

public sealed class WildBooster
{
    public BoostTrigger Trigger { get; set; }
    public int Type { get; set; }
    public long Before { get; set; }
    public long After { get; set; }
}

public sealed class PlayerLiveEventProgressDto
{
    public string? Name { get; set; }
    public List<string> PendingReward { get; set; } = [];
    public int CurrentMissionIndex { get; set; }
    public int CurrentMilestoneIndex { get; set; }
    public int CurrentPoint { get; set; }
    public bool IsCompleted { get; set; }
}

public sealed class Boosts
{
    public List<CoinBoost> Coin { get; set; } = [];
}

/// <summary>One step that raised the coins of a spin.</summary>
public sealed class CoinBoost
{
    public BoostTrigger Trigger { get; set; }
    public int Type { get; set; }
    public long Before { get; set; }
    public long After { get; set; }
}
