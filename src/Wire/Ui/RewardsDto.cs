namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public RewardsDto? Rewards { get; set; }
}

/// What the game promises before it is earned.
public sealed class RewardsDto
{
    /// For the first sign-in with the social network.
    public List<RewardDataObject>? FacebookLoginRewards { get; set; }
}
