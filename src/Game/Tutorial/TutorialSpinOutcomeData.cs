using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;

namespace Bistro.Game.Tutorial;

/// <summary>One spin of a new player's first minutes. It ends as written here, whatever the server would say.</summary>
public sealed class TutorialSpinOutcomeData : Asset
{
    public IntVariable PlayerEnergy = null!, PlayerShield = null!;
    public LongVariable PlayerCoin = null!;

    /// <summary>The number of the spin, and the first step in which the player has what it brings.</summary>
    public int SpinIndex, UsedTutorialIndex;

    /// <summary>The symbols from left to right.</summary>
    public ReelData[] SlotOutcomes = [];
    public int CoinAmount;

    /// <summary>The energy that the player is left with.</summary>
    public int RemainingSpin;

    /// <summary>Coins and shields when all that the spin brings is over, a raid included.</summary>
    public int TotalCoinAtResult, RemainingShield;

    public static string PreferenceKey(int reel) => $"TutorialStepResultForIndex{reel}";

    public void UpdatePlayerValues() =>
        (PlayerCoin.Value, PlayerEnergy.Value, PlayerShield.Value) = (TotalCoinAtResult, RemainingSpin, RemainingShield);

    public void UpdatePlayerCoin() => PlayerCoin.Value = TotalCoinAtResult;

    public void UpdateEnergy() => PlayerEnergy.Value = RemainingSpin;

    /// <summary>Remembers the symbols, so that they still stand there when the player comes back in the middle of the tutorial.</summary>
    public void UpdateDataForSpin()
    {
        UpdateEnergy();
        for (int i = 0; i < SlotOutcomes.Length; i++) Game.Preferences.SetProtected(PreferenceKey(i), SlotOutcomes[i].ResultIndex);
        Game.Preferences.Save();
    }
}
