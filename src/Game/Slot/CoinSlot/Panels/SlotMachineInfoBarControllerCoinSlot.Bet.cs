using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Slot;

/// <summary>The choice of the coin slot's bet from the server's list. If the player can't pay a bet, he gets a smaller one.</summary>
public sealed partial class SlotMachineInfoBarControllerCoinSlot
{
    private static readonly SKColor Grey = new(128, 128, 128);

    public LongVariable PlayerCoin = null!;
    public BoolVariable IsScreenChangeLocked = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public GameEvent CoinSlotAutoSpinTurnOff = null!;

    [Asset("CoinSlotBetValue")] public LongVariable BetCoinAmount = null!;
    [Asset("CoinSlotAvailableBetValueList")] public LongListVariable AvailableBetAmountList = null!;
    [Asset("CoinSlotBetClicked")] public GameEvent BetMultiplierClicked = null!;
    [Asset("CoinSlotBetSFX")] public AudioClip BetMultiplierSfx = null!;
    [Asset("ClickDisabled")] public AudioClip BetMultiplierDisabledSfx = null!;
    [Asset("CoinSlotNewBetSFX")] public AudioClip BetUnlockedSfx = null!;

    private readonly CoinSlotBetInfoPanel betPanel = new();
    private readonly Panel BetMultiplierUnlockedPanel = new()
    {
        Name = "NewBet", Color = ButtonColor.Green, Size = new(460, 120), EdgeDepth = 14, Radius = 50, IsActive = false,
    };

    private int currentBetAmountIndex, oldBetMultipliersCount = -1;
    private Sequence? newBetAmountUnlockedSequence;

    private List<long> BetCoinAmounts => AvailableBetAmountList.Value;

    public void OnButtonClickDecreaseBetAmount() => ChangeBet(-1);

    public void OnButtonClickIncreaseBetAmount() => ChangeBet(1);

    [Hears("CoinSlotOutOfCoin")]
    public void ReceivedOutOfCoin()
    {
        ShowBet(0);
        BetMultiplierClicked.Raise();
    }

    [Hears("AnimationEndProgressBarCoinSlot")]
    public void ReceivedAnimationEndProgressBarCoinSlot()
    {
        UpdateBetButtonsRegardingAvailableBetMultipliers();
        CorrectExceededBetMultiplier();
    }

    /// <summary>Shows the bet anew after the server has changed the list of bets.</summary>
    [Hears("ResponseConfigCoinSlot")]
    public void UpdateBetMultiplierAvailableList()
    {
        if (BetCoinAmounts.IndexOf(BetCoinAmount.Value) is >= 0 and var index) ShowBet(index);
    }

    public void PlayNewBetAmountUnlockedAnimation()
    {
        var (banner, tab) = (BetMultiplierUnlockedPanel, betPanel.Position);
        newBetAmountUnlockedSequence?.Kill();
        (banner.Scale, banner.Position, banner.IsActive) = (Vector2.Zero, tab + YUp.World(0.5f, 0.45f), true);
        AudioSourceHolder.PlaySFX(BetUnlockedSfx);
        newBetAmountUnlockedSequence = NewSequence()
            .Insert(0, banner.ScaleTo(0.5f, 0.5f).Ease(Ease.OutBack))
            .Insert(0, banner.MoveTo(tab + YUp.World(0.5f, 0.55f), 1.5f))
            .Insert(2.3, banner.ScaleTo(0, 0.5f).Ease(Ease.InBack))
            .AppendCall(() => banner.IsActive = false);
    }

    private void LayOutBet()
    {
        betPanel.Caption.Value = LocalizationManager.CoinSlotBet();
        betPanel.BetButtonMinus.Clicked = OnButtonClickDecreaseBetAmount;
        betPanel.BetButtonPlus.Clicked = OnButtonClickIncreaseBetAmount;
        BetMultiplierUnlockedPanel.Children.Add(new Text
        {
            Value = LocalizationManager.CoinSlotNewBet(), Size = new(400, 90), Position = new(0, -6), FontSize = 64, MaxLines = 1,
            Style = ButtonColor.Green.TextStyle,
        });
    }

    /// <summary>Takes the next larger or smaller bet, unless the reels turn or something else locks the screen.</summary>
    private void ChangeBet(int step)
    {
        CoinSlotAutoSpinTurnOff.Raise();
        if (IsScreenChangeLocked.Value) return;
        int previousBetAmountIndex = currentBetAmountIndex;
        SetBetMultiplier(currentBetAmountIndex + step);
        if (PlayerCoin.Value < BetCoinAmount.Value) NotificationControllerLocator.ObjectHeld?.DisplayNotificationNotEnoughCoins();
        if (currentBetAmountIndex == previousBetAmountIndex) AudioSourceHolder.PlaySFX(BetMultiplierDisabledSfx);
        else AudioSourceHolder.PlaySFX(BetMultiplierSfx, pitch: 1 + currentBetAmountIndex / 8f);
        BetMultiplierClicked.Raise();
    }

    /// <summary>Sets the wanted bet, or the largest one below it that the player can pay, or else the smallest bet.</summary>
    private void SetBetMultiplier(int wanted)
    {
        int index = Math.Clamp(wanted, 0, BetCoinAmounts.Count - 1);
        while (index > 0 && BetCoinAmounts[index] > PlayerCoin.Value) index--;
        ShowBet(index);
    }

    private void CorrectExceededBetMultiplier()
    {
        if (currentBetAmountIndex >= BetCoinAmounts.Count) SetBetMultiplier(currentBetAmountIndex);
    }

    private void SetBetMultiplierToNextHigherOneAvailable() =>
        ShowBet(Math.Max(0, BetCoinAmounts.FindIndex(bet => bet >= BetCoinAmount.Value && bet <= PlayerCoin.Value)));

    private void CheckIfNewBetMultiplierAvailable()
    {
        if (CoinSlotConfig.CurrentMissionType == CoinSlotConfig.MissionType.SpinXTimes) return;
        if (oldBetMultipliersCount < BetCoinAmounts.Count) PlayNewBetAmountUnlockedAnimation();
        oldBetMultipliersCount = BetCoinAmounts.Count;
    }

    private void ShowBet(int index)
    {
        (currentBetAmountIndex, BetCoinAmount.Value) = (index, BetCoinAmounts[index]);
        UpdateBetMultiplier();
        UpdateBetButtonsRegardingAvailableBetMultipliers();
    }

    private void UpdateBetMultiplier()
    {
        var (text, amount) = (betPanel.BetText, BetCoinAmount.Value.ToPrice());
        if (text.Value == amount) return;
        text.KillTweens();
        (text.Value, text.Scale) = (amount, Vector2.Zero);
        text.ScaleTo(1, 0.25f).Ease(Ease.OutBack);
    }

    private void UpdateBetButtonsRegardingAvailableBetMultipliers()
    {
        betPanel.BetButtonMinus.Tint = currentBetAmountIndex > 0 ? SKColors.White : Grey;
        betPanel.BetButtonPlus.Tint = currentBetAmountIndex < BetCoinAmounts.Count - 1 ? SKColors.White : Grey;
    }
}
