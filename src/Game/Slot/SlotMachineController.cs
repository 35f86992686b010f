using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>The main machine: asks for a spin, lets the reels stop on the answer, and ends the spin.</summary>
public sealed partial class SlotMachineController : ReelDriver
{
    private const string LogFilter = "SlotMachine";

    /// <summary>How often the third reel holds its breath when the first two agree on something exciting.</summary>
    private const float NearMissProbability = 0.34f;

    /// <summary>What a spin shows that brought nothing because the answer was missing.</summary>
    private static readonly int[] LostSpin = [Symbol.Shield, Symbol.Shield, Symbol.Energy];

    public LockStateController LockStateController = null!;
    public IntVariable PlayerEnergy = null!, BetMultiplier = null!;
    public LongVariable SpinCoinAmount = null!;
    public BoolVariable IsAutoSpinEnabled = null!, IsPlayerSpinSuccess = null!;
    public SpinResultHolder SpinResultHolder = null!;
    public PiggyBankConfig PiggyBankConfig = null!;

    /// <summary>The spin's symbols, from left to right.</summary>
    [Asset("SpinResultArray")]
    public IntArrayVariable SlotResults = null!;

    [Asset("RequestSpin")]
    public GameEvent SpinRequested = null!;
    public GameEvent SpinStartEvent = null!, SpinTimedOut = null!, OutOfEnergy = null!, LiveEventSpritesUpdated = null!;

    /// <summary>The first that is enabled counts.</summary>
    public ListVariable<SlotMachineNearMissConfig> SlotMachineNearMissConfigs = null!;

    private bool isAnyNearMissSlowdownConfigEnabled;

    protected override void Awake()
    {
        base.Awake();
        Hear(LiveEventSpritesUpdated, RefreshSymbols);
        UpdateReelItemSabotage();
        ResetSlotValues();
    }

    /// <summary>Back to the beginning: standing reels that show the first symbols.</summary>
    public void ResetSlotValues()
    {
        IsAutoSpinEnabled.Value = false;
        HandleReelItems();
        ResetReels();
    }

    /// <summary>The spin button's action.</summary>
    public void OnButtonClickSpin()
    {
        if (LockStateController.IsPlayerInteractionLocked())
        {
            if (!IsSlotSpinning.Value) CheckForAutoSpin();
            return;
        }
        ChangeSlotMachineSpinSpeedConfigToNormal();
        UpdateColumnsNearMissConfig();
        Spin();
    }

    /// <summary>The answer is there, and all that it says stands in the shared variables.</summary>
    [Hears("ResponseSpin")]
    public void ResponseSpin()
    {
        Log.Write("ResponseSpin()", LogFilter);
        if (!IsPlayerSpinSuccess.Value) LoseSpin();
        StopOnResult(ShouldPlayNearMiss());
    }

    private void Spin()
    {
        Log.Write("Spin", LogFilter);
        if (IsSlotSpinning.Value) return;
        if (IsTestResponseEnabled)
        {
            TestSpin();
            return;
        }
        if (PlayerEnergy.Value < BetMultiplier.Value)
        {
            LockStateController.Unlock(this);
            OutOfEnergy.Raise();
            return;
        }
        LockStateController.Lock(this, LockTypes.SlotMachineSpin);
        SpinRequested.Raise();
        StartTimeoutCountdown();
        StartReels(SpinStartEvent);
    }

    /// <summary>The request or its answer got lost. The player loses a spin, not the game.</summary>
    protected override void OnTimeout()
    {
        SpinTimedOut.Raise();
        LoseSpin();
        StopOnResult();
    }

    private void LoseSpin()
    {
        SpinResultHolder.Value = SpinResultHolder.SpinResultNoReward;
        SlotResults.SetValue(LostSpin);
        SpinCoinAmount.Value = 0;
        PiggyBankConfig.NewFill = PiggyBankConfig.Wasted = 0;
    }

    private void StopOnResult(bool isNearMiss = false)
    {
        if (!Array.TrueForAll(SlotResults.Value, IsOnStrip)) HandleReelItems();
        int[] targets = PositionsOnStrip(SlotResults.Value);
        Log.Write($"Converted results: {targets[0]}  {targets[1]}  {targets[2]}", LogFilter);
        StopAt(targets, isNearMiss);
    }

    private void UpdateColumnsNearMissConfig()
    {
        var enabled = SlotMachineNearMissConfigs.Value.Find(config => config.IsEnabled);
        isAnyNearMissSlowdownConfigEnabled = enabled != null;
        foreach (var column in ColumnsBase) column.CurrentSlotMachineNearMissConfigs = enabled ?? column.CurrentSlotMachineNearMissConfigs;
    }

    /// <summary>The third symbol has no say in it: sometimes the held breath is rewarded.</summary>
    private bool ShouldPlayNearMiss()
    {
        int[] symbols = SlotResults.Value;
        bool isExciting = symbols[0] is Symbol.Heist or Symbol.Sabotage or Symbol.SpecialItem && IsOnStrip(symbols[0]);
        return isAnyNearMissSlowdownConfigEnabled && isExciting
            && symbols[0] == symbols[1] && Game.Random.NextSingle() < NearMissProbability;
    }
}
