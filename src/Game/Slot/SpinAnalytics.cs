using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.World;

namespace Bistro.Game.Slot;

/// <summary>Reports every spin to analytics, with what it has won and which bonuses were active.</summary>
public sealed class SpinAnalytics : AnalyticsEvents
{
    public SpinResultHolder SpinResultHolder = null!;
    public IntVariable SpinResultIndex = null!, SpinEnergyAmount = null!, SpinShieldAmount = null!, BetMultiplier = null!;
    public IntVariable PlayerEnergy = null!, PlayerShield = null!;
    public LongVariable PlayerCoin = null!;
    public BoolVariable IsTutorialActive = null!, IsAutoSpinEnabled = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public BoosterConfig BoosterConfigBetBlast = null!, BoosterConfigCoinCraze = null!;
    public LiveEventConfig LiveEventConfig = null!;

    /// <summary>The bonus of a running coin craze, as a parameter. Raids and the wild game report it, too.</summary>
    public (string Name, EventValue Value) CoinBooster =>
        ("coin_booster", BoosterConfigCoinCraze.IsAvailable ? BoosterConfigCoinCraze.BoostAmount / 100f : 0f);

    [Hears("SpinPhaseEnd")]
    public void Spin()
    {
        if (!IsTutorialActive.Value) Send("spin", SpinParameters);
    }

    private (string, EventValue)[] SpinParameters()
    {
        string code = SpinResultHolder.Value.ResultCode;
        var (currency, rewarded, previous) = Prize(code);
        var chef = ChefSkinPlayer.GetCurrentChefPlayerChef;
        return
        [
            ("id", code), ("index", SpinResultIndex.Value), ("bet_multiplier", BetMultiplier.Value),
            ("currency", currency), ("rewarded_currency", rewarded), ("previous_currency", (float)previous),
            ("energy", PlayerEnergy.Value), ("coin", PlayerCoin.Value), ("shield", PlayerShield.Value),
            ("is_auto", IsAutoSpinEnabled.Value.ToString()), Level,
            ("is_chef_active", chef.IsBoostActive), ("chef_bonus", chef.SkinBoostAmount / 100f),
            ("bet_booster", BoosterConfigBetBlast.IsAvailable), CoinBooster,
            ("live_event_id", LiveEventConfig.ConfigId), ("live_event_index", LiveEventConfig.EventIndex),
        ];
    }

    /// <summary>What the spin has won, and how much the player had before. Raids and the wild game pay later: they count as 0.</summary>
    private (string Currency, long Rewarded, long Previous) Prize(string code)
    {
        if (code.Contains("coin") || code.Contains("sack"))
            return ("coin", PlayerCoin.Value - PlayerCoin.PreviousValue, PlayerCoin.PreviousValue);
        if (code.Contains("energy")) return ("energy", SpinEnergyAmount.Value, PlayerEnergy.PreviousValue);
        if (code.Contains("shield")) return ("shield", SpinShieldAmount.Value, PlayerShield.PreviousValue);
        bool paysLater = code.Contains("sabotage") || code.Contains("heist") || code.Contains("chefWild");
        return paysLater ? ("coin", 0, PlayerCoin.PreviousValue) : ("unknown", 0, 0);
    }
}
