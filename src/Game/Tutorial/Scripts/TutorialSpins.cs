using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Wire;

namespace Bistro.Game.Tutorial;

/// <summary>The results of all spins in the main tutorial, including those of its wild game.</summary>
public sealed class TutorialSpins : Asset
{
    private static readonly int[] WildReels = [1, 7, 7, 7, 7, 1, 0, 0, 0, 7, 7, 1, 7, 1, 7];
    private static readonly long[] WildCoins = [2_000, 4_000, 12_000, 14_000, 16_000];
    private static readonly long[] WildPayTable = [60_000, 120_000, 240_000, 360_000, 480_000];

    public IntArrayVariable SpinWildResultReels = null!;
    public LongListVariable SpinWildResultCoins = null!;
    public LongArrayVariable WildPayTableArray = null!;
    public LongVariable WildCoinReward = null!, FinalWildCoinReward = null!;
    public IntVariable WildFoodCounter = null!;

    /// <summary>The result of a tutorial spin with three equal symbols.</summary>
    public TutorialSpinOutcomeData Outcome(string name, int symbol, int win, int coins, int energy)
    {
        var outcome = Game.Assets.Get<TutorialSpinOutcomeData>($"TutorialOutcome_{name}");
        var reel = Game.Assets.Get<ReelData>(symbol switch
        {
            Symbol.Coin => "Coin",
            Symbol.Sack => "CoinSack",
            Symbol.Shield => "Shield",
            Symbol.Energy => "Energy",
            Symbol.Heist => "Heist",
            Symbol.Food => "Food",
            _ => "BaseSabotageReelData",
        });
        (outcome.SlotOutcomes, outcome.CoinAmount) = ([reel, reel, reel], win);
        (outcome.TotalCoinAtResult, outcome.RemainingSpin) = (coins, energy);
        outcome.RemainingShield = symbol is Symbol.Coin or Symbol.Sack ? 0 : TutorialRules.EndShields;
        return outcome;
    }

    public void SetWildResultArrayForTutorial()
    {
        SpinWildResultReels.SetValue([.. WildReels]);
        SpinWildResultCoins.SetValue([.. WildCoins]);
        WildPayTableArray.SetValue([.. WildPayTable]);
        int row = WildRules.RowOf(WildReels.Count(symbol => symbol == Symbol.Food));
        WildCoinReward.Value = FinalWildCoinReward.Value = WildCoins[^1] + WildPayTable[row];
    }
}
