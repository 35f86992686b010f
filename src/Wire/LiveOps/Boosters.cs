namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    public BoosterEvents? Boosters { get; set; }
}

/// <summary>The boosters that run for the player. Data lists those that he can win, and is only read from the first reply.</summary>
public sealed class BoosterEvents
{
    public List<Booster>? PsEvents { get; set; }
    public BoosterDataDto? Data { get; set; }
    public StateDto? State { get; set; }
}

/// <summary>The numbers by which the server names the boosters.</summary>
public enum BoosterKind
{
    BetBlast = 1, VillageMania = 2, VillageMaster = 3, UltraAttack = 4, CardsBoom = 5, EventBlast = 6, CoinCraze = 8, PiggyBank = 9,
}

public sealed class Booster
{
    /// <summary>
    /// How many milliseconds before EndsAt the game ends a booster, so that it never promises what the server no longer gives. The game
    /// then asks at once what is on offer without the booster.
    /// </summary>
    public const long EndsEarlier = 1000;

    public string Id { get; set; } = "";

    /// <summary>The kind of the booster, as a value of BoosterKind.</summary>
    public int Type { get; set; }
    public long EndsAt { get; set; }
    public int FloatingIconOrder { get; set; } = 30;

    public UltraAttackDto? UltraAttack { get; set; }
    public BoosterPercent? CardsBoom { get; set; }
    public BoosterPercent? CoinCraze { get; set; }
    public BoosterBundle? VillageMaster { get; set; }
    public BoosterBundle? PiggyBankBlast { get; set; }
}

/// <summary>An ultra attack: the next "Limit" attacks fire "Hits" rockets each. Its type chooses how it looks.</summary>
public sealed record UltraAttackDto(int Type, int Limit, int Used, int Hits);

public sealed record BoosterPercent(int Percent);

public sealed record BoosterBundle(List<RewardDataObject>? Rewards);

public sealed class BoosterDataDto
{
    public List<BoosterOfferDto>? BetBlast { get; set; }
    public List<BoosterOfferDto>? VillageMania { get; set; }
    public List<BoosterOfferDto>? UltraAttack { get; set; }
    public List<BoosterOfferDto>? CardsBoom { get; set; }
    public List<BoosterOfferDto>? CoinCraze { get; set; }
}

/// <summary>A booster that the player can win. A reward names the booster by this id.</summary>
public sealed record BoosterOfferDto(long Id, long DurationMs, int Discount, int Hits, int Percent);
