using Bistro.Engine;

namespace Bistro.Game.Slot;

/// <summary>The outcome of the current spin, and all the kinds that it can be of.</summary>
public sealed class SpinResultHolder : Asset
{
    public SpinResultData SpinResultNone = null!, SpinResultCoin = null!, SpinResultCoinEvent = null!, SpinResultShield = null!;
    public SpinResultData SpinResultEnergy = null!, SpinResultHeist = null!, SpinResultSabotage = null!, SpinResultMegaSabotage = null!;
    public SpinResultData SpinResultWild = null!, SpinResultEvent = null!, SpinResultNoReward = null!, SpinResultSabotageEvent = null!;
    public SpinResultData SpinResultHeistEvent = null!, SpinResultWildEvent = null!;

    /// <summary>Outcomes of spins that ask no server.</summary>
    public SpinResultData SpinResultTutorial = null!, SpinResultTesting = null!;

    public SpinResultData Value { get; set; } = null!;

    /// <summary>All kinds, in the order of the server's outcome codes.</summary>
    public IReadOnlyList<SpinResultData> SpinResults { get; private set; } = [];

    public bool IsSpinResultCoin => Brings(SpinPrizes.Coins);
    public bool IsSpinResultEnergy => Brings(SpinPrizes.Energy);
    public bool IsSpinResultShield => Brings(SpinPrizes.Shields);
    public bool IsSpinResultHeist => Brings(SpinPrizes.Heist);
    public bool IsSpinResultSabotage => Brings(SpinPrizes.Sabotage);
    public bool IsSpinResultWild => Brings(SpinPrizes.Wild);

    protected override void OnLoaded()
    {
        SpinResults =
        [
            Define(SpinResultNone, "none", SpinPrizes.None),
            Define(SpinResultCoin, "coin", SpinPrizes.Coins),
            Define(SpinResultCoinEvent, "coin-event", SpinPrizes.Coins | SpinPrizes.LiveEvents),
            Define(SpinResultShield, "shield", SpinPrizes.Shields),
            Define(SpinResultEnergy, "energy", SpinPrizes.Energy),
            Define(SpinResultHeist, "heist", SpinPrizes.Heist),
            Define(SpinResultSabotage, "sabotage", SpinPrizes.Sabotage),
            Define(SpinResultMegaSabotage, "megaSabotage", SpinPrizes.Sabotage),
            Define(SpinResultWild, "chefWild", SpinPrizes.Wild),
            Define(SpinResultEvent, "event", SpinPrizes.LiveEvents),
            Define(SpinResultNoReward, "noReward", SpinPrizes.None),
            Define(SpinResultSabotageEvent, "sabotage-event", SpinPrizes.Sabotage | SpinPrizes.LiveEvents, SpinResultSabotage),
            Define(SpinResultHeistEvent, "heist-event", SpinPrizes.Heist | SpinPrizes.LiveEvents, SpinResultHeist),
            Define(SpinResultWildEvent, "wild-event", SpinPrizes.Wild | SpinPrizes.LiveEvents, SpinResultWild),
        ];
        Define(SpinResultTutorial, "none", SpinPrizes.None);
        Define(SpinResultTesting, "none", SpinPrizes.None);
        Value = SpinResultNone;
    }

    private static SpinResultData Define(SpinResultData kind, string code, SpinPrizes prizes, SpinResultData? presentedAs = null)
    {
        (kind.ResultCode, kind.Prizes, kind.PresentedAs) = (code, prizes, presentedAs);
        return kind;
    }

    private bool Brings(SpinPrizes prize) => Value.Prizes.HasFlag(prize);
}
