using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// What stands on the reels: the strip of symbols changes with the live event and with the ultra attack.
public sealed partial class SlotMachineController
{
    /// The order of the symbols on the reels; the second one while a live event runs.
    public IntArrayVariable RealOrderConfig = null!, RealOrderConfigLevel4 = null!;

    public ReelData Coin = null!, CoinSack = null!, Shield = null!, Energy = null!, Heist = null!, BaseSabotageReelData = null!;
    public ReelData MegaSabotage = null!, Food = null!, SpecialItem = null!;

    /// How the attack looks while the ultra attack is on, by its type.
    public ReelData UltraAttack1 = null!, UltraAttack2 = null!, UltraAttack3 = null!;

    [Asset("BoosterConfigUltraAttack")]
    public BoosterConfig UltraAttackConfig = null!;
    public LiveEventConfig LiveEventConfig = null!;
    public FeatureUnlockController FeatureUnlockController = null!;

    private ReelData sabotage = null!;
    private ReelData[] reelItemData = [];
    private readonly Dictionary<int, int> positionsBySymbol = [];
    private bool isReconfigureReelItemsScheduledDuringSpin;

    private bool HasSpecialItem => positionsBySymbol.ContainsKey(Symbol.SpecialItem);

    /// The live event came, went or changed. Reels that know where to stop keep their strip until they stand.
    [Hears("ResponseConfigLiveEvent")]
    public void ReconfigureReelItemData()
    {
        if (IsSlotSpinning.Value && !isWaitingForAnswer) isReconfigureReelItemsScheduledDuringSpin = true;
        else HandleReelItems();
    }

    /// The answer to the spin can't be shown before the live event is known.
    [Hears("RequestLiveEventConfig")]
    public void ReconfigureReelsLiveEventRequest()
    {
        if (isWaitingForAnswer) SetWaitingForReconfiguration(true);
    }

    /// The symbols got other pictures.
    [Hears("LiveEventSpritesUpdated")]
    public void RefreshSymbols()
    {
        foreach (var column in ColumnsBase) column.RefreshItemSpritesAtColumn();
        PrepareSymbols();
    }

    /// The first spin must not wait for pictures.
    private void PrepareSymbols()
    {
        foreach (var symbol in reelItemData)
        {
            Game.Pictures.Prepare(symbol.Icon, SlotMachineColumn.SymbolSize);
            Game.Pictures.Prepare(symbol.IconBlurred, SlotMachineColumn.SymbolSize);
        }
    }

    [Hears("ResponseConfigBoosters")]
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
        reelItemData = Array.ConvertAll((isLiveEventOn ? RealOrderConfigLevel4 : RealOrderConfig).Value, index => symbols[index]);

        positionsBySymbol.Clear();
        for (int i = 0; i < reelItemData.Length; i++) positionsBySymbol[reelItemData[i].ResultIndex] = i;
        foreach (var column in ColumnsBase) column.SetReelItemData(reelItemData);
        SetWaitingForReconfiguration(false);
    }

    /// A reel whose symbol isn't on the strip stops on the strip's first.
    private int[] PositionsOnStrip(int[] symbols)
    {
        if (!Array.TrueForAll(symbols, positionsBySymbol.ContainsKey)) HandleReelItems();
        return Array.ConvertAll(symbols, symbol => positionsBySymbol.GetValueOrDefault(symbol));
    }

    private void SetWaitingForReconfiguration(bool isWaiting)
    {
        foreach (var column in ColumnsBase) column.WaitingForReconfiguration = isWaiting;
    }

    private void SetSpeed(SlotMachineColumnConfig speed)
    {
        foreach (var column in ColumnsBase) column.CurrentSlotMachineColumnConfig = speed;
    }

    private void ConnectColumns()
    {
        foreach (var column in ColumnsBase)
        {
            column.ActionDelegateSpinEnd = SpinEnd;
            column.ActionDelegateSetNextColumnEligibleToShowResult = SetNextColumnEligibleToShowResult;
        }
    }

    private void SetNextColumnEligibleToShowResult(int column) => ColumnsBase[column + 1].EligibleToShowResult = true;
}
