using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>
/// The bar below the slot machine: how much energy the player has, when he gets more, and his bet. Energy that the reels have won is
/// counted only after the reels have shown it.
/// </summary>
public sealed partial class SlotMachineInfoBarController : Component
{
    private const float CountSeconds = 0.5f;

    public LocalizationManager LocalizationManager = null!;
    public IntVariable PlayerEnergy = null!, SpinEnergyAmount = null!;
    public CountdownData CountdownDataPlayerEnergy = null!;
    public PlayerEnergyConfig PlayerEnergyConfig = null!;
    public SpinResultHolder SpinResultHolder = null!;
    public BoolVariable IsSlotSpinning = null!, IsChestOpeningActive = null!;
    public GameObjectLocator EnergyTarget = null!, ExtraEnergyTarget = null!;

    private readonly CountingQueue energy;

    /// <summary>The amount of energy that the energy bar is counting to, and the amount at which it last stopped.</summary>
    private int dueEnergy, settledEnergy;
    private bool isCollectingRewards;

    public SlotMachineInfoBarController() => energy = new(fillBar, UpdateEnergyText)
    {
        Easing = Ease.InQuart, QueuedSeconds = CountSeconds, Started = () => energyIcon.Bump(), Ended = Settle,
    };

    protected override void Start()
    {
        Game.Preferences.SetProtected(ExtraSpinKey(EnergyConfig.FirstMax), true);
        Game.Preferences.Save();
        UpdateEnergySilently();
        BetMultiplierConfig();
        Invoke(CheckIfNewBetMultiplierAvailable, 0.5f);
    }

    /// <summary>Shows the player's present energy at once, without counting.</summary>
    [Hears("ResponseInitialConfig")]
    [Hears("UpdateEnergyBarSilent")]
    public void UpdateEnergySilently()
    {
        if (!IsSlotSpinning.Value) ShowEnergyAtOnce();
    }

    public void UpdateEnergyWithDelay(float delay) => Invoke(UpdateEnergy, delay);

    public void UpdateEnergyWithDelayWithoutScramble(float delay) => Invoke(ShowEnergyAtOnce, delay);

    public void ShowBase() => slotBarBaseHolder.IsActive = true;
    public void HideBase() => slotBarBaseHolder.IsActive = false;

    /// <summary>Takes the bet off the energy at once. The answer to the spin then brings the true amount.</summary>
    [Hears("RequestSpin")]
    public void SpendEnergy()
    {
        PlayerEnergy.Value -= BetMultiplier.Value;
        ShowEnergyAtOnce();
    }

    [Hears("ResponsePlayerState"), Hears("ResponsePlayerStateAfterPushNotificationReceived"), Hears("ResponseConfigBoosters")]
    public void UpdateEveryPanels()
    {
        ShowBet();
        UpdateEnergy();
    }

    [Hears("SpinPhaseEnd")]
    public void UpdateEveryPanelsAfterSpin()
    {
        CheckIfNewBetMultiplierAvailable();
        bool isEnergyOnItsWay = SpinEnergyAmount.Value > 0 && (SpinResultHolder.IsSpinResultEnergy || SpinResultHolder.IsSpinResultShield);
        if (!isEnergyOnItsWay) UpdateEnergy();
    }

    /// <summary>
    /// Counts to the player's present energy. During a spin or while a chest is opened, the known amount already includes energy that
    /// hasn't been shown yet. So this is called again at their end.
    /// </summary>
    [Hears("EnergyLanding")]
    [Hears("AnimationEndEnergyRefund")]
    [Hears("UpdateEnergyBar")]
    [Hears("ChestOpeningPhaseEnded")]
    public void UpdateEnergy()
    {
        if (IsSlotSpinning.Value || isCollectingRewards || IsChestOpeningActive.Value) return;
        SetMaxEnergy();
        dueEnergy = EnergyToShow;
        energy.UpdateVar(Math.Min(dueEnergy, maxEnergy), CountSeconds);
        if (!energy.IsScrambleAnimationRunning) Settle();
    }

    /// <summary>Stops the counting until the energy of the collected rewards has flown to the energy bar.</summary>
    [Hears("RequestCollectPendingRewardsAllSelectedIds")]
    public void WaitForRewards() => isCollectingRewards = true;

    [Hears("SpecialTriggerEnergyParticle")]
    [Hears("RewardBatchEnded")]
    public void UpdateEnergyAfterRewards()
    {
        isCollectingRewards = false;
        UpdateEnergy();
    }

    [Hears("CountdownTimerTicked")]
    public void SetTextSpinRemainingTime()
    {
        int excess = settledEnergy - maxEnergy;
        textSpinRemainingTime.Value = excess > 0 ? LocalizationManager.GameSlotXEnergy(excess.ToPrice())
            : excess == 0 ? LocalizationManager.GameSlotFull()
            : LocalizationManager.GameSlotXEnergyInYTime(
                TimeFormat.ToHMS(CountdownDataPlayerEnergy.RemainingTimeCountdown, shouldAlwaysDisplayMinutes: true),
                $"{PlayerEnergyConfig.Refill}");
    }

    private void ShowEnergyAtOnce()
    {
        SetMaxEnergy();
        dueEnergy = EnergyToShow;
        Settle();
    }

    private void Settle()
    {
        settledEnergy = dueEnergy;
        energy.UpdateVariableInstant(Math.Min(settledEnergy, maxEnergy));
        SetTextSpinRemainingTime();
    }

    private void UpdateEnergyText(long amount)
    {
        fillBar.Value = (float)amount / maxEnergy;
        fillBar.Text = $"{amount} / {maxEnergy}";
    }
}
