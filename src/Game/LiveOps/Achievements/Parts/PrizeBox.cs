using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

public static class PrizeBox
{
    /// Fills the box with the prize. Only what has more to tell, such as a chest, takes taps: the others belong to the row.
    public static void ShowPrize(this UIRewardBackground box, RewardData? prize, bool takesTaps = true)
    {
        bool hasDetails = prize != null && (prize.ContainsReward("chest") || prize.ContainsReward("skin"));
        box.ShouldEnableHalo = false;
        box.ToggleInfoButtonVisibilityAndClickabilityThenApplyChangesToRewards(isVisible: false, isClickable: takesTaps && hasDetails);
        box.SetRewards(prize);
        box.SetRewardGridCellSizesAutomatically();
    }
}
