using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>The coupon. While it runs, the offers in the shop's rows contain Percent more goods than usual.</summary>
public sealed class CouponConfig : Config
{
    public const string IdKey = "CouponID", AcceptedKey = "CouponApplyCondition";

    public long Percent;
}

/// <summary>The free pack, which the shop gives the player every day. Its countdown runs to the next one.</summary>
public sealed class FreePackConfig : Config
{
    public bool IsClaimable, IsClaimSuccess;
    public RewardData Rewards = new();
}

/// <summary>The Lucky Spin: the turn of a wheel that may be on offer after a purchase, and the result of the last turn.</summary>
public sealed class LuckySpinConfig : Config
{
    public string ProductID = "";
    public int Multiplier, RewardIndex;
    public PlayerProduct? PlayerProduct;

    /// <summary>Whether the Lucky Spin can be bought now.</summary>
    public bool IsOnSale => IsAvailable && PlayerProduct is { IsAvailable: true };

    /// <summary>The multipliers on the slices of the Lucky Spin.</summary>
    public List<int> WheelValues { get; private set; } = [];

    public void SetWheelValues(IEnumerable<int> values) => WheelValues = [.. values];
}
