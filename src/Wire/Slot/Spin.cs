using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>Asks the server for one spin of the slot machine.</summary>
public sealed class RequestSpinData
{
    public int Bet { get; set; }
    public bool AutoSpin { get; set; }
}

/// <summary>The symbols on the reels, by the numbers that client and server use.</summary>
public static class Symbol
{
    public const int Coin = 0, Sack = 1, Shield = 2, Energy = 3, Heist = 4, Sabotage = 5, MegaSabotage = 6, Food = 7, SpecialItem = 8;
}

/// <summary>The possible outcomes of a spin, by the numbers that client and server use.</summary>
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

/// <summary>The reply to a spin: where the reels stop, and what the player wins. State is his state after the spin.</summary>
public sealed class SpinPlayResponseV6
{
    public bool IsSuccess { get; set; }

    /// <summary>The symbols on which the three reels stop, from left to right.</summary>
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

    /// <summary>The goal of the contest that the player takes part in. It is only known after the first spin of the match.</summary>
    public long? ContestGoal { get; set; }

    /// <summary>Whether the rival has won the player's latest match in the contest.</summary>
    public bool IsContestLost { get; set; }
    public StateDto? State { get; set; }
}

/// <summary>How much energy a spin has put into the piggy bank, how much is in it now, and how much found no room.</summary>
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

/// <summary>The victim of a heist, whose safes the player opens.</summary>
public sealed class HeistTargetResponseDto
{
    public string? Id { get; set; }
    public string? Name { get; set; }
    public string? Image { get; set; }

    /// <summary>How many coins lie in all cases of the heist together.</summary>
    public long HeistAmount { get; set; }

    /// <summary>All coins that the victim of the heist owns.</summary>
    public long Coins { get; set; }
    public Kitchen? Kitchen { get; set; }

    /// <summary>For each of the victim's three safes, whether it is already open.</summary>
    public bool[] Safes { get; set; } = [];
}

/// <summary>The player whose restaurant is attacked.</summary>
public sealed class SabotageTargetDto
{
    public string? Id { get; set; }
    public string? Name { get; set; }
    public string? Image { get; set; }
    public Kitchen? Kitchen { get; set; }

    /// <summary>How many rockets each shot of the attack fires. It is more than 1 while an ultra attack runs.</summary>
    public int Hits { get; set; }
}

/// <summary>Another player's restaurant.</summary>
public sealed class Kitchen
{
    [JsonConverter(typeof(MinusOneWhenNull))]
    public int ActualLevel { get; set; } = -1;

    public int Level { get; set; }
    public StructuresStringDto? Structures { get; set; }
}

/// <summary>The restaurant's items as codes: "0" if an item isn't built, else its stars, a 2 and its condition, as in "322".</summary>
public sealed class StructuresStringDto
{
    public string? Building { get; set; }
    public string? Farm { get; set; }
    public string? Statue { get; set; }
    public string? Vehicle { get; set; }
}

/// <summary>The result of the wild game, which consists of five spins.</summary>
public sealed class WildResultDto
{
    /// <summary>The symbols of the wild game's five spins, three for each.</summary>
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

/// <summary>One increase of the coins that a spin has won: its cause, and the coins before and after.</summary>
public sealed class CoinBoost
{
    public BoostTrigger Trigger { get; set; }
    public int Type { get; set; }
    public long Before { get; set; }
    public long After { get; set; }
}
