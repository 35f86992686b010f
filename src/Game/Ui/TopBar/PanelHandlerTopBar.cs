using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;

namespace Bistro.Game.Ui;

/// The strip along the top of the main scene: what the player owns. It follows the wallet, but not during a spin:
/// then the wallet knows already what the reels still have to show, and what they pay counts when it has flown here.
public sealed partial class PanelHandlerTopBar : Component
{
    /// As long as the coins of a win take to land.
    private const float LandingSeconds = 0.6f;

    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerStar = null!, PlayerEnergy = null!;
    public BoolVariable IsSlotSpinning = null!;
    public SpinResultHolder SpinResultHolder = null!;

    /// What the player has once the coins in the air have landed.
    public LongVariable LandedCoinAmount = null!;

    public GameObjectLocator CoinTarget = null!, ShieldTarget = null!;

    protected override void Start()
    {
        coins.Show(PlayerCoin.Value);
        stars.Show(PlayerStar.Value);
        energy.Show(PlayerEnergy.Value);
        ShowShields(PlayerShield.Value);
    }

    [Hears("ResponsePlayerState")]
    [Hears("ResponseInitialConfig")]
    [Hears("ProgressionEndWildOutcome")]
    public void UpdateUI()
    {
        if (IsSlotSpinning.Value) return;
        coins.CountTo(PlayerCoin.Value);
        stars.CountTo(PlayerStar.Value);
        energy.CountTo(PlayerEnergy.Value);
        UpdateShield();
    }

    /// The reels stand. What they won is on its way, everything else is due.
    [Hears("SpinPhaseEnd")]
    public void UpdateUIAfterSpin()
    {
        stars.CountTo(PlayerStar.Value);
        energy.CountTo(PlayerEnergy.Value);
        if (!SpinResultHolder.IsSpinResultCoin && !SpinResultHolder.IsSpinResultWild) coins.CountTo(PlayerCoin.Value);
        if (!SpinResultHolder.IsSpinResultShield) UpdateShield();
    }

    [Hears("CoinsLanding")]
    public void CountLandingCoins() => coins.CountTo(LandedCoinAmount.Value, LandingSeconds);
}
