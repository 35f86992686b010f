/*
 * Fills the symbol assets and the two reel orders with their start values. Author gives each
 * ReelData its server number and picture, then stores the orders, which refer to symbols by those
 * same numbers.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// Start values of the slot machine's shared assets.
public static class SlotAssets
{
    /// What stands on the reels, one below the other. Every symbol that the server can send must be there.
    private static readonly int[] Strip =
    [
        Symbol.Shield, Symbol.Coin, Symbol.Heist, Symbol.Energy, Symbol.Sabotage,
        Symbol.Food, Symbol.Coin, Symbol.Sack, Symbol.MegaSabotage, Symbol.Coin,
    ];
    /// <summary>
    /// Has ten places like the other order: the special item comes in at index 4 and one of the
    /// three coins goes. ReelDriver.SetStrip keeps the last place of a repeated symbol, so in
    /// either order a coin result means index 9.
    /// </summary>
    private static readonly int[] StripDuringLiveEvent =
    [
        Symbol.Shield, Symbol.Coin, Symbol.Heist, Symbol.Energy, Symbol.SpecialItem,
        Symbol.Sabotage, Symbol.Food, Symbol.Sack, Symbol.MegaSabotage, Symbol.Coin,
    ];

    public static void Author(AssetStore assets)
    {
        Add("Coin", Symbol.Coin, "Reel_Coin");
        Add("CoinSack", Symbol.Sack, "Reel_CoinSack");
        Add("Shield", Symbol.Shield, "Reel_Shield");
        Add("Energy", Symbol.Energy, "Reel_Energy");
        Add("Heist", Symbol.Heist, "Reel_Heist");
        Add("BaseSabotageReelData", Symbol.Sabotage, "Reel_Attack");
        // The next three share the number of the base sabotage symbol and differ from it only in
        // the picture, so a lookup by number can't tell the four apart.
        Add("UltraAttack1", Symbol.Sabotage, "Reel_MegaAttack");
        Add("UltraAttack2", Symbol.Sabotage, "Reel_MegaAttack");
        Add("UltraAttack3", Symbol.Sabotage, "Reel_MegaAttack");
        Add("MegaSabotage", Symbol.MegaSabotage, "Reel_MegaAttack");
        Add("Food", Symbol.Food, "Reel_Food");
        Add("SpecialItem", Symbol.SpecialItem, "Reel_Event");
        assets.Get<IntArrayVariable>("RealOrderConfig").SetValue(Strip);
        assets.Get<IntArrayVariable>("RealOrderConfigLevel4").SetValue(StripDuringLiveEvent);

        // SetPicture makes both the sharp and the blurred drawing from this one picture.
        void Add(string name, int number, string picture)
        {
            var symbol = assets.Get<ReelData>(name);
            symbol.ResultIndex = number;
            symbol.SetPicture(picture);
        }
    }
}
