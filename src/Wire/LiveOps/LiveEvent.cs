namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public LiveEventConfigDto? LiveEvent { get; set; }
}

public sealed partial class InitPlayerV5
{
    public LiveEventDto? LiveEvent { get; set; }
}

/// What the first reply and the refresh both say of the live event.
public abstract class LiveEventDescription
{
    public bool IsAvailable { get; set; }
    public string? Id { get; set; }
    public long? EndTime { get; set; }
    public EventItem? Item { get; set; }
    public List<PlayerMission>? Missions { get; set; }

    /// The points for one, two and three items on the reels.
    public List<int>? SpinRewards { get; set; }
}

public sealed class LiveEventConfigDto : LiveEventDescription
{
    /// Picks the look.
    public int? Type { get; set; }
    public int? FloatingIconOrder { get; set; }
}

/// How far the player is. The points are those of the current mission, the milestone is the next one in it.
public sealed record LiveEventDto(int CurrentMissionIndex, int CurrentMilestoneIndex, int CurrentPoint, bool IsCompleted);

/// The reply to "events".
public sealed class PlayerEventDto : LiveEventDescription
{
    /// Picks the look.
    public int Index { get; set; }
    public int CurrentMissionIndex { get; set; }
    public int CurrentMilestoneIndex { get; set; }
    public int CurrentPoint { get; set; }
    public bool IsCompleted { get; set; }

    /// Milliseconds, and only here written as a text.
    public string? ServerTime { get; set; }
}

public sealed record EventItem(string? Code);

public sealed record PlayerMission(int Points, int PointGoal, List<PlayerMilestone>? Milestones);

/// The blast reward is paid on top while the event blast runs.
public sealed record PlayerMilestone(int PointGoal, List<RewardDataObject>? Reward, List<RewardDataObject>? BlastReward);
