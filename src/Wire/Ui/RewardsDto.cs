namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public RewardsDto? Rewards { get; set; }
}

/// <summary>What the game promises before it is earned.</summary>
public sealed class RewardsDto
{
    /// <summary>For the first sign-in with the social network.</summary>
    public List<RewardDataObject>? FacebookLoginRewards { get; set; }
}
