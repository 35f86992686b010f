namespace Bistro.Game.Localization;

/// <summary>Titles and explanations of boosters and mini-games, by the names that they have as rewards.</summary>
public sealed partial class LocalizationManager
{
    private StringTable TableRewardInfo => Tables[nameof(TableRewardInfo)];

    public string RewardTitle(string rewardName) => TableRewardInfo[$"{rewardName}_Title"];
    public string RewardInfo(string rewardName) => TableRewardInfo[$"{rewardName}_Info"];
}
