using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>The outcome of the current spin, and all possible outcomes.</summary>
public sealed class SpinResultHolder : Asset
{
    public SpinResultData SpinResultNone = null!, SpinResultCoin = null!, SpinResultCoinEvent = null!, SpinResultShield = null!;
    public SpinResultData SpinResultEnergy = null!, SpinResultHeist = null!, SpinResultSabotage = null!, SpinResultMegaSabotage = null!;
    public SpinResultData SpinResultWild = null!, SpinResultEvent = null!, SpinResultNoReward = null!, SpinResultSabotageEvent = null!;
    public SpinResultData SpinResultHeistEvent = null!, SpinResultWildEvent = null!;

    /// <summary>The outcomes of spins that don't ask the server.</summary>
    public SpinResultData SpinResultTutorial = null!, SpinResultTesting = null!;

    public SpinResultData Value { get; set; } = null!;

    public Dictionary<SpinOutcome, SpinResultData> SpinResults { get; } = [];

    public bool IsSpinResultCoin => Brings(SpinPrizes.Coins);
    public bool IsSpinResultEnergy => Brings(SpinPrizes.Energy);
    public bool IsSpinResultShield => Brings(SpinPrizes.Shields);
    public bool IsSpinResultHeist => Brings(SpinPrizes.Heist);
    public bool IsSpinResultSabotage => Brings(SpinPrizes.Sabotage);
    public bool IsSpinResultWild => Brings(SpinPrizes.Wild);

    protected override void OnLoaded()
    {
        Define(SpinOutcome.None, SpinResultNone, "none", SpinPrizes.None);
        Define(SpinOutcome.Coin, SpinResultCoin, "coin", SpinPrizes.Coins);
        Define(SpinOutcome.CoinAndEvent, SpinResultCoinEvent, "coin-event", SpinPrizes.Coins | SpinPrizes.LiveEvents);
        Define(SpinOutcome.Shield, SpinResultShield, "shield", SpinPrizes.Shields);
        Define(SpinOutcome.Energy, SpinResultEnergy, "energy", SpinPrizes.Energy);
        Define(SpinOutcome.Heist, SpinResultHeist, "heist", SpinPrizes.Heist);
        Define(SpinOutcome.Sabotage, SpinResultSabotage, "sabotage", SpinPrizes.Sabotage);
        Define(SpinOutcome.MegaSabotage, SpinResultMegaSabotage, "megaSabotage", SpinPrizes.Sabotage);
        Define(SpinOutcome.Wild, SpinResultWild, "chefWild", SpinPrizes.Wild);
        Define(SpinOutcome.Event, SpinResultEvent, "event", SpinPrizes.LiveEvents);
        Define(SpinOutcome.NoReward, SpinResultNoReward, "noReward", SpinPrizes.None);
        Define(SpinOutcome.SabotageAndEvent, SpinResultSabotageEvent, "sabotage-event",
            SpinPrizes.Sabotage | SpinPrizes.LiveEvents, SpinResultSabotage);
        Define(SpinOutcome.HeistAndEvent, SpinResultHeistEvent, "heist-event",
            SpinPrizes.Heist | SpinPrizes.LiveEvents, SpinResultHeist);
        Define(SpinOutcome.WildAndEvent, SpinResultWildEvent, "wild-event",
            SpinPrizes.Wild | SpinPrizes.LiveEvents, SpinResultWild);
        SpinResultTutorial.ResultCode = SpinResultTesting.ResultCode = SpinResultNone.ResultCode;
        Value = SpinResultNone;
    }

    private void Define(SpinOutcome outcome, SpinResultData kind, string code, SpinPrizes prizes, SpinResultData? presentedAs = null)
    {
        (kind.ResultCode, kind.Prizes, kind.PresentedAs) = (code, prizes, presentedAs);
        SpinResults[outcome] = kind;
    }

    private bool Brings(SpinPrizes prize) => Value.Prizes.HasFlag(prize);
}
