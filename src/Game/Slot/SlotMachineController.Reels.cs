using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;

namespace Bistro.Game.Slot;

/// <summary>What stands on the reels: the strip of symbols changes with the live event and with the ultra attack.</summary>
public sealed partial class SlotMachineController
{
    /// <summary>The order of the symbols on the reels; the second one while a live event runs.</summary>
    public IntArrayVariable RealOrderConfig = null!, RealOrderConfigLevel4 = null!;

    public ReelData Coin = null!, CoinSack = null!, Shield = null!, Energy = null!, Heist = null!, BaseSabotageReelData = null!;
    public ReelData MegaSabotage = null!, Food = null!, SpecialItem = null!;

    /// <summary>How the attack looks while the ultra attack is on, by its type.</summary>
    public ReelData UltraAttack1 = null!, UltraAttack2 = null!, UltraAttack3 = null!;

    [Asset("BoosterConfigUltraAttack")]
    public BoosterConfig UltraAttackConfig = null!;
    public LiveEventConfig LiveEventConfig = null!;
    public FeatureUnlockController FeatureUnlockController = null!;

    private ReelData sabotage = null!;
    private bool isReconfigureReelItemsScheduledDuringSpin;

    /// <summary>The live event came, went or changed. Reels that know where to stop keep their strip until they stand.</summary>
    [Hears("ResponseConfigLiveEvent"), Hears("ResponseInitialConfig")]
    public void ReconfigureReelItemData()
    {
        if (IsSlotSpinning.Value && !IsWaitingForAnswer) isReconfigureReelItemsScheduledDuringSpin = true;
        else HandleReelItems();
    }

    /// <summary>The answer to the spin can't be shown before the live event is known.</summary>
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
