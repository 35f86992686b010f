using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// Runs the three reels: asks for a spin, lets them stop on the answer, and ends the spin.
public sealed partial class SlotMachineController : Component
{
    private const string LogFilter = "SlotMachine";

    /// Seconds after which the reels stop without an answer.
    private const float CountdownThreshold = 10;

    /// How often the third reel holds its breath when the first two agree on something exciting.
    private const float NearMissProbability = 0.34f;

    /// What a spin shows that brought nothing because the answer was missing.
    private static readonly int[] LostSpin = [Symbol.Shield, Symbol.Shield, Symbol.Energy];

    public LockStateController LockStateController = null!;
    public IntVariable PlayerEnergy = null!, BetMultiplier = null!;
    public LongVariable SpinCoinAmount = null!;
    public BoolVariable IsSlotSpinning = null!, IsAutoSpinEnabled = null!, IsPlayerSpinSuccess = null!;
    public SpinResultHolder SpinResultHolder = null!;
    public PiggyBankConfig PiggyBankConfig = null!;

    /// The spin's symbols, from left to right.
    [Asset("SpinResultArray")]
    public IntArrayVariable SlotResults = null!;

    [Asset("RequestSpin")]
    public GameEvent SpinRequested = null!;
    public GameEvent SpinStartEvent = null!, SpinTimedOut = null!, OutOfEnergy = null!;

    private bool isWaitingForAnswer;
    private float secondsWaited;

    protected override void Awake()
    {
        ConnectColumns();
        UpdateReelItemSabotage();
        ResetSlotValues();
        Invoke(PrepareSymbols, 0.1f);
    }

    protected override void Update()
    {
        if (isWaitingForAnswer && (secondsWaited += Game.Time.Delta) > CountdownThreshold) EndWithoutAnswer();
        GiveUpOnMissingPresentation();
    }

    /// Back to the beginning: standing reels that show the first symbols.
    public void ResetSlotValues()
    {
        IsSlotSpinning.Value = IsAutoSpinEnabled.Value = isWaitingForAnswer = false;
        SetSpeed(ReelFeel.NormalSpeed);
        HandleReelItems();
        for (int i = 0; i < ColumnsBase.Length; i++)
        {
            ColumnsBase[i].ResetValues(i);
            ColumnsBase[i].ResetItemsPositionalValues();
        }
    }

    /// The spin button's action.
    public void OnButtonClickSpin()
    {
        if (LockStateController.IsPlayerInteractionLocked())
        {
            if (!IsSlotSpinning.Value) CheckForAutoSpin();
            return;
        }
        SetSpeed(ReelFeel.NormalSpeed);
        Spin();
    }

    /// The answer is there, and all that it says stands in the shared variables.
    [Hears("ResponseSpin")]
    public void ResponseSpin()
    {
        Log.Write("ResponseSpin()", LogFilter);
        if (!IsPlayerSpinSuccess.Value) LoseSpin();
        StopOnResult();
    }

    private void Spin()
    {
        Log.Write("Spin", LogFilter);
        if (IsSlotSpinning.Value) return;
        if (PlayerEnergy.Value < BetMultiplier.Value)
        {
            LockStateController.RestorePreservedLockStates(this);
            OutOfEnergy.Raise();
            return;
        }
        LockStateController.PreserveCurrentLockStates(this, LockTypes.SlotMachineSpin);
        SpinRequested.Raise();
        (isWaitingForAnswer, secondsWaited) = (true, 0);
        StartReels();
    }

    private void StartReels()
    {
        IsSlotSpinning.Value = true;
        for (int i = 0; i < ColumnsBase.Length; i++) ColumnsBase[i].ResetValues(i);
        SpinStartEvent.Raise();
        foreach (var column in ColumnsBase) column.TriggerSpinning();
    }

    /// The request or its answer got lost. The player loses a spin, not the game.
    private void EndWithoutAnswer()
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

    private void StopOnResult()
    {
        isWaitingForAnswer = false;
        SetWaitingForReconfiguration(false);
        SetTargets();
        ColumnsBase[2].ShouldPlayNearMissAnimation = ShouldPlayNearMiss();
    }

    private void SetTargets()
    {
        int[] targets = PositionsOnStrip(SlotResults.Value);
        Log.Write($"Converted results: {targets[0]}  {targets[1]}  {targets[2]}", LogFilter);
        for (int i = 0; i < ColumnsBase.Length; i++) ColumnsBase[i].ColumnSpinResultItemIndex = targets[i];
    }

    /// The third symbol has no say in it: sometimes the held breath is rewarded.
    private bool ShouldPlayNearMiss()
    {
        int[] symbols = SlotResults.Value;
        bool isExciting = symbols[0] is Symbol.Heist or Symbol.Sabotage || (symbols[0] == Symbol.SpecialItem && HasSpecialItem);
        return isExciting && symbols[0] == symbols[1] && Game.Random.NextSingle() < NearMissProbability;
    }
}
