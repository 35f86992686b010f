using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    /// <summary>Whom the next heist will be against.</summary>
    public HeistTargetResponseDto? HeistTarget { get; set; }
}

/// <summary>What raised a win.</summary>
public enum BoostTrigger
{
    None, ChefBoost, CoinCrazeBoost,
}

/// <summary>One step that raised the win of a raid.</summary>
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
    /// <summary>By the whole raid so far.</summary>
    public int PointsEarned { get; set; }
}

/// <summary>What the answers to a case and to a shot have in common. All their amounts are those of the whole raid so far.</summary>
public abstract class RaidResultDto
{
    public List<BoosterDto>? Boosters { get; set; }
    public TournamentDto? Tournament { get; set; }
    public TeamTournamentDto? TeamTournament { get; set; }
    public StateDto? State { get; set; }
}

public sealed class HeistRequestDto
{
    /// <summary>The case, 0 to 2.</summary>
    public int PiggyIndex { get; set; }
}

public sealed class HeistResultV3Dto : RaidResultDto
{
    public bool IsSuccess { get; set; }
    public int PiggyIndex { get; set; }

    /// <summary>1, then 2, which ends the heist.</summary>
    public int HeistAttempt { get; set; }

    /// <summary>0 for an empty case.</summary>
    [JsonConverter(typeof(ZeroWhenNull))]
    public long HeistOutcome { get; set; }

    /// <summary>What this case held, and all cases so far.</summary>
    public List<RewardDataObject> Rewards { get; set; } = [];
    public List<RewardDataObject> TotalRewards { get; set; } = [];
    public bool? IsPerfectHeist { get; set; }
    public long BaseHeistReward { get; set; }

    /// <summary>What the monkey finds in the third case.</summary>
    [JsonConverter(typeof(ZeroWhenNull))]
    public long BonusHeistReward { get; set; }
    public long MultipliedHeistReward { get; set; }

    [JsonConverter(typeof(ZeroWhenNull))]
    public long FinalTotalHeistReward { get; set; }
    public HeistTargetResponseDto? NextTarget { get; set; }
}

public sealed class SabotageBody
{
    /// <summary>"building", "farm", "vehicle" or "statue".</summary>
    public string TargetStructure { get; set; } = "";
}

/// <summary>An amount of -1 is not given.</summary>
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
    /// For each rocket the item that it hit, or Shield. The first is the player's own, the others are the ultra attack's.
    /// </summary>
    public List<string> ResultArray { get; set; } = [];
}

/// <summary>Whom an attack can be turned against.</summary>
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

/// <summary>The target of the attack from now on: the one asked for or, if he can't be had, the one before.</summary>
public sealed class RevengeResponse
{
    public SabotageTargetDto? Target { get; set; }
}
