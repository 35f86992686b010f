using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>While it runs, the shop's rows hold more.</summary>
public sealed class CouponConfig : Config
{
    public const string IdKey = "CouponID", AcceptedKey = "CouponApplyCondition";

    public long Percent;
}

/// <summary>The shop's present of every day. Its countdown runs to the next one.</summary>
public sealed class FreePackConfig : Config
{
    public bool IsClaimable, IsClaimSuccess;
    public RewardData Rewards = new();
}

/// <summary>The turn of a wheel that a purchase may bring on offer, and how the last one ended.</summary>
public sealed class LuckySpinConfig : Config
{
    public string ProductID = "";
    public int Multiplier, RewardIndex;
    public PlayerProduct? PlayerProduct;

    /// <summary>A purchase that was confirmed late may name a wheel that can't be bought any more.</summary>
    public bool IsOnSale => IsAvailable && PlayerProduct is { IsAvailable: true };

    /// <summary>The multipliers of the slices.</summary>
    public List<int> WheelValues { get; private set; } = [];

    public void SetWheelValues(IEnumerable<int> values) => WheelValues = [.. values];
}
