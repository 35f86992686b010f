using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>The bet multiplier: every tap takes the next one that the server allows.</summary>
public sealed partial class SlotMachineInfoBarController
{
    /// <summary>Up to here a bet is nothing to make a fuss about.</summary>
    private const int MinBetMultiplierToNotShowMaxBetSprite = 3;

    public IntVariable BetMultiplier = null!;
    public IntListVariable BetMultiplierAvailableList = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public LockStateController LockStateController = null!;
    public BoolVariable IsBetMultiplierEnabled = null!;
    public BoosterConfig BoosterConfigBetBlast = null!;
    public GameEvent BetMultiplierClicked = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ClickEnabled = null!, ClickDisabled = null!, BetMax = null!;

    private int oldMaxBetMultiplier, lastSpunBet;

    private List<int> BetMultipliers => BetMultiplierAvailableList.Value;

    /// <summary>The player's own bet may have left the list. Then the next lower one counts.</summary>
    private int CurrentBetIndex => BetMultipliers.FindLastIndex(bet => bet <= BetMultiplier.Value);
    private bool IsMax => BetMultiplier.Value > MinBetMultiplierToNotShowMaxBetSprite && CurrentBetIndex == BetMultipliers.Count - 1;

    /// <summary>The server says what the player bet last.</summary>
    [Hears("ResponseInitialConfig")]
    public void BetMultiplierConfig()
    {
        if (BetMultiplier.Value == 0 && BetMultipliers.Count > 0) BetMultiplier.Value = BetMultipliers[0];
        ShowBet();
    }

    /// <summary>The bet stays: it is for the player to lower it.</summary>
    [Hears("OutOfEnergy")]
    public void ReceivedOutOfEnergy()
    {
        if (BetMultipliers.Contains(BetMultiplier.Value)) SetBetMultiplier(BetMultiplier.Value);
        if (PlayerEnergy.Value > 0) NotificationControllerLocator.ObjectHeld?.DisplayNotificationLowerBet();
    }

    /// <summary>The first spin with a raised bet says what it is good for.</summary>
    [Hears("SpinStartEvent")]
    public void AnnounceBet()
    {
        if (BetMultiplier.Value > 1 && BetMultiplier.Value != lastSpunBet) PlayScaleAllWinsAnimation();
        lastSpunBet = BetMultiplier.Value;
    }

    public void ToggleBetMultiplierButton(bool isShown) => betButton.IsActive = isShown;

    public void OnButtonClickBetMultiplierForTutorial() => SetBetMultiplier(BetMultipliers[(CurrentBetIndex + 1) % BetMultipliers.Count]);

    private void OnButtonClickBetMultiplier()
    {
        if (!FeatureUnlockController.IsBetMultiplierEnabled())
        {
            lockObject.ShakeLock(ClickDisabled.Name);
            NotificationControllerLocator.ObjectHeld?.DisplayNotificationBetUnlock();
            return;
        }
        if (!IsBetMultiplierEnabled.Value || BetMultipliers.Count == 0 || LockStateController.IsPlayerInteractionLocked()) return;
        OnButtonClickBetMultiplierForTutorial();
        AudioSourceHolder.PlaySFX(IsMax ? BetMax : ClickEnabled);
        betButton.CompleteTweens();
        betButton.ScaleTo(0.85f, 0.075f).Loop(2, LoopKind.Yoyo);
    }

    private void SetBetMultiplier(int bet)
    {
        BetMultiplier.Value = bet;
        ShowBet();
        BetMultiplierClicked.Raise();
    }

    /// <summary>The player may bet more than ever before.</summary>
    private void CheckIfNewBetMultiplierAvailable()
    {
        if (!FeatureUnlockController.IsBetMultiplierEnabled() || BetMultipliers.Count == 0) return;
        int max = BetMultipliers[^1];
        if (max <= Math.Max(oldMaxBetMultiplier, MinBetMultiplierToNotShowMaxBetSprite)) return;
        oldMaxBetMultiplier = max;
        AnnounceMaxBet(max);
    }
}
