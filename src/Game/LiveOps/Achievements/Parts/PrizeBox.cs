using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

public static class PrizeBox
{
    /// <summary>
    /// Fills the box with the prize. Only what has more to tell, such as a chest, takes taps: the others belong to the row.
    /// </summary>
    public static void ShowPrize(this UIRewardBackground box, RewardData? prize, bool takesTaps = true)
    {
        bool hasDetails = prize != null && (prize.ContainsReward("chest") || prize.ContainsReward("skin"));
        Show(box, prize, hasInfoButton: false, isClickable: takesTaps && hasDetails);
    }

    /// <summary>For what the player pays for: a chest says with a button that it can be looked into.</summary>
    public static void ShowGoods(this UIRewardBackground box, RewardData? goods) =>
        Show(box, goods, hasInfoButton: true, isClickable: true);

    private static void Show(UIRewardBackground box, RewardData? prize, bool hasInfoButton, bool isClickable)
    {
        box.ShouldEnableHalo = false;
        box.ToggleInfoButtonVisibilityAndClickabilityThenApplyChangesToRewards(hasInfoButton, isClickable);
        box.SetRewards(prize);
        box.SetRewardGridCellSizesAutomatically();
    }
}
