namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public RewardsDto? Rewards { get; set; }
}

/// <summary>Rewards that the game shows before the player has earned them.</summary>
public sealed class RewardsDto
{
    /// <summary>The rewards for the first sign-in with the social network.</summary>
    public List<RewardDataObject>? FacebookLoginRewards { get; set; }
}
