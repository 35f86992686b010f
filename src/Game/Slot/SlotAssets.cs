using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// Start values of the slot machine's shared assets.
public static class SlotAssets
{
    // What stands on the strip, by the symbols' numbers: 0 coin, 1 sack, 2 shield, 3 energy, 4 heist, 5 attack, 6 mega attack, 7 dish,
    // 8 event item. Every symbol that the server can send must be there; the sack is at place 7.
    private static readonly int[] Strip = [2, 0, 4, 3, 5, 7, 0, 1, 6, 0];
    private static readonly int[] StripDuringLiveEvent = [2, 0, 4, 3, 8, 5, 7, 1, 6, 0];

    public static void Author(AssetStore assets)
    {
        Symbol("Coin", 0, "Reel_Coin");
        Symbol("CoinSack", 1, "Reel_CoinSack");
        Symbol("Shield", 2, "Reel_Shield");
        Symbol("Energy", 3, "Reel_Energy");
        Symbol("Heist", 4, "Reel_Heist");
        Symbol("BaseSabotageReelData", 5, "Reel_Attack");
        Symbol("UltraAttack1", 5, "Reel_MegaAttack");
        Symbol("UltraAttack2", 5, "Reel_MegaAttack");
        Symbol("UltraAttack3", 5, "Reel_MegaAttack");
        Symbol("MegaSabotage", 6, "Reel_MegaAttack");
        Symbol("Food", 7, "Reel_Food");
        Symbol("SpecialItem", 8, "Reel_Event");
        assets.Get<IntArrayVariable>("RealOrderConfig").SetValue(Strip);
        assets.Get<IntArrayVariable>("RealOrderConfigLevel4").SetValue(StripDuringLiveEvent);

        void Symbol(string name, int number, string picture)
        {
            var symbol = assets.Get<ReelData>(name);
            symbol.ResultIndex = number;
            symbol.SetPicture(picture);
        }
    }
}
