using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>The reels of the coin slot. Automatic spins pause for the bonus wheel and for a mission's reward.</summary>
public sealed partial class SlotMachineControllerCoinSlot : ReelDriver
{
    private const float AutoSpinDelay = 0.3f, LongestShow = 20;

    /// <summary>Three equal symbols from FirstBigSymbol to BestSymbol are a big win, and so are two of BestSymbol.</summary>
    private const int FirstBigSymbol = 2, BestSymbol = 4;

    public LockStateController LockStateController = null!;
    public CoinSlotConfig CoinSlotConfig = null!;
    public CoinSlotAnalytics CoinSlotAnalytics = null!;
    public CoinSlotPurse CoinSlotPurse = null!;
    public PopupOpener PopupOpener = null!;
    public BoolVariable IsScreenChangeLocked = null!;
    public LongVariable SpinOutcomeCoinAmount = null!;
    public StringVariable ID_Popup_MiniGameCompleted = null!, CompletedMiniGameId = null!;
    public GameEvent CoinSlotSpinStartEvent = null!, CoinSlotSpinTimedOut = null!, OnButtonClickedCloseCoinSlotGame = null!;

    // The main slot machine has fields with these names, too, but with other assets.
    [Asset("IsCoinSlotAutoSpinEnabled")] public BoolVariable IsAutoSpinEnabled = null!;
    [Asset("IsCoinSlotBigWin")] public BoolVariable IsBigWin = null!;
    [Asset("CoinSlotReels")] public IntArrayVariable SlotResults = null!;
    [Asset(nameof(CoinSlotResults))] public CoinSlotResults SpinResultHolder = null!;
    [Asset("RequestSpinCoinSlot")] public GameEvent RequestSpin = null!;
    [Asset("CoinSlotSpinEndEvent")] public GameEvent SpinEndEvent = null!;
    [Asset("CoinSlotResultsAllSame")] public GameEvent SpinResultsAllSame = null!;
    [Asset("CoinSlotAutoSpinTurnOff")] public GameEvent DisableAutoSpin = null!;

    private int lastMissionIndex = -1;
    private bool isProgressionTotallyCompleted;
    private bool waitForWheelSpinAnimationEnd, waitForPendingRewardCollectionStepEnd, waitForNewMilestoneRewardGiftBoxAnimationCompleted;
    private double spinEndedAt;
    private string? eventId;
    private Routine? autoSpin;

    /// <summary>For developers: spins end on random symbols, without coins or server.</summary>
    public bool IsTestResponseEnabled { get; set; }

    /// <summary>
    /// Whether the player may leave: the reels stand still and everything has been shown. After a damaged reply some events may never come,
    /// so after a while he may leave all the same.
    /// </summary>
    public bool IsIdle => !IsSlotSpinning.Value && !IsAutoSpinEnabled.Value && !IsScreenChangeLocked.Value
        && (!IsWaiting || Game.Time.Now - spinEndedAt > LongestShow);

    private bool IsWaiting =>
        waitForWheelSpinAnimationEnd || waitForPendingRewardCollectionStepEnd || waitForNewMilestoneRewardGiftBoxAnimationCompleted;

    /// <summary>Whether the coin slot event on the screen has ended, even if the next one has begun already.</summary>
    private bool IsEventOver => !CoinSlotConfig.IsAvailable || CoinSlotConfig.ConfigId != eventId;

    public static bool IsAllSame(int[] reels) => reels[0] == reels[1] && reels[1] == reels[2];

    public static bool GetBigWin(int[] reels) =>
        IsAllSame(reels) ? reels[0] is >= FirstBigSymbol and <= BestSymbol : reels.Count(static symbol => symbol == BestSymbol) == 2;

    public void Initialize()
    {
        (eventId, lastMissionIndex) = (CoinSlotConfig.ConfigId, CoinSlotConfig.CurrentMissionIndex);
        isProgressionTotallyCompleted = CoinSlotConfig.IsLastMissionCompleted();
        SetAddressableAssets(DesignConfigCoinSlot.GetCurrentDesignConfig());
        ResetSlotValues();
        CoinSlotAnalytics.CoinSlotStarted();
    }

    public void ResetSlotValues()
    {
        IsAutoSpinEnabled.Value = false;
        ResetReels();
    }

    public void OnButtonClickSpin()
    {
        if (IsEventOver) CheckEventCondition();
        else if (IsAutoSpinEnabled.Value || IsScreenChangeLocked.Value)
        {
            if (!IsSlotSpinning.Value) CheckForAutoSpin();
        }
        else if (!IsWaiting)
        {
            ChangeSlotMachineSpinSpeedConfigToNormal();
            Spin();
        }
    }

    [Hears("ResponseSpinCoinSlot")]
    public void ResponseSpin()
    {
        IsBigWin.Value = GetBigWin(SlotResults.Value);
        StopAt(SlotResults.Value);
    }

    [Hears("WheelGameWheelSpinningAnimationCompleted")]
    public void ReceivedBonusWheelAnimationCompletion()
    {
        if (EndWait(ref waitForWheelSpinAnimationEnd)) CheckForAutoSpin();
    }

    [Hears("NewMilestoneRewardGiftBoxAnimationCompleted")]
    public void ReceivedNewMilestoneRewardGiftBoxAnimationCompleted()
    {
        if (EndWait(ref waitForNewMilestoneRewardGiftBoxAnimationCompleted)) CheckForAutoSpin();
    }

    public void ReceivedPendingRewardCollectionStepCompletion()
    {
        if (!EndWait(ref waitForPendingRewardCollectionStepEnd)) return;
        if (!CoinSlotConfig.IsLastMissionCompleted())
        {
            CheckForAutoSpin();
            return;
        }

        CompletedMiniGameId.Value = MiniGameIds.CoinSlot;
        PopupOpener.Open(ID_Popup_MiniGameCompleted);
    }

    [Hears("OnButtonClickedTopBarBack")]
    public void ReceivedOnButtonClickedTopBarBack()
    {
        if (!IsIdle) return;
        OnButtonClickedCloseCoinSlotGame.Raise();
        CoinSlotAnalytics.CoinSlotEnd();
    }

    [Hears("CountdownTimerTicked")]
    public void CheckEventCondition()
    {
        if (!IsEventOver) return;
        DisableAutoSpin.Raise();
        if (IsIdle) OnButtonClickedCloseCoinSlotGame.Raise();
    }

    public void ReceivedSlotResultFromServer()
    {
        SlotResults.SetValue(RandomSymbols());
        (SpinResultHolder.Value, SpinOutcomeCoinAmount.Value) = (SpinResultHolder.CoinSlotNoReward, 0);
        Log.Write($"Generated slot results: {string.Join("  ", SlotResults.Value)}", "CoinSlotMachine");
        StopAt(SlotResults.Value);
    }

    protected override void OnTimeout()
    {
        CoinSlotSpinTimedOut.Raise();
        (SpinResultHolder.Value, SpinOutcomeCoinAmount.Value) = (SpinResultHolder.CoinSlotNoReward, 0);
        SlotResults.SetValue([4, 5, 5]);
        ResponseSpin();
    }

    protected override void SpinEnd()
    {
        LockStateController.Unlock(this);
        spinEndedAt = Game.Time.Now;
        var result = SpinResultHolder.Value;
        if (result == SpinResultHolder.CoinSlotCoin && !IsAutoSpinEnabled.Value)
            foreach (var column in ColumnsBase) column.ShowGlow();
        waitForWheelSpinAnimationEnd = result == SpinResultHolder.CoinSlotBonusWheel;
        CheckMission();
        SpinEndEvent.Raise();
        result.ResultEvent.Raise();
        if (IsAllSame(SlotResults.Value) && SlotResults.Value[0] != CoinSlotRules.BonusSymbol) SpinResultsAllSame.Raise();
        CheckForAutoSpin();
    }

    private void Spin()
    {
        if (IsSlotSpinning.Value) return;
        if (IsTestResponseEnabled)
        {
            Invoke(ReceivedSlotResultFromServer, float.Lerp(0.1f, 1, Game.Random.NextSingle()));
            StartReels();
        }
        else if (CoinSlotPurse.CanPayBet)
        {
            LockStateController.Lock(this, LockTypes.SlotMachineSpin);
            RequestSpin.Raise();
            StartTimeoutCountdown();
            StartReels(CoinSlotSpinStartEvent);
        }
        else
        {
            LockStateController.Unlock(this);
            CoinSlotPurse.OfferCoins();
            DisableAutoSpin.Raise();
        }
    }

    /// <summary>Checks whether the last spin has completed a mission, as automatic spins must wait for its reward.</summary>
    private void CheckMission()
    {
        int index = CoinSlotConfig.CurrentMissionIndex;
        bool isNext = index > lastMissionIndex, isAllDone = CoinSlotConfig.IsLastMissionCompleted();
        waitForPendingRewardCollectionStepEnd = isNext || (isAllDone && !isProgressionTotallyCompleted);
        waitForNewMilestoneRewardGiftBoxAnimationCompleted = isNext && !isAllDone;
        (lastMissionIndex, isProgressionTotallyCompleted) = (index, isAllDone);
        if (isNext && index == 1) DisableAutoSpin.Raise();
    }

    private bool EndWait(ref bool isWaiting)
    {
        if (!isWaiting) return false;
        isWaiting = false;
        LockStateController.Unlock(this);
        return true;
    }

    private void CheckForAutoSpin()
    {
        if (!IsAutoSpinEnabled.Value || IsWaiting || autoSpin is { IsRunning: true }) return;
        LockStateController.Lock(this, LockTypes.SlotMachineSpin);
        autoSpin = Invoke(SpinOn, AutoSpinDelay);
    }

    private void SpinOn()
    {
        if (IsAutoSpinEnabled.Value && !IsEventOver)
        {
            ChangeSlotMachineSpinSpeedConfigToFast();
            Spin();
            return;
        }

        LockStateController.Unlock(this);
        ChangeSlotMachineSpinSpeedConfigToNormal();
    }
}
