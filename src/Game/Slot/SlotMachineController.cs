using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>The main slot machine. It asks the server for a spin, lets the reels stop on the answer, and ends the spin.</summary>
public sealed partial class SlotMachineController : ReelDriver
{
    private const string LogFilter = "SlotMachine";

    /// <summary>How often the third reel slows down before it stops, if the first two show the same exciting symbol.</summary>
    private const float NearMissProbability = 0.34f;

    /// <summary>The symbols that are shown if the server hasn't answered. They win nothing.</summary>
    private static readonly int[] LostSpin = [Symbol.Shield, Symbol.Shield, Symbol.Energy];

    public LockStateController LockStateController = null!;
    public IntVariable PlayerEnergy = null!, BetMultiplier = null!;
    public LongVariable SpinCoinAmount = null!;
    public BoolVariable IsAutoSpinEnabled = null!, IsPlayerSpinSuccess = null!;
    public SpinResultHolder SpinResultHolder = null!;
    public PiggyBankConfig PiggyBankConfig = null!;

    /// <summary>The symbols that the spin ends on, from left to right.</summary>
    [Asset("SpinResultArray")]
    public IntArrayVariable SlotResults = null!;

    [Asset("RequestSpin")]
    public GameEvent SpinRequested = null!;
    public GameEvent SpinStartEvent = null!, SpinTimedOut = null!, OutOfEnergy = null!, LiveEventSpritesUpdated = null!;

    /// <summary>The settings for near misses. The first one that is enabled counts.</summary>
    public ListVariable<SlotMachineNearMissConfig> SlotMachineNearMissConfigs = null!;

    private bool isAnyNearMissSlowdownConfigEnabled;

    protected override void Awake()
    {
        base.Awake();
        Hear(LiveEventSpritesUpdated, RefreshSymbols);
        UpdateReelItemSabotage();
        ResetSlotValues();
    }

    /// <summary>Stops the reels, turns automatic spins off and shows the first symbols.</summary>
    public void ResetSlotValues()
    {
        IsAutoSpinEnabled.Value = false;
        HandleReelItems();
        ResetReels();
    }

    /// <summary>Starts a spin. The spin button calls this.</summary>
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

    /// <summary>
    /// Lets the reels stop, as the server has answered. The result is in the shared variables. If the server has refused the spin, the
    /// reels stop without a win.
    /// </summary>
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

    /// <summary>Ends the spin without a win, as the request or its answer got lost.</summary>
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

    /// <summary>Whether the third reel slows down before it stops, whatever its own symbol is.</summary>
    private bool ShouldPlayNearMiss()
    {
        int[] symbols = SlotResults.Value;
        bool isExciting = symbols[0] is Symbol.Heist or Symbol.Sabotage or Symbol.SpecialItem && IsOnStrip(symbols[0]);
        return isAnyNearMissSlowdownConfigEnabled && isExciting
            && symbols[0] == symbols[1] && Game.Random.NextSingle() < NearMissProbability;
    }
}
