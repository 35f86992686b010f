using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    /// <summary>The player whom the next heist will rob.</summary>
    public HeistTargetResponseDto? HeistTarget { get; set; }
}

/// <summary>What has raised the coins of a win.</summary>
public enum BoostTrigger
{
    None, ChefBoost, CoinCrazeBoost,
}

/// <summary>One increase of a raid's win: its cause, and the coins before and after.</summary>
public sealed class BoosterDto
{
    public BoostTrigger Trigger { get; set; }
    public long Before { get; set; }
    public long After { get; set; }
}

/// <summary>Where the player stands in his tournament after a raid.</summary>
public sealed class TournamentDto
{
    public bool IsInLeaderboard { get; set; }
    public int Rank { get; set; }
    public int Points { get; set; }
    public bool IsCompleted { get; set; }
    public int CurrentMissionIndex { get; set; }
    public int CurrentMilestoneIndex { get; set; }
    public string? RoomId { get; set; }
}

public sealed class TeamTournamentDto
{
    /// <summary>How many points the raid has brought in the team tournament.</summary>
    public int PointsEarned { get; set; }
}

/// <summary>The common part of the replies to a heist's opened case and to an attack's shot. Amounts are for the whole raid.</summary>
public abstract class RaidResultDto
{
    public List<BoosterDto>? Boosters { get; set; }
    public TournamentDto? Tournament { get; set; }
    public TeamTournamentDto? TeamTournament { get; set; }
    public StateDto? State { get; set; }
}

public sealed class HeistRequestDto
{
    /// <summary>The case of the heist that the player opens, 0 to 2.</summary>
    public int PiggyIndex { get; set; }
}

public sealed class HeistResultV3Dto : RaidResultDto
{
    public bool IsSuccess { get; set; }
    public int PiggyIndex { get; set; }

    /// <summary>How many cases of the heist the player has opened: 1 or 2. The second ends the heist.</summary>
    public int HeistAttempt { get; set; }

    /// <summary>How many coins were in the opened case of the heist; 0 if it was empty.</summary>
    [JsonConverter(typeof(ZeroWhenNull))]
    public long HeistOutcome { get; set; }

    /// <summary>What the opened case of the heist held. TotalRewards is what all opened cases held.</summary>
    public List<RewardDataObject> Rewards { get; set; } = [];
    public List<RewardDataObject> TotalRewards { get; set; } = [];
    public bool? IsPerfectHeist { get; set; }
    public long BaseHeistReward { get; set; }

    /// <summary>How many coins the monkey finds in the heist's third case, if he is the chef.</summary>
    [JsonConverter(typeof(ZeroWhenNull))]
    public long BonusHeistReward { get; set; }
    public long MultipliedHeistReward { get; set; }

    [JsonConverter(typeof(ZeroWhenNull))]
    public long FinalTotalHeistReward { get; set; }
    public HeistTargetResponseDto? NextTarget { get; set; }
}

public sealed class SabotageBody
{
    /// <summary>The item to attack: "building", "farm", "vehicle" or "statue".</summary>
    public string TargetStructure { get; set; } = "";
}

/// <summary>The reply to a shot of an attack. An amount of -1 means that the server doesn't say it.</summary>
public sealed class SabotageResultDto : RaidResultDto
{
    public const string Shield = "shield";

    public bool IsBlocked { get; set; }
    public long BaseSabotageReward { get; set; }
    public long BonusSabotageReward { get; set; }
    public long TotalSabotageReward { get; set; }
    public long MultipliedSabotageReward { get; set; }
    public long FinalTotalSabotageReward { get; set; }

    /// <summary>
    /// For each rocket the item that it hit, or Shield. The player aims the first rocket; the others come from an ultra attack.
    /// </summary>
    public List<string> ResultArray { get; set; } = [];
}

/// <summary>The players against whom the attack can be turned.</summary>
public sealed class RevengeResponseDto
{
    public RevengeTargetDto? Random { get; set; }
    public List<RevengeTargetDto> Enemies { get; set; } = [];
}

public sealed class RevengeTargetDto
{
    public string? Id { get; set; }
    public string? Name { get; set; }
    public string? Image { get; set; }
    public int Star { get; set; }
    public bool CanDoSabotage { get; set; }
}

/// <summary>The target of the attack from now on: the chosen player or, if he can't be attacked, the target before.</summary>
public sealed class RevengeResponse
{
    public SabotageTargetDto? Target { get; set; }
}
