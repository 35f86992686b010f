using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;

namespace Bistro.Game.Tutorial;

/// One spin of a new player's first minutes. It ends as written here, whatever the server would say.
public sealed class TutorialSpinOutcomeData : Asset
{
    public IntVariable PlayerEnergy = null!, PlayerShield = null!;
    public LongVariable PlayerCoin = null!;

    /// The number of the spin, and the first step in which the player has what it brings.
    public int SpinIndex, UsedTutorialIndex;

    /// The symbols from left to right.
    public ReelData[] SlotOutcomes = [];
    public int CoinAmount;

    /// The energy that the player is left with.
    public int RemainingSpin;

    /// Coins and shields when all that the spin brings is over, a raid included.
    public int TotalCoinAtResult, RemainingShield;

    public static string PreferenceKey(int reel) => $"TutorialStepResultForIndex{reel}";

    public void UpdatePlayerValues() =>
        (PlayerCoin.Value, PlayerEnergy.Value, PlayerShield.Value) = (TotalCoinAtResult, RemainingSpin, RemainingShield);

    public void UpdatePlayerCoin() => PlayerCoin.Value = TotalCoinAtResult;

    public void UpdateEnergy() => PlayerEnergy.Value = RemainingSpin;

    /// Remembers the symbols, so that they still stand there when the player comes back in the middle of the tutorial.
    public void UpdateDataForSpin()
    {
        UpdateEnergy();
        for (int i = 0; i < SlotOutcomes.Length; i++) Game.Preferences.SetProtected(PreferenceKey(i), SlotOutcomes[i].ResultIndex);
        Game.Preferences.Save();
    }
}
