using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>Keeps the wild game's pay table: the coins for each number of dishes, in seven rows. They grow with the level.</summary>
public sealed class WebWildTableManager : HttpClientBase
{
    public LongArrayVariable WildPayTableCountArray = null!, WildPayTableArray = null!;
    public GameEvent ResponseConfigWildPayTable = null!;

    public void ParseWildTableConfig(List<WildTableItemInit>? items)
    {
        if (items == null || WildPayTableArray.Value.Length == 0)
        {
            WildPayTableCountArray.SetValue([2, 5, 8, 11, 14, 17, 21]);
            WildPayTableArray.SetValue([723_000, 1_450_000, 2_890_000, 4_340_000, 5_780_000, 200_000, 250_000]);
        }
        Write(WildPayTableCountArray.Value, items ?? [], item => item.Counter);
        TakeCoins(items ?? []);
    }

    [Hears("RequestWildPayTableConfig"), Hears("ResponseRestaurantLevelUp")]
    public void RequestWildPayTableConfig() =>
        SendGetRequest("wild/table", 2, isSequential: true, reply => TakeCoins(reply.Read<List<WildTableItemInit>>()));

    private static void Write(long[] column, List<WildTableItemInit> items, Func<WildTableItemInit, long> value)
    {
        for (int row = 0; row < Math.Min(column.Length, items.Count); row++) column[row] = value(items[row]);
    }

    private void TakeCoins(List<WildTableItemInit> items)
    {
        Write(WildPayTableArray.Value, items, item => item.RewardCoin);
        ResponseConfigWildPayTable.Raise();
    }
}
