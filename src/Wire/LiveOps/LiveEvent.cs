namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public LiveEventConfigDto? LiveEvent { get; set; }
}

public sealed partial class InitPlayerV5
{
    public LiveEventDto? LiveEvent { get; set; }
}

/// <summary>What the first reply and the refresh both say of the live event.</summary>
public abstract class LiveEventDescription
{
    public bool IsAvailable { get; set; }
    public string? Id { get; set; }
    public long? EndTime { get; set; }
    public EventItem? Item { get; set; }
    public List<PlayerMission>? Missions { get; set; }

    /// <summary>The points for one, two and three items on the reels.</summary>
    public List<int>? SpinRewards { get; set; }
}

public sealed class LiveEventConfigDto : LiveEventDescription
{
    /// <summary>Picks the look.</summary>
    public int? Type { get; set; }
    public int? FloatingIconOrder { get; set; }
}

/// <summary>How far the player is. The points are those of the current mission, the milestone is the next one in it.</summary>
public sealed record LiveEventDto(int CurrentMissionIndex, int CurrentMilestoneIndex, int CurrentPoint, bool IsCompleted);

/// <summary>The reply to "events".</summary>
public sealed class PlayerEventDto : LiveEventDescription
{
    /// <summary>Picks the look.</summary>
    public int Index { get; set; }
    public int CurrentMissionIndex { get; set; }
    public int CurrentMilestoneIndex { get; set; }
    public int CurrentPoint { get; set; }
    public bool IsCompleted { get; set; }

    /// <summary>Milliseconds, and only here written as a text.</summary>
    public string? ServerTime { get; set; }
}

public sealed record EventItem(string? Code);

public sealed record PlayerMission(int Points, int PointGoal, List<PlayerMilestone>? Milestones);

/// <summary>The blast reward is paid on top while the event blast runs.</summary>
public sealed record PlayerMilestone(int PointGoal, List<RewardDataObject>? Reward, List<RewardDataObject>? BlastReward);
