using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>The button for the bet multiplier. Every tap takes the next one that the server allows.</summary>
public sealed partial class SlotMachineInfoBarController
{
    /// <summary>A bet must be higher than this for the button to mark it as the highest possible bet.</summary>
    private const int MinBetMultiplierToNotShowMaxBetSprite = 3;

    public IntVariable BetMultiplier = null!;
    public IntListVariable BetMultiplierAvailableList = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public LockStateController LockStateController = null!;
    public BoolVariable IsBetMultiplierEnabled = null!;
    public BoosterConfig BoosterConfigBetBlast = null!;
    public GameEvent BetMultiplierClicked = null!, TurnOffAutoSpin = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ClickEnabled = null!, ClickDisabled = null!, BetMax = null!;

    private int oldMaxBetMultiplier, lastSpunBet;

    private List<int> BetMultipliers => BetMultiplierAvailableList.Value;

    /// <summary>The index of the player's bet in the list. If the list no longer has his bet, the next lower one counts.</summary>
    private int CurrentBetIndex => BetMultipliers.FindLastIndex(bet => bet <= BetMultiplier.Value);
    private bool IsMax => BetMultiplier.Value > MinBetMultiplierToNotShowMaxBetSprite && CurrentBetIndex == BetMultipliers.Count - 1;

    /// <summary>Shows the bet that the server remembers from the player's last spin.</summary>
    [Hears("ResponseInitialConfig")]
    public void BetMultiplierConfig()
    {
        if (BetMultiplier.Value == 0 && BetMultipliers.Count > 0) BetMultiplier.Value = BetMultipliers[0];
        ShowBet();
    }

    /// <summary>Suggests a lower bet if the player still has some energy. The bet itself doesn't change.</summary>
    [Hears("OutOfEnergy")]
    public void ReceivedOutOfEnergy()
    {
        if (BetMultipliers.Contains(BetMultiplier.Value)) SetBetMultiplier(BetMultiplier.Value);
        if (PlayerEnergy.Value > 0) NotificationControllerLocator.ObjectHeld?.DisplayNotificationLowerBet();
    }

    /// <summary>Tells the player what his higher bet multiplies, at the first spin with this bet.</summary>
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
        if (!IsBetMultiplierEnabled.Value || BetMultipliers.Count == 0) return;
        if (LockStateController.IsPlayerInteractionLocked())
        {
            // The bet can't change now, but as in the coin slot, the tap ends automatic spins.
            TurnOffAutoSpin.Raise();
            return;
        }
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

    /// <summary>Tells the player if he can now bet more than ever before.</summary>
    private void CheckIfNewBetMultiplierAvailable()
    {
        if (!FeatureUnlockController.IsBetMultiplierEnabled() || BetMultipliers.Count == 0) return;
        int max = BetMultipliers[^1];
        if (max <= Math.Max(oldMaxBetMultiplier, MinBetMultiplierToNotShowMaxBetSprite)) return;
        oldMaxBetMultiplier = max;
        AnnounceMaxBet(max);
    }
}
