using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// Under the slot machine: how much energy there is, when more comes, and what the player bets.
/// As the top bar does, it lets the reels show first what they have won.
public sealed partial class SlotMachineInfoBarController : Component
{
    /// What a player without extra energy can hold.
    private const int FirstMaxEnergy = 50;
    private const float CountSeconds = 0.5f;

    public LocalizationManager LocalizationManager = null!;
    public IntVariable PlayerEnergy = null!, SpinEnergyAmount = null!;
    public CountdownData CountdownDataPlayerEnergy = null!;
    public PlayerEnergyConfig PlayerEnergyConfig = null!;
    public SpinResultHolder SpinResultHolder = null!;
    public BoolVariable IsSlotSpinning = null!;
    public GameObjectLocator EnergyTarget = null!;

    private readonly CountingQueue energy;
    private long shownEnergy;

    public SlotMachineInfoBarController() =>
        energy = new(fillBar, UpdateEnergyText) { Easing = Ease.OutQuad, Started = () => energyIcon.Bump() };

    private int MaxEnergy => PlayerEnergyConfig.MaxEnergy > 0 ? PlayerEnergyConfig.MaxEnergy : FirstMaxEnergy;

    protected override void Start()
    {
        UpdateEnergySilently();
        BetMultiplierConfig();
        Invoke(CheckIfNewBetMultiplierAvailable, 0.5f);
    }

    /// The limits have come, or the player was away: nothing to count.
    [Hears("ResponseInitialConfig")]
    [Hears("UpdateEnergyBarSilent")]
    public void UpdateEnergySilently()
    {
        if (!IsSlotSpinning.Value) energy.UpdateVariableInstant(PlayerEnergy.Value);
    }

    /// The bet is taken at once. The answer to the spin tells the true amount.
    [Hears("RequestSpin")]
    public void SpendEnergy()
    {
        PlayerEnergy.Value -= BetMultiplier.Value;
        energy.UpdateVariableInstant(PlayerEnergy.Value);
    }

    [Hears("ResponsePlayerState")]
    public void UpdateEveryPanels()
    {
        ShowBet();
        if (!IsSlotSpinning.Value) UpdateEnergy();
    }

    [Hears("SpinPhaseEnd")]
    public void UpdateEveryPanelsAfterSpin()
    {
        CheckIfNewBetMultiplierAvailable();
        bool isEnergyOnItsWay = SpinEnergyAmount.Value > 0 && (SpinResultHolder.IsSpinResultEnergy || SpinResultHolder.IsSpinResultShield);
        if (!isEnergyOnItsWay) UpdateEnergy();
    }

    /// Won energy has landed here.
    [Hears("EnergyLanding")]
    [Hears("AnimationEndEnergyRefund")]
    public void UpdateEnergy() => energy.UpdateVar(PlayerEnergy.Value, CountSeconds);

    [Hears("CountdownTimerTicked")]
    public void SetTextSpinRemainingTime()
    {
        long excess = shownEnergy - MaxEnergy;
        textSpinRemainingTime.Value = excess > 0 ? LocalizationManager.GameSlotXEnergy($"{excess}")
            : excess == 0 ? LocalizationManager.GameSlotFull()
            : LocalizationManager.GameSlotXEnergyInYTime(
                TimeFormat.ToHMS(CountdownDataPlayerEnergy.RemainingTimeCountdown, shouldAlwaysDisplayMinutes: true),
                $"{PlayerEnergyConfig.Refill}");
    }

    private void UpdateEnergyText(long amount)
    {
        shownEnergy = amount;
        fillBar.Value = (float)amount / MaxEnergy;
        fillBar.Text = $"{Math.Min(amount, MaxEnergy)} / {MaxEnergy}";
        SetTextSpinRemainingTime();
    }
}
