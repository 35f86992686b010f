using Bistro.Engine;

namespace Bistro.Game.Slot;

/// The outcome of the current spin, and all the kinds that it can be of. WebSpinManager writes what each of them brings;
/// who presents one hears its event, such as "SpinResultCoin.ResultEvent".
public sealed class SpinResultHolder : Asset
{
    public SpinResultData SpinResultNone = null!, SpinResultCoin = null!, SpinResultCoinEvent = null!, SpinResultShield = null!;
    public SpinResultData SpinResultEnergy = null!, SpinResultHeist = null!, SpinResultSabotage = null!, SpinResultMegaSabotage = null!;
    public SpinResultData SpinResultWild = null!, SpinResultEvent = null!, SpinResultNoReward = null!, SpinResultSabotageEvent = null!;
    public SpinResultData SpinResultHeistEvent = null!, SpinResultWildEvent = null!;

    public SpinResultData? Value { get; set; }

    /// All kinds, in the order of the server's outcome codes.
    public IReadOnlyList<SpinResultData> SpinResults { get; private set; } = [];

    public bool IsSpinResultEnergy => Value == SpinResultEnergy;
    public bool IsSpinResultShield => Value == SpinResultShield;
    public bool IsSpinResultHeist => Value == SpinResultHeist || Value == SpinResultHeistEvent;
    public bool IsSpinResultSabotage => Value == SpinResultSabotage || Value == SpinResultMegaSabotage || Value == SpinResultSabotageEvent;
    public bool IsSpinResultWild => Value == SpinResultWild;

    /// Coins fly out of the reels.
    public bool BringsCoins => Value == SpinResultCoin || Value == SpinResultCoinEvent;

    protected override void OnLoaded()
    {
        SpinResults =
        [
            Named(SpinResultNone, "none"),
            Named(SpinResultCoin, "coin"),
            Named(SpinResultCoinEvent, "coin-event"),
            Named(SpinResultShield, "shield"),
            Named(SpinResultEnergy, "energy"),
            Named(SpinResultHeist, "heist"),
            Named(SpinResultSabotage, "sabotage"),
            Named(SpinResultMegaSabotage, "megaSabotage"),
            Named(SpinResultWild, "chefWild"),
            Named(SpinResultEvent, "event"),
            Named(SpinResultNoReward, "noReward"),
            Named(SpinResultSabotageEvent, "sabotage-event"),
            Named(SpinResultHeistEvent, "heist-event"),
            Named(SpinResultWildEvent, "wild-event"),
        ];
        Value = SpinResultNone;
    }

    private static SpinResultData Named(SpinResultData result, string code)
    {
        result.ResultCode = code;
        return result;
    }
}
