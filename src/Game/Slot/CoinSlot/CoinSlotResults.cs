using Bistro.Engine;

namespace Bistro.Game.Slot;

/// <summary>The outcome of the coin slot's current spin, and the three possible outcomes.</summary>
public sealed class CoinSlotResults : Asset
{
    public SpinResultData CoinSlotCoin = null!, CoinSlotBonusWheel = null!, CoinSlotNoReward = null!;

    public SpinResultData Value { get; set; } = null!;

    /// <summary>All outcomes of a coin slot spin, in the order of the server's codes.</summary>
    public SpinResultData[] SpinResults { get; private set; } = [];

    protected override void OnLoaded()
    {
        SpinResults = [CoinSlotCoin, CoinSlotBonusWheel, CoinSlotNoReward];
        foreach (var kind in SpinResults) kind.ResultCode = kind.Name;
        Value = CoinSlotNoReward;
    }
}
