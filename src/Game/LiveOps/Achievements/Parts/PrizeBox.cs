using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

public static class PrizeBox
{
    /// <summary>Fills the box with a prize. If takesTaps is true, a tap on a chest or an outfit shows its details.</summary>
    public static void ShowPrize(this UIRewardBackground box, RewardData? prize, bool takesTaps = true)
    {
        bool hasDetails = prize != null && (prize.ContainsReward("chest") || prize.ContainsReward("skin"));
        Show(box, prize, hasInfoButton: false, isClickable: takesTaps && hasDetails);
    }

    /// <summary>Fills the box with something that the player can buy. A chest gets a button that shows what may be inside.</summary>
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
