using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    public List<PlayerLadderDto>? Ladders { get; set; }
}

public sealed record LadderConfigDto(long ServerTime, [property: JsonRequired] List<PlayerLadderDto> Ladders);

/// <summary>A ladder of offers. The player takes its steps strictly in order; some are free, others cost an ad or money.</summary>
public sealed class PlayerLadderDto
{
    public string Id { get; set; } = "";
    public int LadderType { get; set; }
    public string LadderName { get; set; } = "";
    public int FloatingIconOrder { get; set; }

    /// <summary>The step of the ladder to take next, from 0.</summary>
    public int CurrentStep { get; set; }

    public int CurrentMission { get; set; }
    public int CurrentPoints { get; set; }
    public long EndTime { get; set; }
    public List<LadderStepDto> Steps { get; set; } = [];
    public List<LadderMissionDto>? Missions { get; set; }
    public int Discount { get; set; }

    /// <summary>The identifier of the popup that shows ladders of that type.</summary>
    public static string PopupOf(int ladderType) => $"ladder_{ladderType}";
}

public enum LadderStepType { Free = 0, Video = 1, Paid = 2 }

public sealed class LadderStepDto
{
    /// <summary>What the ladder's step costs, as a value of LadderStepType.</summary>
    public int Variant { get; set; }

    public int? MissionPoints { get; set; }
    public string? ProductIdGeneric { get; set; }
    public List<RewardDataObject> Rewards { get; set; } = [];
}

public sealed record LadderMissionDto(List<MilestoneDto> Milestones);

public sealed record MilestoneDto(int PointGoal, List<RewardDataObject> Rewards);

/// <summary>How far the player has come on a ladder, after he has asked for a step.</summary>
public sealed class LadderStepResultDto
{
    public bool IsSuccess { get; set; }
    public string? LadderId { get; set; }
    public int LadderType { get; set; }
    public int CurrentStep { get; set; }
    public int CurrentMission { get; set; }
    public int CurrentPoints { get; set; }
    public StateDto? State { get; set; }
}

public sealed class LadderAdResponse : AdWatchResponse
{
    public LadderStepResultDto? Result { get; set; }
}
