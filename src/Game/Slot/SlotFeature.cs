using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>The main slot machine: its requests to the server, its symbols and its reels.</summary>
public sealed class SlotFeature : Feature
{
    /// <summary>The symbols on the reels, from top to bottom. Every symbol that the server can send must be among them.</summary>
    private static readonly int[] Strip =
    [
        Symbol.Shield, Symbol.Coin, Symbol.Heist, Symbol.Energy, Symbol.Sabotage,
        Symbol.Food, Symbol.Coin, Symbol.Sack, Symbol.MegaSabotage, Symbol.Coin,
    ];
    private static readonly int[] StripDuringLiveEvent =
    [
        Symbol.Shield, Symbol.Coin, Symbol.Heist, Symbol.Energy, Symbol.SpecialItem,
        Symbol.Sabotage, Symbol.Food, Symbol.Sack, Symbol.MegaSabotage, Symbol.Coin,
    ];

    public IntVariable BetMultiplier = null!;
    public SlotMachineNearMissConfig SlotMachineNearMissConfig = null!;
    public ListVariable<SlotMachineNearMissConfig> SlotMachineNearMissConfigs = null!;

    protected override void Declare()
    {
        InMainScene<WebSpinManager>();
        OnInit(InitStep.BetMultiplier, init => BetMultiplier.Value = init.State.BetMultiplier?.LastBetMultiplier ?? 1);

        // In a near miss, the reel first turns on quickly and then slows down before the last symbol.
        (SlotMachineNearMissConfig.IsEnabled, SlotMachineNearMissConfig.EndValue, SlotMachineNearMissConfig.Duration) = (true, 1.3f, 0.64f);
        SlotMachineNearMissConfigs.SetValue([SlotMachineNearMissConfig]);

        Add("Coin", Symbol.Coin, "Reel_Coin");
        Add("CoinSack", Symbol.Sack, "Reel_CoinSack");
        Add("Shield", Symbol.Shield, "Reel_Shield");
        Add("Energy", Symbol.Energy, "Reel_Energy");
        Add("Heist", Symbol.Heist, "Reel_Heist");
        Add("BaseSabotageReelData", Symbol.Sabotage, "Reel_Attack");
        Add("UltraAttack1", Symbol.Sabotage, "Reel_UltraAttack1");
        Add("UltraAttack2", Symbol.Sabotage, "Reel_UltraAttack2");
        Add("UltraAttack3", Symbol.Sabotage, "Reel_UltraAttack3");
        Add("MegaSabotage", Symbol.MegaSabotage, "Reel_MegaAttack");
        Add("Food", Symbol.Food, "Reel_Food");
        Add("WildFood", Symbol.Food, "Reel_Food");
        Add("SpecialItem", Symbol.SpecialItem, "Reel_Event");
        Assets.Get<IntArrayVariable>("RealOrderConfig").SetValue(Strip);
        Assets.Get<IntArrayVariable>("RealOrderConfigLevel4").SetValue(StripDuringLiveEvent);

        void Add(string name, int number, string picture)
        {
            var symbol = Assets.Get<ReelData>(name);
            symbol.ResultIndex = number;
            symbol.SetPicture(picture);
        }
    }
}
