using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;

namespace Bistro.Game.Tutorial;

/// <summary>The fixed result of one spin in the main tutorial.</summary>
public sealed class TutorialSpinOutcomeData : Asset
{
    public IntVariable PlayerEnergy = null!, PlayerShield = null!;
    public LongVariable PlayerCoin = null!;

    /// <summary>The number of the tutorial's spin, and the index of the first step in which the player has what the spin brings.</summary>
    public int SpinIndex, UsedTutorialIndex;

    /// <summary>The symbols of the reels, from left to right.</summary>
    public ReelData[] SlotOutcomes = [];
    public int CoinAmount;

    /// <summary>How much energy the player has after this spin of the tutorial.</summary>
    public int RemainingSpin;

    /// <summary>How many coins and shields the player has at the end, including what a raid has brought.</summary>
    public int TotalCoinAtResult, RemainingShield;

    public static string PreferenceKey(int reel) => $"TutorialStepResultForIndex{reel}";

    public void UpdatePlayerValues() =>
        (PlayerCoin.Value, PlayerEnergy.Value, PlayerShield.Value) = (TotalCoinAtResult, RemainingSpin, RemainingShield);

    public void UpdatePlayerCoin() => PlayerCoin.Value = TotalCoinAtResult;

    public void UpdateEnergy() => PlayerEnergy.Value = RemainingSpin;

    /// <summary>Saves the symbols, so that they are still shown when the player closes the game and returns.</summary>
    public void UpdateDataForSpin()
    {
        UpdateEnergy();
        for (int i = 0; i < SlotOutcomes.Length; i++) Game.Preferences.SetProtected(PreferenceKey(i), SlotOutcomes[i].ResultIndex);
        Game.Preferences.Save();
    }
}
