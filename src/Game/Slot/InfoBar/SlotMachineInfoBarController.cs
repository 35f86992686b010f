using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>
/// Under the slot machine: how much energy there is, when more comes, and what the player bets.
/// As the top bar does, it lets the reels show first what they have won.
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

    /// <summary>The amount that the bar counts to, and the one that it last came to rest on. The bar itself stops at the maximum.</summary>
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

    /// <summary>The limits have come, or the player was away: nothing to count.</summary>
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

    /// <summary>The bet is taken at once. The answer to the spin tells the true amount.</summary>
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
    /// Energy that was won, or given by a team mate, is here. During a spin, or while a chest is opened, the wallet knows too much:
    /// their end catches up.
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

    /// <summary>The energy of a reward counts when it has flown here.</summary>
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
