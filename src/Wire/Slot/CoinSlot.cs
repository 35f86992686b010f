namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    public CoinSlotConfigResponse? CoinSlot { get; set; }
}

/// <summary>What the coin slot pays. The server draws from this table and the game shows it, so the two can't differ.</summary>
public static class CoinSlotRules
{
    public const int Reels = 3, Symbols = 7, BonusSymbol = 6, Missions = 10;

    /// <summary>The codes for the result of a coin slot spin.</summary>
    public const int Coin = 0, BonusWheel = 1, NoReward = 2;

    /// <summary>Of this many coin slot spins, each row of the pay table wins as many as its weight says. The rest lose.</summary>
    public const int TotalWeight = 1000;

    /// <summary>A row of the pay table: exactly Count reels must show the symbol. Pays is in bets; 0 for the bonus wheel.</summary>
    public sealed record Row(int Symbol, int Count, int Pays, int Weight);

    /// <summary>The coin slot's pay table. Together with the bonus wheel, it pays back nine tenths of all bets.</summary>
    public static readonly Row[] Rows =
    [
        new(BonusSymbol, 3, Pays: 0, Weight: 40),
        new(4, 3, Pays: 50, Weight: 1),
        new(3, 3, Pays: 25, Weight: 3),
        new(2, 3, Pays: 15, Weight: 5),
        new(4, 2, Pays: 8, Weight: 10),
        new(5, 3, Pays: 5, Weight: 14),
        new(1, 3, Pays: 3, Weight: 25),
        new(0, 3, Pays: 2, Weight: 45),
        new(0, 2, Pays: 1, Weight: 115),
    ];

    /// <summary>
    /// What the bonus wheel's slices pay, as multiples of the bet. All are equally likely. There is no 6 and no 9, as they look alike
    /// upside down.
    /// </summary>
    public static readonly int[] WheelValues = [25, 2, 5, 3, 10, 2, 4, 15, 3, 5, 2, 5];

    /// <summary>The row of the coin slot's pay table that these reels win; null if they lose.</summary>
    public static Row? RowOf(int[] reels) => Array.Find(Rows, row => reels.Count(symbol => symbol == row.Symbol) == row.Count);
}

public sealed record RequestCoinSlotSpin(long Bet);

/// <summary>A mission of the coin slot. Its type says what counts: 0 for spins, 1 for coins won, 2 for coins won on the wheel.</summary>
public sealed record CoinSlotMissionDto(int Type, long PointGoal, List<RewardDataObject>? Rewards);

/// <summary>The player's progress at the coin slot, as the replies to "get" and "spin" tell it.</summary>
public abstract class CoinSlotProgress
{
    public List<long>? Bets { get; set; }
    public bool IsMissionsCompleted { get; set; }
    public int CurrentMissionIndex { get; set; }
    public long CurrentMissionPoints { get; set; }
    public CoinSlotMissionDto? Mission { get; set; }
    public StateDto? State { get; set; }
}

/// <summary>The reply to "coin-slot/get".</summary>
public sealed class CoinSlotConfigResponse : CoinSlotProgress
{
    public bool IsActive { get; set; }

    /// <summary>The number of the coin slot's theme, from 1.</summary>
    public int? GameType { get; set; }

    public long? EventEndsAt { get; set; }
    public List<int>? BonusOutcomes { get; set; }
    public List<CoinSlotMissionDto>? AllMissions { get; set; }
    public int FloatingIconOrder { get; set; }
}

/// <summary>The reply to "coin-slot/spin".</summary>
public sealed class SpinCoinSlotResponse : CoinSlotProgress
{
    public bool IsSuccess { get; set; }
    public int[]? Reels { get; set; }
    public int Code { get; set; }
    public int? BonusOutcomeIndex { get; set; }
    public long Coin { get; set; }
}
