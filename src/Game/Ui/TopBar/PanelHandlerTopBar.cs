using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;

namespace Bistro.Game.Ui;

/// <summary>
/// The bar at the top of the main scene, which shows what the player owns. While a spin or a reward is being shown, the known amounts
/// already include it, so the bar waits until it has flown here.
/// </summary>
public sealed partial class PanelHandlerTopBar : Component
{
    private const float SlowerSeconds = 1, ScrambleSeconds = 0.5f;

    public LongVariable PlayerCoin = null!, CoinSlotBetValue = null!;
    public InGameNotification InGameNotification = null!;
    public IntVariable PlayerStar = null!, PlayerEnergy = null!, PlayerDiamond = null!;
    public BoolVariable IsSlotSpinning = null!, IsAnyAnimationPlaying = null!, IsChestOpeningActive = null!, IsLootOnItsWay = null!;

    /// <summary>Whether the coin slot still has to show what it pays. The coin slot sets this.</summary>
    public BoolVariable IsCoinSlotWinPending = null!;
    public SpinResultHolder SpinResultHolder = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public TopBarLocator TopBarLocator = null!;

    /// <summary>How many coins the player has when the flying coins have landed.</summary>
    public LongVariable LandedCoinAmount = null!;

    /// <summary>The number of coins that the counter shows or is counting to. The badges for the restaurant use it, too.</summary>
    public LongVariable ShownCoinAmount = null!;
    public GameEvent UpdateFloatingIconNotifications = null!;
    public GameObjectLocator CoinTarget = null!, StarTarget = null!, ShieldTarget = null!, DiamondTarget = null!;
    public GameObjectLocator TopBarEnergyTarget = null!, MenuTarget = null!;

    private int currentStar;
    private bool isCollectingRewards;

    /// <summary>Whether the known amounts include what the player hasn't seen coming yet.</summary>
    public bool IsResultBeingShown => IsSlotSpinning.Value || IsCoinSlotWinPending.Value || isCollectingRewards
        || IsChestOpeningActive.Value || (IsAnyAnimationPlaying.Value && CurrentGameState.Value == GameStateCore
            && (SpinResultHolder.IsSpinResultShield || SpinResultHolder.IsSpinResultWild));

    /// <summary>Whether a star is flying to the top bar from a restaurant item that is being built.</summary>
    private bool IsStarOnItsWay => IsAnyAnimationPlaying.Value && CurrentGameState.Value == GameStateMetaBuilding;

    [Hears("ResponsePlayerState")]
    [Hears("ResponsePlayerStateAfterPushNotificationReceived")]
    [Hears("ResponseInitialConfig")]
    [Hears("ProgressionEndWildOutcome")]
    [Hears("ChestOpeningPhaseEnded")]
    [Hears("UpdateTopBar")]
    public void UpdateUI()
    {
        if (!IsResultBeingShown) UpdateAll();
    }

    public void UpdateUIWithDelay(float delay) => Invoke(UpdateUI, delay);

    /// <summary>Updates the top bar after a spin. What the spin has won is still flying, so that counter is updated later.</summary>
    [Hears("SpinPhaseEnd")]
    public void UpdateUIAfterSpin()
    {
        UpdateStar();
        UpdateEnergy();
        if (!SpinResultHolder.IsSpinResultCoin && !SpinResultHolder.IsSpinResultWild && !IsLootOnItsWay.Value) UpdateCoin();
        if (!SpinResultHolder.IsSpinResultShield) UpdateShield();
        else BreakLostShields();
    }

    /// <summary>Counts to the new number of coins when they land. The player may have spent some of them already.</summary>
    [Hears("CoinsLanding")]
    public void CountLandingCoins() => CountCoinsTo(Math.Min(LandedCoinAmount.Value, PlayerCoin.Value));

    [Hears("LootLanding")]
    public void CountLandingLoot() => SpinCoinOfCounter(CountLandingCoins);

    [Hears("RequestCollectPendingRewardsAllSelectedIds")]
    public void WaitForRewards() => isCollectingRewards = true;

    [Hears("RewardBatchEnded")]
    public void ShowCollectedRewards()
    {
        isCollectingRewards = false;
        UpdateEnergyWithScrambleEffect();
        UpdateUIOnResponseIAP(withEnergy: false);
    }

    public void UpdateUIOnResponseIAP(bool withEnergy = true, bool withStars = true)
    {
        if (withStars) UpdateStar();
        if (!IsLootOnItsWay.Value) UpdateCoin();
        UpdateShield();
        if (withEnergy) UpdateEnergy();
        if (FeatureUnlockController.IsDiamondEnabled()) UpdateDiamond();
    }

    [Hears("UpdateTopBarCoin")]
    public void UpdateCoin() => CountCoinsTo(PlayerCoin.Value);

    public void UpdateCoinSlower() => CountCoinsTo(PlayerCoin.Value, SlowerSeconds);

    public void UpdateCoinSlowerWithDelay(float delay) => Invoke(UpdateCoinSlower, delay);

    public void UpdateCoinWithoutEffect()
    {
        coins.Show(PlayerCoin.Value);
        TellShownCoins(PlayerCoin.Value);
    }

    /// <summary>Takes the coin slot's bet off the coins before the server has answered.</summary>
    [Hears("UpdateCoinsOfCoinSlotSpin")]
    public void UpdateCoinsOfCoinSlotSpin()
    {
        PlayerCoin.ApplyChange(-CoinSlotBetValue.Value);
        UpdateCoin();
    }

    /// <summary>Shows the player's stars. A star that was lost in an attack disappears only when the banner tells of the attack.</summary>
    [Hears("LastBuildLanded")]
    public void UpdateStar() =>
        ShowStars(InGameNotification.HasUntoldAttack ? Math.Max(currentStar, PlayerStar.Value) : PlayerStar.Value);

    public void UpdateStar(float delay) => Invoke(UpdateStar, delay);

    /// <summary>Adds a star that has flown to the top bar, but never shows more stars than the player has.</summary>
    [Hears("StarFitPlace")]
    public void AddToStar()
    {
        ShowStars(Math.Min(currentStar + 1, Math.Max(currentStar, PlayerStar.Value)));
        panelStarBar.IconObject.Bump();
    }

    public void AddToStarWithDelay(float delay)
    {
        if (!FeatureUnlockController.IsOnArena()) Invoke(AddToStar, delay);
    }

    public void UpdateEnergy() => panelEnergyBar.ShowPlain(PlayerEnergy.Value);

    public void UpdateEnergyWithScrambleEffect() => panelEnergyBar.CountTo(PlayerEnergy.Value, ScrambleSeconds);

    public void UpdateDiamond() => panelDiamondBar.ShowPlain(PlayerDiamond.Value);

    public void UpdateDiamondWithScrambleEffect() => panelDiamondBar.CountTo(PlayerDiamond.Value, ScrambleSeconds);

    /// <summary>Counts the coins of a reward that have flown to the top bar.</summary>
    [Hears("SpecialTriggerCoinParticle")]
    public void PlayRotatingCoinAnimation() => SpinCoinOfCounter(UpdateCoin);

    protected override void Start()
    {
        UpdateCoinWithoutEffect();
        UpdateStar();
        UpdateEnergy();
        UpdateShieldFirstLogin();
    }

    private void UpdateAll()
    {
        UpdateUIOnResponseIAP(withStars: !IsStarOnItsWay);
        if (isDefaultLayout) panelHamburgerMenuButton.IsActive = FeatureUnlockController.IsTopBarHamburgerMenuEnabled();
    }

    private void CountCoinsTo(long amount, float seconds = CountingQueue.UsualSeconds)
    {
        coins.CountTo(amount, seconds);
        TellShownCoins(amount);
    }

    private void TellShownCoins(long amount)
    {
        ShownCoinAmount.Value = amount;
        UpdateFloatingIconNotifications.Raise();
    }

    /// <summary>Turns the picture of the coin while "count" changes the number beside it.</summary>
    private void SpinCoinOfCounter(Action count)
    {
        rotatingCoinUI.KillTweens();
        (rotatingCoinUI.IsActive, rotatingCoinUI.Scale) = (true, Vector2.Zero);
        uiCoinParticleAnimation.Restart();
        rotatingCoinUI.NewSequence()
            .Insert(0, rotatingCoinUI.ScaleTo(1, 0.2f))
            .Insert(0, rotatingCoinUI.Animate(1.3f, share => rotatingCoinUI.Source = CoinTurn[(int)(share * 32) % CoinTurn.Length]))
            .Call(0.1, () => coins.IconObject.Filled = 0)
            .Call(0.2, count)
            .Insert(0.8, rotatingCoinUI.ScaleTo(0, 0.5f))
            .Call(1.05, () => coins.IconObject.Filled = 1)
            .AppendCall(() => rotatingCoinUI.IsActive = false);
    }

    private void ShowStars(int count) => panelStarBar.ShowPlain(currentStar = count);
}

/// <summary>Gives access to the top bar to those who control it, such as the tutorial and the chefs' page.</summary>
public sealed class TopBarLocator : Asset
{
    public PanelHandlerTopBar? ObjectHeld { get; set; }
}
