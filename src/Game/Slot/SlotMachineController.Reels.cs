using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;

namespace Bistro.Game.Slot;

/// <summary>The symbols on the reels, which change with the live event and with the ultra attack.</summary>
public sealed partial class SlotMachineController
{
    /// <summary>The numbers of the symbols on the reels, in their order. RealOrderConfigLevel4 is for the time of a live event.</summary>
    public IntArrayVariable RealOrderConfig = null!, RealOrderConfigLevel4 = null!;

    public ReelData Coin = null!, CoinSack = null!, Shield = null!, Energy = null!, Heist = null!, BaseSabotageReelData = null!;
    public ReelData MegaSabotage = null!, Food = null!, SpecialItem = null!;

    /// <summary>The attack's symbol while an ultra attack is on, by its type from 1 to 3.</summary>
    public ReelData UltraAttack1 = null!, UltraAttack2 = null!, UltraAttack3 = null!;

    [Asset("BoosterConfigUltraAttack")]
    public BoosterConfig UltraAttackConfig = null!;
    public LiveEventConfig LiveEventConfig = null!;
    public FeatureUnlockController FeatureUnlockController = null!;

    private ReelData sabotage = null!;
    private bool isReconfigureReelItemsScheduledDuringSpin;

    /// <summary>
    /// Changes the symbols for a live event that has begun, changed or ended. If the reels are about to stop, this is done after the spin.
    /// </summary>
    [Hears("ResponseConfigLiveEvent"), Hears("ResponseInitialConfig")]
    public void ReconfigureReelItemData()
    {
        if (IsSlotSpinning.Value && !IsWaitingForAnswer) isReconfigureReelItemsScheduledDuringSpin = true;
        else HandleReelItems();
    }

    /// <summary>Lets the reels turn until the live event is known, as the spin's result can't be shown before.</summary>
    [Hears("RequestLiveEventConfig")]
    public void ReconfigureReelsLiveEventRequest()
    {
        if (IsWaitingForAnswer) SetWaitingForReconfiguration(true);
    }

    [Hears("ResponseConfigBoosters"), Hears("ResponseInitialConfig")]
    public void UpdateReelItemSabotage()
    {
        var wanted = !UltraAttackConfig.IsAvailable ? BaseSabotageReelData
            : UltraAttackConfig.Type switch { 1 => UltraAttack1, 2 => UltraAttack2, _ => UltraAttack3 };
        if (sabotage == wanted) return;
        sabotage = wanted;
        ReconfigureReelItemData();
    }

    private void HandleReelItems()
    {
        isReconfigureReelItemsScheduledDuringSpin = false;
        bool isLiveEventOn = FeatureUnlockController.IsLiveEventEnabled() && LiveEventConfig.IsAvailable;
        ReelData[] symbols = [Coin, CoinSack, Shield, Energy, Heist, sabotage, MegaSabotage, Food, SpecialItem];
        SetStrip(Array.ConvertAll((isLiveEventOn ? RealOrderConfigLevel4 : RealOrderConfig).Value, index => symbols[index]));
    }
}
