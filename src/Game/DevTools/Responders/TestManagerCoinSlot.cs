using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;

namespace Bistro.Game.DevTools;

/// <summary>Answers spins of the coin slot in place of the server, with one of nine results, which pay nothing.</summary>
public sealed class TestManagerCoinSlot : Component
{
    private static readonly int[][] Results =
        [[0, 0, 0], [0, 0, 1], [1, 1, 1], [1, 1, 2], [2, 2, 2], [2, 2, 3], [3, 3, 3], [3, 3, 0], [0, 1, 2]];

    public IntVariable BetMultiplier = null!;
    [Asset("ResponseSpinCoinSlot")]
    public GameEvent ResponseSpin = null!;
    [Asset(nameof(CoinSlotResults))]
    public CoinSlotResults SpinResultHolder = null!;
    [Asset("CoinSlotReels")]
    public IntArrayVariable SlotResults = null!;

    [Hears("RequestSpinCoinSlot")]
    public void RequestSpin()
    {
        SlotResults.SetValue([.. Results[Game.Random.Next(Results.Length)]]);
        Invoke(ReceivedResponseSpin, 1);
    }

    public void ReceivedResponseSpin() => ResponseSpin.Raise();
}
