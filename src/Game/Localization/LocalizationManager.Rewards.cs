namespace Bistro.Game.Localization;

/// <summary>The explanations of boosters and mini-games, by their reward names.</summary>
public sealed partial class LocalizationManager
{
    private StringTable TableRewardInfo => Tables[nameof(TableRewardInfo)];

    public string RewardTitle(string rewardName) => TableRewardInfo[$"{rewardName}_Title"];
    public string RewardInfo(string rewardName) => TableRewardInfo[$"{rewardName}_Info"];
}
