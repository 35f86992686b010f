namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public LiveEventConfigDto? LiveEvent { get; set; }
}

public sealed partial class InitPlayerV5
{
    public LiveEventDto? LiveEvent { get; set; }
}

/// <summary>The description of the live event, which the first reply and later ones have in common.</summary>
public abstract class LiveEventDescription
{
    public bool IsAvailable { get; set; }
    public string? Id { get; set; }
    public long? EndTime { get; set; }
    public EventItem? Item { get; set; }
    public List<PlayerMission>? Missions { get; set; }

    /// <summary>How many points one, two and three event items on the reels bring.</summary>
    public List<int>? SpinRewards { get; set; }
}

public sealed class LiveEventConfigDto : LiveEventDescription
{
    /// <summary>The number of the live event's look.</summary>
    public int? Type { get; set; }
    public int? FloatingIconOrder { get; set; }
}

/// <summary>The player's progress in the live event. CurrentPoint counts within the mission, the milestone is the next one.</summary>
public sealed record LiveEventDto(int CurrentMissionIndex, int CurrentMilestoneIndex, int CurrentPoint, bool IsCompleted);

/// <summary>The reply to the request "events": the live event and the player's progress in it.</summary>
public sealed class PlayerEventDto : LiveEventDescription
{
    /// <summary>The number of the live event's look.</summary>
    public int Index { get; set; }
    public int CurrentMissionIndex { get; set; }
    public int CurrentMilestoneIndex { get; set; }
    public int CurrentPoint { get; set; }
    public bool IsCompleted { get; set; }

    /// <summary>The server's time in milliseconds. Only this message writes it as a text.</summary>
    public string? ServerTime { get; set; }
}

public sealed record EventItem(string? Code);

public sealed record PlayerMission(int Points, int PointGoal, List<PlayerMilestone>? Milestones);

/// <summary>A milestone of the live event. BlastReward is paid in addition to Reward while the event blast runs.</summary>
public sealed record PlayerMilestone(int PointGoal, List<RewardDataObject>? Reward, List<RewardDataObject>? BlastReward);
