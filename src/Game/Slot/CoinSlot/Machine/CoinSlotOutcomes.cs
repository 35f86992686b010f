using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Slot;

/// <summary>
/// Presents a spin of the coin slot: the bet leaves the top bar, the reels sound, and the won coins burst out and are counted.
/// </summary>
public sealed class CoinSlotOutcomes : Component
{
    public LocalizationManager LocalizationManager = null!;
    public BoolVariable IsCoinSlotWinPending = null!, IsCoinSlotBigWin = null!, IsCoinSlotAutoSpinEnabled = null!;
    public LongVariable SpinOutcomeCoinAmount = null!, CoinSlotBetValue = null!;
    public GameEvent UpdateCoinsOfCoinSlotSpin = null!, UpdateTopBarCoin = null!, CoinSlotPlayCoinAnimation = null!;

    /// <summary>Raised when the won coins have been shown, or at once if the spin has won nothing.</summary>
    public GameEvent CoinSlotSpinPaid = null!;

    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip SFX_Spinning = null!, SFX_SlotStop = null!, CoinSlotInsertSFX = null!, CoinSlotWinSFX = null!, CoinBurst = null!;
    public AudioClip WinBig = null!, WinHuge = null!;

    private OutcomeUIAnimationController board = null!;
    private CoinBurstAnimationController burst = null!;
    private bool isAmountOwed;

    [Hears("CoinSlotSpinStartEvent")]
    public void TakeBet()
    {
        IsCoinSlotWinPending.Value = true;
        UpdateCoinsOfCoinSlotSpin.Raise();
        board.ClearForNextSpin();
        AudioSourceHolder.PlaySFX(CoinSlotInsertSFX);
        AudioSourceHolder.PlaySFXContinuously(SFX_Spinning);
    }

    [Hears("CoinSlotColumnSpinEnd")]
    public void PlayReelStop() => AudioSourceHolder.PlaySFXVaried(SFX_SlotStop);

    [Hears("CoinSlotSpinEndEvent")]
    public void StopReelSounds() => AudioSourceHolder.StopSFXContinuous(SFX_Spinning);

    [Hears("CoinSlotResultsAllSame")]
    public void CelebrateAllSame() => AudioSourceHolder.PlaySFX(WinBig);

    [Hears("CoinSlotBonusWheel.ResultEvent")]
    public void AnnounceBonus() => board.PlayOutcomeAnimationWithString(LocalizationManager.CoinSlotBonus());

    /// <summary>Shows the won coins. The amount of a big win comes only at the end, except during automatic spins.</summary>
    [Hears("CoinSlotCoin.ResultEvent"), Hears("WheelGameWheelSpinningAnimationCompleted")]
    public void ShowWin()
    {
        AudioSourceHolder.PlaySFXVaried(CoinBurst);
        AudioSourceHolder.PlaySFX(IsCoinSlotBigWin.Value ? WinHuge : CoinSlotWinSFX);
        burst.BurstCoins();
        isAmountOwed = IsCoinSlotBigWin.Value && !IsCoinSlotAutoSpinEnabled.Value;
        if (!isAmountOwed) board.PlayCoinAnimation();
        Settle();
    }

    [Hears("CoinSlotPlayCoinAnimation")]
    public void ShowOwedAmount()
    {
        if (isAmountOwed) board.PlayCoinAnimation();
        isAmountOwed = false;
    }

    [Hears("CoinSlotNoReward.ResultEvent")]
    public void Settle()
    {
        IsCoinSlotWinPending.Value = false;
        UpdateTopBarCoin.Raise();
        CoinSlotSpinPaid.Raise();
    }

    protected override void Layout()
    {
        board = new() { SpinCoinAmount = SpinOutcomeCoinAmount, IsAutoSpinEnabled = IsCoinSlotAutoSpinEnabled };
        burst = new()
        {
            CurrentCalculationType = CoinBurstAnimationController.CalculationType.BetAmount, SpinBetAmount = CoinSlotBetValue,
            IsBigWin = IsCoinSlotBigWin, PlayCoinAnimation = CoinSlotPlayCoinAnimation, Object = { Position = new(0, 166) },
        };
        Object.Size = new Vector2(290, 54);
        Object.Children.Add(board, burst);
    }

    protected override void OnDestroy()
    {
        IsCoinSlotWinPending.Value = false;
        StopReelSounds();
    }
}
