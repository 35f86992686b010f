using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// The wheel of every day. It is available while a free spin is, and its countdown runs to the next one.
public sealed class DailySpinData : Config
{
    public const string GoldWheelPlacement = "SuperSpinBonus";

    /// The offer of a turn of the gold wheel.
    [Asset(GoldWheelPlacement)]
    public PlayerProduct PlayerStoreProduct = null!;

    /// How the last spin went: whether it counted, its slice and its prize.
    public bool IsClaimSuccess;
    public int ItemIndexToBeClaimed;

    public RewardDataObject ItemToBeClaimed { get; } = new();

    public void TakeGoldSpin(SuperSpinProductMetadataDto? spin)
    {
        IsClaimSuccess = true;
        if (spin?.Item is not { } item) return;
        (ItemIndexToBeClaimed, ItemToBeClaimed.Name, ItemToBeClaimed.Value) = (item.Index, item.Name, item.Value);
        SetEndTime(spin.NextDailySpin);
        if (CountdownData.RemainingTimeCountdown == 0) IsAvailable = false;
    }
}
